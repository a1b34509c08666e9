/*
 * Turns the name of a published part into the part itself, loading its module on request. The
 * tables map names to functions that import, so building them fetches nothing; a module is
 * requested when `loadPart` calls its entry. `loadPart` tries the filters, then the classes, the
 * services and the elements, and the first match decides what the caller gets: an object of
 * functions, a class, an instance from the injector, or the class of a custom element that has
 * just been defined. The table types tie names to module exports, so the lookup by name at run
 * time rests on what the compiler has checked.
 */
import type { EnvironmentInjector, ProviderToken } from '@angular/core';
import { AppShellService } from '../customer/app-shell.service';
import { ELEMENT_PREFIX, componentOf, defineElement } from '../elements/element-registry';
import { CustomerModel } from '../models/customer';
import { SupplyLinkPaymentConfig } from '../models/supply-link-payment-config';
import type { PublishedElements, PublishedParts, PublishedServices } from './published-parts';
import type { PublishedClasses } from './published-classes';

/**
 * Ties each key to a module that exports something under that same name: `Club` needs a function
 * whose promise gives `{ Club: … }`. `memberOf` relies on this when it looks up the export by the
 * key. A part that is published without a loader, or an export that gets another name, no longer
 * compiles.
 */
type Loads<Parts> = { readonly [Name in keyof Parts]: () => Promise<Readonly<Record<Name, Parts[Name]>>> };

/** Every page has these already. Asked for with `import()`, they would give each page a further file to wait for. */
const there =
  <Part extends object>(part: Part) =>
  () =>
    Promise.resolve(part);

/** The page has one of each. */
const SERVICES: Loads<{ readonly [Name in keyof PublishedServices]: ProviderToken<PublishedServices[Name]> }> = {
  // The paths are written out in full because a bundler can only split off a chunk for an
  // `import()` whose path it can read. Building the path from the key would break that.
  AddressManager: () => import('../../locations/address/address-manager'),
  AddressService: () => import('../../locations/address/address.service'),
  AppShellService: there({ AppShellService }),
  BaseWidgetController: () => import('../../screens/widget/base-widget-controller'),
  ConditionResolverService: () => import('../../kit/form-fields/condition-resolver.service'),
  ConnectedService: () => import('../../locations/current-store/connected.service'),
  CustomerController: () => import('../../mobile/customer-controller'),
  CustomerLoginService: () => import('../../account/customer-login/customer-login.service'),
  CustomerService: () => import('../../account/customer/customer.service'),
  // The key follows the export, not the file: the module is `customer-of-host`, but `memberOf`
  // asks it for `CustomerWidgetService`.
  CustomerWidgetService: () => import('../../account/customer/customer-of-host'),
  ElementActionsService: () => import('../../kit/actions/element-actions.service'),
  GeoAddressService: () => import('../../locations/address/geo-address.service'),
  GeolocationService: () => import('../../locations/address/geolocation.service'),
  GoogleOneTapAuthService: () => import('../../account/social/google-one-tap-auth.service'),
  InitAppService: () => import('../../mobile/shell/init-app.service'),
  InputValidationService: () => import('../../kit/form-fields/input-validation.service'),
  LoginService: () => import('../../account/customer-login/login.service'),
  MapLocationService: () => import('../../locations/map/map-location.service'),
  MapPropertiesService: () => import('../../locations/map/map-properties.service'),
  MerchantLoaderService: () => import('../../kit/merchant/merchant-loader.service'),
  MerchantsService: () => import('../../mobile/shell/merchants.service'),
  MobileAppService: () => import('../../mobile/shell/mobile-app.service'),
  ModalService: () => import('../../kit/dialogs/modal.service'),
  OptionParamsHandlerService: () => import('../../product/options/option-params-handler.service'),
  PaymentGatewayService: () => import('../../payments/gateways/payment-gateway.service'),
  PaymentWidgetService: () => import('../../frames/cart/payment-widget.service'),
  PopupService: () => import('../../kit/messages/popup.service'),
  ProfilePageService: () => import('../../kit/navigation/profile-page.service'),
  PushManagerService: () => import('../../mobile/native/push-manager.service'),
  PushService: () => import('../../mobile/native/push.service'),
  SendPingService: () => import('../../mobile/shell/send-ping.service'),
  ShareService: () => import('../../mobile/native/share.service'),
  StorageService: () => import('../../kit/storage/storage.service'),
  StoresListService: () => import('../../locations/store-lists/stores-list.service'),
  TimeService: () => import('../../locations/hours/time.service'),
};

/**
 * These are handed out as classes and do not pass through the injector, so the script calls `new`
 * with its own record and owns what it makes.
 */
const CLASSES: Loads<PublishedClasses> = {
  Carts: () => import('../models/carts'),
  Club: () => import('../../kit/sold/club'),
  CustomerModel: there({ CustomerModel }),
  Event: () => import('../../kit/sold/event'),
  Invoice: () => import('../../lines/billing/invoice'),
  Merchant: () => import('../../kit/merchant/merchant'),
  PaymentMethod: () => import('../../shared/payment-method'),
  Product: () => import('../models/product'),
  ProductReview: () => import('../../product/reviews/product-review'),
  SkippableScroller: () => import('../../kit/lists/skippable-scroller'),
  StoreHours: () => import('../../locations/hours/store-hours'),
  SupplyLinkPaymentConfig: there({ SupplyLinkPaymentConfig }),
};

/**
 * Here the key is no export name but the tag without its prefix. The modules are therefore typed
 * just as objects, and `componentOf` has to find the component in them.
 */
const ELEMENTS: Readonly<Record<keyof PublishedElements, () => Promise<object>>> = {
  'categories-browser': () => import('../../search/categories-browser/categories-browser.component'),
  'merchant-card-cart': () => import('../../locations/merchant-cards/merchant-card-cart.component'),
  'multi-store-product-search-results': () =>
    import('../../search/multi-store/multi-store-product-search-results.component'),
  'open-close-button': () => import('../../kit/display/open-close-button.component'),
};

/**
 * The modules are awaited one after another, and the object exists only once all of them are
 * there: if one import fails, the caller gets a rejection and none of the texts.
 */
async function loadFilters(): Promise<PublishedParts['filters']> {
  const { addressFormat, priceInt } = await import('../../checkout/order-form/order-texts');
  const { ratingText: productRating } = await import('../../product/card-parts/rating-text');
  const { additionalProperties, nameWithOption } = await import('../../product/options/product-texts');
  const { limitWithNumber } = await import('../../kit/utilities/limit-with-number');
  return { additionalProperties, addressFormat, limitWithNumber, nameWithOption, priceInt, productRating };
}

/**
 * Looks at own keys only, so that `toString` or `constructor`, which every plain object inherits,
 * is not taken for a part. The type predicate is what allows `loadPart` to index the table
 * afterwards.
 */
const has = <Table extends object>(table: Table, name: PropertyKey): name is keyof Table => Object.hasOwn(table, name);
/**
 * Gives undefined, not an error, when the module lacks the name. The `Loads` type keeps this from
 * happening for the two tables it is used with.
 */
const memberOf = async (module: Promise<object>, name: string): Promise<unknown> => Reflect.get(await module, name);

/** Gives what scripts ask for by name. */
export async function loadPart(name: keyof PublishedParts, injector: EnvironmentInjector): Promise<unknown> {
  // The filters are one object put together from several modules, so they stand in no table and
  // are answered before the lookups.
  if (name === 'filters') return loadFilters();
  if (has(CLASSES, name)) return memberOf(CLASSES[name](), name);
  // The export serves as the token, and the injector gives its instance, so scripts that ask with
  // the same injector share one object and its state. The cast is needed since `memberOf` gives
  // unknown.
  if (has(SERVICES, name)) return injector.get((await memberOf(SERVICES[name](), name)) as ProviderToken<unknown>);
  // The compiler can't check names that come from scripts, so an unknown one gets here. As the
  // function is async, the caller sees a rejected promise: asking for `Foo` rejects with "There is
  // nothing named Foo".
  if (!has(ELEMENTS, name)) throw new Error(`There is nothing named ${String(name)}`);
  // Defining comes before the lookup below, since `customElements.get` gives undefined for a name
  // that is not defined yet.
  defineElement(componentOf(await ELEMENTS[name]()), name, injector);
  return customElements.get(ELEMENT_PREFIX + name);
}
