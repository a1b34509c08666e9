import { sdkNamespace } from '../../sdk';
import { createElement } from '../../shared/page-elements';
import { isPanelPage, panelLink } from '../../shared/panel-pages';
import { isStoreSite } from '../../shared/store-pages';
import { createStage } from '../../shared/top-layer';
import { keepOwnWork } from '../base/own-work';
import { colourElements } from '../inline/inline-widget';
import { keepOnPage } from '../page/keep-on-page';
import { buttons } from '../page/page-colours';
import { filled, pageSlots } from '../page/slots';
import { Container } from '../panel/container';
import { offerAgain, panelLine } from '../panel/panel-line';
import { PANELS, type PanelName, camelCaseToDash } from '../panel/panels';
import { PANEL_WIDGETS } from '../side/panel-widgets';
import { CONNECTIONS, newsOf } from './connections';
import { type Deployer, tellDeployers } from './deployer';
import { showInPanel } from './pages-in-panels';
import { forgetProduct } from './shown-product';

/** While a panel stands at the side, the buttons of the menu move aside. */
function moveButtons(): void {
  const { cartContainer, customerProfileContainer } = pageSlots();
  const isTaken = Boolean(cartContainer?.opened || customerProfileContainer?.opened);
  for (const { button } of buttons) button.classList.toggle('container-opened', isTaken);
}

const placeIn = (name: PanelName): string => `ostrel-${camelCaseToDash(name)}`;

/**
 * Gives a panel its content, once. Most visitors never open one, so its own opening is early enough where no script asks
 * for the widget before.
 */
export function fillPanel(deployer: Deployer, name: PanelName): unknown {
  const slots = pageSlots();
  const panel = slots[`${name}Container`];
  if (filled(name) || !panel) return filled(name);
  const line = panelLine(panel, name === 'cart' ? 'Loading your cart...' : PANELS[name].title);
  const place = document.createElement('div');
  place.id = placeIn(name);
  place.className = 'ostrel-panel-content';
  panel.element.append(line, place);
  const params = { merchant_id: deployer.merchantId, disable_location_hash_sync: true };
  const widget = new PANEL_WIDGETS[name](place, params, () => {
    // The cart brings a line of its own.
    if (name === 'cart') line.remove();
    tellDeployers(`${name}ReadyCallback`, slots[name]);
  });
  Object.defineProperty(slots, name, { value: widget });
  if (name === 'cart') offerAgain(panel, line, () => slots.cart!.startAgain());
  const answers = {
    openUs: () => panel.open(true),
    closeUs() {
      panel.close();
      return !panel.isInInlineMode();
    },
    ...CONNECTIONS[name]?.({ deployer, panel }),
  };
  for (const [message, answer] of Object.entries(answers)) {
    const callback = `${message}Callback`;
    Object.assign(widget, { [callback]: answer });
    if (newsOf(name).includes(message)) keepOwnWork(widget, callback);
  }
  return widget;
}

/**
 * Adds closed panels to the end of the page, for the buttons of the side menu and for each other. A page has one of each,
 * whoever deploys first.
 */
export function addPanels(deployer: Deployer, names: readonly PanelName[]): void {
  const missing = [...new Set(names)].filter((name) => !pageSlots()[`${name}Container`]);
  if (!missing.length) return;
  colourElements();
  const holder = createStage();
  holder.id = `ostrel-${missing.map(camelCaseToDash).join('-')}-panels`;
  const slots = pageSlots();
  for (const name of missing) {
    const { title, isSideMenu, isWide, view } = PANELS[name];
    const element = createElement('div', `${placeIn(name)}-container`);
    if (isWide) element.classList.add('ostrel-container-wide');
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
      filled(name)?.closed();
      if (name === 'productCard') forgetProduct();
    });
    keepOwnWork(panel, 'openCallback');
    keepOwnWork(panel, 'closeCallback');
    // Merchants' scripts find what the panel shows as soon as there is the panel, and no page pays for it before.
    if (!filled(name)) Object.defineProperty(slots, name, { configurable: true, get: () => fillPanel(deployer, name) });
  }
  const show = (link: string, merchantId = deployer.merchantId): boolean => showInPanel(link, merchantId);
  document.addEventListener('click', (event) => {
    const place = event.target as Element;
    const isOurs = !isStoreSite() && place.closest('[qz-element], .qz-dialog');
    const link = isOurs || holder.contains(place) ? panelLink(event) : undefined;
    if (link && show(link)) event.preventDefault();
  });
  if (!isStoreSite())
    sdkNamespace().showHere = (address, { newWindow, merchantId }) =>
      !newWindow && isPanelPage(address) && show(address, merchantId);
  keepOnPage(holder);
}
