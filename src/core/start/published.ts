/*
 * Fixes, in types alone, which members of the page's services can be reached by name from the
 * window. The lists pick names from the service classes, `PublishedElements` gathers most of them
 * into the object behind `window.ostrelElements`, and the declarations at the end hang that object
 * and three managers on the global types. Direct members can be called as they are, while those
 * wrapped in `Later` hand back an `Outcome` to await or subscribe to. Since the imports and
 * declarations are types, nothing here creates or assigns these objects.
 */
import type { CustomerService } from '../../account';
import type { AnalyticsManager } from '../analytics/analytics-manager';
import type { CartManager } from '../cart/cart-manager';
import type { CartService } from '../cart/cart.service';
import type { ConfigManagerService } from '../configuration/config-manager.service';
import type { GlobalConfigInitializer } from '../configuration/global-config-initializer';
import type { CustomerManager } from '../customer/customer-manager';
import type { PaymentMethodsService } from '../../payments';
import type { VornNetService } from '../rest/vorn-net.service';
import type { Later } from '../state/later';
import type { ElementColorScheme } from '../style/element-color-scheme';
import type { StyleUtil } from '../style/style-util';
import type { BrowserUtil } from '../utilities/browser-util';
import type { ModalInitiatorService } from './modal-initiator.service';
import type { PublishedParts } from './published-parts';

/*
 * What merchants' scripts, the widgets and the older screens call on the window, by name and without a compiler that
 * would tell them of a change. A member that is renamed or dropped fails here first: keep the old name working.
 */

export type PublishedCartService = Pick<
  CartService,
  // What the older checkout binds its forms to
  | 'offer_type'
  | 'merchantId'
  | 'promo_code'
  | 'deliveryWindow'
  | 'pickupWindow'
  | 'pickupDay'
  | 'delivery_times'
  | 'pickup_days'
  | 'is_a_gift'
  | 'gift_name'
  | 'gift_phone_number'
  | 'gift_note'
  | 'giftCardData'
  | 'order'
  | 'onChange'
  | 'onLoading'
  | 'getCompressedCart'
  | 'compressCarts'
  | '_getProductKey'
  | '_resetData'
  | 'numberOfOptions'
  | 'getSelectedProductModifiers'
  | 'calculateSelectedModifiersPrice'
  | 'setCartContentFromResponse'
  | 'addProduct'
  | 'incrementQuantity'
  | 'decrementQuantity'
  | 'isInCart'
  | 'isCartEmpty'
  | 'getProductsList'
  | 'numberOfItems'
  | 'getCartItems'
  | 'getSubTotal'
  | 'generateCartStructure'
  | 'getTotals'
  | 'generateOrder'
  | 'hasGiftCards'
  | 'onlyGiftCards'
  | 'isForNow'
  | 'isForToday'
  | 'isPickup'
  | 'isDelivery'
  | 'isShipping'
  | 'setOrderNote'
  | 'setTip'
  | 'switchCartFromCheckoutOption'
  | 'generateCartStructure'
  | 'getTotal'
  | 'getTotals'
  | 'generateOrder'
>;

/**
 * `Pick` accepts only public members that exist, so a renamed, dropped or newly private one stops
 * the build here. It copies the type of the member as it is now, though: a changed parameter or
 * result passes this list unnoticed, and callers outside the build have to be thought of
 * separately.
 */
export type PublishedCartManager = Pick<
  CartManager,
  | 'onCartChange'
  | 'onCartLoading'
  | 'notifyLoading'
  | 'setCart'
  | 'loadFromRemote'
  | 'initialLoad'
  | 'clearCart'
  | 'isInCart'
  | 'isForSale'
  | 'isOutOfStock'
  | 'addOrRemoveProduct'
  | 'increaseQuantity'
  | 'increaseQuantityBy'
  | 'decreaseQuantity'
  | 'numberOfItemsInCart'
  | 'totalNumberOfItemsInCart'
  | 'useCoupon'
  | 'isOptionIdInCart'
  | 'requiredCaseQuantity'
  | 'calculateModifiersPrice'
>;

/**
 * Serves both `PublishedElements` and the widget namespace, so a name taken off this list
 * disappears from both.
 */
export type PublishedCustomerManager = Pick<
  CustomerManager,
  | 'clearOnChangeCallbacks'
  | 'init'
  | 'getCustomer'
  | 'whenKnown'
  | 'onChange'
  | 'refreshCustomer'
  | 'signOut'
  | 'afterCustomerSignOut'
  | 'addPaymentMethod'
  | 'setDefaultPaymentMethod'
  | 'deletePaymentMethod'
>;

/** What a frame of the page has done for its customer. */
export type PublishedCustomerService = Pick<
  CustomerService,
  | 'addDeliveryAddress'
  | 'addBillingAddress'
  | 'changeDeliveryAddress'
  | 'changeBillingAddress'
  | 'removeDeliveryAddress'
  | 'removeBillingAddress'
  | 'changePhoneNumber'
>;

/**
 * Like the customer manager's list, this one is shared by `PublishedElements` and the widget
 * namespace.
 */
export type PublishedAnalyticsManager = Pick<
  AnalyticsManager,
  | 'trackEvent'
  | 'trackTiming'
  | 'switchToMobile'
  | 'trackView'
  | 'trackException'
  | 'trackRaw'
  | 'trackLocation'
  | 'trackWebsiteType'
  | 'setUserId'
  | 'setDimension'
  | 'openCart'
  | 'purchase'
  | 'reportFromFrame'
  | 'addGoogleTrackers'
  | 'addGoogleAdsTrackers'
  | 'addFacebookPixels'
>;

/**
 * Reached through the widget namespace; `PublishedElements` has no member of this type.
 */
export type PublishedConfigManager = Pick<ConfigManagerService, 'fromRaw' | 'getConfig' | 'appId'>;

/**
 * These are offered through `Later`, so a name added here should be a call that returns a promise.
 * `Later` leaves the type of anything else as it is, while its proxy offers a call under that name
 * all the same.
 */
export type PublishedPaymentMethods = Pick<
  PaymentMethodsService,
  | 'openPaymentMethodsManagementModalExternal'
  | 'openNewPaymentMethodModalExternal'
  | 'openPaymentMethodSelectionModalExternal'
>;

/** `window.ostrelElements` */
export interface PublishedElements {
  readonly payments: {
    /** The dialogs for means of payment. Their code arrives with the first one that is opened. */
    readonly paymentMethods: Later<PublishedPaymentMethods>;
  };
  readonly utils: {
    /**
     * `typeof` because `StyleUtil` is an object and not a class. It is published whole: whatever
     * is added to it, or to the helpers it spreads, can be called from outside at once.
     */
    readonly styleUtil: typeof StyleUtil;
    /**
     * Narrowed to one member, so the rest of `BrowserUtil` can change without touching what is
     * published.
     */
    readonly browserUtil: Pick<typeof BrowserUtil, 'getCookie'>;
    readonly color_scheme: typeof ElementColorScheme;
    /**
     * The type is taken from the colour scheme's own member, so the two can't drift apart. Called
     * as `utils.convertColorScheme()`, the function gets `utils` as its `this` unless it was bound
     * before.
     */
    readonly convertColorScheme: typeof ElementColorScheme.convertColorScheme;
  };
  readonly cartManager: PublishedCartManager;
  readonly cartService: PublishedCartService;
  readonly modalInitiator: Pick<
    ModalInitiatorService,
    | 'openAgeVerificationModalExternal'
    | 'openChangeStoreModalExternal'
    | 'openSearchModal'
    | 'openConfirmationModal'
    | 'openSignatureModal'
  >;
  readonly analyticsManager: PublishedAnalyticsManager;
  /** Spelled as the phone app's shell calls it. */
  readonly initializeConfigManger: Pick<
    GlobalConfigInitializer,
    'initializeIfPossible' | 'convertColorScheme' | 'currentGlobalConfig' | 'actingAsEntity' | 'actorScope'
  >;
  readonly customerManager: PublishedCustomerManager;
  /**
   * Unlike `customerManager` beside it, this can be called before its code is loaded. The first
   * call starts the loading, and a failed load is tried again by the next call.
   */
  readonly customerService: Later<PublishedCustomerService>;
  /**
   * The intersection adds nothing to the type, as the whole service is published. Naming the
   * member makes the build fail here if it is dropped, as it does for the lists above.
   */
  readonly vornNet: VornNetService & Pick<VornNetService, 'marketplaceOwnerParams'>;
  /**
   * The name decides the type of the result: a key of `PublishedParts` gives a promise of the part
   * under that same key.
   */
  readonly load: <Name extends keyof PublishedParts>(name: Name) => Promise<PublishedParts[Name]>;
  /**
   * `params` is `unknown`, so whoever handles the action has to check its shape before using it.
   * Nothing is returned to the caller.
   */
  readonly triggerStandaloneAction: (request: { readonly action: string; readonly params?: unknown }) => void;
}

/**
 * Allowed only in a module, which the imports and exports make of this file. The member is
 * optional, so readers have to allow for a window without it.
 */
declare global {
  interface Window {
    ostrelElements?: PublishedElements;
  }
}

/**
 * Merges into the existing interface rather than replacing it. The path has to lead to the module
 * that declares `WidgetNamespace`, so it must follow when that module moves.
 */
declare module '../../shared/window' {
  interface WidgetNamespace {
    configManager?: PublishedConfigManager;
    customerManager?: PublishedCustomerManager;
    analyticsManager?: PublishedAnalyticsManager;
  }
}
