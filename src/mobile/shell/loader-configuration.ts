import type { AppRecord } from './app-record';
import { restClient } from './rest-client';

const sourceOf = (appId: string): string => `app://${appId}`;

/** Tells the elements, and the orders that they place, which app and store they are in. */
export function writeLoaderConfiguration({ packageName, bundleId, appId, storeId }: AppRecord): void {
  const client = restClient();
  client?.setClientOrigin(sourceOf(packageName));
  window.ostrelWidgetLoaderConfig = {
    currentMerchantId: storeId,
    apiKey: client?.getAPIKey(),
    apiHost: client?.getAPIHost(),
    currentSdkGUID: client?.getGUID(),
    clientOrigin: client?.getClientOrigin(),
    // Links name the store's pages, for which the app has screens; beside its own files there are none.
    storeOrigin: client?.getAPIHost(),
  };
  Object.assign((window.qzGlobalConfig ??= {}), { merchantId: storeId, appBundleId: bundleId, appId });
}
