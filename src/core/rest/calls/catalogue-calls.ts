/*
 * Builds the GET requests that find products and that read the product lists of an entity, all
 * sent through the road passed in. Both full searches share one helper, so they use the same path
 * and differ only in their criteria. The list calls share a path builder that hands over a
 * function, so their path is put together only when that function is called.
 */
import { entityPath, restPath } from '../../../shared/rest-path';
import type {
  FoundProducts,
  ProductListName,
  ProductListStatus,
  SearchFilterGroup,
  SearchPreview,
} from '../answers/catalogue-answers';
import type { RequestRoad } from '../request-road';
import type { Fields, MaybeId } from './call-types';

/** On whose behalf prices are asked, for business users only. */
export const onBehalfOf = (road: RequestRoad, actingAsEntity: string | undefined) =>
  road.actorScope && actingAsEntity ? { actor_scope: road.actorScope, acting_as_entity: actingAsEntity } : {};

/**
 * The `!` only quiets the type checker and tests nothing at run time, so a missing id travels on
 * into `entityPath` when the returned function runs.
 */
export const listPath = (entityType: string, entityId: MaybeId, call: string) => () =>
  restPath`${entityPath({ type: entityType, id: entityId! })}/product_list/${call}`;

/** The search of products, and the lists that cards show them in. */
export const catalogueCalls = (road: RequestRoad) => {
  const search = (criteria: Fields) => road.getJSON<FoundProducts>('products/search.json', criteria);

  return {
    search: (merchant_ids?: readonly MaybeId[], ids?: readonly MaybeId[], all_merchant_products?: boolean) =>
      search({ ids, merchant_ids, all_merchant_products, new_style: true, with_barcode: true }),
    // The criteria are spread last, so a `merchant_id` or `new_style` among them replaces the
    // default set here.
    productsSearch: (criteria: Fields) => search({ merchant_id: road.config.merchantId, new_style: true, ...criteria }),
    getSearchPreview: (merchantIds: string | number, text: string, actingAsEntity?: string, offer_type?: string) => {
      // A number or a single id gives one element and goes out as `merchant_id`; the text `12,15`
      // gives `12` and `15`, which go out as `merchant_ids`.
      const ids = String(merchantIds).split(',');
      return road.getJSON<SearchPreview>('products/search_preview.json', {
        text,
        ...(offer_type && { offer_type }),
        ...(ids.length > 1 ? { merchant_ids: ids } : { merchant_id: merchantIds }),
        ...onBehalfOf(road, actingAsEntity),
        qz_request_flag_fast_search_preview: true,
      });
    },
    products: {
      getSearchFilters: (criteria: Fields) =>
        road.getJSON<readonly SearchFilterGroup[]>('products/search_filters.json', criteria),
    },

    getProductItemLists: (entityType: string, entityId: MaybeId, product_id: MaybeId) =>
      road.getJSON<ProductListStatus[]>(listPath(entityType, entityId, 'product_status_in_lists.json'), { product_id }),
    getOwnerProductLists: (entityType: string, entityId: MaybeId) =>
      road.getJSON<ProductListName[]>(listPath(entityType, entityId, 'available_lists.json')),
  };
};
