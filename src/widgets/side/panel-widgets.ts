/*
 * Ties each panel name to the constructor of the widget that the panel shows. Three entries bring
 * constructors of their own, and the rest are built by sideWidget from a short definition of
 * element, messages and inputs. Inputs get the widget itself, so a callback that the element calls
 * is handed on to the listener registered for the matching message.
 */
import type { ClubOfStore, Purchase } from '../../shared/frame-calls';
import type { Identifier } from '../../shared/identifier';
import type { WidgetParams } from '../base/base-widget';
import { CartWidget } from '../cart/cart-widget';
import type { PanelName } from '../panel/panels';
import { ProductCardWidget } from './product-card-widget';
import { CustomerProfileWidget } from './profile-widget';
import { type SideWidget, sideWidget } from './side-widget';

/**
 * The least that a panel needs of its widget. The `satisfies` below holds each entry to it and
 * refuses to compile when a panel name has no entry, yet leaves each entry its exact type, which
 * PanelWidgets then reads.
 */
type PanelWidget = new (
  element: Element,
  params: WidgetParams,
  onReady: () => void,
) => Pick<SideWidget, 'opened' | 'closed'>;

interface Item {
  readonly id: Identifier;
}

interface OrderCalls {
  openProduct(product: Item & { readonly option?: { readonly option_id?: Identifier } }): unknown;
  openViews(): unknown;
}

interface ClubCalls {
  goToCheckout(club: ClubOfStore): unknown;
  showDetails(club: ClubOfStore): unknown;
}

interface GiftCardCalls {
  goToCheckout(card: Purchase): unknown;
}

/** What each panel shows. */
export const PANEL_WIDGETS = {
  cart: CartWidget,
  customerProfile: CustomerProfileWidget,
  orderHistory: sideWidget<OrderCalls>({
    name: 'OrderHistory',
    element: 'qz-order-history',
    messages: ['openProduct', 'openViews'],
    isPersonal: true,
  }),
  events: sideWidget({ name: 'Events', element: 'qz-events', inputs: () => ({ isInPanel: true }) }),
  wineClub: sideWidget<ClubCalls>({
    name: 'WineClub',
    element: 'wine-clubs',
    messages: ['goToCheckout', 'showDetails'],
    // Runs once, while the widget is being built, so the merchant stays the one that the widget's
    // parameters named.
    inputs: (widget, merchantId) => ({
      merchantId,
      // The listener is looked up at the moment of the call, so one that is registered after the
      // element was made is still reached. Without a listener nothing happens.
      subscribeToClubCallback: (club: Item) => widget.goToCheckoutCallback?.({ club, merchantId }),
      // Of the chosen club only the id goes out, while a subscription passes on the whole object.
      clubSelectedCallback: ({ id }: Item) => widget.showDetailsCallback?.({ club: { id }, merchantId }),
    }),
  }),
  notifications: sideWidget({ name: 'Notifications', element: 'qz-notifications', isPersonal: true }),
  giftCards: sideWidget<GiftCardCalls>({
    name: 'GiftCards',
    element: 'gift-cards',
    messages: ['goToCheckout'],
    inputs: (widget) => ({
      // A card with id 12 and price 50 goes out as context 'gift-card', contextId 12, price 50.
      buyGiftCardCallback: ({ id: contextId }: Item, price?: number) =>
        widget.goToCheckoutCallback?.({ context: 'gift-card', contextId, price }),
    }),
  }),
  productCard: ProductCardWidget,
} satisfies Record<PanelName, PanelWidget>;

/** Those that the page has so far. */
export type PanelWidgets = { [Name in PanelName]?: InstanceType<(typeof PANEL_WIDGETS)[Name]> };
