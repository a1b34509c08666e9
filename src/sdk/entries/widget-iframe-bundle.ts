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

interface Ping {
  readonly user_agent: string;
  readonly url_origin: string;
  readonly metadata?: object;
}

remote.register('SDK_setAPIHost', () => undefined);
remote.register('SDK_doJSON', async ({ method, url, data, bypass_key }: JsonCall) =>
  client._doJSON(method, url, data, bypass_key),
);
remote.register('SDK_getApiHost', () => client.getAPIHost());
remote.register('SDK_getParams', () => ({ api_key: client.getAPIKey(), api_host: client.getAPIHost() }));
remote.register('sendPingStat', async (ping: Ping) =>
  client.widgetStat.ping(ping.user_agent, ping.url_origin, ping.metadata),
);
remote.register('loadedOnMainWindow', () => undefined);
remote.register('initInner', (params: { api_key: string }) => client.init(params));

// Last, because the page calls as soon as it hears this.
void remote.call('innerIsReady');
