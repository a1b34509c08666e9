import { nativeBridge } from '../../../shared/native-bridge';
import { isMainWindow } from '../../../shared/page-elements';
import { remoteFunctions } from '../../messaging';
import { sdkNamespace } from '../../namespace';

/**
 * Small values that all frames of a site share: they lie in the storage of the merchant's page. A frame's own storage
 * would be another one for each site, or none at all.
 */
export interface StorageProvider {
  /** Gives nothing in the phone app, whose shell keeps such values itself. */
  makeCall(action_name: string, params?: object): Promise<unknown> | undefined;
  store(key: string, value: unknown): Promise<unknown> | undefined;
  fetch(key: string): Promise<unknown> | undefined;
  remove(key: string): Promise<unknown> | undefined;
}

const isPhoneApp = (): boolean => document.getElementById('mobile_client') !== null && nativeBridge() !== undefined;

/** The published one: a page may have replaced its `makeCall`. */
const makeCall: StorageProvider['makeCall'] = (name, params) =>
  sdkNamespace().utils!.storageProvider!.makeCall(name, params);

const storageProvider: StorageProvider = {
  makeCall(action_name, action_params = {}) {
    if (isPhoneApp()) return undefined;
    return remoteFunctions().call('Storage_dispatchAction', { action_name, action_params }, isMainWindow());
  },
  store: (key, value) => makeCall('store', { key, value }),
  fetch: (key) => makeCall('fetch', { key }),
  remove: (key) => makeCall('remove', { key }),
};

/** A page that has one of its own keeps it. */
export function installStorageProvider(): void {
  (sdkNamespace().utils ??= {}).storageProvider ??= storageProvider;
}
