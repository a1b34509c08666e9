import { leavePage } from '../../shared/leave-page';
import { createElement } from '../../shared/page-elements';
import { checkoutPage } from '../../shared/store-pages';
import { CartDropdownWidget } from '../inline/cart-widgets';
import { keepOnPage } from '../page/keep-on-page';
import { pageSlots } from '../page/slots';
import { Container } from '../panel/container';
import { waitingIn } from '../panel/waiting';
import type { Deployer } from './deployer';

/**
 * The side panel with the cart, of which a page has one, whoever deploys first. What it shows arrives when the shopper
 * first looks into it.
 */
export function addCartPanel({ merchantId }: Deployer): void {
  if (pageSlots().cartContainer) return;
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
