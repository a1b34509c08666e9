import type { InitParameters } from '../loader/start';
import { remoteFunctions } from '../messaging';
import { sdkNamespace } from '../namespace';
import type { VornNetClient } from '../rest-client';
import { log } from '../utilities/values';
import { installStorageProvider } from './access/storage-provider';
import { installPositionStubs } from './position-stubs';
import { preloadWidgetAssetsIfNeeded } from './preload';
import { registerSdkFunctions } from './sdk-functions';
import { sourceCache } from './source-cache';
import { registerStatistics } from './statistics';
import { registerWidgetInput } from './widget-input';

/**
 * Makes this window the hidden frame that talks to the server for a merchant's page and all frames on it. The
 * utilities, the messages and the client must be there.
 */
export function startInnerFrame(client: VornNetClient): void {
  const namespace = sdkNamespace();
  const remote = remoteFunctions();
  const utilities = namespace.utils!;
  const { fetchResource, retrieveSourceContent, postAPIResource } = sourceCache(client);

  installPositionStubs();
  registerWidgetInput(client);
  registerSdkFunctions(client, () => preloadWidgetAssetsIfNeeded(fetchResource));
  installStorageProvider();
  remote.register('retrieveSourceContent', retrieveSourceContent);
  remote.register('postAPIResource', postAPIResource);
  Object.assign((utilities.resource_storage ??= {}), { fetchResourceInner: fetchResource });
  registerStatistics(client);

  namespace['parent'] = { addScript: (src: string) => utilities.messages!.post('addScript', { src }) };
  remote.register('loadedOnMainWindow', (flag: boolean) => void (namespace.loadedOnMainWindow = flag));
  remote.register('initInner', (params: InitParameters) => {
    log('initInner was called with:', params);
    namespace.initParams = params;
    client.init(params);
  });
  // Last, because the page calls as soon as it hears this.
  void remote.call('innerIsReady');
}
