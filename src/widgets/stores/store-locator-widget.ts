import { buildURL } from '../../shared/page-elements';
import { jsonText } from '../../shared/plain-data';
import { BaseWidget, type WidgetParams } from '../base/base-widget';
import { constructorFunction } from '../base/constructor-function';
import type { WidgetArguments } from '../inline/inline-widget';

type Id = string | number;
type Callback = (data?: unknown) => unknown;

export interface StoreLocatorParams extends WidgetParams {
  query_params?: object;
  merchant_ids?: readonly Id[];
}

/** A map and a list of stores, in a frame. */
export interface StoreLocatorWidget extends BaseWidget {
  queryParams?: object;
  displayMode?: string;
  closeUsCallback?: Callback;
  goToCheckoutCallback?: Callback;
  setMerchantCallback?: Callback;
  setQueryParams(queryParams: object): void;
  /** @param mode "modal" or "inline" */
  setDisplayMode(mode: string): Promise<unknown>;
  onCloseUs(callback: Callback): void;
  onGoToCheckout(callback: Callback): void;
  onSetMerchant(callback: Callback): void;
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
    BaseWidget.call(this, {
      name: 'StoreLocator',
      element,
      iframe_id: 'ostrel-store-locator-iframe',
      widget_url: buildURL('store_locator.html'),
      widget_url_hash: route,
      initialization_params: params ?? undefined,
      on_ready: onReady,
    });
    for (const message of ['closeUs', 'goToCheckout', 'setMerchant']) this.registerWithCallback(message);
  },
  {
    setQueryParams(queryParams) {
      this.queryParams = queryParams;
      this.updateLocationHash(mapRoute(queryParams));
    },

    setDisplayMode(mode) {
      this.displayMode = mode;
      return this.makeCall('setDisplayMode', mode);
    },

    onCloseUs(callback) {
      this.closeUsCallback = callback;
    },

    onGoToCheckout(callback) {
      this.goToCheckoutCallback = callback;
    },

    onSetMerchant(callback) {
      this.setMerchantCallback = callback;
    },
  },
  BaseWidget,
);
