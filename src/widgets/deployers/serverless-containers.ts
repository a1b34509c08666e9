/*
 * Shows store content inside a merchant's page and answers what shoppers pick there by leaving for
 * other pages instead of opening panels. The shared deploy loads the configuration first and then
 * calls _deploy, which builds the widget and connects its requests to the methods here. Those turn
 * a request into key and value pairs, from which the storefront helpers make the address.
 */
import type { Identifier } from '../../shared/identifier';
import { PageAddress } from '../../shared/page-address';
import { leavePage } from '../../shared/leave-page';
import { SHOP_PAGE } from '../../shared/store-pages';
import { constructorFunction } from '../base/constructor-function';
import { ContainersInlineWidget } from '../inline/containers-widgets';
import { pageSlots } from '../page/slots';
import { withStyleSheet } from '../page/style-sheets';
import type { ContainersConfig } from './containers';
import { showContent } from './content-place';
import { type ContentDeployer, answerContent } from './content-requests';
import { deployerOperations, fillDeployer } from './deployer';
import { PATTERNS } from './patterns';
import { productValues, searchedProducts, storefrontAddress, storefrontPages } from './storefront-pages';

/** Content of the store on a site that has pages for everything that it leads to. */
export interface ServerlessContainers extends ContentDeployer {
  /**
   * The page's own choices are kept apart, because deploy replaces config with the platform's
   * configuration.
   */
  widgetConfig: Pick<ContainersConfig, 'containerId' | 'queryParams' | 'existingElement'>;
  makeWidgetConfig(page: ContainersConfig): ServerlessContainers['widgetConfig'];
  openProduct(productId?: Identifier, optionId?: Identifier, productUrl?: string): void;
}

export const ServerlessContainers = constructorFunction<
  ServerlessContainers,
  [element: Element, config: ContainersConfig]
>(
  function (element, config) {
    this.widgetConfig = this.makeWidgetConfig(config);
    fillDeployer(this, PATTERNS.ServerlessContainers, element, config);
    this.provider.opensStorePages = true;
  },
  {
    ...(deployerOperations as Partial<ServerlessContainers>),
    ...storefrontPages,

    makeWidgetConfig({ containerId, queryParams, existingElement }) {
      return { containerId, queryParams, existingElement };
    },

    // Needs the merchant and the storefront address that deploy has just stored. It returns
    // nothing, which deploy counts as success; only false would mean that there was nothing to
    // show.
    async _deploy() {
      withStyleSheet('styles/manifests/containers/containers', () => undefined);
      this._deployMenu();
      const { containerId, queryParams, existingElement } = this.widgetConfig;
      const params = {
        merchant_id: this.merchantId,
        container_id: containerId,
        query_params: queryParams,
        store_front_url: this.config.storeFrontUrl,
        host_url: window.location.origin,
        disable_location_hash_sync: true,
        existing_element: existingElement,
      };
      const widget = await showContent(
        this.element,
        existingElement,
        (place, onReady) => new ContainersInlineWidget(place, params, onReady),
      );
      pageSlots().containersWidget = widget;
      answerContent(this as ServerlessContainers, widget);
    },

    showProduct({ product_id, option_id, productUrl }) {
      this.openProduct(product_id, option_id, productUrl);
    },

    showProducts(request) {
      this.redirectToSearchPageWithQuery(request);
    },

    /** Shelves of the shop have addresses that people can read. */
    redirectToSearchPageWithQuery(request) {
      // Overrides the version from storefrontPages, so it must come after that spread. A group
      // wins over everything else. Views alone make a shelf: red and white with the title Wines
      // become two category pairs and one title pair. With any other key beside them, or with an
      // empty list of views, the whole query is sent as a product search. An empty group is taken
      // out here and so does not count as another key.
      const { views, filtered_group_id: group, ...others } = request.query_params ?? {};
      if (group) return this.redirectToSearchPageWithProductGroup(request);
      const isShelf = views?.length && !Object.keys(others).length;
      if (!isShelf) return this.openStorefront(searchedProducts(request));
      // Views may be a single string or a list; wrapping and flattening makes a list of both.
      const categories = [views].flat().map((view) => ['category', view] as const);
      return this.openStorefront([...categories, ['title', request.title]]);
    },

    openProduct(productId, optionId, productUrl) {
      if (productUrl) return void leavePage(productUrl);
      // Unlike openStorefront, this leads somewhere even without a storefront page: the shop page
      // on the current site takes its place. Product 42 then arrives there as product-id 42, and a
      // missing option adds nothing.
      const page = this.config.storeFrontUrl || new PageAddress(new URL(SHOP_PAGE, window.location.origin)).url.href;
      leavePage(storefrontAddress(page, productValues(this.merchantId, productId, optionId)));
    },
  },
);
