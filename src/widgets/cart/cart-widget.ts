import { error_log } from '../../sdk';
import type { Identifier } from '../../shared/identifier';
import { leavePage } from '../../shared/leave-page';
import { buildURL } from '../../shared/page-elements';
import type { PurchaseKind } from '../../shared/purchase-kinds';
import { BaseWidget } from '../base/base-widget';
import { constructorFunction } from '../base/constructor-function';
import type { WidgetArguments } from '../inline/inline-widget';

type Callback = (data?: never) => unknown;

export interface CartContent {
  readonly sub_total?: number;
  readonly products?: readonly object[];
}

/** What is bought: the cart, or something that does not lie in it. */
export interface Purchase {
  readonly context: PurchaseKind;
  readonly contextId?: Identifier;
  readonly price?: number;
}

/** A club of a store, and which store that is. */
interface ClubOfStore {
  readonly club: object;
  readonly merchantId?: Identifier;
}

/** What the frame asks of the page, or tells it. For each, `on…` sets who does it. */
const NOTICES = [
  'goToCheckout',
  'goToPayment',
  'canUseExternalCheckout',
  'goToExternalCheckout',
  'removeFromCart',
  'addToCart',
  'cartContentChange',
  'transactionSuccess',
  'subscriptionSuccess',
  'customerPhoneChange',
  'setDefaultCreditCard',
  'addCreditCard',
  'removeCreditCard',
  'addDeliveryAddress',
  'addBillingAddress',
  'editDeliveryAddress',
  'editBillingAddress',
  'removeDeliveryAddress',
  'removeBillingAddress',
  'customerLogin',
  'customerLogout',
  'merchantSet',
  'wentToCheckout',
  'isEmpty',
  'goBack',
  'openUs',
  'closeUs',
  'customerChanged',
  'openAccount',
];

/** Under which names the frame serves what the page calls, where the two differ. */
const CALLS = {
  setOrigin: 'sourceURL',
  goToCheckout: '',
  goToPayment: '',
  goToLogin: '',
  setMerchant: '',
  customerChanged: '',
  customerLoggedOut: '',
  customerAddressChanged: 'editAddress',
  removeFromCart: '',
  wineClubCheckout: '',
  wineClubSubscriptionInfo: '',
  getCartContent: '',
  isEmpty: '',
  clearCart: '',
  useCoupon: '',
} as const;

const OFFER_TYPES = ['pick_up', 'delivery', 'shipping'];

/** The page's handle on the cart, which lies in a frame of the shop together with the checkout. */
export interface CartWidget extends BaseWidget {
  /** What is asked of the frame before that waits. */
  whenReady: Promise<unknown>;

  /** Loads the frame once more. */
  startAgain(): void;
  /** Calls a function of the frame as soon as it is there. */
  ask(name: string, data?: unknown): Promise<unknown>;
  setOrigin(origin: string): Promise<unknown>;
  /** Shows the cart, or the checkout of what is bought without one. */
  goToCheckout(purchase?: Purchase): Promise<unknown>;
  goToPayment(): Promise<unknown>;
  goToLogin(): Promise<unknown>;
  setMerchant(id: Identifier): Promise<unknown>;
  customerChanged(customer: object | null): Promise<unknown>;
  customerLoggedOut(): Promise<unknown>;
  customerAddressChanged(address: object): Promise<unknown>;
  offerTypeChanged(type: string): Promise<unknown> | undefined;
  addToCart(product: object, quantity?: number): Promise<CartContent>;
  removeFromCart(product: object): Promise<CartContent>;
  loadFromRemote(merchantId: Identifier): void;
  wineClubCheckout(club: ClubOfStore): unknown;
  wineClubSubscriptionInfo(club: ClubOfStore): unknown;
  getCartContent(): Promise<CartContent>;
  isEmpty(): Promise<boolean>;
  clearCart(): Promise<unknown>;
  opened(): void;
  closed(): void;
  useCoupon(name: string): Promise<unknown>;
  /** From now on the checkout is a page of this site. */
  enableExternalCheckout(path?: string): Promise<unknown>;
}

const calls = Object.fromEntries(
  Object.entries(CALLS).map(([method, served]) => [
    method,
    function (this: CartWidget, data?: unknown) {
      return this.ask(served || method, data);
    },
  ]),
) as Partial<CartWidget>;

export const CartWidget = constructorFunction<CartWidget, WidgetArguments>(
  function (element, params, onReady) {
    let tellReady!: (widget: CartWidget) => void;
    this.whenReady = new Promise((resolve) => (tellReady = resolve as typeof tellReady));
    BaseWidget.call(this, {
      name: 'Cart',
      element,
      iframe_id: 'ostrel-cart-iframe',
      widget_url: buildURL('widget_mobile.html'),
      initialization_params: params ?? {},
      on_ready: () => {
        tellReady(this);
        onReady?.(this);
      },
    });
    this.registerMessages(NOTICES);
  },
  {
    ...calls,

    /** A frame that is put in its place anew starts anew, also from the browser's error page. */
    startAgain() {
      const frame = this.iframe?.frame;
      frame?.parentElement?.append(frame);
    },

    async ask(name, data) {
      await this.whenReady;
      return this.makeCall(name, data);
    },

    offerTypeChanged(type) {
      if (OFFER_TYPES.includes(type)) return this.ask('offerTypeChanged', type);
      error_log('offerTypeChanged was called with invalid offer type: ', type);
      return undefined;
    },

    addToCart(given, quantity) {
      const isComplete = Object.hasOwn(given, 'product') && Object.hasOwn(given, 'quantity');
      const request = (isComplete ? given : { product: given, quantity }) as { quantity?: number };
      request.quantity ||= 1;
      return this.ask('addToCart', request) as Promise<CartContent>;
    },

    /** The frame reads its carts by itself. */
    loadFromRemote: () => undefined,

    opened() {
      void this.ask('opened');
    },

    closed() {
      void this.ask('closed');
    },

    enableExternalCheckout(path) {
      this['goToExternalCheckoutCallback'] = (() => leavePage(path || '/checkout')) satisfies Callback;
      return this.ask('canUseExternalCheckout', true);
    },
  },
  BaseWidget,
);
