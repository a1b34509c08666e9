import { installMessaging } from '../messaging';
import { publishRestClient } from '../rest-client/vorn-net';
import { installUtilities } from '../utilities/sdk-utilities';

installUtilities();
const remote = installMessaging();
const client = publishRestClient();

interface JsonCall {
  readonly method: string;
  readonly url: string;
  readonly data?: object;
  readonly bypass_key?: boolean;
}

remote.register('SDK_setAPIHost', () => undefined);
remote.register('SDK_doJSON', async ({ method, url, data, bypass_key }: JsonCall) =>
  client._doJSON(method, url, data, bypass_key),
);
remote.register('loadedOnMainWindow', () => undefined);
remote.register('initInner', (params: { api_key: string }) => client.init(params));

// Last, because the page calls as soon as it hears this.
void remote.call('innerIsReady');
