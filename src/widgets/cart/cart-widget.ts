import { error_log } from '../../sdk';
import { tellOfCart } from '../../shared/cart-news';
import type {
  CartContent,
  CartFrame,
  CartNotices,
  CartPurchase,
  ClubOfStore,
  CustomerCalls,
  Listeners,
  PageEnd,
  Purchase,
  ToldCustomer,
} from '../../shared/frame-calls';
import type { Identifier } from '../../shared/identifier';
import { leavePage } from '../../shared/leave-page';
import { OFFER_TYPES, type OfferType } from '../../shared/offer-types';
import { buildURL } from '../../shared/page-elements';
import { BaseWidget } from '../base/base-widget';
import { constructorFunction } from '../base/constructor-function';
import type { WidgetArguments } from '../inline/inline-widget';
import { elementsThere } from '../page/elements';

export const ADDRESS_CALLS = [
  'addDeliveryAddress',
  'addBillingAddress',
  'editDeliveryAddress',
  'editBillingAddress',
  'removeDeliveryAddress',
  'removeBillingAddress',
] as const;

/** The customer is the page's, so the page does it. */
export const CUSTOMER_CALLS = [
  ...ADDRESS_CALLS,
  'setDefaultCreditCard',
  'addCreditCard',
  'removeCreditCard',
] as const satisfies readonly (keyof CustomerCalls)[];

/** What else the frame asks of the page, or tells it. For each, `on…` sets who does it. */
const NOTICES = [
  ...CUSTOMER_CALLS,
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
] as const satisfies readonly (keyof CartNotices)[];

/** All of them. While one is missing above, nothing compiles: no page would hear it. */
type HeardNotices = [keyof CartNotices] extends [(typeof NOTICES)[number]] ? CartNotices : never;

type Served = keyof CartFrame['serves'];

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
} as const satisfies Readonly<Record<string, Served | ''>>;

/** The page's handle on the cart, which lies in a frame of the shop together with the checkout. */
export interface CartWidget extends BaseWidget, Listeners<HeardNotices> {
  makeCall: PageEnd<CartFrame>['makeCall'];
  /** What is asked of the frame before that waits. */
  whenReady: Promise<unknown>;

  /** Loads the frame once more. */
  startAgain(): void;
  /** Calls a function of the frame as soon as it is there. */
  ask: PageEnd<CartFrame>['makeCall'];
  setOrigin(origin: string): Promise<unknown>;
  /** Shows the cart, or the checkout of what is bought. */
  goToCheckout(purchase?: Purchase): Promise<unknown>;
  goToPayment(): Promise<unknown>;
  goToLogin(): Promise<unknown>;
  setMerchant(id: Identifier): Promise<unknown>;
  customerChanged(customer: ToldCustomer): Promise<unknown>;
  customerLoggedOut(): Promise<unknown>;
  customerAddressChanged(address: object): Promise<unknown>;
  offerTypeChanged(type: string): Promise<unknown> | undefined;
  addToCart(product: object, quantity?: number): Promise<CartContent | undefined>;
  removeFromCart(product: object): Promise<CartContent | undefined>;
  loadFromRemote(merchantId: Identifier): void;
  wineClubCheckout(club: ClubOfStore): unknown;
  wineClubSubscriptionInfo(club: ClubOfStore): unknown;
  getCartContent(): Promise<object | undefined>;
  isEmpty(): Promise<boolean | undefined>;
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
      return this.ask((served || method) as Served, data as never);
    },
  ]),
) as Partial<CartWidget>;

/** Any page of this site with our checkout on it reads from its address which cart is meant. */
function addressOf(cart: CartPurchase | undefined, path: string): string {
  if (cart?.cartId == null) return path;
  const page = new URL(path, document.baseURI);
  page.searchParams.set('cart-id', String(cart.cartId));
  return page.href;
}

/** The elements of the page itself fill the cart, too. */
async function hearPage(widget: CartWidget): Promise<void> {
  const { cartService } = await elementsThere();
  tellOfCart(cartService, (news, content) => widget[`${news}Callback`]?.(content));
}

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
    void hearPage(this);
  },
  {
    ...calls,

    /** A frame that is put in its place anew starts anew, also from the browser's error page. */
    startAgain() {
      const frame = this.iframe?.frame;
      frame?.parentElement?.append(frame);
    },

    async ask(name, ...data) {
      await this.whenReady;
      return this.makeCall(name, ...data);
    },

    offerTypeChanged(type) {
      if (OFFER_TYPES.includes(type as OfferType)) return this.ask('offerTypeChanged', type as OfferType);
      error_log('offerTypeChanged was called with invalid offer type: ', type);
      return undefined;
    },

    addToCart(given, quantity) {
      const isComplete = Object.hasOwn(given, 'product') && Object.hasOwn(given, 'quantity');
      const request = (isComplete ? given : { product: given, quantity }) as { product: object; quantity: number };
      request.quantity ||= 1;
      return this.ask('addToCart', request);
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
      this.goToExternalCheckoutCallback = (cart) => leavePage(addressOf(cart, path || '/checkout'));
      return this.ask('canUseExternalCheckout', true);
    },
  },
  BaseWidget,
);
