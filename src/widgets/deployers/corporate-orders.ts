/*
 * Shows content of the store inline on a merchant's page and sends whatever the shopper picks
 * there to pages of the storefront. The constructor keeps the container id on the deployer, where
 * deploying reads it; deploying adds panels and menu first, then the widget, and ends once that is
 * ready.
 */
import type { Identifier } from '../../shared/identifier';
import { isStoreSite } from '../../shared/store-pages';
import { constructorFunction } from '../base/constructor-function';
import { CorporateOrdersInlineWidget } from '../inline/containers-widgets';
import { pageSlots } from '../page/slots';
import type { PageConfig } from '../providers/web-provider';
import { type ContentDeployer, answerContent } from './content-requests';
import { type Deployer, deployerOperations, fillDeployer } from './deployer';
import { PATTERNS } from './patterns';
import { addPanels } from './side-panels';
import { productValues, storefrontPages } from './storefront-pages';

export interface CorporateOrdersConfig extends PageConfig {
  /** The content of the store that people choose from. */
  containerId?: Identifier;
}

/** Gifts for many people on a merchant's page, beside what the page has there itself. */
export interface CorporateOrders extends ContentDeployer {
  containerId?: Identifier;
}

export const CorporateOrders = constructorFunction<CorporateOrders, [element: Element, config: CorporateOrdersConfig]>(
  function (element, config) {
    fillDeployer(this, PATTERNS.CorporateOrders, element, config);
    this.containerId = config.containerId;
    this.provider.opensStorePages = true;
  },
  {
    ...(deployerOperations as Partial<CorporateOrders>),
    ...storefrontPages,

    // On a store site whose side menu has no buttons, both panels are left out. Elsewhere they are
    // added whatever the menu holds.
    async _deploy() {
      // People sign in and see their cart in these, also where no buttons open them.
      if (!isStoreSite() || this.provider.getSideMenuButtons().length)
        addPanels(this as Deployer, ['cart', 'customerProfile']);
      this._deployMenu();
      const params = { merchantId: this.merchantId, containerId: this.containerId };
      await new Promise<void>((onReady) => {
        const widget = new CorporateOrdersInlineWidget(this.element, params, () => onReady());
        pageSlots().CorporateOrdersWidget = widget;
        // Connected right after the widget is made, not after the wait, so that a request made
        // before it is ready finds its answer.
        answerContent(this as CorporateOrders, widget);
      });
    },

    showProduct({ merchant_id, product_id, option_id }) {
      this.openStorefront(productValues(merchant_id, product_id, option_id));
    },

    // Gets only queries that name neither a group nor a banner, as answerContent sends those
    // elsewhere.
    showProducts(request) {
      this.redirectToSearchPageWithQuery(request);
    },
  },
);
