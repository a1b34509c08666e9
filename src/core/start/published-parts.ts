/*
 * Sets down the contract with scripts that ask for parts by name: for each name, the type of what
 * they get and the members they may use. `PublishedParts` joins the services, classes and elements
 * with the filters, and its keys are the names that `loadPart` accepts. The loader's tables are
 * typed from these interfaces, so a name added here needs a loader, and a loader can't serve a
 * name that is absent here. Everything is imported as a type, so this contract adds no code to a
 * page. The lists of members bind the compiler only; the objects handed out are not cut down to
 * them.
 */
import type { CustomerService } from '../../account/customer/customer.service';
import type { CustomerLoginService } from '../../account/customer-login/customer-login.service';
import type { LoginService } from '../../account/customer-login/login.service';
import type { CustomerWidgetService } from '../../account/customer/customer-of-host';
import type { GoogleOneTapAuthService } from '../../account/social/google-one-tap-auth.service';
import type { addressFormat, priceInt } from '../../checkout/order-form/order-texts';
import type { PaymentWidgetService } from '../../frames/cart/payment-widget.service';
import type { ElementActionsService } from '../../kit/actions/element-actions.service';
import type { ModalService } from '../../kit/dialogs/modal.service';
import type { OpenCloseButtonComponent } from '../../kit/display/open-close-button.component';
import type { ConditionResolverService } from '../../kit/form-fields/condition-resolver.service';
import type { InputValidationService } from '../../kit/form-fields/input-validation.service';
import type { MerchantLoaderService } from '../../kit/merchant/merchant-loader.service';
import type { PopupService } from '../../kit/messages/popup.service';
import type { ProfilePageService } from '../../kit/navigation/profile-page.service';
import type { StorageService } from '../../kit/storage/storage.service';
import type { limitWithNumber } from '../../kit/utilities/limit-with-number';
import type { AddressManager } from '../../locations/address/address-manager';
import type { AddressService } from '../../locations/address/address.service';
import type { GeoAddressService } from '../../locations/address/geo-address.service';
import type { GeolocationService } from '../../locations/address/geolocation.service';
import type { ConnectedService } from '../../locations/current-store/connected.service';
import type { TimeService } from '../../locations/hours/time.service';
import type { StoresListService } from '../../locations/store-lists/stores-list.service';
import type { MapLocationService } from '../../locations/map/map-location.service';
import type { MapPropertiesService } from '../../locations/map/map-properties.service';
import type { MerchantCardCartComponent } from '../../locations/merchant-cards/merchant-card-cart.component';
import type { CustomerController } from '../../mobile/customer-controller';
import type { PushManagerService } from '../../mobile/native/push-manager.service';
import type { PushService } from '../../mobile/native/push.service';
import type { ShareService } from '../../mobile/native/share.service';
import type { InitAppService } from '../../mobile/shell/init-app.service';
import type { MerchantsService } from '../../mobile/shell/merchants.service';
import type { MobileAppService } from '../../mobile/shell/mobile-app.service';
import type { SendPingService } from '../../mobile/shell/send-ping.service';
import type { PaymentGatewayService } from '../../payments/gateways/payment-gateway.service';
import type { ratingText } from '../../product/card-parts/rating-text';
import type { OptionParamsHandlerService } from '../../product/options/option-params-handler.service';
import type { additionalProperties, nameWithOption } from '../../product/options/product-texts';
import type { BaseWidgetController } from '../../screens/widget/base-widget-controller';
import type { CategoriesBrowserComponent } from '../../search/categories-browser/categories-browser.component';
import type { MultiStoreProductSearchResultsComponent } from '../../search/multi-store/multi-store-product-search-results.component';
import type { AppShellService } from '../customer/app-shell.service';
import type { PublishedClasses } from './published-classes';

/** The class of an element: its inputs are members, its outputs events. */
type PublishedElement<Members> = new () => HTMLElement & { -readonly [Name in keyof Members]?: unknown };

/**
 * The values are instances, not classes: the loader's table turns each into a `ProviderToken`, and
 * `loadPart` gives what the injector holds for it. A key has to be the name under which the module
 * exports its class. `Pick` accepts existing public members only, so renaming one in a service
 * stops the build here, which is the sign that scripts outside would lose it.
 */
export interface PublishedServices {
  readonly AddressManager: Pick<
    AddressManager,
    'fetchLastLocation' | 'fetchLastLocation$' | 'fetchLastLocationObj$' | 'storeAddress' | 'clearStoredLocation'
  >;
  /**
   * `autocompleteFormat` and `extractLatLngFromGoogle` are listed under `GeoAddressService` too.
   * Each list is checked against its own class, so dropping a name here does not withdraw it
   * there.
   */
  readonly AddressService: Pick<
    AddressService,
    | 'autocompleteFormat'
    | 'extractLatLngFromGoogle'
    | 'isAddressValid'
    | 'addressCheck'
    | 'allPaymentInfo'
    | 'toFullAddress'
    | 'formatKeys'
  >;
  readonly GeoAddressService: Pick<
    GeoAddressService,
    | 'distance'
    | 'distanceInMiles'
    | 'distanceBetweenAddresses'
    | 'autocompleteFormat'
    | 'extractLatLngFromGoogle'
    | 'formatAddress'
    | 'geocodeAddress'
    | 'getPlacePredictions'
    | 'getCurrentPosition'
    | 'parsedCurrentLocation'
  >;
  /**
   * `geocodeAddress` is also published by `GeoAddressService`. A script picks one by the name of
   * the part, so the two signatures are free to differ, and a change to one needs a look at who
   * loads which.
   */
  readonly GeolocationService: Pick<
    GeolocationService,
    | 'getLocation'
    | 'getStoredLocation'
    | 'getGeoIPLocation'
    | 'getOfficeLocation'
    | 'getAddress'
    | 'fetchAll'
    | 'getPlaces'
    | 'geocodeAddress'
    | 'geocodePlace'
    | 'geocodeLocation'
    | 'distanceBetweenPoints'
    | 'distanceFromMerchant'
  >;
  /**
   * `Pick` takes properties as well as methods and keeps their types, so turning a listed property
   * into a method still compiles here but changes what scripts have to write.
   */
  readonly MapLocationService: Pick<MapLocationService, 'center' | 'latlng' | 'updateCenter' | 'getCenter'>;
  readonly MapPropertiesService: Pick<MapPropertiesService, 'mapStyles'>;

  readonly ConnectedService: Pick<ConnectedService, 'extractMerchantsFromProductsResult' | 'updateMerchant'>;
  /**
   * `MerchantsService` below publishes a `getMerchant` as well; the name of the part alone decides
   * which one a script calls.
   */
  readonly MerchantLoaderService: Pick<MerchantLoaderService, 'getMerchant' | 'getSlimMerchant'>;
  /** Stores as their cards want them. */
  readonly StoresListService: Pick<StoresListService, 'getByIds' | 'getByLocation' | 'getByProductsSupply'>;
  readonly TimeService: Pick<
    TimeService,
    | 'DAYS'
    | 'getSortedStoreHours'
    | 'getCurrentDay'
    | 'getDateObject'
    | 'isOpenToday'
    | 'getOpenDaysIndexes'
    | 'getOpenTime'
    | 'getAmPmTime'
  >;

  /**
   * Names stand exactly as the class spells them, `customerDeltedRes` included. A new spelling has
   * to be made in the class and here together, and a script that still reads the old one would get
   * undefined without any error.
   */
  readonly CustomerController: Pick<
    CustomerController,
    | 'customer'
    | 'customerDeltedRes'
    | 'merchant'
    | 'isReady'
    | 'logout'
    | 'bundleId'
    | 'resetPassword'
    | 'showAddresses'
    | 'showDeleteCustomer'
    | 'hideDeleteCustomer'
    | 'hideActiveModal'
    | 'deleteCustomer'
  >;
  /**
   * Starting a login is published apart from `LoginService`, whose list has no `initiateLogin`; a
   * script that needs members of both has to load both parts.
   */
  readonly CustomerLoginService: Pick<CustomerLoginService, 'initiateLogin'>;
  /**
   * Shares eight names with `CustomerWidgetService`, from `onChange` and `getCustomer` to
   * `getInviteMessage`. A script that works with either one can count on those names only:
   * `deleteCustomer`, for one, is listed here and not there.
   */
  readonly CustomerService: Pick<
    CustomerService,
    | 'onChange'
    | 'getCustomer'
    | 'loggedIn'
    | 'initCustomer'
    | 'updateCustomer'
    | 'registerCommon'
    | 'logout'
    | 'deleteCustomer'
    | 'getProfileImage'
    | 'getInviteMessage'
    | 'editProfileData'
    | 'editDateOfBirth'
    | 'openPaymentMethodManagementModal'
    | 'openPaymentMethodSelectionModal'
  >;
  /**
   * Adding, changing and removing are published in pairs, for delivery and for billing addresses.
   * They stand under this part alone, so a script that holds `CustomerService` can't count on
   * them.
   */
  readonly CustomerWidgetService: Pick<
    CustomerWidgetService,
    | 'onChange'
    | 'getCustomer'
    | 'loggedIn'
    | 'initCustomer'
    | 'updateCustomer'
    | 'customerLoggedIn'
    | 'logout'
    | 'addDeliveryAddress'
    | 'addBillingAddress'
    | 'changeDeliveryAddress'
    | 'changeBillingAddress'
    | 'removeDeliveryAddress'
    | 'removeBillingAddress'
    | 'changePhoneNumber'
    | 'getProfileImage'
    | 'getInviteMessage'
    | 'getStoreCredits'
    | 'getStoreCreditProgress'
    | 'showModal'
    | 'showAddress'
    | 'hideAddress'
    | 'hideDeleteCustomer'
  >;
  /**
   * Loading this part gives the instance, and `loadPart` calls none of its methods. The script has
   * to call `injectIframe` itself once the promise has resolved.
   */
  readonly GoogleOneTapAuthService: Pick<GoogleOneTapAuthService, 'injectIframe'>;
  readonly LoginService: Pick<
    LoginService,
    'cookieLogin' | 'loginWith' | 'loginWithToken' | 'checkSignUpAvailability' | 'sendLoginToken' | 'forgotPassword'
  >;
  readonly PaymentWidgetService: Pick<
    PaymentWidgetService,
    'getDefaultToken' | 'createCreditCardToken' | 'removeCreditCard' | 'setDefaultCard'
  >;

  readonly PaymentGatewayService: Pick<PaymentGatewayService, 'createAdyenContext' | 'createAdyenAchContext'>;
  readonly ProfilePageService: Pick<
    ProfilePageService,
    'menuOptions' | 'activeParentSectionKey' | 'listsContainFavorites' | 'selectOptionByKey' | 'goToItem'
  >;

  /**
   * Scripts that load this with the same injector get the same object, so what one of them does
   * with `registerCall` happens on the instance on which another uses `makeCall`. The same goes
   * for `defineAction` and `performAction` of `ElementActionsService`.
   */
  readonly BaseWidgetController: Pick<
    BaseWidgetController,
    'getWidgetParam' | 'hasWidgetParam' | 'makeCall' | 'performWidgetAction' | 'registerCall'
  >;
  readonly ConditionResolverService: Pick<ConditionResolverService, 'resolveCondition'>;
  readonly ElementActionsService: Pick<
    ElementActionsService,
    'defineAction' | 'performAction' | 'performActions' | 'performStandAloneAction'
  >;
  readonly InputValidationService: Pick<
    InputValidationService,
    'isValidHttps' | 'isValidPhoneNumber' | 'formControlValidation' | 'phoneFormControlValidation'
  >;
  /**
   * The spelling `showNonDissmisableModal` is part of the contract: it is the key scripts have to
   * use, and `Pick` compiles only while the class has it too.
   */
  readonly ModalService: Pick<ModalService, 'showModal' | 'showNonDissmisableModal' | 'hide' | 'isVisible'>;
  readonly OptionParamsHandlerService: Pick<OptionParamsHandlerService, 'doesOptionHasTags' | 'shouldShowSize'>;
  /**
   * The capitals belong to the names: `popup.Alert` is published, `popup.alert` is not.
   */
  readonly PopupService: Pick<
    PopupService,
    'Alert' | 'Info' | 'Confirm' | 'AppNotificationPermission' | 'AppNotification' | 'WebNotification'
  >;
  readonly StorageService: Pick<StorageService, 'initMobile' | 'initWebMobile' | 'store' | 'fetch' | 'remove'>;

  /** What only the phone app has. */
  readonly AppShellService: Pick<AppShellService, 'goBack' | 'isNativeApp' | 'setAppTitle'>;
  /**
   * Nothing enforces the heading above: `loadPart` does not test where it runs, so a script in an
   * ordinary browser that asks for one of these parts has it loaded just the same.
   */
  readonly InitAppService: Pick<InitAppService, 'initMerchant' | 'switchMerchant'>;
  readonly MerchantsService: Pick<MerchantsService, 'getMerchant' | 'getOfferTypesFromMerchant' | 'getWineClubName'>;
  readonly MobileAppService: Pick<MobileAppService, 'sendAppPing' | 'sendAppError' | 'showAppNotification'>;
  readonly PushManagerService: Pick<PushManagerService, 'getPushToken' | 'resetBadge' | 'setPush' | 'unregister'>;
  readonly PushService: Pick<PushService, 'supportedActions' | 'actionToFunction'>;
  readonly SendPingService: Pick<SendPingService, 'init' | 'addCustomerData' | 'sendEventPing'>;
  /**
   * `getCustomer` is published by `CustomerService` and `CustomerWidgetService` as well. Nothing
   * here ties the three together, so their types may differ from one part to the next.
   */
  readonly ShareService: Pick<
    ShareService,
    | 'isPluginAvaliable'
    | 'setCustomerMessage'
    | 'getCustomerMessage'
    | 'social'
    | 'sendSms'
    | 'email'
    | 'getCustomer'
    | 'getCode'
    | 'getTitle'
    | 'getMessage'
  >;
}

/** Elements that no page of ours places. */
export interface PublishedElements {
  /** From then on, `<qz-elements.categories-browser>` can stand on the page. */
  readonly 'categories-browser': PublishedElement<
    Pick<CategoriesBrowserComponent, 'merchantId' | 'onSubMenuOpen' | 'onSubMenuClose' | 'onMenuItemClick'>
  >;
  /**
   * `PublishedElement` takes only the names from this list. Each becomes an optional, writable
   * member of type unknown, so a script may set `element.merchant` to whatever it has, and the
   * compiler does not check the value. A member renamed in the component still fails to compile
   * here.
   */
  readonly 'merchant-card-cart': PublishedElement<
    Pick<MerchantCardCartComponent, 'merchant' | 'isCurrent' | 'canSelectStore' | 'cartContent' | 'onSelectStore'>
  >;
  readonly 'multi-store-product-search-results': PublishedElement<
    Pick<MultiStoreProductSearchResultsComponent, 'merchantIds' | 'query' | 'onProductSelect' | 'selectProduct'>
  >;
  /**
   * The key is the tag without its prefix, which `loadPart` puts in front before it defines and
   * looks up the element. A script therefore loads `open-close-button` but has to place the
   * prefixed tag.
   */
  readonly 'open-close-button': PublishedElement<Pick<OpenCloseButtonComponent, 'widgetName'>>;
}

/**
 * Parts that scripts of others and older screens ask for by name: services, classes, texts and elements. No page of ours
 * needs them at its start, so each loads when it is asked for, with `await ostrelElements.load('AddressService')`.
 */
export interface PublishedParts extends PublishedServices, PublishedClasses, PublishedElements {
  /** Texts for records of the server. */
  readonly filters: {
    /**
     * `typeof` takes over the function's own signature, so a changed parameter reaches the
     * published type without an edit here. `loadFilters` has to return exactly these keys, as its
     * return type is this object.
     */
    readonly additionalProperties: typeof additionalProperties;
    readonly addressFormat: typeof addressFormat;
    readonly limitWithNumber: typeof limitWithNumber;
    readonly nameWithOption: typeof nameWithOption;
    readonly priceInt: typeof priceInt;
    /**
     * The one filter published under another name than its function has: `loadFilters` imports
     * `ratingText` and returns it as `productRating`. Renaming the function therefore need not
     * touch scripts, while renaming this key would.
     */
    readonly productRating: typeof ratingText;
  };
}
