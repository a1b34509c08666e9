/*
 * Maps questions about products, their reviews and the lists they are kept in to paths and fields
 * for the road. The barcode, id and nearby searches meet in one local search function and differ
 * only in the criteria they put together. Review calls share a path builder that takes the store
 * from the product itself. Paths with ids in them are given as functions, so they are built when
 * the road runs them and not while the arguments are put together.
 */
import { restPath } from '../../../shared/rest-path';
import type { ProductRecord } from '../../models/product-record';
import type {
  CustomerReviews,
  ExternalReviews,
  FoundProducts,
  LastOrder,
  PriceRuleRecord,
  ProductListName,
  ProductRows,
} from '../answers/catalogue-answers';
import type { ContainerRecord } from '../answers/content-answers';
import type { RequestRoad } from '../request-road';
import { listPath, onBehalfOf } from './catalogue-calls';
import type { Done, Fields, MaybeId } from './call-types';

/** What the calls about one product read of it. */
export interface ReviewedProduct {
  readonly id?: MaybeId;
  readonly currentOptionId?: MaybeId;
  /**
   * Only the first entry is read, as the store that the review calls are about, so the order
   * matters.
   */
  readonly merchants?: readonly { readonly merchant_id?: MaybeId }[] | null;
}

interface Completion {
  /** The text that was completed. */
  readonly input: string;
  /** What would follow it. */
  readonly suggestion: string;
}

interface NearbyQuery {
  readonly lat?: number;
  readonly lng?: number;
  /**
   * Spread into the top level of the criteria after the fixed ones, so a key such as limit in here
   * replaces the fixed value.
   */
  readonly apiTrackingData?: Fields;
}

/**
 * Gives undefined when merchants is missing, null or empty; none of these throws here.
 */
const firstStore = (product: ReviewedProduct) => product.merchants?.[0]?.merchant_id;

/**
 * For product 5, first sold by store 3, the kind 'external_reviews' gives
 * merchants/3/product/5/external_reviews.json. The product is read when the returned function
 * runs, not when it is made.
 */
const reviewPath = (product: ReviewedProduct, kind: string) => () =>
  restPath`merchants/${firstStore(product)}/product/${product.id}/${kind}.json`;

/** What a single product's page asks, and what the customer does with a product. */
export const productCalls = (road: RequestRoad) => {
  // A GET that is sent directly keeps an undefined field as an empty value and drops a null one. A
  // search without coordinates therefore still carries the keys lat and lng, with nothing in them.
  const search = (criteria: Fields) => road.getJSON<FoundProducts>('products/search.json', criteria);

  return {
    // A merchantId that is undefined, null, 0 or an empty string spreads to nothing, so the key is
    // then absent and not empty.
    searchAutocomplete: (term: string, merchantId?: MaybeId) =>
      // The server spells this one key with a capital.
      road.getJSON<Completion>('products/search_autocomplete.json', {
        term,
        ...(merchantId && { merchant_Id: merchantId }),
      }),
    // The 5000 radius, the pick-up method and the limit of 6 are defaults in effect, because
    // apiTrackingData is spread last. The search by product id sets neither a radius nor a method.
    searchByBarcode: ({ barcode, lat, lng, apiTrackingData }: NearbyQuery & { readonly barcode: unknown }) =>
      search({
        barcode,
        lat,
        lng,
        radius: 5000,
        new_style: true,
        method: 'pick_up',
        limit: 6,
        ...apiTrackingData,
      }),
    searchByProductID: ({ productID, lat, lng, apiTrackingData }: NearbyQuery & { readonly productID: MaybeId }) =>
      search({ ids: [productID], lat, lng, new_style: true, limit: 6, ...apiTrackingData }),
    /** What is sold around a place, with the whole records of the stores that have it. */
    searchAround: (place: { readonly lat: number; readonly lng: number }, radius: number, criteria: Fields) =>
      search({ ...criteria, full_merchant_data: true, radius, new_style: true, ...place }),
    // The store comes from the road's configuration and is read at the time of the call, so a
    // later change of merchantId shows in the next call.
    productDetails: (productId: MaybeId) =>
      road.getJSON<ProductRecord>(() => restPath`products/${productId}/details.json`, {
        merchant_id: road.config.merchantId,
      }),
    products: {
      // Uses the same path as the searches above but reads the answer as rows. The merchant_ids
      // argument is placed last and wins over one in the criteria.
      merchantsSearch: (merchant_ids: readonly MaybeId[], criteria: Fields) =>
        road.getJSON<ProductRows>('products/search.json', { ...criteria, merchant_ids }),
      // The category comes first in the parameters but second in the path; both are plain ids, so
      // the compiler does not notice a swap.
      getProductContainer: (categoryId: MaybeId, merchantId: MaybeId, fields?: Fields) =>
        road.getJSON<ContainerRecord>(() => restPath`merchants/${merchantId}/product_categories/${categoryId}`, fields),
      // Asks the list path with a single id, so the answer is an array even for one product.
      getProduct: (productId: MaybeId) =>
        road.getJSON<ProductRecord[]>('products/list.json', { ids: [productId], new_style: true }),
    },
    getPriceEstimation: (productId: MaybeId) =>
      road.getJSON<unknown>(() => restPath`products/${productId}/price_estimation.json`),
    getLastOrderDetails: (merchantId: MaybeId, optionId: MaybeId) =>
      road.getJSON<LastOrder>(
        () => restPath`merchants/${merchantId}/product_option/${optionId}/last_order_details.json`,
      ),
    // What onBehalfOf returns is spread last, so it would replace a pricing_period of its own.
    getProductPriceRules: (merchantId: MaybeId, optionId: MaybeId, pricing_period?: unknown, actingAsEntity?: string) =>
      road.getJSON<readonly PriceRuleRecord[]>(
        () => restPath`merchants/${merchantId}/product_option/${optionId}/prices.json`,
        {
          pricing_period,
          ...onBehalfOf(road, actingAsEntity),
        },
      ),
    customerReviews: (product: ReviewedProduct) =>
      road.getJSON<CustomerReviews>(reviewPath(product, 'customer_reviews')),
    // The store and product ids go out twice, in the path and in the body, and both come from the
    // same product object.
    customerReview: (product: ReviewedProduct, review: string | undefined, rating: number) =>
      road.postJSON<Done>(reviewPath(product, 'customer_review'), {
        merchant_id: firstStore(product),
        product_id: product.id,
        review,
        rating,
      }),
    externalReviews: (product: ReviewedProduct) =>
      road.getJSON<ExternalReviews>(reviewPath(product, 'external_reviews'), { option_id: product.currentOptionId }),
    submitGeneralReview: (merchantId: MaybeId, review: Fields) =>
      road.postJSON<Done>(() => restPath`merchants/${merchantId}/reviews.json`, review),

    // The flag picks only the last part of the path: true gives 'add_product', false
    // 'remove_product'. The body is the same either way.
    updateProductListItem: (
      entityType: string,
      entityId: MaybeId,
      product: { readonly id?: MaybeId },
      add: boolean,
      list_name: string,
    ) =>
      road.postJSON<Done>(listPath(entityType, entityId, add ? 'add_product' : 'remove_product'), {
        list_name,
        product_id: product.id,
      }),
    // The list is named in the data, which deleteJSON takes as its third argument, after a flag.
    deleteProductList: (entityType: string, entityId: MaybeId, list_name: string) =>
      road.deleteJSON<ProductListName[]>(listPath(entityType, entityId, 'remove_product_list.json'), false, {
        list_name,
      }),
  };
};
