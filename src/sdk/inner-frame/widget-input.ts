import { remoteFunctions } from '../messaging';
import type { VornNetClient } from '../rest-client';
import { log } from '../utilities/values';

/** What the platform keeps for a page of the merchant's site. */
async function getWidgetInputData(client: VornNetClient, url: string): Promise<unknown> {
  log('Querying widget input for URL:', url);
  const known = await client.urlData.exists(url);
  // Some servers answer with the number 1.
  if (known.result !== 0 || Number(known.data) !== 1) return log("There's no input for the given URL");
  const answer = await client.urlData.get(url);
  const data = answer.data?.widget_input?.data;
  if (data === undefined) log('Failed getting widget input data:', answer);
  return data;
}

export function registerWidgetInput(client: VornNetClient): void {
  remoteFunctions().register('getWidgetInputData', (url: string) => getWidgetInputData(client, url));
}
