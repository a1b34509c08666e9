// Brings the window's shared members along, for programs that take only these types.
import type {} from '../../shared/window';
import type { VornNetClient as Client } from './vorn-net';
import type { ObjectLayer as Objects } from './objects/object-layer';

export * from './records';
export type { InitParams, RestCore } from './core';
export type { PagedRequest } from './paged-request';
export type { VornNetClient } from './vorn-net';
export type { CardChoice, CustomerRecord, EntityType } from './objects/customer-record';
export type { Credentials, Customer, NewPasswordUser, NewPhoneUser, SignInRoute } from './objects/customer';
export type { FinalCustomer } from './objects/order-customer';
export type { ObjectLayer } from './objects/object-layer';
export type { Search, SearchTarget } from './objects/search';
export type { CartManagerDispatcher } from './objects/cart-manager-dispatcher';

declare global {
  /**
   * The names under which the older screens reach the client and its objects. Their pages load the header script first,
   * so both are there; other pages ask `window.VornNet`, which may be missing.
   */
  const VornNet: Client;
  const VornNetObjects: Objects;
}
