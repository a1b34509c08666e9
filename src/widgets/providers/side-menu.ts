/*
 * Decides which buttons a page's side menu has, puts them into it and ties each to its panel or to
 * a page of the store. `deploySideMenu` finds or makes the menu, asks the provider for the buttons
 * to show and hands them back to it one by one to be deployed. The button records belong to the
 * provider's configuration and are changed in place, so other readers of that configuration see
 * the result. Buttons and panels meet in the shared page slots.
 */
import { isUnderOstrelHosting, isUnderOstrelServerless } from '../../sdk';
import type { SideButton } from '../../shared/global-config';
import { leavePage } from '../../shared/leave-page';
import { createElement } from '../../shared/page-elements';
import { onStoreSite } from '../../shared/store-pages';
import { CartButton } from '../buttons/cart-button';
import { MenuButton } from '../buttons/menu-button';
import { keepOnPage } from '../page/keep-on-page';
import { pageSlots } from '../page/slots';
import { buttonId, camelCaseToDash, panelOfButton } from '../panel/panels';
import type { WebProvider } from './web-provider';

/**
 * "giftCardsButton" has a row with a page of its own and gives "/buy-gift-cards";
 * "orderHistoryButton" has none, so its name is used: "/order-history".
 */
const pageOf = (key: string): string => `/${panelOfButton(key)?.page ?? camelCaseToDash(key.replace('Button', ''))}`;

/** The cart's button is always there: hidden, it can still be shown by the page. */
function isShown({ name, show }: SideButton, { LIMIT_SIDE_BUTTONS: limit, config }: WebProvider): boolean {
  // A limit replaces the other rules: neither `show` nor the state of the wine club is looked at.
  if (limit.length) return !isUnderOstrelServerless() && limit.includes(name);
  if (show && name === 'wineClub') return config.currentMerchant?.wine_club?.enabled === true;
  return show || name === 'cart';
}

/** The buttons in their order. The configuration is told what became of them. */
export function sideMenuButtons(provider: WebProvider): SideButton[] {
  const buttons = Object.values(provider.config.sideMenu?.buttons ?? {});
  const shown = buttons.filter((button) => {
    const stays = isShown(button, provider);
    // With a limit, a listed button is switched on even if the configuration had it off, and one
    // that is not listed keeps its value. Without a limit, `show` is only ever lowered, and a
    // hidden cart stays in the list with `show` false.
    if (provider.LIMIT_SIDE_BUTTONS.length) button.show ||= stays;
    else if (!stays) button.show = false;
    return stays;
  });
  // Counted after the filter, so positions run from 0 without gaps.
  shown.forEach((button, position) => (button.position = position));
  return shown;
}

const leaveForPage = (button: string): unknown =>
  leavePage(isUnderOstrelHosting() ? pageOf(button) : onStoreSite(pageOf(button)));

/** On a slow line the panel says that the cart is on its way. */
function toggleCart({ opensStorePages }: WebProvider): void {
  const { cartContainer } = pageSlots();
  if (!cartContainer && opensStorePages) leaveForPage('cartButton');
  cartContainer?.toggle();
  // Read after the toggle, so this happens only when the click has opened the panel, not when it
  // has closed it.
  if (cartContainer?.opened) void pageSlots().cart?.goToCheckout();
}

function deployCartButton(provider: WebProvider, menu: Element, { show, position }: SideButton): void {
  // A button already in the slot is used again, so a second provider on the page does not add
  // another cart.
  const button = (pageSlots().cartButton ??= new CartButton(menu));
  button.button.style.order = String(position ?? '');
  button.onClick(() => toggleCart(provider));
  if (show) return;
  button.hide();
  button.listenToCartChanges(false);
}

export function deploySideButton(provider: WebProvider, menu: Element, button: SideButton): void {
  // Must precede the cart's branch, since `deployCartButton` reads `show` to decide whether to
  // hide the button.
  if (provider.HIDE_SIDE_BUTTONS.includes(button.name)) button.show = false;
  if (button.name === 'cart') return deployCartButton(provider, menu, button);
  const key = `${button.name}Button` as const;
  const id = buttonId(button.name);
  const params = { icon_id: `${id}-icon`, button_id: id, button_key: key, position: button.position };
  const made = (pageSlots()[key] ??= new MenuButton(menu, params));
  made.onClick(() => {
    // Looked up at each click, because the panel may be put into its slot after the button was
    // made.
    const panel = pageSlots()[`${button.name}Container`];
    // On a hosted site a redirect button leaves the page even if it has a panel. Elsewhere the
    // panel comes first, then the store's page; with neither, the click does nothing.
    if (isUnderOstrelHosting() && provider.SUPPORTED_REDIRECT_BUTTONS.includes(key)) leaveForPage(key);
    else if (panel) panel.toggle();
    else if (provider.opensStorePages) leaveForPage(key);
  });
}

const menus = new Map<string, HTMLElement>();

/** Two of one name would take each other's place for ever. */
function menuOf({ widgetName }: WebProvider): HTMLElement {
  const known = menus.get(widgetName);
  if (known) return known;
  const menu = createElement('div', `ostrel-${camelCaseToDash(widgetName)}-menu-buttons`);
  menu.classList.add('ostrel-menu-buttons-container');
  keepOnPage(menu);
  menus.set(widgetName, menu);
  return menu;
}

export function deploySideMenu(provider: WebProvider): void {
  if (!provider.SHOW_SIDE_BUTTONS) return;
  const menu = menuOf(provider);
  // Both calls go through the provider, so a page's record that brings its own version of either
  // method has it used.
  for (const button of provider.getSideMenuButtons()) provider.deployButton(menu, button);
}
