import { type RemoteHandler, type WidgetFrame, log, noAnswer, remoteFunctions, sdkNamespace } from '../../sdk';
import { capitalized } from '../../shared/camel-case';
import type { ColourScheme } from '../../shared/colours';
import type { FrameReport } from '../../shared/frame-calls';
import { addQueryStringParam, getQueryStringParam, hashWith } from '../../shared/location-parameters';
import { elementsThere } from '../page/elements';
import { colourPage, pageColours, widgets } from '../page/page-colours';
import { type ConstructorFunction, constructorFunction } from './constructor-function';
import { serveInnerReady } from './handshake';
import { mendLostFrame } from './lost-frame';
import { contentWindow, isMeantFor, ownsAddress } from './own-messages';
import { routeFrom, startRoute } from './start-route';

/** What the frame is given once it is ready, and what the page says about the widget. */
export interface WidgetParams {
  /** The widget's screen leaves no trace in the page's address. */
  disable_location_hash_sync?: boolean;
  [key: string]: unknown;
}

export interface WidgetOptions {
  /** Begins the names of all its remote functions. */
  readonly name: string;
  /** The element that holds it, or its id. */
  readonly element: Element | string;
  readonly iframe_id?: string;
  /** The frame's page, without a hash. */
  readonly widget_url?: string;
  readonly widget_base_url?: string;
  /** The screen that the frame begins with: "#/widget…" */
  readonly widget_url_hash?: string;
  readonly initialization_params?: WidgetParams;
  readonly on_ready?: (widget: never) => unknown;
  /** Its content is an element on the page itself. */
  readonly inline_widget?: boolean;
}

type Callback = (data: never) => unknown;

/** The page's half of a widget. The other half is a page in a frame, or an element on the page. */
export interface BaseWidget {
  commPrefix: string;
  element: Element;
  widget_base_url?: string;
  widget_url_hash: string;
  iframe?: WidgetFrame;
  /** The screen that the frame reported last. */
  lastLocationHash?: string;
  /** Whether its frame has said that it is ready. */
  isThere: () => boolean;
  performActionCallback?: (action: string, params: unknown) => unknown;
  /** The height that the frame's content had last, for whoever asks for it late. */
  lastInnerHeight?: number;
  /** For each message `m` that it serves: `mCallback`, and `onM` to set it. */
  [member: string]: unknown;

  _registerCall(fullName: string, callback: RemoteHandler): void;
  registerCall(name: string, callback: RemoteHandler): void;
  registerWithCallback(message: string): void;
  registerMessages(messages: readonly string[]): void;
  /** Asks the widget's own content, and nobody else's. */
  makeCall(name: string, data?: unknown): Promise<unknown>;
  setColorScheme(scheme: ColourScheme): unknown;
  updateUrl(url: string): void;
  updateLocationHash(route: string): void;
  _getLocationHashKey(): string;
  _getLocationHashValue(): string | undefined;
  _setLocationHashValue(route: string): void;
  _performAction(action: string, params: unknown): unknown;
  onPerformAction(callback: (action: string, params: unknown) => unknown): void;
  registerLocationChangeCallbacks(): void;
  registerWidgetLocationChangedCallback(): void;
  registerUrlChangeCallback(): void;
}

function elementFrom(given: Element | string): Element {
  const element = typeof given === 'string' ? document.getElementById(given) : given;
  if (!element) throw new Error(`The page has no element "${String(given)}" for the widget`);
  return element;
}

function addFrame(widget: BaseWidget, id: string): void {
  const frame = (widget.iframe = sdkNamespace().Iframe!(id));
  frame.inject(widget.element, widget.widget_base_url! + widget.widget_url_hash, true);
  mendLostFrame(frame.frame!, () => widget.isThere());
  // In a line of text it would be followed by a gap, and its panel would scroll by that.
  frame.frame!.style.cssText = 'display: block; height: 100%; width: 100%';
  frame.frame!.setAttribute('aria-label', 'Ostrel Widget');
}

let isSchemeServed = false;

function fill(this: BaseWidget, options: WidgetOptions): void {
  this.commPrefix = options.name;
  widgets.push(this);
  this.element = elementFrom(options.element);
  this.widget_base_url = options.widget_base_url ?? options.widget_url;
  const isAddressOurs = ownsAddress(this);
  this.widget_url_hash = startRoute(options.widget_url_hash, isAddressOurs ? this._getLocationHashValue() : undefined);
  serveInnerReady(this, options);
  if (!options.inline_widget) addFrame(this, options.iframe_id!);
  this.registerCall('performAction', ({ action, params }: { action: string; params: unknown }) =>
    this._performAction(action, params),
  );
  this.registerCall('report', async (report: FrameReport) =>
    (await elementsThere()).analyticsManager.reportFromFrame(report),
  );
  const isSynced = isAddressOurs && !options.initialization_params?.disable_location_hash_sync;
  if (isSynced) this.registerLocationChangeCallbacks();
  if (isSchemeServed) return;
  isSchemeServed = true;
  remoteFunctions().register('baseWidget_setColorScheme', colourPage);
}

const callbackOf = (message: string): string => `${message}Callback`;

const HEIGHT = 'innerHeightChanged';

const isHeight = (value: unknown): value is number => typeof value === 'number' && Number.isFinite(value) && value > 0;

const operations: Partial<BaseWidget> & ThisType<BaseWidget> = {
  /** Its own page may call it too: the elements of an inline widget do. */
  _registerCall(fullName, callback) {
    remoteFunctions().register(fullName, callback, true);
  },

  registerCall(name, callback) {
    this._registerCall(`${this.commPrefix}_${name}`, (data, sender) =>
      isMeantFor(this, name, sender.source) ? callback(data, sender) : noAnswer(),
    );
  },

  registerWithCallback(message) {
    this.registerCall(message, (data) => {
      if (message === HEIGHT) {
        if (!isHeight(data)) return undefined;
        this.lastInnerHeight = data;
      }
      return (this[callbackOf(message)] as Callback | undefined)?.(data);
    });
  },

  registerMessages(messages) {
    for (const message of messages) {
      this.registerWithCallback(message);
      this[`on${capitalized(message)}`] = (callback: Callback) => {
        this[callbackOf(message)] = callback;
        // The content says it once, often before anybody listens.
        if (message === HEIGHT && this.lastInnerHeight) callback(this.lastInnerHeight as never);
      };
    }
  },

  makeCall(name, data) {
    const content = contentWindow(this);
    // Without a window, every other frame of the page would be asked.
    return content ? remoteFunctions().call(`${this.commPrefix}_${name}`, data, !this.iframe, content) : noAnswer();
  },

  /** Content on the page itself has the page's colours. */
  setColorScheme(scheme) {
    return this.iframe && this.makeCall('setColorScheme', scheme);
  },

  updateUrl(url) {
    this.iframe?.updateUrl(url);
  },

  updateLocationHash(route) {
    if (this.iframe) this.updateUrl(this.widget_base_url! + route);
  },

  _getLocationHashKey() {
    return `${this.commPrefix}LocationHash`;
  },

  _getLocationHashValue() {
    try {
      const stored = getQueryStringParam(this._getLocationHashKey());
      return stored && decodeURIComponent(stored);
    } catch {
      return undefined;
    }
  },

  _setLocationHashValue(route) {
    addQueryStringParam(this._getLocationHashKey(), encodeURIComponent(route));
  },

  _performAction(action, params) {
    if (this.performActionCallback) return this.performActionCallback(action, params);
    return log('Received action', { action, params });
  },

  onPerformAction(callback) {
    this.performActionCallback = callback;
  },

  /** Without a frame there are no screens to follow. */
  registerLocationChangeCallbacks() {
    if (!this.iframe) return;
    this.registerWidgetLocationChangedCallback();
    this.registerUrlChangeCallback();
  },

  registerWidgetLocationChangedCallback() {
    /** The first screen belongs to the step that the shopper made when he opened the page. */
    const keepFirst = (route: string): void => {
      const hash = hashWith(this._getLocationHashKey(), encodeURIComponent(route));
      window.history.replaceState(window.history.state, '', hash.replace(/^#?/, '#'));
    };
    keepFirst(this.widget_url_hash);
    this.registerCall('widgetLocationChanged', ({ locationObj }: { locationObj?: { hash?: unknown } }) => {
      const hash = locationObj?.hash;
      if (typeof hash !== 'string' || hash === this.lastLocationHash) return;
      const isFirst = this.lastLocationHash === undefined;
      this.lastLocationHash = hash;
      if (this._getLocationHashValue() === hash) return;
      if (isFirst) keepFirst(hash);
      else this._setLocationHashValue(hash);
    });
  },

  registerUrlChangeCallback() {
    window.addEventListener('hashchange', () => {
      const route = routeFrom(this._getLocationHashValue());
      setTimeout(() => {
        if (route && route !== this.lastLocationHash) this.updateUrl(this.widget_base_url! + route);
      });
    });
  },
};

/** What concerns all widgets of the page. */
const forThePage = {
  getRegisteredWidgets: (): readonly BaseWidget[] => widgets,
  getColorScheme: pageColours,
  setColorScheme: colourPage,
};

export const BaseWidget: ConstructorFunction<BaseWidget, [options: WidgetOptions]> & typeof forThePage = Object.assign(
  constructorFunction(fill, operations),
  forThePage,
);
