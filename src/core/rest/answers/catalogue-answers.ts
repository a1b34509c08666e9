import type { ProductRecord, StockUnit } from '../../models/product-record';
import type { ActionRecord } from './common';

export interface FoundProducts {
  readonly products: readonly ProductRecord[];
}

/** What goes into a drink, and the bottle of it that the store sells. */
export interface Ingredient {
  readonly name: string;
  readonly product?: ProductRecord | null;
}

export interface RecipeRecord {
  readonly id: string;
  readonly name: string;
  readonly image?: string | null;
  readonly recipe_rating?: number | null;
  readonly time?: string | null;
  readonly servings?: string | null;
  readonly glass_type?: string | null;
  readonly difficulty?: string | null;
  readonly flavor?: string | null;
  readonly ingredients?: readonly Ingredient[] | null;
  /** Markup. */
  readonly instructions?: string | null;
}

/** What a search gives that does not ask for the newer form. */
export interface ProductRows {
  readonly products: readonly { readonly product: ProductRecord }[];
}

export interface BrandRecord {
  readonly name?: string;
  readonly logo_image_url?: string | null;
  readonly description?: string | null;
  readonly number_of_products_for_merchant?: number | null;
}

/** What a keyword stands for: one of the three. */
export interface KeywordParams {
  readonly basic_category?: readonly string[] | null;
  readonly brand?: BrandRecord | null;
  readonly additional_properties?: Readonly<Record<string, readonly unknown[]>> | null;
}

export interface KeywordRecord {
  readonly name?: string;
  readonly type?: string;
  readonly params?: KeywordParams | null;
}

/** What the server finds for a text that is still being typed. */
export interface SearchPreview {
  readonly keywords?: readonly KeywordRecord[] | null;
  readonly products?: readonly ProductRecord[] | null;
}

/** What selects a choice: one key of the product query with its value. A price range has both of its bounds. */
export type FilterQuery = Readonly<Record<string, string | number | boolean>>;

/** One choice of a group, such as the country France. */
export interface SearchFilterValue {
  readonly display: string;
  /** How many products would be left with this choice. */
  readonly count: number;
  /** Whether the choice is part of the current query. */
  readonly active: boolean;
  readonly query: FilterQuery;
  readonly tooltip?: string | null;
}

export interface PriceBound {
  readonly key: string;
  readonly value: number;
}

export interface SearchFilterGroup {
  readonly display: string;
  readonly values: readonly SearchFilterValue[];
  /** The lower and the upper bound; the price group only. */
  readonly limits?: readonly PriceBound[] | null;
}

export interface ProductListName {
  readonly list_name: string;
}

export interface ProductListStatus extends ProductListName {
  in_list: boolean;
  /** The server fills the list by itself. */
  readonly read_only?: boolean;
}

export interface CustomerReviews {
  readonly reviews?:
    | readonly {
        readonly reviewer_name?: string | null;
        readonly rating?: number | null;
        readonly created_at?: string | null;
        readonly review?: string | null;
        readonly is_empty_review?: boolean;
      }[]
    | null;
  readonly number_of_ratings?: number | null;
  /** The server spells it so. */
  readonly avarage_rating?: number | null;
}

export interface ExternalReviews {
  readonly reviews?:
    | readonly {
        readonly pretty_name?: string | null;
        readonly rating?: number | null;
        readonly acronym?: string | null;
        readonly review?: string | null;
      }[]
    | null;
  readonly number_of_ratings?: number | null;
}

/** What the customer ordered of a product last. */
export interface LastOrder {
  readonly single_product_order?: {
    readonly created_at?: string;
    /** In base units. */
    readonly quantity?: number;
    readonly price?: number;
    readonly stock_unit?: StockUnit | null;
  } | null;
}

/** A price for those who buy more, at other times or with other things. */
export interface PriceRuleRecord {
  readonly grouping_name: string;
  readonly grouping_position: number;
  readonly grouping_assortment_name?: string | null;
  readonly sorting_position: number;
  readonly available: boolean;
  readonly display_elements?: Readonly<
    Partial<Record<'top_left' | 'bottom_left' | 'top_right' | 'bottom_right', string | null>>
  >;
  readonly metadata?: {
    readonly html?: { readonly icon?: string; readonly css?: Readonly<Record<string, string>> };
    readonly tooltip?: string;
  } | null;
  readonly app_actions?: readonly (ActionRecord & { readonly title?: string | null })[] | null;
}

/** Where the same product is sold: the stores' offers by their ids. */
export type OffersByStore = Readonly<Record<string, readonly { readonly type: string; readonly price?: string }[]>>;

/** How a product gets to the customer, in the server's own markup. */
export interface Offer {
  readonly type_html?: string;
  readonly description_html?: string;
  readonly price_html?: string;
}

export interface PlainOffer {
  readonly type?: string;
  readonly plain_price?: string | number;
  readonly description?: string;
}
