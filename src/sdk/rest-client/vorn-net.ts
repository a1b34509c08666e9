import { addressCalls, currentUserCalls, customerCalls, paymentMethodCalls, sessionCalls } from './api/account-calls';
import { favoriteCalls, inspirationCalls, merchantCatalogueCalls, productCalls } from './api/catalogue-calls';
import {
  cartCalls,
  checkoutCalls,
  corporateOrderCalls,
  paymentCalls,
  transactionCalls,
  wineClubCalls,
} from './api/order-calls';
import {
  appConfigCalls,
  eventCalls,
  merchantCalls,
  platformCalls,
  settingsCalls,
  storeFrontConfigCalls,
  urlDataCalls,
  type ContainerClient,
} from './api/store-calls';
import { initializeWithDefaultKey, restCore } from './core';
import type { CartManagerDispatcher } from './objects/cart-manager-dispatcher';
import { widgetStatistics } from './widget-statistics';

/** Every call of the platform's server that the older screens make, by area. */
const apiTable = (client: ContainerClient) => ({
  ...platformCalls(client),
  ...sessionCalls(client),
  ...customerCalls(client),
  ...addressCalls(client),
  ...transactionCalls(client),
  ...inspirationCalls(client),
  products: productCalls(client),
  merchants: { ...merchantCatalogueCalls(client), ...merchantCalls(client) },
  favorites: favoriteCalls(client),
  appConfig: appConfigCalls(client),
  storeFrontConfig: storeFrontConfigCalls(client),
  urlData: urlDataCalls(client),
  events: eventCalls(client),
  settings: settingsCalls(client),
  Customer: currentUserCalls(client),
  paymentMethods: paymentMethodCalls(client),
  cartSync: cartCalls(client),
  checkout: checkoutCalls(client),
  payments: paymentCalls(client),
  wineClubs: wineClubCalls(client),
  corporateOrders: corporateOrderCalls(client),
  widgetStat: widgetStatistics(client),
});

/** The older REST client, as pages find it under the name `VornNet`. */
export type VornNetClient = ReturnType<typeof restCore> &
  ReturnType<typeof apiTable> & { CartManagerDispatcher?: () => CartManagerDispatcher };

/** Makes a client of the given object, which keeps the members that others gave it before. */
export function createRestClient(published: object = {}): VornNetClient {
  const client = published as VornNetClient;
  Object.assign(client, restCore(client), apiTable(client));
  initializeWithDefaultKey(client);
  return client;
}

/**
 * Puts the client on the page. One that is already complete stays, with its host, its key and whatever the page's other
 * scripts have replaced in it: the script may be loaded twice.
 */
export function publishRestClient(): VornNetClient {
  const present = window.VornNet as VornNetClient | undefined;
  if (present?.__doJSON) return present;
  // An element with that id may stand there. A copy leaves it out, and keeps what scripts have set.
  const client = createRestClient({ ...present });
  window.VornNet = client as unknown as NonNullable<Window['VornNet']>;
  return client;
}
