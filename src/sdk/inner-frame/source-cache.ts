import { readUrl } from '../../shared/read-url';
import type { Envelope } from '../../shared/result-codes';
import type { VornNetClient } from '../rest-client';
import { error_log } from '../utilities/values';
import { SharedAnswers, orNull } from './shared-answers';

/** An answer of the server that may come from the shared ones. The caller's key says which requests are the same. */
export interface ApiSource {
  readonly cache_key: string;
  readonly url: string;
  readonly data?: object;
}

/** What a frame wants to have: the text of a file of this host, or an answer of the server. */
export interface SourceRequest {
  readonly script?: string;
  readonly api?: ApiSource;
}

/** A customer's cart changes with every click, so its answers are never shared. */
const CUSTOMER_CART = /cart\/customer\/.+json/;

/** Content says of its products which ones the customer has bought, and he may sign in while the page is open. */
const CONTENT = /\/web_categories\.json/;

const fullAddress = (path: string): string => (path.startsWith('http') ? path : `${window.location.origin}/${path}`);

const isOwnFile = (address: string): boolean => readUrl(address)?.origin === window.location.origin;

/**
 * Texts and answers that every frame of the page needs, fetched once for all of them. Null stands for what could not
 * be had.
 */
export function sourceCache(client: VornNetClient) {
  const texts = new SharedAnswers<string>();
  const answers = new SharedAnswers<Envelope>();
  /** Only for those who ask at the same time. */
  const passing = new SharedAnswers<Envelope>(() => false);

  async function fetchResource(path: string): Promise<string | null> {
    const address = fullAddress(path);
    if (isOwnFile(address)) return texts.get(address, () => client._getHTTP(address));
    error_log(`Only files of ${window.location.origin} are handed on: ${address}`);
    return null;
  }

  function fetchAPI({ cache_key, url, data }: ApiSource): Promise<Envelope | null> {
    const ask = () => client.getJSON(url, data);
    if (CUSTOMER_CART.test(url)) return orNull(ask);
    return (CONTENT.test(url) ? passing : answers).get(cache_key, ask);
  }

  return {
    fetchResource,
    retrieveSourceContent({ script, api }: SourceRequest): Promise<unknown> | undefined {
      if (script) return fetchResource(script);
      return api && fetchAPI(api);
    },
    postAPIResource: ({ url, data }: Omit<ApiSource, 'cache_key'>) => orNull(() => client.postJSON(url, data)),
  };
}

export type SourceCache = ReturnType<typeof sourceCache>;
