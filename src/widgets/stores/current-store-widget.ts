/*
 * Shows the store that the shopper buys from, with a button for changing it, or only attaches
 * itself to such a button that the page already has. The constructor chooses between the two: it
 * has the store fetched and drawn, or goes straight to listening. Both ways meet at the element
 * whose id is CHANGE, and a click there calls whatever callback onChangeStore was given last.
 */
import { remoteFunctions } from '../../sdk';
import { wordsOn } from '../../shared/legible';
import { constructorFunction } from '../base/constructor-function';
import { pageColours } from '../page/page-colours';

interface Store {
  readonly name?: string;
  readonly address?: {
    readonly street_address?: string;
    readonly city?: string;
    readonly state?: string;
    readonly zipcode?: string;
    readonly country_code?: string;
  };
}

/** Says from which store the shopper buys, and lets him choose another one. */
export interface MultiStorePickerCurrentStoreWidget {
  element: Element;
  containerElement?: HTMLElement;
  changeStoreCallback?: () => unknown;
  onChangeStore(callback: () => unknown): void;
}

/**
 * The id by which `listen` finds the button in the document, whether storeBox made it or the page
 * did.
 */
const CHANGE = 'store-picker-change-store';
/**
 * storeBox sets this and the next property on the box, and RULES reads them with fallbacks.
 * Without page colours the button is thus #31261d with #fff words.
 */
const COLOUR = '--ostrel-store-colour';
const WORDS = '--ostrel-store-words';

/** Lifted above the rules that the page may have for such class names. */
const RULES = `
.shopping-from-widget-wrapper :is(div,span,button):not(#_#_){all:initial;box-sizing:border-box;font:400 14px/1.45 system-ui,sans-serif;color:#222}
.shopping-from-widget-wrapper .shopping-from-widget:not(#_#_){display:flex;gap:12px;align-items:center;width:300px;padding:10px;border-radius:10px;background:#fff}
.shopping-from-widget-wrapper .shopping-from-left-side:not(#_#_){display:grid;width:100%}
.shopping-from-widget-wrapper .shopping-from-name:not(#_#_){font-size:15px;font-weight:700;color:var(${COLOUR},#31261d)}
.shopping-from-widget-wrapper .shopping-from-change-store:not(#_#_){width:100%;min-height:40px;padding:0 12px;border:1px solid var(${COLOUR},#31261d);border-radius:10px;background:var(${COLOUR},#31261d);color:var(${WORDS},#fff);font-size:16px;text-align:center;cursor:pointer;transition:scale .2s}
.shopping-from-widget-wrapper .shopping-from-change-store:hover:not(#_#_){scale:1.05}
.shopping-from-widget-wrapper .shopping-from-change-store:focus-visible:not(#_#_){outline:3px solid #1a56c4;outline-offset:2px}
@media (max-width:768px){.shopping-from-widget-wrapper .shopping-from-widget:not(#_#_){width:calc(100% - 20px)}}`;

/**
 * Strings are appended as text nodes, so markup in a store's name or address appears as plain
 * characters.
 */
function part(tag: 'div' | 'span' | 'button', name: string, ...content: readonly (Node | string)[]): HTMLElement {
  const element = document.createElement(tag);
  element.className = name;
  element.append(...content);
  return element;
}

/**
 * Builds the box detached from the document, with its style element inside, so the rules come and
 * go with the box. Fields that are undefined become empty strings. Austin, TX, 78701 and US give
 * the second address line "Austin, TX 78701, US".
 */
function storeBox({ name = '', address = {} }: Store): HTMLElement {
  const { street_address = '', city = '', state = '', zipcode = '', country_code = '' } = address;
  const style = document.createElement('style');
  style.textContent = RULES;
  const change = part('button', 'shopping-from-change-store', 'Change') as HTMLButtonElement;
  change.id = CHANGE;
  // A button without this type would submit a form that happens to surround the widget.
  change.type = 'button';
  const left = part(
    'div',
    'shopping-from-left-side',
    part('span', 'shopping-from', 'Shopping From:'),
    part('span', 'shopping-from-name', name),
    part('span', 'shopping-from-address-first', street_address),
    part('span', 'shopping-from-address-second', `${city}, ${state} ${zipcode}, ${country_code}`),
  );
  const box = part('div', 'shopping-from-widget', style, left, part('div', 'shopping-from-right-side', change));
  // Both properties are set together, because the button uses one as its background and the other
  // for the words on it.
  const colour = pageColours()?.qz_main_alt;
  if (colour) {
    box.style.setProperty(COLOUR, colour);
    box.style.setProperty(WORDS, wordsOn(colour));
  }
  return box;
}

/**
 * Finds only a button that is in the document at this moment, and does nothing without one. The
 * callback is read at each click, so it may be registered before or after this runs.
 */
function listen(widget: MultiStorePickerCurrentStoreWidget): void {
  document.getElementById(CHANGE)?.addEventListener('click', () => widget.changeStoreCallback?.());
}

/**
 * The box is appended before `listen` runs, since the button could not be found by its id
 * otherwise. When the answer is null no box is drawn, but a button of the page's own still gets
 * its listener.
 */
async function render(widget: MultiStorePickerCurrentStoreWidget, merchantId: string | number): Promise<void> {
  const store = await remoteFunctions().call<Store | null>('SDK_getMerchant', merchantId);
  if (store) {
    widget.containerElement = part('div', 'shopping-from-widget-wrapper', storeBox(store));
    widget.element.append(widget.containerElement);
  }
  listen(widget);
}

export const MultiStorePickerCurrentStoreWidget = constructorFunction<
  MultiStorePickerCurrentStoreWidget,
  [element: Element, currentMerchantId?: string | number | null, renderCurrentMerchant?: boolean]
>(
  function (element, currentMerchantId, renderCurrentMerchant = true) {
    this.element = element;
    // Without a store id the widget keeps its element and stops: it neither draws a box nor
    // listens for clicks.
    if (!currentMerchantId) return;
    // Drawing goes on after the constructor has returned, so containerElement is not there yet at
    // that point. If the call fails, it stays unset and the element unchanged.
    if (renderCurrentMerchant) render(this, currentMerchantId).catch(() => undefined);
    else listen(this);
  },
  {
    onChangeStore(callback) {
      // There is room for one callback, so a second registration replaces the first.
      this.changeStoreCallback = callback;
    },
  },
);
