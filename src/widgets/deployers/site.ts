import { sdkNamespace } from '../../sdk';
import { leavePage } from '../../shared/leave-page';
import { createElement } from '../../shared/page-elements';
import { checkoutPage } from '../../shared/store-pages';
import { constructorFunction } from '../base/constructor-function';
import { CartDropdownWidget } from '../inline/cart-widgets';
import { keepOnPage } from '../page/keep-on-page';
import type { ColourScheme } from '../page/page-colours';
import { pageSlots } from '../page/slots';
import { Container } from '../panel/container';
import { waitingIn } from '../panel/waiting';
import type { PageConfig } from '../providers/web-provider';
import { type Deployer, deployerOperations, fillDeployer } from './deployer';
import { PATTERNS } from './patterns';

/** The side panel with the cart. What it shows arrives when the shopper first looks into it. */
function addCartPanel({ merchantId }: Deployer): void {
  const element = createElement('div', 'ostrel-cart-container');
  element.role = 'dialog';
  element.ariaLabel = 'Shopping Cart';
  const holder = document.createElement('div');
  holder.id = 'ostrel-site-containers';
  // A page's rules give every box some room.
  holder.style.display = 'contents';
  holder.append(element);
  keepOnPage(holder);
  const panel = (pageSlots().cartContainer = new Container(element));
  panel.setDisplayMode('sideMenu');
  panel.onOpen(() => {
    if (element.firstChild) return;
    const cart = new CartDropdownWidget(element, { merchantId, disable_location_hash_sync: true });
    cart.onGoToCheckout(() => leavePage(checkoutPage()));
    cart.customElement!.append(waitingIn(panel, 'Loading your cart...'));
    cart.customElement!.addEventListener('closeDropdown', () => panel.close());
  });
}

/** The shop on a page that only names its configuration: the buttons that it asks for, and the cart behind them. */
export const Site = constructorFunction<Deployer, [config: PageConfig]>(
  function (config) {
    fillDeployer(this, PATTERNS.Site, document.body, config);
    this.provider.opensStorePages = true;
  },
  {
    ...deployerOperations,

    _deploy() {
      const { color_scheme } = sdkNamespace().utils!;
      (color_scheme as { updateFromConfig(scheme?: ColourScheme): unknown }).updateFromConfig(this.config.colorScheme);
      const wantsButtons = this.provider.getSideMenuButtons().length > 0;
      if (!wantsButtons) return;
      addCartPanel(this);
      this._deployMenu();
    },
  },
);
