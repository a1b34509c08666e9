/*
 * Reads and changes what belongs to a store or to the platform around it: details, messages, gift
 * cards, content containers, legal pages, configuration, page addresses, events and notification
 * settings. Most functions make one request and return its pending answer with the envelope still
 * around the data. Containers take a detour through a member of the client that can be replaced
 * while the program runs. Legal pages may take two requests, the first for an address and the
 * second for the markup behind it.
 */
import { assetAddress } from '../../../shared/assets';
import type { PendingAnswer } from '../../../shared/request';
import { readAnswer } from '../answers';
import type { Envelope, RestCore } from '../core';
import { apiPath } from '../paths';
import type {
  Address,
  ContainerRecord,
  Coordinates,
  Entity,
  Identifier,
  LocationData,
  Merchant,
  MerchantMessage,
  OfferType,
  UrlData,
  WidgetManifest,
} from '../records';

/**
 * The shape a replacement for __getContainer must keep, since the web and the app call both go
 * through it. A null or omitted container_id means that no container is named in the request.
 */
type ContainerCall = (
  type: 'web' | 'app',
  merchant_id: Identifier,
  container_id?: Identifier | null,
  search_params?: object | null,
) => PendingAnswer<Envelope<ContainerRecord>>;

/** The client, with the member that others may replace. */
export type ContainerClient = RestCore & { readonly merchants: { __getContainer: ContainerCall } };

/** Stores, what they say to their customers, and their content. */
export const merchantCalls = (client: ContainerClient) => ({
  // The root container is left out of the answer on request; getWebContainer or getAppContainer
  // fetches it separately.
  getDetails: (merchant_id: Identifier) =>
    client.getJSON<{ readonly merchant: Merchant }>(apiPath`merchants/${merchant_id}.json`, {
      without_root_container: true,
    }),

  // The list travels as ids, while preferredMerchants sends its own as merchant_ids.
  getMultipleDetails: (merchant_ids: readonly Identifier[], offerType?: OfferType, coordinates?: Coordinates) =>
    client.getJSON<Merchant[]>('merchants/list.json', { ids: merchant_ids, offer_type: offerType, coordinates }),

  /** Those of the given stores that suit the product and the address best. */
  preferredMerchants: (
    merchantIds: readonly Identifier[],
    address?: Address | string,
    productId?: Identifier,
    optionParams?: object,
    currentMerchantId?: Identifier,
  ) =>
    client.getJSON<{ readonly merchants: unknown[] }>('merchants/preferred_merchants.json', {
      merchant_ids: merchantIds,
      address,
      product_id: productId,
      option_params: optionParams,
      current_merchant_id: currentMerchantId,
    }),

  // Changes the state of the card on the server and therefore goes out as a POST.
  redeemGiftCard: (merchant_id: Identifier, gift_code: string) =>
    client.postJSON<string>('gifts/gift_cards/redeem.json', { merchant_id, gift_code }),

  getGiftCards: (merchant_id: Identifier) =>
    client.getJSON<{ readonly gift_cards: unknown[]; readonly enabled: boolean }>('gifts/gift_cards/list.json', {
      merchant_id,
    }),

  /** The customer has read the store's last notice. */
  appNotificationViewed: (merchant_id: Identifier) =>
    client.deleteJSON<string>(apiPath`merchants/${merchant_id}/app_notification.json`, {}),

  // Returns a call that can still be paged, for example getMessages(7).skip(10).limit(5).on().
  getMessages: (merchant_id: Identifier) =>
    client.SkippableMethod(apiPath`users/customer/merchant/${merchant_id}/messages.json`)<{
      readonly messages: MerchantMessage[];
    }>(),

  // Makes no request and does not reorder anything. It splits the list by active: with a and c
  // active and b not, current is [a, c] and old is [b]. Each message lands in exactly one of the
  // two new arrays, and the input stays as it was.
  getSortedMessages: <M extends MerchantMessage>(messages: readonly M[]) => ({
    old: messages.filter(({ active }) => !active),
    current: messages.filter(({ active }) => active),
  }),

  // Yields a list of containers, where the web and app calls yield a single one.
  getHeaderContainer: (merchant_id: Identifier) =>
    client.getJSON<ContainerRecord[]>(apiPath`merchants/${merchant_id}/web_header_categories.json`),

  __getContainer: ((type, merchant_id, container_id, search_params) =>
    client.getJSON<ContainerRecord>(apiPath`merchants/${merchant_id}/${type}_categories.json`, {
      with_open_category_id: true,
      ...(container_id ? { container_id } : {}),
      ...(search_params ? { search_params } : {}),
    })) satisfies ContainerCall as ContainerCall,

  // Looks __getContainer up on client.merchants at the moment of the call, so a replacement put
  // there later takes effect. Calling the function above directly would bypass it. Store 7 with
  // type 'web' gives the path merchants/7/web_categories.json, and a null container or null search
  // adds no key.
  getWebContainer: (merchant_id: Identifier, container_id?: Identifier | null, search_params?: object | null) =>
    client.merchants.__getContainer('web', merchant_id, container_id, search_params),

  /** Without a container: the root of the store's app screens. */
  getAppContainer: (merchant_id: Identifier, container_id?: Identifier | null, search_params?: object | null) =>
    client.merchants.__getContainer('app', merchant_id, container_id, search_params),
});

/**
 * These names are put into the request path as they are, so they have to match what the server
 * knows.
 */
type LegalPage = 'terms_and_conditions' | 'privacy_policy' | 'return_and_refund_policy';

/**
 * Asks for the address of a page first. With asHtml false that address is the result; with true a
 * second request fetches what it points to. Either way the caller gets a string without an
 * envelope.
 */
function legalPage(client: RestCore, page: LegalPage, merchant: Identifier, asHtml = false): PendingAnswer<string> {
  // The data may be null, which the type states so that the check below can't be left out.
  const answer = client.getJSON<{ readonly url: string } | null>(apiPath`terms/merchant/${merchant}/${page}.json`);
  return readAnswer(answer, ({ data, description }) => {
    // Rejects with the description from the envelope, not with an Error, so a handler must not
    // count on message or stack.
    if (!data) return Promise.reject<string>(description);
    // One branch gives a pending string and the other a finished one; readAnswer takes both.
    return asHtml ? client._getHTTP(data.url) : data.url;
  });
}

export const platformCalls = (client: RestCore) => ({
  /** Whether the server is up. */
  check: () => client.getJSON('check.json'),
  /** Where the server takes the shopper to be. */
  locationData: () => client.getJSON<LocationData>('users/location_data.json'),
  getWidgetManifest: () => client.getJSON<WidgetManifest>('widget_manifest.json'),

  /** Address of the page, or its markup, which the caller must clean before it shows it. */
  getTermsAndConditions: (merchant_id: Identifier, as_html?: boolean) =>
    legalPage(client, 'terms_and_conditions', merchant_id, as_html),
  getPrivacyPolicy: (merchant_id: Identifier, as_html?: boolean) =>
    legalPage(client, 'privacy_policy', merchant_id, as_html),
  getReturnAndRefundPolicy: (merchant_id: Identifier, as_html?: boolean) =>
    legalPage(client, 'return_and_refund_policy', merchant_id, as_html),
  // Fetches a bundled asset instead of asking the API for an address. The asset address is
  // resolved against the document's base, which makes a relative one absolute and leaves an
  // absolute one alone; this needs a page with a document.
  getContentClaim: () =>
    client._getHTTP(new URL(assetAddress('terms/customers/content_claim.html'), document.baseURI).href),

  // Resolves with the data itself, so callers read has_cookies directly and don't see the
  // envelope.
  cookieCheck: (stage: 'init' | 'verify' | 'approved') =>
    readAnswer(
      client.getJSON<{ readonly has_cookies: boolean }>('cookie_status/check.json?', { stage }),
      ({ data }) => data,
    ),
});

export const appConfigCalls = (client: RestCore) => ({
  getData: (bundle_id: string) => client.getJSON<Record<string, unknown>>(apiPath`app_data/${bundle_id}.json`),
  // Carries enabled beside the barcode, so a caller can check it before showing the code.
  getIdentityBarcode: (bundle_id: string) =>
    client.getJSON<{ readonly enabled: boolean; readonly app_barcode: Readonly<Record<string, unknown>> }>(
      apiPath`app_data/${bundle_id}/customer_identity_barcode.json`,
    ),
});

export const storeFrontConfigCalls = (client: RestCore) => ({
  // Each merchant sits one level down, inside an entry of merchant_configs.
  getData: (webId: Identifier) =>
    client.getJSON<{ readonly merchant_configs: { readonly merchant: Merchant }[] }>(apiPath`web_data/${webId}.json`),
});

/** What the platform keeps about pages of merchants' sites, by address. */
export const urlDataCalls = (client: RestCore) => ({
  // The address is cleaned of host-choosing words first, so 'page?ostrel-staging&x=1' is looked up
  // as 'page?x=1'. The exists call has to do the same, or the two would ask about different pages.
  get: (url: string) => client.getJSON<UrlData>('widget_input.json', { url: client._sanitizeUrl(url) }),
  /** Counts as a visit. */
  exists: (url: string) => client.postJSON<boolean>('widget_input.json', { url: client._sanitizeUrl(url) }),
});

export const eventCalls = (client: RestCore) => ({
  // The entity leads the path, so one function serves events of different kinds of owner.
  getEvent: (entity: Entity, event_id: Identifier) => client.getJSON(apiPath`${entity}/events/${event_id}.json`),
  attendToEvent: (entity: Entity, event_id: Identifier, attendanceStatus: string) =>
    client.postJSON(apiPath`${entity}/events/${event_id}/customer_attendance.json`, {
      attendance_status: attendanceStatus,
    }),
});

/**
 * Shared by reading and writing, which keeps both on the same preference.
 */
const preferencePath = (merchant: Identifier) =>
  apiPath`users/customer/merchant/${merchant}/notification_preference.json`;

/** By which ways a store may write to the customer. */
export const settingsCalls = (client: RestCore) => ({
  getNotificationPreference: (merchant_id: Identifier) => client.getJSON(preferencePath(merchant_id)),
  // The preference comes before the store here, the reverse of most calls in these groups. The
  // list is sent whole as promotional_channels.
  updateNotificationPreference: (preference: readonly string[], merchant_id: Identifier) =>
    client.postJSON(preferencePath(merchant_id), { promotional_channels: preference }),
});
