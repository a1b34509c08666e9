import { pageGuid } from '../../shared/guid';
import { addStyle, isMainWindow, onWidgetHost } from '../../shared/page-elements';
import { NO_ANSWER } from '../../shared/request';
import { settings } from '../../shared/settings';
import type { Sender } from '../../shared/window';
import { remoteFunctions } from '../messaging';
import { holdCalls, isWaiting, letCallsPass, loseCalls } from '../messaging/held-calls';
import { sdkNamespace } from '../namespace';
import { getTimePassed, getTimeSample, isUnderSafeOstrelHosting } from '../utilities/environment';
import { getQueryString } from '../utilities/location-parameters';
import { addScript } from '../utilities/page-elements';
import { error_log, log } from '../utilities/values';
import { sendPingIfMissing, sendPingIfYouCan } from './first-ping';
import { keepInnerFrame } from './inner-frame';
import { mendLanguage } from './old-libraries';
import { getHostByQueryString, getOurServer, reloadIfNeeded } from './widget-host';

const STYLE_VERSION = '?v=1.1.1';

export interface InitParameters {
  readonly api_key: string;
  readonly [key: string]: unknown;
}

declare global {
  interface Window {
    /** The merchant's way to start with parameters of his own: it calls `ostrelWidget.init`. */
    ostrelWidgetInit?: () => void;
    ostrelWidgetIsInTestMode?: boolean;
    ostrelWidgetMartTestStart?: () => void;
  }
}

/**
 * Hands the page's parameters to the inner frame, and then says that the widget layer is ready.
 *
 * @param shop what the page's scripts expect by then, too
 */
export function init(
  params: InitParameters,
  onReady: (() => void) | undefined = window.ostrelWidgetReady,
  shop?: Promise<unknown>,
) {
  if (!params) throw new Error('ostrelWidget must be initialized with params');
  const namespace = sdkNamespace();
  namespace.initParams = params;
  return remoteFunctions()
    .call('initInner', params)
    .then(() => shop)
    .then(() => {
      log(`We are ready to rock! (took us ${getTimePassed()} ms)`);
      // The component build may only start after this event.
      namespace.isReady = true;
      window.dispatchEvent(new CustomEvent('QZ_ostrelWidgetReady'));
      onReady?.();
    });
}

const hostSettings = () => ({
  currentUrl: window.location.href,
  origin: window.ostrelWidgetRequestOriginForXHR || window.location.origin,
  useOrigin: isUnderSafeOstrelHosting(),
  useMainWindowForXHR: window.ostrelWidgetUseMainWindowForXHR ?? false,
  useStandaloneRequests: window.ostrelWidgetLoaderConfig?.UseStandaloneRequests ?? false,
  clientOrigin: window.ostrelWidgetLoaderConfig?.clientOrigin,
  guid: pageGuid(),
});

function runInit(isOnItsWay: boolean): void {
  if (window.ostrelWidgetInit) return window.ostrelWidgetInit();
  log('Could not find ostrelWidgetInit function.');
  if (!isOnItsWay) void init(sdkNamespace().initParams ?? { api_key: settings.defaultApiKey });
}

/** The inner frame can hear the page from now on. A frame whose document was loaded again says so again. */
async function onInnerIsReady(): Promise<void> {
  const namespace = sdkNamespace();
  const remote = remoteFunctions();
  // A page may have called `init` before the inner frame could hear it. That call waits, unless the frame was given up.
  const isInitHeld = isWaiting('initInner');
  const sendHeldCalls = letCallsPass();
  namespace.loadedOnMainWindow = isMainWindow();
  remote.call('loadedOnMainWindow', namespace.loadedOnMainWindow).catch(() => undefined);
  const configured = remote.call('SDK_setAPIHost', hostSettings());
  // Sooner, they would go to the wrong host.
  sendHeldCalls();
  try {
    await configured;
    void sendPingIfMissing().catch(() => undefined);
    runInit(isInitHeld);
  } catch (failure) {
    // A page that took the frame out meanwhile starts with the next one.
    if (failure !== NO_ANSWER) error_log('The start failed:', failure);
  }
}

const isInnerFrame = ({ source }: Sender): boolean => source === sdkNamespace().iframe?.frame?.contentWindow;

/** Scripts for the page come from the widget host, and only the inner frame may ask for them. */
function addRequestedScript(data: unknown, sender: Sender): void {
  const src = (data as { src?: unknown } | undefined)?.src;
  const { hostName } = sdkNamespace();
  if (typeof src !== 'string' || !hostName || !isInnerFrame(sender)) return;
  if (new URL(onWidgetHost(src), document.baseURI).origin === new URL(hostName).origin) addScript(src);
  else error_log(`Refused a script from elsewhere: ${src}`);
}

function start(): void {
  const namespace = sdkNamespace();
  if (namespace.loaded) return;
  namespace.loaded = true;
  mendLanguage();
  sendPingIfYouCan();
  namespace.startUpTime = getTimeSample();
  namespace.hostName = getOurServer() ?? window.location.origin;
  if (reloadIfNeeded(namespace.hostName, getHostByQueryString(getQueryString()))) {
    namespace.loaded = false;
    return;
  }
  namespace.utils!.messages!.addListener('addScript', addRequestedScript);
  remoteFunctions().register('innerIsReady', (_data, sender) => {
    if (!isInnerFrame(sender)) return;
    // Whatever was sent before went to a document that is no more.
    loseCalls();
    void onInnerIsReady();
  });
  addStyle(`styles/widget_loader.css${STYLE_VERSION}`);
  addStyle(`styles/animations.css${STYLE_VERSION}`);
  keepInnerFrame();
}

/** Starts as soon as the page is parsed; its pictures may still be on their way. */
export function startLoader(): void {
  const namespace = sdkNamespace();
  // The elements may begin before the page is parsed. A library may stand further down in it, too.
  mendLanguage();
  Object.assign(namespace, { init, onInnerIsReady });
  holdCalls();
  const isTest = window.ostrelWidgetIsInTestMode;
  if (isTest) window.ostrelWidgetMartTestStart?.();
  // The frame needs a body to stand in, which a script in the head comes before.
  if ((isTest && document.body) || document.readyState !== 'loading') start();
  else document.addEventListener('DOMContentLoaded', start);
}
