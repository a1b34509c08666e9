/*
 * Turns a ProductDraft into the full ProductRecord that clients receive, and into the spec from
 * which its picture is drawn. productFrom walks the stores of a draft, and optionOf builds each
 * option anew for each store, with that store's price, stock and id. Defaults come first and the
 * draft's own fields are spread last, so a draft can replace nearly anything, even with undefined.
 * Nothing here changes after loading; the tables by store number and CATEGORIES are the shared
 * ground.
 */
import type { PictureSpec } from '../../art/picture-spec';
import { ASSETS } from '../../assets';
import { averageRating, sampleReviews } from '../reviews';
import { SECOND_CHAIN_STORES } from '../../stores/second-chain';
import { findStore, STORES } from '../../stores/stores';
import {
  CATEGORIES,
  type Category,
  type CategoryName,
  type OptionDraft,
  type ProductDraft,
  type ProductOption,
  type ProductRecord,
  type Size,
  type StoreEntry,
} from './product-record';
import { BOTTLE } from './units';

/** Reads "6 pack 12 oz bottle" or "750 ml bottle". */
const sizeFrom = (text: string): Size | undefined => {
  // "6 pack 12 oz bottle" gives pack "6 pack", quantity "12", measure "oz" and unit "bottle"; the
  // empty array leaves all four undefined when nothing matches.
  const [, pack, quantity, measure, unit] = /^(?:(\d+ pack) )?([\d.]+) (\w+)(?: (\w+))?$/.exec(text) ?? [];
  // The empty size of glassware and gifts ends here, and optionOf then leaves the size out.
  if (!quantity || !measure) return undefined;
  return { quantity: Number(quantity), measure, ...(unit ? { unit } : {}), ...(pack ? { pack } : {}) };
};

/**
 * NFD splits é into e and an accent, which the next step drops; otherwise the letter would turn
 * into a hyphen. "Cerro Lumbral Torrontés" becomes cerro-lumbral-torrontes.
 */
const slugOf = (text: string): string =>
  text
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '')
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, '-')
    .replace(/^-|-$/g, '');

const SIZES = ['thumbnail', 'small', 'medium', 'large', 'larger', 'original'] as const;

/** Addresses of one drawn picture. The name of the size stands in the path once, since clients replace it there. */
const pictureAddresses = (name: string): Record<string, string> =>
  Object.fromEntries(SIZES.map((size) => [size, `${ASSETS}/pictures/${size}/${name}.svg`]));

/**
 * Further views count from 2, since the primary picture is the first: with six more, 6524 gets
 * 6524-2 to 6524-7.
 */
const imagesOf = (name: string, more: number) => ({
  primary: pictureAddresses(name),
  more_images: Array.from({ length: more }, (_, index) => pictureAddresses(`${name}-${index + 2}`)),
});

/** No two stores have the same stock and prices: by the park all is cheaper, and on the hill dearer. */
const STOCK_SHARE: Record<string, number> = { '4102': 0.5, '4103': 0.25 };
/**
 * Amounts to add, not factors. The second chain rises by its position in the list: 0, 0.25, 0.5
 * and so on.
 */
const SURCHARGE: Record<string, number> = {
  '4102': -0.5,
  '4103': 1,
  ...Object.fromEntries(SECOND_CHAIN_STORES.map(({ id }, index) => [id, index * 0.25])),
};

const ALL_STORES = [...STORES, ...SECOND_CHAIN_STORES].map((store) => store.id);

/** The last digit of a store's number, and both for a chain that has more than ten. */
const markOf = (storeId: string): string => storeId.slice(storeId.startsWith('42') ? -2 : -1);

/**
 * The second option of 6541 at store 4103 is 654123. Keep a product below ten options: the parts
 * have no separator, so an eleventh could share its id with the first one at a store with a
 * two-digit mark.
 */
const optionIdOf = (productId: string, index: number, storeId: string): string =>
  `${productId}${index + 1}${markOf(storeId)}`;

const propertiesOf = ({ category, maker, properties }: ProductDraft) => {
  // CATEGORIES keeps the narrow type of each entry, and some have no style; the cast makes it
  // readable as optional.
  const { type, style } = CATEGORIES[category] as Category;
  return { type, brands: maker, ...(style ? { style } : {}), ...properties };
};

/**
 * Yields undefined without a pack, which optionOf can spread without adding a key.
 */
const packOf = ({ pack }: ProductDraft, storeId: string) =>
  pack && {
    stock_components: pack.map(([productId, quantity, size]) => ({
      quantity,
      option: { option_id: optionIdOf(productId, 0, storeId), option_params: { size } },
    })),
  };

const optionOf = (draft: ProductDraft, option: OptionDraft, index: number, storeId: string): ProductOption => {
  const category = CATEGORIES[draft.category];
  const size = sizeFrom(option.size ?? draft.size ?? category.size);
  // A stock of 0 counts as given and does not fall through to 24.
  const stock = option.stock ?? draft.stock ?? 24;
  const surcharge = SURCHARGE[storeId] ?? 0;
  const before = option.was ?? draft.was;
  // A vintage gets a picture of its own, such as 6521-2019, a name that pictureNamed can take
  // apart again.
  const name = option.vintage ? `${draft.id}-${option.vintage}` : draft.id;
  // Later spreads win: draft.option over the defaults, option.fields over both. A price of 0 stays
  // 0 without the surcharge, and rounding up keeps the last piece on sale where a store has a
  // share of the stock.
  return {
    option_id: optionIdOf(draft.id, index, storeId),
    product_id: draft.id,
    merchant_id: storeId,
    default_option: index === 0,
    price: option.price === 0 ? 0 : option.price + surcharge,
    original_price: before === undefined ? null : before + surcharge,
    quantity: Math.ceil(stock * (STOCK_SHARE[storeId] ?? 1)),
    max_purchase_quantity: null,
    product_url: `${ASSETS}/shop${pathOf(draft)}?store=${storeId}`,
    option_params: { ...(size ? { size } : {}), ...(option.vintage ? { vintage: option.vintage } : {}) },
    original_option_params: {},
    additional_properties: propertiesOf(draft),
    rich_properties: [],
    product_lists_info: {},
    product_modifiers: [],
    product_badges: [],
    product_badge_icons: [],
    store_specific_tags: [],
    ...(size?.unit === 'bottle' ? { stock_unit: BOTTLE } : {}),
    option_display_data: { images: imagesOf(name, draft.morePictures ?? 0) },
    ...packOf(draft, storeId),
    ...draft.option,
    ...option.fields,
  };
};

const pathOf = ({ id, name }: ProductDraft): string => `/product/${slugOf(name)}/${id}`;

export const productFrom = (draft: ProductDraft): ProductRecord => {
  const category = CATEGORIES[draft.category];
  // Once a draft lists options, their prices count and draft.price is not read here.
  const options = draft.options ?? [{ price: draft.price }];
  const entries = (draft.stores ?? ALL_STORES).flatMap((storeId): StoreEntry[] => {
    const { name = '', address } = findStore(storeId) ?? {};
    // Without a list of stores the test gives undefined, not false, so the option stays. The index
    // also counts skipped options, which keeps the ids alike from store to store.
    const product_options = options.flatMap((option, index) =>
      option.stores?.includes(storeId) === false ? [] : optionOf(draft, option, index, storeId),
    );
    const place = { full_address: address?.full_address, coordinates: address?.location.coordinates };
    // A store that sells none of the options gets no entry.
    return product_options.length ? [{ merchant_id: storeId, merchant_name: name, ...place, product_options }] : [];
  });
  const reviews = sampleReviews(draft.id, draft.rating);
  return {
    id: draft.id,
    name: draft.name,
    producer: draft.maker,
    description: draft.description,
    basic_category: category.basic,
    views: category.views,
    additional_properties: propertiesOf(draft),
    product_url_path: pathOf(draft),
    product_rating: averageRating(reviews),
    number_of_product_ratings: reviews.length,
    show_add_to_cart: 1,
    customer_favorite: false,
    images: imagesOf(draft.id, draft.morePictures ?? 0),
    merchants: entries,
    ...draft.product,
  };
};

/** Pale wines stand in clear glass. */
const PALE_WINES: Partial<Record<CategoryName, string>> = { white: '#e8dc94', rose: '#f0a69c' };

/** What the drawing of a product is made from; the years of one wine differ only in the label. */
export const pictureSpecOf = (draft: ProductDraft, vintage?: string): PictureSpec => {
  // The year in a picture name goes before the one in the draft's properties.
  const year = vintage ?? draft.properties?.['vintage'];
  return {
    kind: CATEGORIES[draft.category].picture,
    name: draft.name,
    maker: draft.maker,
    liquid: PALE_WINES[draft.category],
    ...(year === undefined ? {} : { year: String(year) }),
    ...draft.picture,
  };
};
