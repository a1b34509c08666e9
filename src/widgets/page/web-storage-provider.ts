/*
 * Gives callers a promise-based way to store, fetch and remove values in localStorage, directly or
 * by a remote function. Requests by name enter through dispatchAction, which picks store, fetch or
 * remove; these all end in handleCall. getInstance makes the shared provider and registers it
 * under Storage_dispatchAction, whereas a provider made with new is not registered.
 */
import { log, remoteFunctions } from '../../sdk';
import { isMainWindow } from '../../shared/page-elements';
import { constructorFunction } from '../base/constructor-function';

type StorageAction = 'store' | 'fetch' | 'remove';

interface StorageRequest {
  readonly action_name: string;
  readonly action_params?: { readonly key: string; readonly value?: unknown };
}

/** Keeps small values of all frames of the site in the storage of the merchant's page. */
export interface WebStorageProvider {
  /**
   * Only the first name in each list is used.
   */
  _types: Readonly<Record<StorageAction, readonly ('setItem' | 'getItem' | 'removeItem')[]>>;
  /**
   * An unknown action name gives undefined at once, not a promise.
   */
  dispatchAction(request: StorageRequest): Promise<unknown> | undefined;
  store(key: string, value: unknown): Promise<unknown>;
  fetch(key: string): Promise<unknown>;
  remove(key: string): Promise<unknown>;
  handleCall(type: StorageAction, key: string, value?: unknown): Promise<unknown>;
}

let instance: WebStorageProvider | undefined;

export const WebStorageProvider = Object.assign(
  constructorFunction<WebStorageProvider, []>(
    function () {
      this._types = { store: ['setItem'], fetch: ['getItem'], remove: ['removeItem'] };
    },
    {
      dispatchAction({ action_name, action_params: { key, value } = { key: '' } }) {
        if (action_name === 'store') return this.store(key, value);
        if (action_name === 'fetch') return this.fetch(key);
        return action_name === 'remove' ? this.remove(key) : undefined;
      },

      store(key, value) {
        return this.handleCall('store', key, value);
      },

      fetch(key) {
        return this.handleCall('fetch', key);
      },

      remove(key) {
        return this.handleCall('remove', key);
      },

      /** A storage that refuses is told to whoever asked. */
      async handleCall(type, key, value) {
        // The cast converts nothing: setItem itself turns the value into a string, so 5 comes back
        // as "5" and a plain object as "[object Object]". A missing key gives null. Since the
        // method is async, an exception here becomes a rejection and the log line is skipped.
        const result: unknown = window.localStorage[this._types[type][0]!](key, value as string);
        log(`StorageService called with: ${type}('${key}').`);
        return result;
      },
    },
  ),
  {
    // The instance is kept from the first call on, so the remote function is registered only once.
    getInstance(): WebStorageProvider {
      if (instance) return instance;
      const made = (instance = new WebStorageProvider());
      const serve = (request: StorageRequest) => made.dispatchAction(request);
      remoteFunctions().register('Storage_dispatchAction', serve, isMainWindow());
      return made;
    },
  },
);
