import type { Identifier } from './identifier';
import type { OfferType } from './offer-types';
import type { CardRecord } from './payment-method-record';
import type { PurchaseKind } from './purchase-kinds';

/*
 * What a merchant's page and the shop's frames in it ask of each other, by the names that cross between the windows. Both
 * ends are held against these types: whoever renames or adds a call learns who else has to know it.
 */

type Names<Calls> = Extract<keyof Calls, string>;
export type Given<Call> = Call extends (...data: infer Data) => unknown ? Data : never;
export type Answer<Call> = Call extends (...data: never) => infer Result ? Awaited<Result> : never;

interface Frame {
  /** What the frame does when the page asks for it. */
  readonly serves: object;
  /** What the page does, or wants to hear, when the frame speaks. */
  readonly tells: object;
}

/** One end of the talk. Where nobody answers, a call gives nothing or stays open. */
interface End<Asked, Served> {
  makeCall<Name extends Names<Asked>>(
    name: Name,
    ...data: Given<Required<Asked>[Name]>
  ): Promise<Answer<Required<Asked>[Name]> | undefined>;
  registerCall<Name extends Names<Served>>(name: Name, answer: Required<Served>[Name]): void;
}
export type FrameEnd<F extends Frame> = End<F['tells'], F['serves']>;
export type PageEnd<F extends Frame> = End<F['serves'], F['tells']>;

/** How pages listen to what a frame tells: `onAddToCart(callback)`. The callback lies in `addToCartCallback`. */
export type Listeners<Tells> = {
  [Name in Names<Tells> as `on${Capitalize<Name>}`]: (callback: Tells[Name]) => void;
} & { [Name in Names<Tells> as `${Name}Callback`]?: Tells[Name] };

/** What a shopper has done with goods, as trackers get it. */
export interface FrameReport {
  readonly name: string;
  readonly data: object;
}

/** Every frame reports its screens, and has the page do what its elements ask for. */
interface AnyFrameTells {
  innerReady(): void;
  /** For the trackers of the page. Without any, it says so. */
  report(report: FrameReport): boolean;
  performAction(request: { readonly action: string; readonly params?: object }): unknown;
}

/** A customer, as far as windows tell each other of him. Nobody is signed in without one. */
export type ToldCustomer = object | null;

interface AnyPurchase {
  /** The page of the store that sells it, whose address may say more. */
  readonly address?: string;
}

/** What lies in a cart. Shoppers of a chain have one at each store, so it always says which one. */
export interface CartPurchase extends AnyPurchase {
  readonly context: 'products';
  /** None where the stores share a cart. */
  readonly cartId: Identifier | null | undefined;
  /** The store that sells it. Signing in on the way gives carts other numbers. */
  readonly merchantId: Identifier | undefined;
}

interface OtherPurchase extends AnyPurchase {
  readonly context: Exclude<PurchaseKind, 'products'>;
  readonly contextId?: Identifier;
  readonly merchantId?: Identifier;
  readonly price?: number;
}

/** What is bought: a cart, or something that does not lie in one. */
export type Purchase = CartPurchase | OtherPurchase;

/** A club of a store, and which store that is. */
export interface ClubOfStore {
  readonly club: { readonly id?: Identifier };
  readonly merchantId?: Identifier;
}

/** What all carts of the shopper hold together. */
export interface CartContent {
  readonly sub_total: number;
  readonly products: readonly { readonly quantity?: number }[];
}

/** An address of the customer, and what is to become of it. */
export interface AddressRequest {
  readonly address: { readonly id?: Identifier | null };
  readonly params?: object;
  /** Screens that edit an address give all that they have changed. */
  readonly isDefault?: unknown;
}

interface CardRequest {
  readonly card: CardRecord;
}

/** Done by the page, whose customer it is. Each says whether it was done. */
export interface CustomerCalls {
  addDeliveryAddress(request: AddressRequest): Promise<boolean>;
  addBillingAddress(request: AddressRequest): Promise<boolean>;
  editDeliveryAddress(request: AddressRequest): Promise<boolean>;
  editBillingAddress(request: AddressRequest): Promise<boolean>;
  removeDeliveryAddress(request: AddressRequest): Promise<boolean>;
  removeBillingAddress(request: AddressRequest): Promise<boolean>;
  setDefaultCreditCard(request: CardRequest): Promise<unknown>;
  addCreditCard(request: { readonly braintreeData?: { readonly nonce?: unknown } }): Promise<unknown>;
  removeCreditCard(request: CardRequest): Promise<unknown>;
}

/** The cart with its checkout. */
export interface CartFrame {
  readonly serves: {
    /** Shows the cart, or the checkout of what is bought. */
    goToCheckout(purchase?: Purchase): unknown;
    goToPayment(): unknown;
    goToLogin(): void;
    setMerchant(id: Identifier): void;
    loadFromRemote(store: { readonly merchantId: Identifier }): void;
    offerTypeChanged(type: OfferType): void;
    /** The checkout is a page of the site around. */
    canUseExternalCheckout(isSo: boolean): void;
    /** Where the orders come from. */
    sourceURL(origin: string): void;
    customerChanged(customer: ToldCustomer): unknown;
    customerLoggedOut(): unknown;
    /** The page has changed an address of the customer. */
    editAddress(address: object): unknown;
    addToCart(request: { readonly product: object; readonly quantity: number }): Promise<CartContent>;
    removeFromCart(product: object): Promise<CartContent>;
    /** The open carts by their keys. */
    getCartContent(): object;
    isEmpty(): boolean;
    clearCart(): void;
    useCoupon(name: string): void;
    wineClubCheckout(club: ClubOfStore): void;
    wineClubSubscriptionInfo(club: ClubOfStore): void;
    /** Its panel. Only a button in the frame that opens and closes it wants to know. */
    opened?(): void;
    closed?(): void;
    /** For scripts that name the operation in their data. */
    dispatchAction(request: { readonly action_name: string; readonly action_params?: never }): unknown;
  };
  readonly tells: CartNotices & AnyFrameTells;
}

/** What the cart's frame asks of the page, or tells it. */
export interface CartNotices extends CustomerCalls {
  /** The shopper begins a checkout. */
  goToCheckout(purchase: Purchase): unknown;
  wentToCheckout(): unknown;
  goToPayment(): unknown;
  /** Whether the frame leaves the checkout to the page from now on. */
  canUseExternalCheckout(isSo: boolean): unknown;
  goToExternalCheckout(cart: CartPurchase): unknown;
  /** The shopper has put more into the cart, in whichever window of the page. */
  addToCart(content: CartContent): unknown;
  removeFromCart(content: CartContent): unknown;
  /** The carts are others than before, for whatever reason. */
  cartContentChange(content: CartContent): unknown;
  /** Nothing is left in the cart. */
  isEmpty(): unknown;
  merchantSet(id: Identifier): unknown;
  transactionSuccess(order: object): unknown;
  /** The same for the order of a club. */
  subscriptionSuccess(order: object): unknown;
  customerChanged(customer: ToldCustomer): unknown;
  customerPhoneChange(change: { readonly number: string }): Promise<boolean>;
  /** False: he did not want to. */
  customerLogin(staysOpen?: boolean): Promise<boolean>;
  customerLogout(staysOpen?: boolean): Promise<boolean>;
  /** Shows a page of the store in a panel, such as a section of the account. False: there is none for it. */
  openAccount(link: string): boolean;
  /** The shopper went back to the cart. */
  goBack(): unknown;
  openUs(): unknown;
  closeUs(): unknown;
}

/** What the products of a page are searched by. */
interface Query {
  readonly views?: string | readonly string[];
  readonly filtered_group_id?: Identifier;
  /** A banner, which stands for its products. */
  readonly pb_id?: Identifier;
  readonly [criterion: string]: unknown;
}

/** Where content of the store wants to lead. */
export interface ContentRequest {
  readonly merchant_id?: Identifier;
  readonly product_id?: Identifier;
  readonly option_id?: Identifier;
  readonly productUrl?: string;
  readonly container_id?: Identifier;
  readonly query_params?: Query | null;
  readonly title?: string;
  readonly text?: string;
  readonly event_id?: Identifier;
  readonly event_slug?: string;
  readonly basic_category?: string;
}

type Lead = (request?: ContentRequest) => unknown;

/** What content of the store asks of the page that it stands on. */
export interface ContentCalls {
  openProducts: Lead;
  openProductSearch: Lead;
  openProductsQuery: Lead;
  openBasicCategory: Lead;
  openCategory: Lead;
  openEvent: Lead;
  openProduct: Lead;
  useCoupon(coupon: { readonly coupon_name?: unknown }): unknown;
}

/** Content of the store. */
export interface ContentFrame {
  readonly serves: {
    performAction(request: { readonly action: string; readonly params?: object }): unknown;
    customerChanged(customer: ToldCustomer): unknown;
  };
  readonly tells: ContentCalls &
    AnyFrameTells & {
      /** A link of the content has been followed. */
      openUrl(link: { readonly url: string }): unknown;
      contentLoaded(isThere: boolean): void;
      innerHeightChanged(height: number): unknown;
      customerChanged(customer: ToldCustomer): unknown;
    };
}

/** Stores on a map. */
export interface StoreLocatorFrame {
  readonly serves: {
    setQueryParams(query: object): void;
    setDisplayMode(mode: string): void;
    /** The shopper has changed his carts on the page around. */
    cartChanged(): void;
  };
  readonly tells: AnyFrameTells & {
    closeUs(): unknown;
    /** Of what the shopper buys at the store that he looks at. */
    goToCheckout(cart: CartPurchase): unknown;
    setMerchant(id: Identifier): unknown;
    /** The numbers of his carts by their stores. One that the server has yet to begin can't be bought. */
    filledCarts(): Promise<Readonly<Record<string, Identifier>>>;
  };
}

/** The stores of a chain, and the one from which the shopper buys. Merchants' own scripts answer. */
export interface StorePickerFrame {
  readonly serves: object;
  readonly tells: AnyFrameTells & {
    setCurrentStore(choice: { readonly merchant: { readonly id: Identifier } }): unknown;
    loadedStores(stores: readonly object[]): unknown;
    changeStore(): unknown;
  };
}
