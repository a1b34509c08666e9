/*
 * Gathers the widget constructors and writes them as properties onto the object that
 * sdkNamespace() returns, where scripts on the page reach them by name. This happens in two
 * passes: first the fixed table together with one ready instance of the web storage provider, then
 * the panel widgets, whose public names are derived from the names of their panels. Where a name
 * occurs twice, the value written last stays.
 */
import { sdkNamespace } from '../sdk';
import { capitalized } from '../shared/camel-case';
import { BaseWidget } from './base/base-widget';
import { BuyButton } from './buttons/buy-button';
import { CartButton } from './buttons/cart-button';
import { MenuButton } from './buttons/menu-button';
import { CartPage } from './deployers/cart-page';
import { Checkout } from './deployers/checkout';
import { Containers } from './deployers/containers';
import { CorporateOrders } from './deployers/corporate-orders';
import { CustomerProfileIcon } from './deployers/profile-icon';
import { ServerlessContainers } from './deployers/serverless-containers';
import { CartDropdownWidget, CartPageInlineWidget, CheckoutInlineWidget } from './inline/cart-widgets';
import { ContainersInlineWidget, ContainersWidget, CorporateOrdersInlineWidget } from './inline/containers-widgets';
import { WebStorageProvider } from './page/web-storage-provider';
import { Container } from './panel/container';
import { Cube } from './panel/cube';
import { pageProviders } from './providers/page-providers';
import { WebProvider } from './providers/web-provider';
import { PANEL_WIDGETS } from './side/panel-widgets';
import { MultiStorePickerCurrentStoreWidget } from './stores/current-store-widget';
import { StoreLocatorWidget } from './stores/store-locator-widget';

/** Under these names merchants' scripts know them. */
const WIDGETS = {
  BaseWidget,
  BuyButton,
  MenuButton,
  CartDropdownWidget,
  CartPageInlineWidget,
  CheckoutInlineWidget,
  ContainersInlineWidget,
  ContainersWidget,
  CorporateOrdersInlineWidget,
  MultiStorePickerCurrentStoreWidget,
  StoreLocatorWidget,
  CartButton,
  Container,
  Cube,
  CartPage,
  Checkout,
  CustomerProfileIcon,
  Containers,
  CorporateOrders,
  ServerlessContainers,
  ...pageProviders,
  WebProvider,
  WebStorageProvider,
};

/** Puts the widgets on the page. */
export function publishWidgets(): void {
  // Object.assign changes the namespace object itself and returns it, so properties under other
  // names stay as they were. The instance is fetched when this function runs, not when the module
  // loads.
  const namespace = Object.assign(sdkNamespace(), WIDGETS, { webStorageProvider: WebStorageProvider.getInstance() });
  // The key makes the public name: `giftCards` is published as `GiftCardsWidget`. Renaming a key
  // of PANEL_WIDGETS therefore also renames what scripts on the page use.
  for (const [name, Widget] of Object.entries(PANEL_WIDGETS)) namespace[`${capitalized(name)}Widget`] = Widget;
}
