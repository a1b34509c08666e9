import { sdkNamespace } from '../../sdk';
import type { CartButton } from '../buttons/cart-button';
import type { MenuButton } from '../buttons/menu-button';
import type { Container } from '../panel/container';

/** The page's one cart, as far as others ask it for something. */
interface CartOfPage {
  goToCheckout(): PromiseLike<unknown>;
  enableExternalCheckout(path?: string): unknown;
}

/** Who shows the store's content on the page does what other widgets ask for, too. */
interface ContentOfPage {
  performAction(request: { readonly action: string; readonly params?: object }): unknown;
}

/** Shows a product over the page. */
interface ProductCardOfPage {
  showProduct(merchantId?: string | number, productId?: string | number): unknown;
}

/**
 * What a page has one of. It lies on `ostrelWidget`, where the page's own scripts look for it too: the buttons of the side
 * menu under their keys, and the panels that they open as `cartContainer`, `eventsContainer` and so on.
 */
export interface PageSlots {
  cart?: CartOfPage;
  containersWidget?: ContentOfPage;
  CorporateOrdersWidget?: object;
  productCard?: ProductCardOfPage;
  cartButton?: CartButton;
  [key: `${string}Button`]: MenuButton | undefined;
  [key: `${string}Container`]: Container | undefined;
}

export const pageSlots = (): PageSlots => sdkNamespace() as unknown as PageSlots;
