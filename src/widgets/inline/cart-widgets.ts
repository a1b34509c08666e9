/*
 * Builds the inline widgets for the compact cart, the cart page and the checkout. Each constructor
 * first has fillInline set up the widget and then adds its element, though the cart page can take
 * over one that already exists. Events of the elements and actions reach the merchant's callbacks
 * or performOnPage. Callbacks are looked up when something happens, so they can be set after
 * construction.
 */
import type { CartPurchase } from '../../shared/frame-calls';
import { localStore } from '../../shared/storage';
import { PICKED_STORE } from '../../shared/stored-entity';
import { BaseWidget, type WidgetParams } from '../base/base-widget';
import { constructorFunction } from '../base/constructor-function';
import { checkoutContext } from './checkout-context';
import {
  type InlineWidget,
  NAVIGATION_MESSAGES,
  type WidgetArguments,
  addElement,
  fillInline,
  takeOverPage,
} from './inline-widget';
import { performOnPage } from './page-actions';

type Callback = (data?: unknown) => unknown;
type CheckoutCallback = (cart: CartPurchase) => unknown;

/** The compact cart. It stands beside whatever the page is about. */
export interface CartDropdownWidget extends InlineWidget {
  merchantId?: unknown;
  goToCheckoutCallback?: CheckoutCallback;
  /** The page has a checkout of its own. */
  onGoToCheckout(callback: CheckoutCallback): void;
}

export const CartDropdownWidget = constructorFunction<CartDropdownWidget, WidgetArguments>(
  function (...given) {
    fillInline(this, 'CartDropdown', given);
    this.merchantId = given[1]?.['merchantId'];
    const element = addElement(this, 'cart-dropdown', { merchantId: this.merchantId });
    // Without a callback the event passes untouched and the element's own way to the checkout
    // stays open. With one, the default is prevented first and the callback gets the cart from the
    // event's detail.
    const hear = (event: Event) => {
      if (!this.goToCheckoutCallback) return;
      event.preventDefault();
      this.goToCheckoutCallback((event as CustomEvent<CartPurchase>).detail);
    };
    // The element would take its own way to listen for somebody who wants to know, and not do it by itself.
    EventTarget.prototype.addEventListener.call(element, 'goToCheckout', hear);
  },
  {
    onGoToCheckout(callback) {
      // There is room for one callback; a later call replaces the earlier one.
      this.goToCheckoutCallback = callback;
    },
  },
  BaseWidget,
);

interface Merchant {
  readonly id: string | number;
}

export interface CartPageInlineWidget extends InlineWidget {
  currentMerchantId: string | number;
  currentMerchant?: Merchant;
  openProductCallback?: Callback;
  setMerchant(merchant: Merchant): void;
}

export const CartPageInlineWidget = constructorFunction<
  CartPageInlineWidget,
  WidgetArguments<WidgetParams & { existing_element?: HTMLElement }>
>(
  function (...given) {
    fillInline(this, 'CartPage', given);
    // Starts with the store that was picked earlier, as kept in local storage, until setMerchant
    // names another.
    this.currentMerchantId = localStore.get(PICKED_STORE) ?? '';
    takeOverPage(this);
    // An element that the page already has is used as it is, and no second one is added.
    this.customElement = given[1]?.existing_element ?? addElement(this, 'cart-page');
    this.registerMessages(NAVIGATION_MESSAGES);
  },
  {
    // Sets both fields together, since openProduct reads only the identifier.
    setMerchant(merchant) {
      this.currentMerchant = merchant;
      this.currentMerchantId = merchant.id;
    },

    _performAction(action, params) {
      return performOnPage(this, action, params, {
        // The action names just the product, so the merchant is added from the current state:
        // after setMerchant with id 7, product 42 becomes merchant_id 7 and product_id 42.
        openProduct: ({ id }) => ({ merchant_id: this.currentMerchantId, product_id: id }),
      });
    },
  },
  BaseWidget,
);

export interface CheckoutInlineWidget extends InlineWidget {
  goToLoginCallback?: Callback;
  onGoToLogin(callback: Callback): void;
}

export const CheckoutInlineWidget = constructorFunction<CheckoutInlineWidget, WidgetArguments>(
  function (...given) {
    fillInline(this, 'Checkout', given);
    this.registerWithCallback('goToLogin');
    takeOverPage(this);
    // The address is read once, at construction. Values from checkoutContext are spread last, so
    // they would win over a given merchantId of the same name.
    const inputs = { merchantId: given[1]?.['merchantId'], ...checkoutContext(document.URL) };
    const element = addElement(this, 'checkout', inputs);
    element.addEventListener('goToLogin', (event) => this.goToLoginCallback?.((event as CustomEvent).detail));
  },
  {
    onGoToLogin(callback) {
      this.goToLoginCallback = callback;
    },

    _performAction(action, params) {
      // A callback for actions takes over completely: its result is returned and performOnPage is
      // not called.
      if (this.performActionCallback) return this.performActionCallback(action, params);
      return performOnPage(this, action, params);
    },
  },
  BaseWidget,
);
