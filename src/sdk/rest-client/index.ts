// Brings the window's shared members along, for programs that take only these types.
import type {} from '../../shared/window';
import type { VornNetClient as Client } from './vorn-net';
import type { ObjectLayer as Objects } from './objects/object-layer';

export * from './records';
export type { RestCore } from './core';
export type { VornNetClient } from './vorn-net';
export type { Customer } from './objects/customer';
export type { ObjectLayer } from './objects/object-layer';

declare global {
  /**
   * The names under which the older screens reach the client and its objects. Their pages load the header script first,
   * so both are there; other pages ask `window.VornNet`, which may be missing.
   */
  const VornNet: Client;
  const VornNetObjects: Objects;
}
