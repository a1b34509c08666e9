import { getTimePassed, isUnderOstrelHosting } from '../../sdk';
import type { GlobalConfig } from '../../shared/global-config';
import type { Identifier } from '../../shared/identifier';
import { leavePage } from '../../shared/leave-page';
import { getQueryStringParam } from '../../shared/location-parameters';
import { jsonText } from '../../shared/plain-data';
import { constructorFunction } from '../base/constructor-function';
import { ContainersInlineWidget, type ContainersParams, ContainersWidget } from '../inline/containers-widgets';
import { pageSlots } from '../page/slots';
import { withStyleSheet } from '../page/style-sheets';
import { PANELS, SIDE_PANELS, panelsWhere } from '../panel/panels';
import type { PageConfig } from '../providers/web-provider';
import { type ContentDeployer, answerContent, followHeight } from './content-requests';
import { showContent } from './content-place';
import { type Deployer, deployerOperations, fillDeployer } from './deployer';
import { shareCustomer } from './connections';
import { PATTERNS } from './patterns';
import { nameProduct } from './shown-product';
import { addPanels, fillPanel } from './side-panels';
import { productValues, storefrontPages } from './storefront-pages';

type Callback = (data?: unknown) => unknown;

/** What a merchant's page says of the content that it shows. */
export interface ContainersConfig extends PageConfig {
  containerId?: Identifier;
  /** What the products of the content are searched by. */
  queryParams?: object;
  /** Products open on this page, also where there is a storefront page for them. */
  openProductPopup?: boolean;
  /** The content is an element on the page itself. Otherwise it stands in a frame. */
  enableInlineContainers?: boolean;
  /** The content is there already, as an element of the shop. */
  existingElement?: HTMLElement;
}

/** Buttons that a page gets which does not speak of them. */
const SIDE_BUTTONS = SIDE_PANELS.filter((name) => !PANELS[name].isOnRequest);

/** Everything else has a page on sites of the platform. */
const HOSTED_PANELS = panelsWhere(({ isHosted }) => isHosted);

/** Merchants' scripts expect what these panels hold on the page, but the content comes first. */
const PANEL_DELAY = 1000;

/** What a merchant's page may listen to, and where its callback is kept. */
const CALLBACKS = {
  onTransactionSuccess: 'transactionSuccessCallback',
  onGoToCheckout: 'goToCheckout',
  onGoToPayment: 'goToPayment',
  onAddToCart: 'addToCart',
  onRemoveFromCart: 'removeFromCart',
  onContainersWidgetReady: 'containersReadyCallback',
  onCartReady: 'cartReadyCallback',
  onProductCardReady: 'productCardReadyCallback',
  onCustomerProfileReady: 'customerProfileReadyCallback',
} as const;

type Callbacks = Partial<Record<(typeof CALLBACKS)[keyof typeof CALLBACKS], Callback>> &
  Record<keyof typeof CALLBACKS, (callback: Callback) => void>;

/** Makes a storefront of a merchant's page: content of the store in its place, and the shop's buttons at the side. */
export interface Containers extends ContentDeployer, Callbacks {
  initConfig: ContainersConfig;
  makeConfig(page: ContainersConfig): ContainersConfig;
  createConfigButtons(shown?: Record<string, boolean>): Record<string, boolean>;
  /** Tells the other parts of the page what it shows. */
  attachGlobalConfigs(config: GlobalConfig): GlobalConfig;
  showProductCard(merchantId?: Identifier, productId?: Identifier, optionId?: Identifier): void;
  encodeStoreFrontLocationHash(merchantId?: Identifier, query?: unknown, title?: string): string;
  trackEvent(name: string): void;
}

const setters = Object.fromEntries(
  Object.entries(CALLBACKS).map(([setter, field]) => [
    setter,
    function (this: Containers, callback: Callback) {
      this[field] = callback;
    },
  ]),
) as Pick<Containers, keyof typeof CALLBACKS>;

export const Containers = constructorFunction<Containers, [element: Element, config: ContainersConfig]>(
  function (element, config) {
    fillDeployer(this, PATTERNS.Containers, element, config, this.makeConfig(config));
    this.provider.opensStorePages = true;
  },
  {
    ...(deployerOperations as Partial<Containers>),
    ...storefrontPages,
    ...setters,

    makeConfig({ merchantId, webId, containerId, queryParams, colorScheme, storeFrontUrl, openProductPopup, ...page }) {
      return {
        merchantId,
        webId,
        containerId,
        queryParams,
        colorScheme,
        storeFrontUrl,
        openProductPopup,
        enableDynamicHeight: page.enableDynamicHeight ?? false,
        sideMenu: { buttons: this.createConfigButtons(page.sideMenu?.buttons as Record<string, boolean> | undefined) },
      };
    },

    createConfigButtons(shown = {}) {
      for (const name of SIDE_BUTTONS) if (!Object.hasOwn(shown, name)) shown[name] = true;
      return shown;
    },

    attachGlobalConfigs(config) {
      const { containerId, queryParams, openProductPopup } = this.initConfig;
      return Object.assign(config, { containerId, queryParams, openProductPopup });
    },

    async _deploy() {
      this.attachGlobalConfigs(this.config);
      withStyleSheet('styles/manifests/containers/containers', () => undefined);
      addPanels(
        this as Deployer,
        panelsWhere(({ isHosted }) => isHosted || !isUnderOstrelHosting()),
      );
      this._deployMenu();
      const page = this.initConfig;
      const { storeFrontUrl, enableDynamicHeight } = this.config;
      const params: ContainersParams = {
        merchant_id: this.merchantId,
        container_id: page.containerId,
        query_params: page.queryParams,
        store_front_url: storeFrontUrl,
        host_url: window.location.origin,
        disable_location_hash_sync: true,
      };
      const widget = await showContent<ContainersInlineWidget | ContainersWidget>(
        this.element,
        page.existingElement,
        (place, onReady) =>
          page.enableInlineContainers
            ? new ContainersInlineWidget(place, { ...params, existing_element: page.existingElement }, onReady)
            : new ContainersWidget(place, { ...params, enable_dynamic_height: enableDynamicHeight }, onReady),
        (shown) => followHeight(this as Containers, shown),
      );
      pageSlots().containersWidget = widget;
      answerContent(this as Containers, widget);
      const tellFrame = (customer: object | null) => widget.makeCall('customerChanged', customer);
      if (widget.iframe) widget.registerCall('customerChanged', shareCustomer(tellFrame));
      this.containersReadyCallback?.(widget);
      // A link can lead to a product that the page showed over its content.
      const productId = getQueryStringParam('product-id');
      if (productId) {
        this.showProductCard(this.merchantId, productId, getQueryStringParam('option-id'));
        this.trackEvent('queryProductCard');
      }
      setTimeout(() => {
        for (const name of HOSTED_PANELS) fillPanel(this as Deployer, name);
      }, PANEL_DELAY);
    },

    showProduct({ merchant_id, product_id, option_id }) {
      this.showProductCard(merchant_id, product_id, option_id);
    },

    showProducts(request) {
      if (this.initConfig.enableInlineContainers) return this.redirectToSearchPageWithQuery(request);
      const { storeFrontUrl } = this.config;
      if (!storeFrontUrl) return;
      const hash = this.encodeStoreFrontLocationHash(this.merchantId, request.query_params, request.title);
      leavePage(`${storeFrontUrl}#StoreFrontLocationHash=${hash}`);
    },

    /** The storefront page has a widget of its own, which begins at this screen. */
    encodeStoreFrontLocationHash(merchantId, query, title) {
      const [queryParams, path] = [query, [{ title, id: title, query: {} }]].map((part) =>
        encodeURIComponent(jsonText(part)),
      );
      return encodeURIComponent(`#/widget/${merchantId}/search?query_params=${queryParams}&nav_path=${path}`);
    },

    showProductCard(merchantId, productId, optionId) {
      if (this.config.storeFrontUrl && !this.initConfig.openProductPopup) {
        return this.openStorefront(productValues(merchantId, productId, optionId));
      }
      fillPanel(this as Deployer, 'productCard');
      const { productCard, productCardContainer } = pageSlots();
      // The click that asked for it is over by then, and closes nothing.
      setTimeout(() => {
        void productCard!.showProduct(merchantId, productId!);
        productCardContainer?.open(true);
        nameProduct(productId);
      });
    },

    trackEvent(name) {
      const label = `${getTimePassed()} Ms`;
      window.ostrelElements?.analyticsManager.trackEvent({ category: this.getOrigin(), action: name, label });
    },
  },
);
