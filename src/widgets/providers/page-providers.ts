import { constructorFunction } from '../base/constructor-function';
import { type PageConfig, WebProvider } from './web-provider';

/** Pages about one thing have no side menu beside these. */
const CART_AND_PROFILE = ['cart', 'customerProfile'];

const pageProvider = (widgetName: string, buttons: readonly string[] = []) =>
  constructorFunction<WebProvider, [config: PageConfig]>(
    function (config) {
      WebProvider.call(this, { config, widgetName });
      this.LIMIT_SIDE_BUTTONS = buttons;
    },
    {},
    WebProvider,
  );

/** One for each kind of page, under the name by which merchants' pages know it. */
export const pageProviders = {
  CartPageProvider: pageProvider('CartPage', CART_AND_PROFILE),
  ProfilePageProvider: pageProvider('ProfilePage', CART_AND_PROFILE),
  CheckoutProvider: pageProvider('checkout', CART_AND_PROFILE),
  ContainersProvider: pageProvider('Containers'),
  CorporateOrdersProvider: pageProvider('CorporateOrders', CART_AND_PROFILE),
  CustomerProfileIconProvider: pageProvider('CustomerProfileIcon'),
  StoreLocatorProvider: pageProvider('StoreLocator'),
};
