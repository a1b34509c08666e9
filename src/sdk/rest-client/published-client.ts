import type { VornNetClient } from './vorn-net';

/** The page's client as it stands now, with all that other scripts have replaced in it. */
export function restClient(): VornNetClient {
  const client = window.VornNet as VornNetClient | undefined;
  if (!client?.__doJSON) throw new Error('The REST client must be on the page before its objects are used');
  return client;
}
