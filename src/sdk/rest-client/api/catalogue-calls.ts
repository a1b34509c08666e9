/*
 * Puts together the requests for products, for what one store sells and what is said about it, for
 * a customer's favourites, and for recipes and categories. Each factory closes over the client it
 * is given and returns plain functions that turn their arguments into a path and a set of
 * parameters, then hand both to the client. Long lists go through SkippableMethod, whose result
 * can still be paged, while the other calls send straight away. Nothing is stored here, but calls
 * that use laidOver write into the record passed to them, so a caller sees its own object change.
 * Argument checks throw at once, before a request exists, and do not show up as a rejected answer.
 */
import { dataOf } from '../answers';
import type { RestCore } from '../core';
import { OstrelSDKError } from '../errors';
import { apiPath } from '../paths';
import type {
  Address,
  ContainerRecord,
  Coordinates,
  Identifier,
  Merchant,
  OfferType,
  Product,
  SearchPage,
  SearchParams,
  SearchPreviewParams,
} from '../records';

/**
 * Keeps the known search keys typed while letting a caller add filters of other names.
 */
type Params = SearchParams & Record<string, unknown>;

/** Lays the call's own keys over the caller's record itself: searches go on to page with that record. */
const laidOver = (params: object | undefined, keys: object): object => Object.assign(params ?? {}, keys);

/**
 * Turns the two ways of naming a target into request keys: the string '7' becomes { merchant_id:
 * '7' }, and a record with both lat and lng is returned as it is, extra keys included. A number is
 * refused, so a numeric store id must be made a string first.
 */
function previewTarget(target: unknown): object {
  if (typeof target === 'string') return { merchant_id: target };
  // Has to come before the next check, because the in operator throws a TypeError of its own on
  // null and on primitives.
  if (typeof target !== 'object' || target === null) throw new Error('Invalid Params');
  if (!('lat' in target && 'lng' in target)) throw new Error('Either :merchant_id or [:lng, :lat] is required.');
  return target;
}

/** Products, wherever they are sold. */
export const productCalls = (client: RestCore) => ({
  list: (params?: SearchParams | null) => client.SkippableMethod('products/list.json')<Product[]>(params),

  /** Products of the stores that serve a place. */
  search(lat: number, lng: number, params?: SearchParams) {
    if (!lat || !lng) throw new Error('lat and lng must be specified.');
    // The keys of the call are laid on last, so a lat, lng or new_style already in params is
    // overwritten.
    return client.SkippableMethod('products/search.json')<SearchPage>(laidOver(params, { new_style: true, lat, lng }));
  },

  /** What a search would find, while its text is being typed; in one store or around a place. */
  searchPreview(initParams: string | Coordinates, params: SearchPreviewParams) {
    // The target is checked before params, so when both are wrong the error about the target is
    // the one thrown.
    const target = previewTarget(initParams);
    // Tests that the key is there, not what it holds: { offer_type: undefined } passes, {} does
    // not.
    if (!params || !('offer_type' in params)) throw new Error("Offer type wasn't provided.");
    // For the store '7' the caller's record gains merchant_id '7' and the preview flag; for a
    // place it gains lat and lng instead. Its offer_type stays as it was.
    const data = laidOver(params, { ...target, qz_request_flag_fast_search_preview: true });
    interface Preview {
      readonly products: Product[];
      readonly keywords: { readonly name: string }[];
    }
    // Hands the envelope on untouched, where searchAutocomplete makes a message out of it.
    return dataOf(client.getJSON<Preview>('products/search_preview.json', data), (envelope) => envelope);
  },

  searchAutocomplete(term: string, merchant_id?: Identifier) {
    // Without a store the key is left out altogether, not sent with an undefined value.
    const data = { term, ...(merchant_id ? { merchant_Id: merchant_id } : {}) };
    return dataOf(
      client.getJSON<{ readonly input: string; readonly suggestion: string }>(
        'products/search_autocomplete.json',
        data,
      ),
      (envelope) => `Received a bad response from autocomplete: ${JSON.stringify(envelope)}`,
    );
  },

  /** The properties of a store's matching products, each with its values. */
  getAdditionalProperties: (merchant_id: Identifier, params?: Params) =>
    client.getJSON<{ readonly additional_properties: Readonly<Record<string, unknown>> }>(
      'products/additional_properties.json',
      laidOver(params, { merchant_id }),
    ),

  /** The same, with the number of products behind each value. */
  getAdditionalPropertiesStats: (merchant_id: Identifier, params?: Params) =>
    client.getJSON<{ readonly additional_properties: Readonly<Record<string, Readonly<Record<string, number>>>> }>(
      'products/additional_properties_stats.json',
      laidOver(params, { merchant_id }),
    ),

  // The store travels as merchant here and in by_barcode, not as merchant_id as in the searches.
  // Both calls build a fresh record, so there is no caller's object to change.
  related: (product_id: Identifier, merchant_id: Identifier, offer_type?: OfferType) =>
    client.SkippableMethod(apiPath`products/${product_id}/related.json`)<SearchPage>({
      new_style: true,
      offer_type,
      merchant: merchant_id,
    }),

  // Passes params on unchanged, since both ids are already in the path. The product id stands
  // where the path names a category.
  getProductContainer: (product_id: Identifier, merchant_id: Identifier, params?: object) =>
    client.getJSON<ContainerRecord>(apiPath`merchants/${merchant_id}/product_categories/${product_id}`, params),

  nameSuggestion: (query: string) => client.getJSON<Product[]>('products/name_suggestion.json', { text: query }),

  /** The product with that barcode, or similar ones. */
  by_barcode: (product_barcode: string, merchant_id: Identifier, offer_type?: OfferType) =>
    client.SkippableMethod('products/by_barcode.json')<SearchPage>({
      new_style: true,
      barcode: product_barcode,
      offer_type,
      merchant: merchant_id,
    }),
});

/**
 * The only keys that supplyingProducts takes over from its query; others are dropped without an
 * error.
 */
const SUPPLY_KEYS = ['entity_id', 'products_params', 'entities_params'];

/**
 * The type lets every key be absent, but supplyingProducts throws unless at least one of them has
 * a truthy value.
 */
export interface SupplyQuery {
  readonly entity_id?: Identifier;
  readonly products_params?: object;
  readonly entities_params?: object;
}

/** What a store sells and what is said about it. */
export const merchantCatalogueCalls = (client: RestCore) => ({
  /** One store's products. */
  search(merchant_id: Identifier, params?: SearchParams) {
    // The search by place uses the same path, so a missing store has to be caught here, before a
    // request goes out that names none.
    if (!merchant_id) throw new Error('merchnat id must be specified.');
    return client.SkippableMethod('products/search.json')<SearchPage>(
      laidOver(params, { new_style: true, merchant_id }),
    );
  },

  merchantsSearch(merchant_ids: readonly Identifier[], params?: SearchParams) {
    // Catches a missing list only; an empty array is truthy and is sent.
    if (!merchant_ids) throw new Error('merchnat ids must be specified.');
    return client.SkippableMethod('products/search.json')<SearchPage>(laidOver(params, { merchant_ids }));
  },

  // The product goes into the path and the store into the parameters, replacing a merchant_id that
  // params may already hold.
  fetchProduct: (merchant_id: Identifier, product_id: Identifier, params?: object) =>
    client.getJSON<Product>(apiPath`products/${product_id}/details.json`, laidOver(params, { merchant_id })),

  /** Stores that hold matching products. */
  offeringProduct: (params?: SearchParams) => client.getJSON<Merchant[]>('merchants.json', params),

  /** Stores that are supplied with matching products. */
  supplyingProducts(query_params: SupplyQuery, merchant_fields?: readonly string[], limit = 100, skip = 0) {
    // The fallback to an empty record makes a null query end in the error below, not in a
    // TypeError from Object.entries.
    const query = Object.entries(query_params ?? {}).filter(([key]) => SUPPLY_KEYS.includes(key));
    // Looks at values, not at keys: { entity_id: undefined } is refused, while { products_params:
    // {} } passes because an empty object is truthy.
    if (!query.some(([, value]) => Boolean(value))) throw new OstrelSDKError('query_params cannot be empty');
    return client.getJSON<{ readonly entity: Merchant; readonly products: Product[] }[]>(
      'supply_chain/merchants.json',
      { ...Object.fromEntries(query), merchant_fields, limit, skip },
    );
  },

  discountInfo: (merchantId: Identifier, productId: Identifier) =>
    client.getJSON(apiPath`merchants/${merchantId}/product/${productId}/discount_info.json`),

  // The option is sent as option_id beside the address, while the store and the product are in the
  // path.
  offers: (address: Address | string, productId: Identifier, productOption: Identifier, merchantId: Identifier) =>
    client.getJSON<unknown[]>(apiPath`merchants/${merchantId}/product/${productId}/offers.json`, {
      address,
      option_id: productOption,
    }),

  externalReviews: (merchantId: Identifier, productId: Identifier, optionId?: Identifier) =>
    client.getJSON(apiPath`merchants/${merchantId}/product/${productId}/external_reviews.json`, {
      option_id: optionId,
    }),

  customerReviews: (merchantId: Identifier, productId: Identifier) =>
    client.getJSON(apiPath`merchants/${merchantId}/product/${productId}/customer_reviews.json`),

  // Both ids are sent twice, in the path and in the body.
  customerReview: (merchantId: Identifier, productId: Identifier, review: string, rating: number) =>
    client.postJSON(apiPath`merchants/${merchantId}/product/${productId}/customer_review.json`, {
      merchant_id: merchantId,
      product_id: productId,
      review,
      rating,
    }),
});

/**
 * Adding and removing share this path and differ only in the HTTP method, so a change here moves
 * both.
 */
const favoritePath = (merchant: Identifier, product: Identifier) =>
  apiPath`users/customer/merchant/${merchant}/favorite_product/${product}.json`;

/** The signed-in customer's favourites in one store. */
export const favoriteCalls = (client: RestCore) => ({
  getFavorites: (merchant_id: Identifier) =>
    client.getJSON<Product[]>(apiPath`users/customer/merchant/${merchant_id}/favorite_products.json`),
  addFavorite: (merchant_id: Identifier, product_id: Identifier) =>
    client.postJSON(favoritePath(merchant_id, product_id)),
  removeFavorite: (merchant_id: Identifier, product_id: Identifier) =>
    client.deleteJSON(favoritePath(merchant_id, product_id)),
});

export const inspirationCalls = (client: RestCore) => ({
  getRecipes: (merchant_id: Identifier) =>
    client.getJSON<unknown[]>('products/recipes', { merchant_id, new_style: true }),
  /** From 1 to 5. */
  postRecipeRating: (recipe_id: Identifier, rating: number) =>
    client.postJSON<{ readonly recipe_rating: number }>(apiPath`products/recipes/${recipe_id}/rating.json`, { rating }),
  // One view or a list of them goes out under the same key, views, without being wrapped.
  getBasicCategories: (allViews: readonly string[] | string, merchId: Identifier) =>
    client.getJSON(apiPath`merchants/${merchId}/basic_categories.json`, { views: allViews }),
});
