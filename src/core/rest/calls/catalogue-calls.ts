import { entityPath, restPath } from '../../../shared/rest-path';
import type { ProductRecord } from '../../models/product-record';
import type { RequestRoad } from '../request-road';
import type { Done, Fields, Id } from './call-types';

export interface FoundProducts {
  readonly products: readonly ProductRecord[];
}

export interface ProductListName {
  readonly list_name: string;
}

export interface ProductListStatus extends ProductListName {
  in_list: boolean;
}

/** What the calls about one product read of it. */
export interface ReviewedProduct {
  readonly id?: Id;
  readonly currentOptionId?: Id;
  readonly merchants?: readonly { readonly merchant_id?: Id }[] | null;
}

interface NearbyQuery {
  readonly lat?: number;
  readonly lng?: number;
  readonly apiTrackingData?: Fields;
}

const firstStore = (product: ReviewedProduct) => product.merchants?.[0]?.merchant_id;

const reviewPath = (product: ReviewedProduct, kind: string) => () =>
  restPath`merchants/${firstStore(product)}/product/${product.id}/${kind}.json`;

/** Products, their search, reviews and lists. */
export const catalogueCalls = (road: RequestRoad) => {
  /** On whose behalf prices are asked, for business users only. */
  const onBehalfOf = (actingAsEntity: string | undefined) =>
    road.actorScope && actingAsEntity ? { actor_scope: road.actorScope, acting_as_entity: actingAsEntity } : {};
  const search = (criteria: Fields) => road.getJSON<FoundProducts>('products/search.json', criteria);
  const listPath = (entityType: string, entityId: Id, call: string) => () =>
    restPath`${entityPath({ type: entityType, id: entityId! })}/product_list/${call}`;

  return {
    search: (merchant_ids?: readonly Id[], ids?: readonly Id[], all_merchant_products?: boolean) =>
      search({ ids, merchant_ids, all_merchant_products, new_style: true, with_barcode: true }),
    productsSearch: (criteria: Fields) => search({ merchant_id: road.config.merchantId, new_style: true, ...criteria }),
    searchByBarcode: ({ barcode, lat, lng, apiTrackingData }: NearbyQuery & { readonly barcode: unknown }) =>
      search({ barcode, lat, lng, radius: 5000, new_style: true, method: 'pick_up', limit: 6, ...apiTrackingData }),
    searchByProductID: ({ productID, lat, lng, apiTrackingData }: NearbyQuery & { readonly productID: Id }) =>
      search({ ids: [productID], lat, lng, new_style: true, limit: 6, ...apiTrackingData }),
    getSearchPreview: <T = unknown>(merchantIds: string | number, text: string, actingAsEntity?: string) => {
      const ids = String(merchantIds).split(',');
      return road.getJSON<T>('products/search_preview.json', {
        text,
        ...(ids.length > 1 ? { merchant_ids: ids } : { merchant_id: merchantIds }),
        ...onBehalfOf(actingAsEntity),
        qz_request_flag_fast_search_preview: true,
      });
    },
    productDetails: (productId: Id) =>
      road.getJSON<ProductRecord>(() => restPath`products/${productId}/details.json`, {
        merchant_id: road.config.merchantId,
      }),
    getPriceEstimation: <T = unknown>(productId: Id) =>
      road.getJSON<T>(() => restPath`products/${productId}/price_estimation.json`),
    getLastOrderDetails: <T = { single_product_order?: unknown }>(merchantId: Id, optionId: Id) =>
      road.getJSON<T>(() => restPath`merchants/${merchantId}/product_option/${optionId}/last_order_details.json`),
    getProductPriceRules: <T = unknown[]>(
      merchantId: Id,
      optionId: Id,
      pricing_period?: unknown,
      actingAsEntity?: string,
    ) =>
      road.getJSON<T>(() => restPath`merchants/${merchantId}/product_option/${optionId}/prices.json`, {
        pricing_period,
        ...onBehalfOf(actingAsEntity),
      }),
    products: {
      merchantsSearch: (merchant_ids: readonly Id[], criteria: Fields) => search({ ...criteria, merchant_ids }),
      getSearchFilters: <T = unknown>(criteria: Fields) => road.getJSON<T>('products/search_filters.json', criteria),
      getProductContainer: <T = unknown>(categoryId: Id, merchantId: Id, fields?: Fields) =>
        road.getJSON<T>(() => restPath`merchants/${merchantId}/product_categories/${categoryId}`, fields),
      getProduct: (productId: Id) =>
        road.getJSON<ProductRecord[]>('products/list.json', { ids: [productId], new_style: true }),
    },

    customerReviews: <T = unknown>(product: ReviewedProduct) =>
      road.getJSON<T>(reviewPath(product, 'customer_reviews')),
    customerReview: <T = unknown>(product: ReviewedProduct, review: string | undefined, rating: number) =>
      road.postJSON<T>(reviewPath(product, 'customer_review'), {
        merchant_id: firstStore(product),
        product_id: product.id,
        review,
        rating,
      }),
    externalReviews: <T = unknown>(product: ReviewedProduct) =>
      road.getJSON<T>(reviewPath(product, 'external_reviews'), { option_id: product.currentOptionId }),
    submitGeneralReview: (merchantId: Id, review: Fields) =>
      road.postJSON<Done>(() => restPath`merchants/${merchantId}/reviews.json`, review),

    getProductItemLists: (entityType: string, entityId: Id, product_id: Id) =>
      road.getJSON<ProductListStatus[]>(listPath(entityType, entityId, 'product_status_in_lists.json'), { product_id }),
    updateProductListItem: (
      entityType: string,
      entityId: Id,
      product: { readonly id?: Id },
      add: boolean,
      list_name: string,
    ) =>
      road.postJSON<Done>(listPath(entityType, entityId, add ? 'add_product' : 'remove_product'), {
        list_name,
        product_id: product.id,
      }),
    deleteProductList: (entityType: string, entityId: Id, list_name: string) =>
      road.deleteJSON<ProductListName[]>(listPath(entityType, entityId, 'remove_product_list.json'), false, {
        list_name,
      }),
    getOwnerProductLists: (entityType: string, entityId: Id) =>
      road.getJSON<ProductListName[]>(listPath(entityType, entityId, 'available_lists.json')),
  };
};
