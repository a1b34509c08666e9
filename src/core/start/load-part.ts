import type { EnvironmentInjector, ProviderToken, Type } from '@angular/core';
import { ELEMENT_PREFIX, defineElement } from '../elements/element-registry';
import type { PublishedParts } from './published-parts';

type Load<T> = (injector: EnvironmentInjector) => Promise<T>;

/** The page has one of each. */
const service =
  <T>(load: () => Promise<ProviderToken<T>>): Load<T> =>
  async (injector) =>
    injector.get(await load());

const element =
  <T>(name: string, load: () => Promise<Type<unknown>>): Load<T> =>
  async (injector) => {
    defineElement(await load(), name, injector);
    return customElements.get(ELEMENT_PREFIX + name) as T;
  };

const PARTS: { readonly [Name in keyof PublishedParts]: Load<PublishedParts[Name]> } = {
  AddressService: service(async () => (await import('../../locations/address/address.service')).AddressService),
  GeoAddressService: service(
    async () => (await import('../../locations/address/geo-address.service')).GeoAddressService,
  ),
  GeolocationService: service(
    async () => (await import('../../locations/address/geolocation.service')).GeolocationService,
  ),
  MapPropertiesService: service(
    async () => (await import('../../locations/map/map-properties.service')).MapPropertiesService,
  ),
  StoreHours: async () => (await import('../../locations/hours/store-hours')).StoreHours,
  StoresListService: service(
    async () => (await import('../../locations/store-lists/stores-list.service')).StoresListService,
  ),
  TimeService: service(async () => (await import('../../locations/hours/time.service')).TimeService),

  CustomerController: service(async () => (await import('../../mobile/customer-controller')).CustomerController),
  CustomerLoginService: service(
    async () => (await import('../../account/customer-login/customer-login.service')).CustomerLoginService,
  ),
  CustomerWidgetService: service(
    async () => (await import('../../account/customer/customer-of-host')).CustomerWidgetService,
  ),
  GoogleOneTapAuthService: service(
    async () => (await import('../../account/social/google-one-tap-auth.service')).GoogleOneTapAuthService,
  ),
  LoginService: service(async () => (await import('../../account/customer-login/login.service')).LoginService),
  PaymentWidgetService: service(
    async () => (await import('../../frames/cart/payment-widget.service')).PaymentWidgetService,
  ),

  ModalService: service(async () => (await import('../../kit/dialogs/modal.service')).ModalService),
  PopupService: service(async () => (await import('../../kit/messages/popup.service')).PopupService),
  StorageService: service(async () => (await import('../../kit/storage/storage.service')).StorageService),

  MobileAppService: service(async () => (await import('../../mobile/shell/mobile-app.service')).MobileAppService),
  PushManagerService: service(
    async () => (await import('../../mobile/native/push-manager.service')).PushManagerService,
  ),
  PushService: service(async () => (await import('../../mobile/native/push.service')).PushService),
  SendPingService: service(async () => (await import('../../mobile/shell/send-ping.service')).SendPingService),
  ShareService: service(async () => (await import('../../mobile/native/share.service')).ShareService),

  SkippableScroller: async () => (await import('../../kit/lists/skippable-scroller')).SkippableScroller,
  filters: async () => {
    const { addressFormat, priceInt } = await import('../../checkout/order-form/order-texts');
    const { ratingText: productRating } = await import('../../product/card-parts/rating-text');
    const { additionalProperties, nameWithOption } = await import('../../product/options/product-texts');
    const { limitWithNumber } = await import('../../kit/utilities/limit-with-number');
    return { additionalProperties, addressFormat, limitWithNumber, nameWithOption, priceInt, productRating };
  },

  'categories-browser': element(
    'categories-browser',
    async () =>
      (await import('../../search/categories-browser/categories-browser.component')).CategoriesBrowserComponent,
  ),
  'merchant-card-cart': element(
    'merchant-card-cart',
    async () => (await import('../../locations/merchant-cards/merchant-card-cart.component')).MerchantCardCartComponent,
  ),
  'open-close-button': element(
    'open-close-button',
    async () => (await import('../../kit/display/open-close-button.component')).OpenCloseButtonComponent,
  ),
};

/** Gives what scripts ask for by name. */
export async function loadPart<Name extends keyof PublishedParts>(
  name: Name,
  injector: EnvironmentInjector,
): Promise<PublishedParts[Name]> {
  if (!Object.hasOwn(PARTS, name)) throw new Error(`There is nothing named ${name}`);
  return PARTS[name](injector);
}
