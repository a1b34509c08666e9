import {
  addQueryStringParam,
  getLocationHash,
  getQueryStringParam,
  getUrlParams,
  getUrlParamsArray,
  removeQueryStringParam,
  replaceHashParameter,
  setLocationHash,
} from '../../shared/location-parameters';
import { buildURL } from '../../shared/page-elements';
import { PageAddress } from '../../shared/page-address';
import { jsonText } from '../../shared/plain-data';

export interface UrlParameter {
  readonly key: string;
  /** Nothing removes the key. */
  readonly value?: unknown;
}

function changedAddress(parameters: readonly UrlParameter[]): URL {
  const address = new PageAddress();
  for (const { key, value } of parameters) {
    if (value == null) address.remove(key);
    else address.set(key, value);
  }
  return address.url;
}

/** Parameters of the page's address and of its fragment. */
export const UrlHashUtil = {
  getLocationHash,
  setLocationHash,
  getUrlParams,
  getUrlParamsArray,
  getQueryStringParam,
  addQueryStringParam,
  removeQueryStringParam,

  /** The page's address with the parameter; the page itself stays. */
  setUrlParam: (key: string, value: unknown): URL => new PageAddress().set(key, value).url,
  deleteUrlParam: (key: string): URL => new PageAddress().remove(key).url,
  setUrlParams: changedAddress,
  setUrlParamAndReplaceState: (key: string, value: unknown): void => new PageAddress().set(key, value).replaceState(),

  buildURL,

  /** Writes one member of the record as JSON over the fragment's parameter of that name. */
  setLocationHashParam(key: string, record: Readonly<Record<string, unknown>>): void {
    try {
      const text = encodeURIComponent(jsonText(record[key])).replace('%3A', ':');
      replaceHashParameter(key, () => `?${key}=${text}`);
    } catch {
      // A value that has no JSON form leaves the fragment as it was.
    }
  },

  getCurrentURL: (): string => document.URL,

  get currentPath(): string {
    return window.location.pathname;
  },
};
