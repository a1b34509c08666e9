import type { GlobalConfig, RawGlobalConfig } from './global-config';
import type { LeaveOptions } from './leave-page';
import type { ThingToBuy } from './purchase-kinds';

/**
 * The members that the client, the pages that embed it and the older screens share through the window.
 *
 * Each is optional: which of them exist depends on the page and on the moment.
 */
export interface LoaderConfiguration {
  UseStandaloneRequests?: boolean;
  apiHost?: string;
  apiKey?: string;
  currentSdkGUID?: string;
  generateGUID?: () => string;
  clientOrigin?: string;
  /** The site that has the store's pages, when that is not the shop's host. */
  storeOrigin?: string;
  currentMerchantId?: string | number;
  webIdsForGuestCheckout?: readonly (string | number)[];
  [key: string]: unknown;
}

/** Where a call between windows came from, for handlers that serve only some callers. */
export interface Sender {
  readonly source: Window;
  readonly origin: string;
}

export interface RemoteFunctions {
  call(name: string, data?: unknown, sameFrame?: boolean): Promise<unknown>;
  register(name: string, handler: (data: never, sender: Sender) => unknown, sameFrame?: boolean): void;
}

export interface WidgetUtilities {
  remote_function?: RemoteFunctions;
  setSDKClientOrigin?: (origin: string) => void;
  color_scheme?: unknown;
  convertColorScheme?: unknown;
  [key: string]: unknown;
}

/** What the phone app's shell offers to the elements. */
export interface AppServices {
  sequenceAppPostLogout?: () => void;
  updateAppCustomer?: (customer: unknown) => void;
  goBack?: () => void;
  isAppPlatform?: (name: string) => boolean;
  appSpinner?: { start(): void; stop(): void };
  setAppTitle?: (label: string) => void;
  googleClientId?: string;
  /** Takes the place of the app until the platform answers again. */
  systemIsDown?: () => void;
}

export interface WidgetNamespace {
  hostName?: string;
  utils?: WidgetUtilities;
  appServices?: AppServices;
  getTickets?: (wanted: ThingToBuy) => void;
  appConfigService?: { setParam(key: string, value: unknown): void };
  initAppService?: { initMerchant(id: unknown, options: object): unknown };
  __currentWidgetName?: string;
  /** Whether the page may still learn from which store it sells. */
  isShopComing?: () => boolean;
  /** Shows a page of the store in a panel of this page. Says whether there is one for it. */
  showHere?: (address: string, options: LeaveOptions) => boolean;
  [key: string]: unknown;
}

/** The older REST client, as far as the newer code calls it. */
export interface OlderRestClient {
  _doJSON?: (method: string, url: string, data?: unknown, bypassKey?: boolean, patience?: number) => Promise<unknown>;
  /** The address without the words by which testers choose a host. */
  _sanitizeUrl?: (address: string) => string;
  [key: string]: unknown;
}

declare global {
  interface Window {
    ostrelWidget?: WidgetNamespace;
    ostrelWidgetLoaderConfig?: LoaderConfiguration;
    ostrelRunningWithoutInfra?: unknown;
    ostrelWidgetReady?: () => void;
    ostrelWebsiteName?: string;
    ostrelWidgetMakeQzRequestFlags?: (path: string) => Record<string, unknown> | undefined;
    VornNet?: OlderRestClient;
    VornNetObjects?: Record<string, unknown>;
    qzGuid?: string;
    qzGlobalConfig?: GlobalConfig;
    qzRawGlobalConfig?: RawGlobalConfig;
    qzExposed?: Record<string, unknown>;
  }
}
