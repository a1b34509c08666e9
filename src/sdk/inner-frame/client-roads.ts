import { servesApi } from '../../shared/embedding-sites';
import { remoteFunctions } from '../messaging';
import type { RestCore } from '../rest-client';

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
