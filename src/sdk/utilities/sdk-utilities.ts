import type { WidgetNamespace } from '../../shared/window';
import * as environment from './environment';
import * as locationParameters from './location-parameters';
import * as pageElements from './page-elements';
import * as values from './values';

/** What every script of the widget layer finds under `ostrelWidget.utils`, in the page and in each frame. */
export const sdkUtilities = { ...locationParameters, ...environment, ...pageElements, ...values };

export type SdkUtilities = typeof sdkUtilities;

declare module '../../shared/window' {
  /** Older screens reach the utilities through the window, and get completion there too. */
  // eslint-disable-next-line @typescript-eslint/no-empty-object-type
  interface WidgetUtilities extends Partial<SdkUtilities> {}
}

/** The page's namespace of the widget layer, made by whichever script comes first. */
export function widgetNamespace(): WidgetNamespace {
  return (window.ostrelWidget ??= { hostName: undefined, iframe: undefined, iframeContainer: undefined });
}

/** What pages and their scripts tell the widget layer by way of the window. */
const SHARED_NAMES = [
  'ostrelWidget',
  'ostrelWidgetInit',
  'ostrelWidgetIsInTestMode',
  'ostrelWidgetLoaderConfig',
  'ostrelWidgetPerformAjaxCall',
  'ostrelWidgetReady',
  'ostrelWidgetRequestOriginForXHR',
  'ostrelWidgetUseMainWindowForXHR',
  'ostrelElements',
  'ostrelRunningWithoutInfra',
  'qzGlobalConfig',
  'qzGuid',
  'qzRawGlobalConfig',
] as const satisfies (keyof Window)[];

/**
 * Browsers publish every element under its id too, and a text from outside may hold any id. A name that is taken, if
 * only by nothing, stays the scripts' own.
 */
function keepNames(): void {
  for (const name of SHARED_NAMES) if (!Object.hasOwn(window, name)) Reflect.set(window, name, undefined);
}

/**
 * Puts the utilities on the page. The bus, remote functions, storages and colours add their members afterwards. A table
 * that is already there keeps the members of other modules: a page may carry the loader and the bundle side by side.
 */
export function installUtilities(): SdkUtilities {
  keepNames();
  const namespace = widgetNamespace();
  return Object.assign((namespace.utils ??= {}), sdkUtilities);
}
