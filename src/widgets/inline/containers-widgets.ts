import { error_log, sdkNamespace } from '../../sdk';
import type { ContentCalls, ContentFrame, Listeners, PageEnd } from '../../shared/frame-calls';
import type { Identifier } from '../../shared/identifier';
import { buildURL } from '../../shared/page-elements';
import { addressOnSite } from '../../shared/page-address';
import { jsonText } from '../../shared/plain-data';
import { restPath } from '../../shared/rest-path';
import { BaseWidget, type WidgetParams } from '../base/base-widget';
import { constructorFunction } from '../base/constructor-function';
import { keepOwnWork } from '../base/own-work';
import {
  type InlineWidget,
  NAVIGATION_MESSAGES,
  type WidgetArguments,
  addElement,
  fillInline,
  hearElements,
  takeOverPage,
} from './inline-widget';
import { applyCoupon, performOnPage } from './page-actions';

export interface ContainersParams extends WidgetParams {
  merchant_id?: Identifier;
  container_id?: Identifier;
  /** What the products of the container are searched by. */
  query_params?: object;
  store_front_url?: string;
  host_url?: string;
  existing_element?: HTMLElement;
}

interface ActionRecord {
  readonly action: string;
  readonly params?: object;
}

const MESSAGES = [...NAVIGATION_MESSAGES, 'openUrl', 'innerHeightChanged'] as const;

/** A widget whose content leads to products and pages of the store. */
interface LeadingWidget extends InlineWidget, Listeners<ContentCalls> {
  merchant_id?: Identifier;
}

/** What both widgets with content of the store have in common. */
interface ContentWidget extends LeadingWidget, Listeners<Pick<ContentFrame['tells'], (typeof MESSAGES)[number]>> {
  container_id?: Identifier;
  /** What the products of the container are searched by. */
  query_params?: object;
  /** Whether the content came. Until then, the page can keep what it had in this place. */
  contentLoaded: Promise<boolean>;
}

function performContentAction(this: LeadingWidget, action: string, params: unknown): unknown {
  return performOnPage(this, action, params, {
    openProduct: ({ id, option, url }) => ({
      merchant_id: this.merchant_id,
      product_id: id,
      option_id: (option as { option_id?: Identifier } | undefined)?.option_id,
      productUrl: url,
    }),
  });
}

/** Content of the store, with its products, on the page itself. */
export interface ContainersInlineWidget extends ContentWidget {
  store_front_url?: string;
  host_url?: string;
  /** Asks for the content, also after a failure. */
  loadContent(): Promise<boolean>;
  /** Does what other widgets of the page ask for, as if it came from the content. */
  performAction(record: ActionRecord): unknown;
}

function lead(element: HTMLElement, address: string | undefined): void {
  if (address) element.setAttribute('store-url', address);
}

/** The store says of products which ones the customer has bought before. He may sign in while the page is open. */
function followCustomer(widget: ContainersInlineWidget): void {
  let known: unknown;
  window.addEventListener('Customer_customerChanged', (change) => {
    const { id = '' } = (change as CustomEvent<{ id?: unknown }>).detail;
    if (known !== undefined && known !== id) void showAnew(widget);
    known = id;
  });
}

async function showAnew({ merchant_id, container_id, query_params, customElement }: ContainersInlineWidget) {
  if (!customElement?.isConnected) return;
  const { vornNet } = window.ostrelElements!;
  // Without an answer, what stands there is still true.
  const container = await vornNet
    .getWebContainer(merchant_id!, container_id!, query_params)
    .then(undefined, () => null);
  if (container) Object.assign(customElement, { container });
}

export const ContainersInlineWidget = constructorFunction<ContainersInlineWidget, WidgetArguments<ContainersParams>>(
  function (...given) {
    const { merchant_id, container_id, query_params, store_front_url, host_url, existing_element } = given[1] ?? {};
    Object.assign(this, { merchant_id, container_id, query_params, store_front_url, host_url });
    fillInline(this, 'Containers', given);
    takeOverPage(this);
    if (existing_element) {
      this.customElement = existing_element;
      lead(existing_element, addressOnSite(store_front_url, host_url));
    }
    this.contentLoaded = existing_element ? Promise.resolve(true) : this.loadContent();
    if (!existing_element) followCustomer(this);
    this.registerMessages(MESSAGES);
  },
  {
    async loadContent() {
      const { merchant_id, container_id, query_params, store_front_url, host_url } = this;
      try {
        const answer = await sdkNamespace().utils!.resource_storage!.fetchAPI!(
          restPath`merchants/${merchant_id}/web_categories.json`,
          { with_open_category_id: true, container_id, ...(query_params && { search_params: query_params }) },
        );
        if (answer?.result !== 0) throw answer;
        lead(addElement(this, 'container', { container: answer.data }), addressOnSite(store_front_url, host_url));
        return true;
      } catch (failure) {
        error_log(`The content ${String(container_id)} of the store could not be shown:`, failure);
        return false;
      }
    },

    _performAction: performContentAction,

    performAction({ action, params }) {
      return this._performAction(action, params);
    },
  },
  BaseWidget,
);

/** The same content in a frame, out of reach of the page's own rules. */
export interface ContainersWidget extends ContentWidget {
  makeCall: PageEnd<ContentFrame>['makeCall'];
  registerCall: PageEnd<ContentFrame>['registerCall'];
  buildUrlHash(merchant_id?: Identifier, container_id?: Identifier, query_params?: object): string;
  showProducts(query_params: object): void;
  performAction(record: ActionRecord): Promise<unknown>;
}

export const ContainersWidget = constructorFunction<ContainersWidget, WidgetArguments<ContainersParams>>(
  function (element, params, onReady) {
    const { merchant_id, container_id, query_params } = params ?? {};
    Object.assign(this, { merchant_id, container_id, query_params });
    BaseWidget.call(this, {
      name: 'Containers',
      element,
      iframe_id: 'ostrel-containers-iframe',
      widget_url: buildURL('containers.html'),
      widget_url_hash: this.buildUrlHash(merchant_id, container_id, query_params),
      initialization_params: params ?? {},
      on_ready: onReady,
    });
    hearElements('Containers');
    this.contentLoaded = new Promise((resolve) => {
      this.registerCall('contentLoaded', (isThere: boolean) => {
        if (!isThere) error_log(`The content ${String(container_id)} of the store could not be shown`);
        resolve(isThere);
      });
    });
    this.registerMessages(MESSAGES);
    // The frame has a cart of its own, which nobody pays for.
    this.useCouponCallback = applyCoupon;
    keepOwnWork(this, 'useCouponCallback');
  },
  {
    buildUrlHash(merchant_id, container_id, query_params) {
      const query = query_params ? `?query_params=${encodeURIComponent(jsonText(query_params))}` : '';
      return `#/widget/${merchant_id}/containers/${container_id}${query}`;
    },

    showProducts(query_params) {
      this.query_params = query_params;
      this.updateLocationHash(this.buildUrlHash(this.merchant_id, this.container_id, query_params));
    },

    performAction(record) {
      return this.makeCall('performAction', record);
    },

    /** What the page does not take on is done as for content on the page itself. */
    _performAction(action, params) {
      if (this.performActionCallback) return this.performActionCallback(action, params);
      return performContentAction.call(this, action, params);
    },
  },
  BaseWidget,
);

export interface CorporateOrdersParams extends WidgetParams {
  merchantId?: Identifier;
  containerId?: Identifier;
}

/** Gifts for many people, chosen from content of the store. */
export const CorporateOrdersInlineWidget = constructorFunction<LeadingWidget, WidgetArguments<CorporateOrdersParams>>(
  function (...given) {
    fillInline(this, 'CorporateOrders', given);
    takeOverPage(this);
    const { merchantId, containerId } = given[1] ?? {};
    this.merchant_id = merchantId;
    addElement(this, 'corporate-orders', { merchantId, containerId });
    this.registerMessages(NAVIGATION_MESSAGES);
  },
  { _performAction: performContentAction },
  BaseWidget,
);
