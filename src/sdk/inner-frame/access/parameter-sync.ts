import type { GlobalConfig } from '../../../shared/global-config';
import { NO_ANSWER } from '../../../shared/request';
import type { Envelope } from '../../../shared/result-codes';
import { remoteFunctions } from '../../messaging';
import type { Merchant } from '../../rest-client';
import { restClient } from '../../rest-client/published-client';
import { plainRequestData } from '../../rest-client/request-parameters';
import { sendThroughPage, setNamedHost } from '../client-roads';
import type { SdkParameters } from '../sdk-functions';

interface PageParameters extends SdkParameters {
  readonly qz_global_config?: GlobalConfig;
}

const SHARED_PATHS =
  /web_header_categories\.json|web_categories\.json|web_data|merchants\/\w*\.json|products\/.*\/details\.json/;

/** Answers that every frame of the page asks for, and that are the same for all of them. */
const isCacheable = (method: string, path: string, bypass?: boolean): boolean =>
  method.toUpperCase() === 'GET' && !bypass && SHARED_PATHS.test(path);

async function askPage<T>(url: string, data?: object): Promise<Envelope<T>> {
  const request = { url, data: plainRequestData(data) };
  const answer = await remoteFunctions().call<Envelope<T> | null>('fetchAPIResource', request);
  // The page tells a failure by an empty answer, which callers would take for one of the server.
  if (!answer) throw NO_ANSWER;
  return answer;
}

async function getDetails(id: unknown): Promise<Envelope<{ readonly merchant: Merchant }>> {
  const merchant = await remoteFunctions().call<Merchant | null | undefined>('SDK_getMerchant', id);
  if (merchant) return { result: 0, data: { merchant } };
  return { result: 1, description: 'Failed retrieving the merchant' } as Envelope<never>;
}

/**
 * Lets this frame's own client speak as the page's does: same key, host and configuration. What all frames ask for then
 * comes from the page. Screens start once this has settled.
 */
export async function syncSDKParams(): Promise<void> {
  const parameters = await remoteFunctions().call<PageParameters>('SDK_getParams');
  const client = restClient();
  client.setGUID(parameters.api_guid);
  client.setAPIKey(parameters.api_key);
  setNamedHost(client, parameters.api_host);
  client.setClientOrigin(parameters.client_origin);
  if (parameters.qz_global_config) window.qzGlobalConfig = parameters.qz_global_config;
  if (parameters.use_main_window_for_xhr) sendThroughPage(client);

  const previous = client._doJSON;
  client._doJSON = <T>(method: string, path: string, data?: object, bypass?: boolean, patience?: number) =>
    isCacheable(method, path, bypass) ? askPage<T>(path, data) : previous<T>(method, path, data, bypass, patience);
  client.merchants.getDetails = getDetails;
}
