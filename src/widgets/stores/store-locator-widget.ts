import type { Identifier } from '../../shared/identifier';
import type { Listeners, PageEnd, StoreLocatorFrame } from '../../shared/frame-calls';
import { buildURL } from '../../shared/page-elements';
import { jsonText } from '../../shared/plain-data';
import { BaseWidget, type WidgetParams } from '../base/base-widget';
import { constructorFunction } from '../base/constructor-function';
import type { WidgetArguments } from '../inline/inline-widget';
import { performOnPage } from '../inline/page-actions';
import { elementsThere } from '../page/elements';
import { withStyleSheet } from '../page/style-sheets';

export interface StoreLocatorParams extends WidgetParams {
  query_params?: object;
  merchant_ids?: readonly Identifier[];
}

/** What the frame asks of the page. It offers only what the page does something for. */
const MESSAGES = ['closeUs', 'goToCheckout', 'setMerchant'] as const;

/** A map and a list of stores, in a frame. */
export interface StoreLocatorWidget
  extends BaseWidget, Listeners<Pick<StoreLocatorFrame['tells'], (typeof MESSAGES)[number]>> {
  makeCall: PageEnd<StoreLocatorFrame>['makeCall'];
  registerCall: PageEnd<StoreLocatorFrame>['registerCall'];
  queryParams?: object;
  displayMode?: string;
  setQueryParams(queryParams: object): void;
  /** @param mode "modal" or "inline" */
  setDisplayMode(mode: string): Promise<unknown>;
}

const mapRoute = (query: object): string => `#/widget/map?query_params=${encodeURIComponent(jsonText(query))}`;

export const StoreLocatorWidget = constructorFunction<StoreLocatorWidget, WidgetArguments<StoreLocatorParams>>(
  function (element, params, onReady) {
    let route: string | undefined;
    if (params?.query_params) {
      route = `${mapRoute(params.query_params)}&merchant_ids=${(params.merchant_ids ?? []).join()}`;
      // The route says it already.
      delete params.query_params;
    }
    withStyleSheet('styles/manifests/store_locator/store_locator', () => undefined);
    const served = () => MESSAGES.filter((message) => this[`${message}Callback`]);
    BaseWidget.call(this, {
      name: 'StoreLocator',
      element,
      iframe_id: 'ostrel-store-locator-iframe',
      widget_url: buildURL('store_locator.html'),
      widget_url_hash: route,
      // Read once the frame is ready: by then the page has said what it listens to.
      initialization_params: params
        ? {
            ...params,
            get served_calls() {
              return served();
            },
          }
        : undefined,
      on_ready: onReady,
    });
    this.registerMessages(MESSAGES);
    this.registerCall('filledCarts', async () => {
      const carts = Object.entries((await elementsThere()).cartService.getCompressedCart());
      return Object.fromEntries(
        carts.flatMap(([store, { cart_id: id, products }]) => (id != null && products.length ? [[store, id]] : [])),
      );
    });
    void elementsThere().then(({ cartManager }) => cartManager.onCartChange(() => this.makeCall('cartChanged')));
  },
  {
    /** A product opens as the store has it whose pin the shopper looks at. */
    _performAction(action, params) {
      if (this.performActionCallback) return this.performActionCallback(action, params);
      return performOnPage(this, action, params);
    },

    setQueryParams(queryParams) {
      this.queryParams = queryParams;
      this.updateLocationHash(mapRoute(queryParams));
    },

    setDisplayMode(mode) {
      this.displayMode = mode;
      return this.makeCall('setDisplayMode', mode);
    },
  },
  BaseWidget,
);
