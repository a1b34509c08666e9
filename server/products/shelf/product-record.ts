import type * as Answers from '../../../src/core/rest/answers';
import { titleCase } from '../../../src/product/options/size-text';
import type { PictureSpec } from '../../art/picture-spec';

export interface Size {
  readonly quantity: number;
  readonly measure: string;
  readonly unit?: string;
  readonly pack?: string;
}

export interface Unit extends Answers.UnitOfMeasure {
  readonly unit_name: string;
  readonly plural_unit_name: string;
  readonly num_of_base_units: number;
  readonly base_unit_name: string;
  readonly quantity?: number;
}

export interface Modifier extends Answers.ProductModifier {
  readonly id: string;
  readonly title: string;
  readonly fee?: number;
}

/** One way in which a store sells a product: a size, a vintage, a pack. */
export interface ProductOption extends Answers.ProductOptionRecord {
  readonly option_id: string;
  readonly merchant_id: string;
  readonly default_option: boolean;
  /** Some options have none yet: a till knows them, and nobody has priced them. */
  readonly price: number | null;
  readonly original_price: number | null;
  /** Pieces in stock. Below zero where the till has sold more than anybody had counted. */
  readonly quantity: number;
  /** Most that one order may take; null leaves it to the stock. */
  readonly max_purchase_quantity: number | null;
  readonly option_params: Answers.OptionParams;
  readonly additional_properties: Readonly<Record<string, unknown>>;
  readonly product_lists_info: NonNullable<Answers.ProductOptionRecord['product_lists_info']>;
  readonly product_modifiers: readonly Modifier[];
  readonly stock_unit?: Unit;
  readonly units_of_measure?: readonly Unit[];
  readonly stock_components?: readonly unknown[];
}

export interface StoreEntry extends Answers.StoreEntry {
  readonly merchant_id: string;
  readonly merchant_name: string;
  readonly product_options: readonly ProductOption[];
}

export interface ProductRecord extends Answers.ProductRecord {
  readonly id: string;
  readonly name: string;
  readonly producer: string;
  readonly description: string;
  readonly basic_category: readonly string[];
  readonly views: readonly string[];
  readonly additional_properties: Readonly<Record<string, unknown>>;
  readonly product_url_path: string;
  readonly product_rating: number;
  readonly number_of_product_ratings: number;
  readonly merchants: readonly StoreEntry[];
}

/** What one sample product is made from. Whatever is left out takes a sensible value. */
export interface ProductDraft {
  readonly id: string;
  readonly name: string;
  readonly maker: string;
  readonly category: CategoryName;
  readonly price: number;
  readonly description: string;
  /** For example "750 ml bottle" or "6 pack 12 oz bottle"; the category has a usual one. */
  readonly size?: string;
  readonly properties?: Readonly<Record<string, unknown>>;
  /** Stars that its reviews give on average; without them nobody has reviewed it. */
  readonly rating?: number;
  readonly stock?: number;
  /** Price before a discount. */
  readonly was?: number;
  /** Stores that sell it; all of the chain by default. */
  readonly stores?: readonly string[];
  readonly options?: readonly OptionDraft[];
  /** Fields that each option gets on top. */
  readonly option?: Partial<ProductOption>;
  /** Fields that the product gets on top. */
  readonly product?: Partial<ProductRecord>;
  readonly picture?: Partial<PictureSpec>;
  /** Pictures beside the first one. */
  readonly morePictures?: number;
  /** What a pack is made of: the first option of each product, and how many of it. */
  readonly pack?: readonly (readonly [productId: string, quantity: number, size: Size])[];
}

export interface OptionDraft {
  readonly size?: string;
  readonly price: number;
  readonly was?: number;
  readonly stock?: number;
  readonly vintage?: number;
  /** Stores that sell it in this way; by default all that sell the product. */
  readonly stores?: readonly string[];
  readonly fields?: Partial<ProductOption>;
}

export interface Category {
  readonly views: readonly string[];
  readonly basic: readonly string[];
  readonly type: string;
  readonly size: string;
  readonly style?: string;
  readonly picture: PictureSpec['kind'];
}

const wine = (basic: string, picture: PictureSpec['kind'] = 'wine'): Category => ({
  views: ['wine'],
  basic: [basic],
  type: 'wine',
  style: titleCase(basic),
  size: '750 ml bottle',
  picture,
});

const spirit = (basic: string, picture: PictureSpec['kind']): Category => ({
  views: ['spirits'],
  basic: [basic],
  type: 'spirits',
  size: '750 ml bottle',
  picture,
});

/** The store's shelves. The second basic category joins beer and cider, as the navigation does. */
export const CATEGORIES = {
  red: wine('red'),
  white: wine('white'),
  rose: wine('rose'),
  sparkling: wine('sparkling', 'champagne'),
  fortified: wine('fortified'),
  bourbon: spirit('bourbon', 'whiskey'),
  whiskey: spirit('whiskey', 'whiskey'),
  gin: spirit('gin', 'gin'),
  vodka: spirit('vodka', 'vodka'),
  rum: spirit('rum', 'rum'),
  tequila: spirit('tequila', 'tequila'),
  liqueur: spirit('liqueur', 'liqueur'),
  beer: {
    views: ['beer'],
    basic: ['beer', 'Beer & Cider'],
    type: 'beer',
    size: '6 pack 12 oz bottle',
    picture: 'six-pack',
  },
  cider: {
    views: ['beer'],
    basic: ['cider', 'Beer & Cider'],
    type: 'cider',
    size: '4 pack 16 oz can',
    picture: 'beer-can',
  },
  mixers: { views: ['extras'], basic: ['mixers'], type: 'mixer', size: '200 ml bottle', picture: 'soda' },
  glassware: { views: ['extras'], basic: ['glassware'], type: 'glassware', size: '', picture: 'glassware' },
  gifts: { views: ['gifts'], basic: ['gifts'], type: 'gift', size: '', picture: 'gift-set' },
} satisfies Record<string, Category>;

export type CategoryName = keyof typeof CATEGORIES;
