import type { WidgetParams } from '../base/base-widget';
import { CartWidget } from '../cart/cart-widget';
import type { PanelName } from '../panel/panels';
import { ProductCardWidget } from './product-card-widget';
import { CustomerProfileWidget } from './profile-widget';
import { type SideWidget, passOn, sideWidget } from './side-widget';

type PanelWidget = new (
  element: Element,
  params: WidgetParams,
  onReady: () => void,
) => Pick<SideWidget, 'opened' | 'closed'>;

interface Club {
  readonly id: string | number;
}

/** What each panel shows. */
export const PANEL_WIDGETS = {
  cart: CartWidget,
  customerProfile: CustomerProfileWidget,
  orderHistory: sideWidget({
    name: 'OrderHistory',
    element: 'qz-order-history',
    messages: ['openProduct', 'openViews', 'openUs'],
    isPersonal: true,
  }),
  events: sideWidget({ name: 'Events', element: 'qz-events', inputs: () => ({ isInPanel: true }) }),
  wineClub: sideWidget({
    name: 'WineClub',
    element: 'wine-clubs',
    messages: ['goToCheckout', 'showDetails', 'openUs'],
    inputs: (widget, merchantId) => ({
      merchantId,
      subscribeToClubCallback: (club: Club) => passOn(widget, 'goToCheckout')({ club, merchantId }),
      clubSelectedCallback: ({ id }: Club) => passOn(widget, 'showDetails')({ club: { id }, merchantId }),
    }),
  }),
  notifications: sideWidget({ name: 'Notifications', element: 'qz-notifications', isPersonal: true }),
  giftCards: sideWidget({
    name: 'GiftCards',
    element: 'gift-cards',
    messages: ['goToCheckout'],
    inputs: (widget) => ({
      buyGiftCardCallback: ({ id: contextId }: Club, price?: number) =>
        passOn(widget, 'goToCheckout')({ context: 'gift-card', contextId, price }),
    }),
  }),
  productCard: ProductCardWidget,
} satisfies Record<PanelName, PanelWidget>;

/** Those that the page has so far. */
export type PanelWidgets = { [Name in PanelName]?: InstanceType<(typeof PANEL_WIDGETS)[Name]> };
