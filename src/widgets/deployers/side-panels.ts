import type { WidgetParams } from '../base/base-widget';
import { accountLink, eventLink } from '../../shared/account-link';
import { createElement } from '../../shared/page-elements';
import { isStoreSite } from '../../shared/store-pages';
import { createStage } from '../../shared/top-layer';
import { CartWidget } from '../cart/cart-widget';
import { colourElements } from '../inline/inline-widget';
import { keepOnPage } from '../page/keep-on-page';
import { buttons } from '../page/page-colours';
import { pageSlots } from '../page/slots';
import { Container } from '../panel/container';
import { offerAgain, panelLine } from '../panel/panel-line';
import { camelCaseToDash } from '../providers/side-menu';
import { ProductCardWidget } from '../side/product-card-widget';
import { CustomerProfileWidget } from '../side/profile-widget';
import {
  EventsWidget,
  GiftCardsWidget,
  NotificationsWidget,
  OrderHistoryWidget,
  WineClubWidget,
} from '../side/side-widget';
import { CONNECTIONS, type PanelName, showAccount, showEvent } from './connections';
import type { Deployer } from './deployer';
import { forgetProduct } from './shown-product';

interface PanelKind {
  readonly title: string;
  readonly Widget: new (element: Element, params: WidgetParams, onReady: () => void) => object;
  /** It stands at the side of the window, as high as that. */
  readonly isSideMenu?: boolean;
  /** How visits to it are counted. */
  readonly view?: string;
}

const PANELS: Readonly<Record<PanelName, PanelKind>> = {
  cart: { title: 'Shopping Cart', Widget: CartWidget, isSideMenu: true, view: 'cart' },
  customerProfile: { title: 'Profile', Widget: CustomerProfileWidget, isSideMenu: true, view: 'profile' },
  productCard: { title: 'Product', Widget: ProductCardWidget },
  wineClub: { title: 'Our Clubs', Widget: WineClubWidget, view: 'wineClub' },
  orderHistory: { title: 'Order History', Widget: OrderHistoryWidget, view: 'orderHistory' },
  giftCards: { title: 'Gift Cards', Widget: GiftCardsWidget },
  notifications: { title: 'Notifications', Widget: NotificationsWidget },
  events: { title: 'Events', Widget: EventsWidget },
};

/** What merchants' scripts wait for. */
type ReadyCallbacks = Deployer &
  Readonly<Record<`${PanelName}ReadyCallback`, ((widget: unknown) => unknown) | undefined>>;

/** While a panel stands at the side, the buttons of the menu move aside. */
function moveButtons(): void {
  const { cartContainer, customerProfileContainer } = pageSlots();
  const isTaken = Boolean(cartContainer?.opened || customerProfileContainer?.opened);
  for (const { button } of buttons) button.classList.toggle('container-opened', isTaken);
}

const placeIn = (name: PanelName): string => `ostrel-${camelCaseToDash(name)}`;

/**
 * Gives a panel its content, once. Most visitors never open one, so its own opening is early enough where the page does
 * not ask for the widget before.
 */
export function fillPanel(deployer: Deployer, name: PanelName): void {
  const slots = pageSlots();
  const panel = slots[`${name}Container`];
  if (slots[name] || !panel) return;
  const { title, Widget } = PANELS[name];
  const line = panelLine(panel, name === 'cart' ? 'Loading your cart...' : title);
  const place = document.createElement('div');
  place.id = placeIn(name);
  place.className = 'ostrel-panel-content';
  panel.element.append(line, place);
  const params = { merchant_id: deployer.merchantId, disable_location_hash_sync: true };
  const widget = new Widget(place, params, () => {
    // The cart brings a line of its own.
    if (name === 'cart') line.remove();
    (deployer as ReadyCallbacks)[`${name}ReadyCallback`]?.(slots[name]);
  });
  Object.assign(slots, { [name]: widget });
  if (name === 'cart') offerAgain(panel, line, () => slots.cart!.startAgain());
  const answers = {
    openUs: () => panel.open(true),
    closeUs: () => panel.close(),
    goBack: () => panel.close(),
    ...CONNECTIONS[name]?.({ deployer, panel, fill: (other) => fillPanel(deployer, other) }),
  };
  for (const [message, answer] of Object.entries(answers)) Object.assign(widget, { [`${message}Callback`]: answer });
}

/** Links to the customer's account and to events stay on this page. */
function followLink(deployer: Deployer, click: MouseEvent): void {
  const [account, event] = [accountLink(click), pageSlots().eventsContainer && eventLink(click)];
  if (!account && !event) return;
  click.preventDefault();
  const fill = (name: PanelName) => fillPanel(deployer, name);
  if (account) showAccount(account, fill);
  else showEvent(event!, fill);
}

/** What the buttons of the side menu open. */
export const SIDE_PANELS: readonly PanelName[] = [
  'cart',
  'customerProfile',
  'wineClub',
  'orderHistory',
  'giftCards',
  'notifications',
  'events',
];

/**
 * Adds closed panels to the end of the page, for the buttons of the side menu and for each other. A page has one of each,
 * whoever deploys first.
 */
export function addPanels(deployer: Deployer, names: readonly PanelName[]): void {
  const missing = names.filter((name) => !pageSlots()[`${name}Container`]);
  if (!missing.length) return;
  colourElements();
  const holder = createStage();
  holder.id = `ostrel-${missing.map(camelCaseToDash).join('-')}-panels`;
  const slots = pageSlots();
  for (const name of missing) {
    const { title, isSideMenu, view } = PANELS[name];
    const element = createElement('div', `${placeIn(name)}-container`);
    element.role = 'dialog';
    element.ariaLabel = title;
    holder.append(element);
    const panel = (slots[`${name}Container`] = new Container(element));
    if (isSideMenu) panel.setDisplayMode('sideMenu');
    panel.onOpen(() => {
      fillPanel(deployer, name);
      if (name === 'cart' && slots.productCardContainer?.opened) slots.productCardContainer.close();
      moveButtons();
      if (view) window.ostrelElements?.analyticsManager.trackView({ title: name, path: view });
      slots[name]!.opened();
    });
    panel.onClose(() => {
      moveButtons();
      slots[name]?.closed();
      if (name === 'productCard') forgetProduct();
    });
  }
  document.addEventListener('click', (event) => {
    const place = event.target as Element;
    const isOurs = !isStoreSite() && place.closest('[qz-element]');
    if (isOurs || holder.contains(place)) followLink(deployer, event);
  });
  keepOnPage(holder);
}
