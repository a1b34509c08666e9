import type { AppRecord } from './app-record';

/** The page's REST client, as far as the app asks it who it is. */
interface RestClient {
  getAPIKey(): string;
  getAPIHost(): string;
  getGUID(): string;
  getClientOrigin(): string | undefined;
  setClientOrigin(origin: string): void;
}

export const sourceOf = (appId: string): string => `app://${appId}`;

/** Tells the elements, and the orders that they place, which app and store they are in. */
export function writeLoaderConfiguration({ packageName, bundleId, appId, storeId }: AppRecord): void {
  const client = window.VornNet as unknown as RestClient | undefined;
  client?.setClientOrigin(sourceOf(packageName));
  window.ostrelWidgetLoaderConfig = {
    currentMerchantId: storeId,
    apiKey: client?.getAPIKey(),
    apiHost: client?.getAPIHost(),
    currentSdkGUID: client?.getGUID(),
    clientOrigin: client?.getClientOrigin(),
  };
  Object.assign((window.qzGlobalConfig ??= {}), { merchantId: storeId, appBundleId: bundleId, appId });
}
