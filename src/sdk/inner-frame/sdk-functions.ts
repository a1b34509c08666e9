/*
 * Registers, by name, the handlers through which other windows use this window's client.
 * SDK_setAPIHost brings the page's wishes and writes them to the shared namespace and the client;
 * SDK_getParams later reads both back for frames that set up clients of their own. Merchant and
 * policy lookups pass through SharedAnswers, so callers with the same id cause one request. Those
 * stores are created inside registerSdkFunctions, so a second registration would start with empty
 * ones.
 */
import type { Envelope } from '../../shared/result-codes';
import { remoteFunctions } from '../messaging';
import { sdkNamespace } from '../namespace';
import type { Identifier, Merchant, SearchParams, VornNetClient } from '../rest-client';
import { log } from '../utilities/values';
import { sendThroughPage, setNamedHost } from './client-roads';
import { SharedAnswers, orNull } from './shared-answers';
import { rememberedVisit } from './remembered-visit';

/** How the merchant's page wants requests to be sent. */
export interface HostParameters {
  readonly currentUrl: string;
  /** Origin to ask in place of the platform's server, when `useOrigin` is set. */
  readonly origin?: string;
  readonly useOrigin?: boolean;
  readonly useMainWindowForXHR?: boolean;
  readonly useStandaloneRequests?: boolean;
  readonly clientOrigin?: string;
  readonly guid?: string;
}

export interface JsonCall {
  readonly method: string;
  readonly url: string;
  readonly data?: object;
  readonly bypass_key?: boolean;
  /** How long the caller waits for an answer. */
  readonly patience?: number;
}

export interface PlainCall extends Omit<JsonCall, 'bypass_key' | 'patience'> {
  readonly type: 'json' | 'html';
}

/** What other frames' clients take over from this one. */
export interface SdkParameters {
  readonly api_key: string;
  readonly api_guid: string;
  readonly api_host: string;
  readonly client_origin?: string;
  readonly use_main_window_for_xhr?: boolean;
  readonly use_standalone_requests?: boolean;
}

type CookieStage = Parameters<VornNetClient['cookieCheck']>[0];

/**
 * Zero is the only code that counts as success. SharedAnswers uses the same test to decide what it
 * keeps.
 */
const isAccepted = ({ result }: Envelope): boolean => result === 0;

/** The record of an accepted answer; nothing after a refusal, null after a failure. */
const recordOf = <T, R>(answer: Envelope<T> | null, read: (data: T) => R): R | null | undefined =>
  answer && (isAccepted(answer) ? read(answer.data) : undefined);

/** The stores that offer a product, as a merchant's page shows them. */
async function queryOfferingStores(client: VornNetClient, metadata: SearchParams | undefined) {
  if (!metadata) return log("Outer is ready, but there's no metadata.");
  const answer = await client.merchants.offeringProduct(metadata);
  // A refusal ends here with a log entry, while a request that fails outright rejects and reaches
  // the caller.
  if (!isAccepted(answer)) return log('Backend return bad error code:', answer);
  return answer.data.map(({ name, address, app_info }) => {
    // Coordinates come longitude first: [13.4, 52.5] becomes lat 52.5 and lng 13.4. A store
    // without them stays in the list with both undefined.
    const [lng, lat] = address?.location?.coordinates ?? [];
    return { name, address: address?.full_address, location: { lat, lng }, app_link: app_info?.unified_link };
  });
}

function setApiHost(client: VornNetClient, preloadAssets: () => void, parameters: HostParameters): void {
  const { currentUrl, origin, useOrigin, useMainWindowForXHR, useStandaloneRequests, clientOrigin, guid } = parameters;
  // Must come before preloadAssets, which reads these three fields to decide whether the page will
  // show frames at all. A flag missing from the parameters overwrites an earlier one with
  // undefined.
  Object.assign(sdkNamespace(), { originURL: currentUrl, useMainWindowForXHR, useStandaloneRequests });
  if (useMainWindowForXHR) sendThroughPage(client);
  if (guid) client.setGUID(guid);
  if (clientOrigin) client.setClientOrigin(clientOrigin);
  preloadAssets();
  // The named origin counts only together with its flag. With useOrigin but no origin, or an
  // origin without the flag, the host is taken from the page's address.
  if (useOrigin && origin) setNamedHost(client, origin);
  else client.setAPIHost(currentUrl);
}

/**
 * Reads the state afresh at each call, so a frame gets the host and flags as they are now. Before
 * SDK_setAPIHost has run, both flags may still be undefined.
 */
function parametersOf(client: VornNetClient): SdkParameters {
  const { useMainWindowForXHR, useStandaloneRequests } = sdkNamespace();
  return {
    api_key: client.getAPIKey(),
    api_guid: client.getGUID(),
    api_host: client.getAPIHost(),
    client_origin: client.getClientOrigin(),
    use_main_window_for_xhr: useMainWindowForXHR,
    use_standalone_requests: useStandaloneRequests,
  };
}

/**
 * What the page and its frames ask of the one client that is set up to talk to the server. Functions that pass an
 * answer on are asynchronous, because only then a failure reaches the caller as one.
 */
export function registerSdkFunctions(client: VornNetClient, preloadAssets: () => void): void {
  const remote = remoteFunctions();
  // Keys are compared as text, so the ids 7 and '7' share one answer. A refused answer is dropped,
  // and the next caller asks the server again.
  const merchants = new SharedAnswers<Envelope<{ readonly merchant: Merchant }>>(isAccepted);
  const slimMerchants = new SharedAnswers<Envelope<readonly Merchant[]>>(isAccepted);
  const policies = new SharedAnswers<Record<string, string | null>>();

  remote.register('SDK_setAPIHost', (parameters: HostParameters) => setApiHost(client, preloadAssets, parameters));
  remote.register('SDK_locationData', async () => client.locationData());
  remote.register('SDK_setClientOrigin', (origin: string) => client.setClientOrigin(origin));
  remote.register('SDK_do', async ({ type, method, url, data }: PlainCall) => client._do(type, method, url, data));
  remote.register('SDK_doJSON', async ({ method, url, data, bypass_key, patience }: JsonCall) =>
    client._doJSON(method, url, data, bypass_key, patience),
  );
  remote.register('SDK_getParams', () => parametersOf(client));
  remote.register('SDK_getApiHost', () => client.getAPIHost());
  remote.register('SDK_getMerchant', async (id: Identifier) => {
    const answer = await merchants.get(id, () => client.merchants.getDetails(id));
    return recordOf(answer, ({ merchant }) => merchant);
  });
  remote.register('SDK_getSlimMerchant', async (id: Identifier) => {
    // The request takes a list, so one id goes in and the first record comes out. An accepted but
    // empty list gives undefined.
    const answer = await slimMerchants.get(id, () => client.merchants.getMultipleDetails([id]));
    return recordOf(answer, ([merchant]) => merchant);
  });
  remote.register('queryOfferingStores', async (metadata?: SearchParams) => queryOfferingStores(client, metadata));
  remote.register('SDK_getMerchantPolicies', (id: Identifier) =>
    policies.get(id, async () => {
      // Each text has its own orNull, so Promise.all cannot reject: if only the privacy policy
      // fails, the record holds null there beside the other two texts. The record itself is not
      // null, so SharedAnswers keeps it.
      const [returnAndRefundPolicy, privacyPolicy, termsAndConditions] = await Promise.all([
        orNull(() => client.getReturnAndRefundPolicy(id)),
        orNull(() => client.getPrivacyPolicy(id)),
        orNull(() => client.getTermsAndConditions(id)),
      ]);
      return { returnAndRefundPolicy, privacyPolicy, termsAndConditions };
    }),
  );
  // Where the browser keeps no cookie for this host, the client's GUID stands in, so the caller
  // still gets a name.
  remote.register('SDK_visit', () => rememberedVisit() ?? client.getGUID());
  // From here on a failure arrives as null instead of a rejection, unlike with SDK_do and
  // SDK_doJSON.
  remote.register('SDK_cookieCheck', (stage: CookieStage) => orNull(() => client.cookieCheck(stage)));
  remote.register('SDK_cookiesApproved', () => orNull(() => client.cookieCheck('approved')));
  remote.register('SDK_preferredMerchants', (ids: readonly Identifier[]) =>
    orNull(() => client.merchants.preferredMerchants(ids)),
  );
}
