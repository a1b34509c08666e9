import { readUrl } from '../../shared/read-url';
import type { RequestDescription, RequestFailure } from '../../shared/request';
import { settings } from '../../shared/settings';
import type { RemoteHandler } from '../messaging';
import { sdkNamespace } from '../namespace';

/** A request as the ajax functions of merchants' pages take it. */
export interface PageRequest extends Omit<RequestDescription, 'data'> {
  readonly data?: object | string;
  readonly contentType?: string;
  readonly jsonp?: false;
}

export type RequestPerformer = (request: PageRequest) => PromiseLike<unknown>;

declare global {
  interface Window {
    /** Performs requests on the page. A merchant can define his own before the loader runs. */
    ostrelWidgetPerformAjaxCall?: RequestPerformer;
    /** Whether all requests of the widget layer leave from the page, with its cookies. */
    ostrelWidgetUseMainWindowForXHR?: boolean;
    ostrelWidgetRequestOriginForXHR?: string;
    jQuery?: { ajax?: RequestPerformer };
  }
}

const failure = (statusText: string): RequestFailure => ({ status: 0, statusText, responseText: '' });

/** Merchants' pages commonly carry this library. Without it requests leave from the inner frame. */
export const performWithPageLibrary: RequestPerformer = (request) => {
  const ajax = window.jQuery?.ajax;
  if (!ajax) throw failure('The page has no request function');
  return ajax(request);
};

/** Cookies and keys go to the platform's server only, or to the merchant's own when he says that it stands in for it. */
const isApiHost = (origin: string): boolean =>
  [
    sdkNamespace().hostName,
    ...Object.values(settings.apiHosts),
    window.location.origin,
    window.ostrelWidgetRequestOriginForXHR,
  ].includes(origin);

/**
 * What the page may do for a frame. A request with a data type of scripts would run code on the page, and any path of
 * the page's own origin would be asked with the shopper's session there.
 */
function allowedRequest({ type, url, dataType, data, xhrFields }: RequestDescription): PageRequest | undefined {
  const address = readUrl(url);
  if (!address || !/^https?:$/.test(address.protocol) || !['json', 'html'].includes(dataType)) return undefined;
  if (address.origin === window.location.origin && !address.pathname.startsWith('/api/v1/')) return undefined;
  const withCredentials = xhrFields?.withCredentials === true && isApiHost(address.origin);
  return { type: String(type), url, dataType, data, xhrFields: { withCredentials }, jsonp: false };
}

export const performForFrame: RemoteHandler = async (description: RequestDescription) => {
  const request = window.ostrelWidgetUseMainWindowForXHR ? allowedRequest(description) : undefined;
  if (!request) throw failure('refused');
  return window.ostrelWidgetPerformAjaxCall!(request);
};
