/*
 * Asks stores for their offers at an address, finds and describes stores, and passes on what
 * customers leave for them. Methods take camelCase or positional arguments and rename them to the
 * snake_case keys of the request, so those key names are part of the contract with the server.
 * Some questions are sent with POST although they only read. No call depends on an earlier one,
 * and nothing is kept between them.
 */
import type { MerchantRecord } from '../../../shared/global-config';
import { entityPath, restPath } from '../../../shared/rest-path';
import type { AddressRecord } from '../../models/address';
import type { Offer, OffersByStore, PlainOffer } from '../answers/catalogue-answers';
import type {
  ConnectedStore,
  LocationData,
  LoyaltyProgram,
  PreferredMerchants,
  UpsellSuggestions,
} from '../answers/store-answers';
import type { RequestRoad } from '../request-road';
import type { Done, Entity, Fields, MaybeId } from './call-types';

/**
 * Every field is optional. A field that is left out still appears in a directly sent GET query
 * with an empty value; null leaves the key out.
 */
export interface PreferredMerchantsQuery {
  readonly entityId?: MaybeId;
  /** Stores may carry one product under several ids. */
  readonly productId?: MaybeId | readonly MaybeId[];
  readonly address?: unknown;
  readonly offerTypes?: unknown;
  readonly optionParams?: unknown;
  readonly currentMerchantId?: MaybeId;
  readonly merchantIds?: readonly MaybeId[];
  readonly limit?: number;
  readonly uniqueChain?: boolean;
  readonly merchantTypes?: unknown;
  readonly exactProductIdMatch?: boolean;
  /**
   * Left out or null, this becomes an empty list, so it is the one field of the query with a
   * default.
   */
  readonly exemptedMerchantIds?: readonly MaybeId[];
  readonly slimMerchantData?: boolean;
}

/** A record, or the address as one line. */
type Where = AddressRecord | string | null | undefined;

/** What stores offer at an address, and leads for them. */
export const storeCalls = (road: RequestRoad) => {
  return {
    // The three ids have the same type and differ only by position: product, option, store.
    // Swapped ids still compile and ask about something else.
    getOffers: (address: Where, productId: MaybeId, option_id: MaybeId, merchantId: MaybeId) =>
      road.getJSON<Offer[]>(() => restPath`merchants/${merchantId}/product/${productId}/offers.json`, {
        address,
        option_id,
      }),
    // The merchantId belongs to the path, while merchant_ids in the body names the stores whose
    // offers are wanted. The answer is typed by store, not as the flat list of getOffers.
    getMerchantOffers: (
      address: Where,
      productId: MaybeId,
      option_id: MaybeId,
      merchantId: MaybeId,
      merchant_ids: readonly MaybeId[],
    ) =>
      road.postJSON<OffersByStore>(() => restPath`merchants/${merchantId}/product/${productId}/merchants_offers.json`, {
        address,
        option_id,
        merchant_ids,
      }),
    // The path names the store only, so what tells the products apart has to be within options,
    // which is passed on untouched.
    getAllOffers: (address: Where, options: unknown, merchantId: MaybeId) =>
      road.postJSON<PlainOffer[]>(() => restPath`merchants/${merchantId}/multiple_product_offers.json`, {
        address,
        options,
      }),
    // Copies the known fields one by one instead of spreading the query. A new field in
    // PreferredMerchantsQuery therefore reaches the server only once it is given its key here.
    preferredMerchants: (query: PreferredMerchantsQuery) =>
      road.getJSON<PreferredMerchants>('merchants/preferred_merchants.json', {
        merchant_ids: query.merchantIds,
        entity_id: query.entityId,
        address: query.address,
        offer_types: query.offerTypes,
        product_id: query.productId,
        option_params: query.optionParams,
        current_merchant_id: query.currentMerchantId,
        limit: query.limit,
        unique_chain: query.uniqueChain,
        merchant_types: query.merchantTypes,
        slim_merchant_data: query.slimMerchantData,
        exact_product_id_match: query.exactProductIdMatch,
        exempted_merchant_ids: query.exemptedMerchantIds ?? [],
      }),
    // Without a page the spread adds nothing, and neither limit nor skip is in the query. With {
    // limit: 20, skip: 40 } both are sent as keys of their own, not nested under page.
    getConnectedStores: (
      entity_id: MaybeId,
      products_params?: unknown,
      entities_params?: unknown,
      merchant_fields?: unknown,
      page?: { readonly limit: number; readonly skip: number },
    ) =>
      road.getJSON<readonly ConnectedStore[]>('supply_chain/merchants', {
        entity_id,
        products_params,
        entities_params,
        merchant_fields,
        ...page,
      }),
    /** The given stores, in their order. */
    getMultipleDetails: (ids: readonly MaybeId[], offer_type?: string, coordinates?: unknown) =>
      road.getJSON<readonly MerchantRecord[]>('merchants/list.json', { ids, offer_type, coordinates }),
    getLocationData: (fields?: Fields) => road.getJSON<LocationData>('users/location_data.json', fields),
    // Needs just an object with an id, so a whole store record or a bare { id } will do.
    loyaltyProgramDetails: (store: { readonly id?: MaybeId }) =>
      road.getJSON<LoyaltyProgram>(() => restPath`merchants/${store.id}/loyalty_program_details.json`),
    postProspectiveCustomer: (store: { readonly id?: MaybeId }, fields: Fields) =>
      road.postJSON<Done>(() => restPath`merchants/${store.id}/prospective_customer.json`, fields),
    // The default 'sms' applies only when the last argument is undefined; null would be sent as
    // null. The receiver_channel_identifier has to suit the chosen action, and nothing here checks
    // that. Address, product and query are nested in event_context, apart from the fields of the
    // subscription itself.
    createAvailabilityNotification: (
      product_id: MaybeId,
      product_query: unknown,
      sender_entity_id: MaybeId,
      address: Where,
      receiver_channel_identifier: string,
      event_action_name = 'sms',
    ) =>
      road.postJSON<Done>('notification_center/event_subscription.json', {
        event_name: 'product_option.back_in_stock',
        event_action_name,
        sender_entity_id,
        receiver_channel_identifier,
        event_context: { address, product_id, product_query },
      }),
    // The entity shapes only the path and is not repeated in the body. With neither event nor
    // offer type the body has no fields from here, as JSON leaves out undefined.
    getUpsellSuggestions: ({
      entity,
      triggeringEvent,
      offerType,
    }: {
      readonly entity: Entity;
      readonly triggeringEvent?: string;
      readonly offerType?: string;
    }) =>
      road.postJSON<UpsellSuggestions>(() => restPath`${entityPath(entity!)}/upsell/suggest.json`, {
        triggering_event: triggeringEvent,
        offer_type: offerType,
      }),
  };
};
