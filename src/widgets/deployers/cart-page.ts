import { isStoreSite } from '../../shared/store-pages';
import { constructorFunction } from '../base/constructor-function';
import { CartPageInlineWidget } from '../inline/cart-widgets';
import { pageSlots } from '../page/slots';
import type { PageConfig } from '../providers/web-provider';
import { type Deployer, deployerOperations, fillDeployer } from './deployer';
import { PATTERNS } from './patterns';
import { addPanels, fillPanel } from './side-panels';

interface CartPageParams {
  /** An element of the page that is to become the cart. */
  readonly existingElement?: HTMLElement;
}

interface Merchant {
  readonly id: string | number;
}

export interface CartPage extends Deployer {
  params?: CartPageParams;
  mainMerchant?: Merchant;
  lastUsedMerchant?: Merchant;
}

/** The page has more important things to load first. */
const PANEL_DELAY = 1000;

/** A page of the merchant's site that is about the cart. */
export const CartPage = constructorFunction<CartPage, [element: Element, config: PageConfig, params?: CartPageParams]>(
  function (element, config, params) {
    this.params = params;
    fillDeployer(this, PATTERNS.CartPage, element, config);
  },
  {
    ...deployerOperations,

    async _deploy() {
      const merchant = this.config.merchantConfigs?.[0]?.merchant;
      if (!merchant) return false;
      this.mainMerchant = this.lastUsedMerchant = merchant;
      const place = document.createElement('div');
      place.id = 'ostrel-cart-page-container';
      const existing = this.params?.existingElement;
      const params = { disable_location_hash_sync: true, existing_element: existing };
      await new Promise<void>((ready) => {
        pageSlots().CartPageWidget = new CartPageInlineWidget(place, params, () => ready());
      });
      // The page may have put its cart there already.
      if (existing !== this.element) {
        for (const node of [...this.element.childNodes]) if (!node.contains(existing ?? null)) node.remove();
        this.element.append(place);
      }
      // A bottle in the cart leads to its page, and the shop's own site may not know this cart.
      addPanels(this as CartPage, ['cart', 'customerProfile', ...(isStoreSite() ? [] : (['productCard'] as const))]);
      setTimeout(() => fillPanel(this as CartPage, 'cart'), PANEL_DELAY);
      return true;
    },
  },
);
