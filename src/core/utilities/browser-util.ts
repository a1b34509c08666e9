/*
 * Gathers small questions about the browser, the address, cookies and the page's head in one
 * object, partly by passing on shared functions under its own names. Members call one another
 * through BrowserUtil and not through `this`, so they also work when handed over on their own.
 */
import { clearCookie, readCookie, writeCookie } from '../../shared/cookies';
import { generateGuid, pageGuid } from '../../shared/guid';
import { PageAddress } from '../../shared/page-address';
import { isMainWindow, setPageTitle } from '../../shared/page-elements';
import { windowWidth } from './window-width';

/**
 * The name goes into the selector as it is, so it must not contain a quotation mark.
 */
const headHolds = (property: string) => document.head.querySelector(`[property="${property}"]`) !== null;

/** What the elements ask of the browser and of the page they run in. */
export const BrowserUtil = {
  getUserAgent: (): string => navigator.userAgent || '',

  isGoogleBot: (): boolean => /googlebot/i.test(BrowserUtil.getUserAgent()),

  /** A page inside an app: Android marks its user agent, Apple's web view names no browser. */
  isWebView(userAgent: string = BrowserUtil.getUserAgent()): boolean {
    const agent = userAgent.toLowerCase();
    // The agent is in lower case by now, and so must be the words looked for. "Build/X; wv) …
    // Chrome/110" matches.
    if (agent.includes('chrome') && agent.includes(' wv)')) return true;
    // An iPad can call itself a Macintosh. Safari on a Mac names itself and so gives false.
    return /iphone|ipod|ipad|macintosh/.test(agent) && !/safari|chrome|firefox/.test(agent);
  },

  getUrlSearchParams: (): URLSearchParams => new URLSearchParams(window.location.search),
  getUrlParam: (name: string): string | undefined => new PageAddress().get(name),
  getUrlParamValues: (name: string): string[] => new PageAddress().getAll(name),

  getJsonFromURLParam<T = unknown>(name: string): T | undefined {
    try {
      // A missing or empty parameter is read as "null" and ends as undefined, as a literal null
      // does; 0 and false are kept.
      return JSON.parse(BrowserUtil.getUrlParam(name) || 'null') ?? undefined;
    } catch {
      return undefined;
    }
  },

  deleteUrlParamAndReplaceState: (name: string): void => new PageAddress().remove(name).replaceState(),

  setCookie: (name: string, value: unknown, target?: Document, days?: number): void =>
    writeCookie(name, value, { target, days }),
  clearCookie,
  getCookie: readCookie,

  isMainWindow,

  getGuid: pageGuid,
  generateGUID: generateGuid,

  /** 1 to 8 hexadecimal digits. */
  generateUniqueId: (): string => crypto.getRandomValues(new Uint32Array(1))[0]!.toString(16),

  isTouchDevice: (): boolean => 'ontouchstart' in window || navigator.maxTouchPoints > 0,

  setPageTitle,

  isUnderOstrelHosting: (): boolean => headHolds('OstrelHosting'),
  isUnderOstrelServerless: (): boolean => headHolds('OstrelHosting-Sites'),
  isUnderSafeOstrelHosting: (): boolean => BrowserUtil.isUnderOstrelHosting() && window.location.protocol === 'https:',

  isSafari: (): boolean => /safari/i.test(BrowserUtil.getUserAgent()),
  isFacebookBrowser: (): boolean => BrowserUtil.isSafari() && BrowserUtil.getUserAgent().includes('FBAN'),
  isInternetExplorerBrowser: (view: Window = window): boolean => /MSIE |Trident\//.test(view.navigator.userAgent),
  isTestingBrowser: (): boolean => BrowserUtil.getUserAgent().includes('Ostrel-AutomatedTests'),

  // Reads a signal each time, so a template or computed that uses it follows a resize; a copied
  // value would not. 767 pixels count as mobile, 768 do not.
  get isMobileView(): boolean {
    return windowWidth() < 768;
  },
};
