import { servesApi } from '../../shared/embedding-sites';
import { remoteFunctions } from '../messaging';
import { sdkNamespace } from '../namespace';
import type { RestCore } from '../rest-client';
import { plainRequestData } from '../rest-client/request-parameters';

/**
 * Lets the client ask the host that a page names. Passwords typed in a frame go there, so it must be one of the
 * platform's own or a listed site that answers requests itself; in place of any other the production host is asked.
 */
export function setNamedHost(client: RestCore, host: string): void {
  if (servesApi(host)) client.setAPIHostByOrigin(host);
  else client.setAPIHost(host);
}

/** From now on all requests of this window leave from the merchant's page, with its cookies. */
export function sendThroughPage(client: RestCore): void {
  client._performAjaxCall = (request) => remoteFunctions().call('SDK_performAjaxCall', request);
}

const FULL_ADDRESS = /^https?:/i;

/**
 * On a page of another domain, the shop refuses what the page's own client sends. Where the loader has an inner frame
 * there, that one asks, unless the page has given its client another host.
 */
export function sendThroughInnerFrame(client: RestCore): void {
  const host = client.getAPIHost();
  const send = client._doJSON;
  client._doJSON = client.__doJSON = (method, url, data, bypass_key, patience) =>
    sdkNamespace().heldCalls &&
    host !== window.location.origin &&
    client.getAPIHost() === host &&
    !FULL_ADDRESS.test(url)
      ? remoteFunctions().call('SDK_doJSON', { method, url, data: plainRequestData(data), bypass_key, patience })
      : send(method, url, data, bypass_key, patience);
}
