import { chooseOption } from '../../src/core/models/option-choice';
import { listOf, numberOf, recordOf, textOf, textsOf, flagOf, type RequestData } from '../rest/request-data';
import { PRODUCT_GROUPS } from '../products/groups-and-brands';
import { PRODUCTS, type ProductOption, type ProductRecord, type StoreEntry } from '../products/shelf';
import { LARGE_CHAIN_STORES } from '../stores/large-chain';
import { SINGLE_STORES } from '../stores/single-stores';
import { findStore, STORES, storesUnder } from '../stores/stores';

/** Lists that belong to who is asking: favourites, former purchases, lists with names of their own. */
export type ListReader = (name: string) => ReadonlySet<string>;

const plain = (text: string): string =>
  text
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '')
    .replace(/[’'“”"]/g, '')
    .toLowerCase();

const searchTexts = new WeakMap<ProductRecord, string>();

/** Everything that a typed word may meet, each word after a blank. */
const searchTextOf = (product: ProductRecord): string => {
  const known = searchTexts.get(product);
  if (known !== undefined) return known;
  const { name, producer, basic_category, views, additional_properties } = product;
  const text = ` ${plain([name, producer, ...basic_category, ...views, ...Object.values(additional_properties)].join(' '))}`;
  searchTexts.set(product, text);
  return text;
};

export const matchesText = (product: ProductRecord, text: string): boolean =>
  plain(text)
    .split(/[^a-z0-9&%.]+/)
    .filter((word) => word !== '' && word !== '&')
    .every((word) => searchTextOf(product).includes(` ${word}`));

/** Values of one property as the filters see them: "Grenache, Syrah" is two. */
export const propertyValues = (product: ProductRecord, key: string): string[] => {
  if (key === 'brand' || key === 'brands') return [product.producer];
  if (key === 'basic_category' || key === 'basic-category') return [...product.basic_category];
  const value = product.additional_properties[key];
  return value === undefined ? [] : String(value).split(', ');
};

/** Links lower-case the values that they carry, so letter case never decides. */
const holdsOneOf = (values: readonly string[], wanted: readonly string[]): boolean =>
  wanted.length === 0 || values.some((value) => wanted.some((text) => text.toLowerCase() === value.toLowerCase()));

/** How many of the products hold each value of each property. */
export const countProperties = (products: readonly ProductRecord[]): Map<string, Map<string, number>> => {
  const properties = new Map<string, Map<string, number>>();
  for (const product of products) {
    for (const key of Object.keys(product.additional_properties)) {
      const counts = properties.get(key) ?? new Map<string, number>();
      for (const value of propertyValues(product, key)) counts.set(value, (counts.get(value) ?? 0) + 1);
      properties.set(key, counts);
    }
  }
  return properties;
};

/** The values of each property that the products hold. */
export const propertyLists = (products: readonly ProductRecord[]): Record<string, string[]> =>
  Object.fromEntries([...countProperties(products)].map(([key, counts]) => [key, [...counts.keys()]]));

/** Bottles carry their number behind the digits of things that only shops number. */
export const barcodeOf = ({ id }: ProductRecord): string => `20000000${id}`;

export const firstOption = (product: ProductRecord): ProductOption | undefined =>
  product.merchants[0]?.product_options[0];

const STORES_WITH_USUAL_GOODS = new Set([...LARGE_CHAIN_STORES, ...SINGLE_STORES].map(({ id }) => id));

/**
 * What the first store of the small chain sells, at its prices. Five hundred entries for each product would be too many
 * to keep. No store has everything.
 */
const usualEntry = ({ id, merchants }: ProductRecord, storeId: string): StoreEntry | undefined => {
  const model = merchants.find(({ merchant_id }) => merchant_id === STORES[0]!.id);
  const { name = '', address } = findStore(storeId) ?? {};
  if (!model || (Number(id) + Number(storeId)) % 3 === 0) return undefined;
  const product_options = model.product_options.map((option) => ({
    ...option,
    option_id: `${option.option_id}-${storeId}`,
    merchant_id: storeId,
    product_url: String(option.product_url).replace(/\d+$/, storeId),
  }));
  return { ...model, merchant_id: storeId, merchant_name: name, full_address: address?.full_address, product_options };
};

/** The product as the given stores sell it; nothing when none of them does. */
export const soldBy = (product: ProductRecord, storeIds: readonly string[]): ProductRecord | undefined => {
  const merchants = storeIds.flatMap((id) => {
    if (STORES_WITH_USUAL_GOODS.has(id)) return usualEntry(product, id) ?? [];
    return product.merchants.filter((entry) => entry.merchant_id === id);
  });
  return merchants.length === 0 ? undefined : { ...product, merchants };
};

/** The stores that a request is about: one, several, or every store of the chain. */
export const storesAskedFor = (data: RequestData): string[] => {
  const named = [...textsOf(data['merchant_ids']), ...textsOf(data['merchant_id']), ...textsOf(data['merchant'])];
  const stores = [...new Set(named.flatMap((text) => text.split(',')).flatMap((id) => storesUnder(id.trim())))];
  return named.length > 0 ? stores : STORES.map((store) => store.id);
};

/** Nothing for products whose price the store only tells when asked. They stand last in either order. */
export const priceOf = (product: ProductRecord): number => chooseOption(product)?.price ?? 0;

const ORDERS: Readonly<Record<string, (first: ProductRecord, second: ProductRecord) => number>> = {
  'name asc': (first, second) => first.name.localeCompare(second.name),
  'name desc': (first, second) => second.name.localeCompare(first.name),
  'price asc': (first, second) => (priceOf(first) || Infinity) - (priceOf(second) || Infinity) || 0,
  'price desc': (first, second) => priceOf(second) - priceOf(first),
};

/** Chosen values by property, from `additional_properties` or from the older `additional_properties[key][]`. */
const propertyCriteria = (data: RequestData): [string, string[]][] =>
  Object.entries(recordOf(data['additional_properties'])).map(([key, value]) => [key, textsOf(value)]);

const hasOption = ({ merchants }: ProductRecord, ids: readonly string[]): boolean =>
  merchants.some(({ product_options }) => product_options.some(({ option_id }) => ids.includes(option_id)));

const inGroup = (id: string, product: ProductRecord): boolean =>
  PRODUCT_GROUPS.some((group) => group.id === id && group.product_ids.includes(product.id));

/**
 * Every product that the criteria let through, in the wanted order. `except` names a criterion to leave out: a filter
 * group counts what each of its values would give, so its own choice must not narrow it.
 */
export const searchProducts = (data: RequestData, lists: ListReader, except?: string): ProductRecord[] => {
  const stores = storesAskedFor(data);
  const wanted = (key: string): string[] => (key === except ? [] : textsOf(data[key]));
  const ids = wanted('ids');
  const optionIds = wanted('option_ids');
  const barcode = textOf(data['barcode']);
  const text = textOf(data['text']) || textOf(data['name']);
  const categories = wanted('basic_category');
  const views = wanted('views');
  const brands = [...wanted('brands'), ...wanted('brand')];
  const tags = [...wanted('tags'), ...wanted('tag')];
  const groupId = textOf(data['filtered_group_id']);
  const lowest = except === 'price' ? 0 : numberOf(data['min_price']);
  const highest = except === 'price' ? Infinity : numberOf(data['max_price'], Infinity);
  const named = [
    ...(except === 'list_name' ? [] : textsOf(data['list_name'])),
    ...(flagOf(data['customer_favorites']) && except !== 'customer_favorites' ? ['favorites'] : []),
    ...(flagOf(data['customer_purchased_products']) ? ['purchased'] : []),
  ].map(lists);
  const properties = propertyCriteria(data).filter(([key]) => key !== except);

  const found = PRODUCTS.flatMap((product) => soldBy(product, stores) ?? []).filter((product) => {
    const price = priceOf(product);
    return (
      (ids.length === 0 || ids.includes(product.id)) &&
      (optionIds.length === 0 || hasOption(product, optionIds)) &&
      (barcode === '' || barcode === barcodeOf(product)) &&
      (text === '' || matchesText(product, text)) &&
      holdsOneOf(product.basic_category, categories) &&
      holdsOneOf(product.views, views) &&
      holdsOneOf([product.producer], brands) &&
      tags.every((tag) => matchesText(product, tag)) &&
      (groupId === '' || inGroup(groupId, product)) &&
      price >= lowest &&
      price <= highest &&
      named.every((list) => list.has(product.id)) &&
      properties.every(([key, values]) => holdsOneOf(propertyValues(product, key), values))
    );
  });
  const order = ORDERS[textOf(data['order'])];
  return order ? found.sort(order) : found;
};

/** Products in the order of the given ids, as lists are asked for. */
export const productsById = (ids: readonly unknown[], storeIds: readonly string[]): ProductRecord[] =>
  listOf(ids)
    .map(textOf)
    .flatMap((id) => PRODUCTS.filter((product) => product.id === id))
    .flatMap((product) => soldBy(product, storeIds) ?? []);
