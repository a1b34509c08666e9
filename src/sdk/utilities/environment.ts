const userAgentOf = (view: Window): string => view.navigator.userAgent;
const vendor = (): string => navigator.vendor ?? '';
const headHolds = (property: string): boolean => document.head.querySelector(`[property="${property}"]`) !== null;

/** Touch can't come or go while a page lives, so it is a plain flag. */
export const isTouchDevice: boolean =
  'ontouchstart' in window ||
  navigator.maxTouchPoints > 0 ||
  Number(Reflect.get(navigator, 'msMaxTouchPoints') ?? 0) > 0;

export { isMainWindow } from '../../shared/page-elements';

export const getCurrentURL = (): string => document.URL;

export const isSafari = (): boolean => vendor().includes('Apple');
export const isFacebookBrowser = (): boolean => isSafari() && userAgentOf(window).includes('FBAN');
export const isInternetExplorerBrowser = (view: Window = window): boolean => /MSIE |Trident\//.test(userAgentOf(view));
export const isGoogleBot = (view: Window = window): boolean => /googlebot/i.test(userAgentOf(view));
export const isTestingBrowser = (): boolean => userAgentOf(window).includes('Ostrel-AutomatedTests');

export const isUnderOstrelHosting = (): boolean => headHolds('OstrelHosting');
export const isUnderOstrelServerless = (): boolean => headHolds('OstrelHosting-Sites');
export const isUnderSafeOstrelHosting = (): boolean => isUnderOstrelHosting() && window.location.protocol === 'https:';

export const getTimeSample = (): number => Date.now();

/** Milliseconds since the sample, or since the loader started. */
export function getTimePassed(sample?: number): number {
  const start = sample || Number(window.ostrelWidget?.['startUpTime']) || Date.now();
  return getTimeSample() - start;
}
