import { sdkNamespace } from '../../sdk';
import type { CartButton } from '../buttons/cart-button';
import type { MenuButton } from '../buttons/menu-button';
import type { CartPageInlineWidget, CheckoutInlineWidget } from '../inline/cart-widgets';
import type { Container } from '../panel/container';
import type { PanelName } from '../panel/panels';
import type { PanelWidgets } from '../side/panel-widgets';

/** The widget that shows the store's content on the page does what other widgets ask for, too. */
interface ContentOfPage {
  performAction(request: { readonly action: string; readonly params?: object }): unknown;
}

/**
 * What a page has one of. It lies on `ostrelWidget`, where the page's own scripts look for it too: the buttons of the side
 * menu under their keys, and the panels that they open as `cartContainer`, `eventsContainer` and so on.
 */
export interface PageSlots extends PanelWidgets {
  containersWidget?: ContentOfPage;
  CorporateOrdersWidget?: object;
  CartPageWidget?: CartPageInlineWidget;
  CheckoutWidget?: CheckoutInlineWidget;
  cartButton?: CartButton;
  [key: `${string}Button`]: MenuButton | undefined;
  [key: `${string}Container`]: Container | undefined;
}

export const pageSlots = (): PageSlots => sdkNamespace() as unknown as PageSlots;

/** What a panel shows, if it has its content. Whoever reads it from the slots gives the panel its content. */
export const filled = <Name extends PanelName>(name: Name) =>
  Object.getOwnPropertyDescriptor(pageSlots(), name)?.value as PanelWidgets[Name];
