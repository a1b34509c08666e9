import { pageGuid } from '../../shared/guid';
import { readUrl } from '../../shared/read-url';
import { sendRequest, unsendable, type PendingAnswer, type RequestDescription } from '../../shared/request';
import { leadsElsewhere } from '../../shared/rest-path';
import { API_ERROR, apiCodeMatch, type Envelope } from '../../shared/result-codes';
import { settings } from '../../shared/settings';
import { getQueryString } from '../utilities/location-parameters';
import { OstrelSDKError, validateNonEmptyString } from './errors';
import { hostByQueryString, hostFrom, sanitizeUrl, websocketAddress } from './hosts';
import { pagedRequests, type PagedRequestMaker } from './paged-request';
import { NO_PATH } from './paths';
import { clientParameters, plainRequestData, withActingEntity } from './request-parameters';

export type { PendingAnswer, RequestDescription, RequestFailure } from '../../shared/request';
export type { Envelope } from '../../shared/result-codes';

export interface InitParams {
  /** The key that the server issued to the client. */
  readonly api_key: string;
  /** A host, or an address whose words choose one. */
  readonly api_host?: string;
  /** Identifies this client instead of the page's identifier. */
  readonly api_guid?: string;
}

export type JsonRequest = <T = unknown>(path: string, data?: object, bypass?: boolean) => PendingAnswer<Envelope<T>>;

export type MethodRequest = <T = unknown>(
  method: string,
  path: string,
  data?: object,
  bypass?: boolean,
  patience?: number,
) => PendingAnswer<Envelope<T>>;

/**
 * The ground of the older REST client: who it is, which host it asks, and the road of each request.
 *
 * Other scripts replace members while the page lives (the transport, a cache around `_doJSON`), so every step calls the
 * next one through the published object.
 */
export interface RestCore {
  init(params: InitParams): void;
  setAPIHost(hostOrAddress?: string): void;
  /** Takes the origin as it is. Check it first: passwords go there. */
  setAPIHostByOrigin(origin: string): void;
  getAPIHost(): string;
  getAPIPath(host: string): string;
  getWebsocketPath(): string | undefined;
  /** Where the client runs, as the server is told. */
  setClientOrigin(origin: string | undefined): void;
  getClientOrigin(): string | undefined;
  setGUID(guid: string): void;
  getGUID(): string;
  setAPIKey(key: string): void;
  getAPIKey(): string;

  getJSON: JsonRequest;
  postJSON: JsonRequest;
  deleteJSON: JsonRequest;
  /** Sends a request that says who asks, unless it is told to leave that out. */
  _doJSON: MethodRequest;
  /** The first `_doJSON`, for those who replaced it for a while. */
  __doJSON: MethodRequest;
  _do<T = unknown>(
    type: RequestDescription['dataType'],
    method: string,
    path: string,
    data?: object,
    patience?: number,
  ): PendingAnswer<T>;
  /** The transport. A replacement takes the same record and gives a promise of the decoded answer. */
  _performAjaxCall<T = unknown>(request: RequestDescription): PendingAnswer<T>;
  /** The text behind an address, asked for without key and cookies. */
  _getHTTP(path: string, data?: object): PendingAnswer<string>;
  _getUrl(path: string): string;
  _getQueryString(url?: string): string;
  _getHostByQueryString(text?: unknown, ignoreDefault?: boolean): string | undefined;
  _sanitizeUrl(url: string): string;
  _validateNonEmptyString(field: string, value: unknown): void;

  SkippableMethod: PagedRequestMaker;
  readonly API_ERROR: typeof API_ERROR;
  apiCodeMatch(code: unknown, expected: unknown): boolean;
}

const FULL_ADDRESS = /^https?:\/\//i;

const apiPathOf = (host: string): string => `${host}/api/v1`;

const originOf = (address: string): string | undefined => readUrl(address, document.baseURI)?.origin;

/** Makes the members of the core for the object under which they are published. */
export function restCore(client: RestCore): RestCore {
  let host = hostFrom(getQueryString());
  let key = '';
  let guid = pageGuid();
  let clientOrigin: string | undefined;
  let initialized = false;

  /** Key, acting entity and cookies are for the platform's server only. */
  const isForeign = (path: string): boolean => FULL_ADDRESS.test(path) && originOf(path) !== originOf(host);

  const doJSON: MethodRequest = (method, path, data, bypass, patience) => {
    if (!bypass && !initialized) throw new OstrelSDKError('SDK must be initialized before any use');
    if (isForeign(path)) return client._do('json', method, path, data, patience);
    const identity = bypass ? {} : clientParameters({ key, guid, clientOrigin }, data);
    return client._do('json', method, path, { ...withActingEntity(data), ...identity }, patience);
  };

  return {
    init(params) {
      if (!params?.api_key) throw new OstrelSDKError('init must be call with api_key');
      key = params.api_key;
      if (params.api_host) client.setAPIHost(params.api_host);
      if (params.api_guid) client.setGUID(params.api_guid);
      initialized = true;
    },
    setAPIHost(hostOrAddress) {
      host = hostFrom(hostOrAddress);
    },
    setAPIHostByOrigin(origin) {
      host = origin;
    },
    getAPIHost: () => host,
    getAPIPath: apiPathOf,
    getWebsocketPath: () => websocketAddress(host),
    setClientOrigin(origin) {
      clientOrigin = origin;
    },
    getClientOrigin: () => clientOrigin,
    setGUID(value) {
      validateNonEmptyString('guid', value);
      guid = value;
    },
    getGUID: () => guid,
    setAPIKey(value) {
      validateNonEmptyString('key', value);
      key = value;
    },
    getAPIKey: () => key,

    getJSON: (path, data, bypass) => client._doJSON('GET', path, data, bypass),
    postJSON: (path, data, bypass) => client._doJSON('POST', path, data, bypass),
    deleteJSON: (path, data, bypass) => client._doJSON('DELETE', path, data, bypass),
    _doJSON: doJSON,
    __doJSON: doJSON,
    _do(type, method, path, data, patience) {
      if (path === NO_PATH) return Promise.reject(unsendable('The request has no path'));
      // Other windows name paths too.
      if (leadsElsewhere(path.split(/[?#]/)[0]!)) return Promise.reject(unsendable(`${path} is no path of a call`));
      return client._performAjaxCall({
        type: method,
        url: client._getUrl(path),
        xhrFields: { withCredentials: type !== 'html' && !isForeign(path) },
        dataType: type,
        data: plainRequestData(data) as object | undefined,
        ...(patience && { patience }),
      });
    },
    _performAjaxCall: sendRequest,
    _getHTTP: (path, data) => client._do('html', 'GET', path, data),
    _getUrl: (path) => (FULL_ADDRESS.test(path) ? path : `${apiPathOf(host)}/${path}`),
    _getQueryString: getQueryString,
    _getHostByQueryString: hostByQueryString,
    _sanitizeUrl: sanitizeUrl,
    _validateNonEmptyString: validateNonEmptyString,

    SkippableMethod: pagedRequests(client),
    API_ERROR,
    apiCodeMatch,
  };
}

/** Lets the client start with the key of the installation, so that it can ask before any page script calls `init`. */
export function initializeWithDefaultKey(client: RestCore): void {
  if (settings.defaultApiKey) client.init({ api_key: settings.defaultApiKey });
}
