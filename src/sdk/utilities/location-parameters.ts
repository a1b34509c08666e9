export {
  addQueryStringParam,
  getLocationHash,
  getQueryStringParam,
  getUrlParams,
  getUrlParamsArray,
  removeQueryStringParam,
  setLocationHash,
} from '../../shared/location-parameters';

/** Everything from the first "?" on; "?" alone when there is none. */
export function getQueryString(url: string = window.location.href): string {
  const start = url.indexOf('?');
  return start < 0 ? '?' : url.slice(start);
}
