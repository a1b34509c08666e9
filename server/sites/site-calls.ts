import { refuse, ResultCode } from '../rest/envelope';
import { appConfiguration, findSite, webConfiguration, type Site } from './configuration';
import { findStore } from '../stores/stores';
import { textsOf } from '../rest/request-data';
import type { ApiRoutes } from '../rest/api';

const siteNamed = (name = ''): Site => findSite(name) ?? refuse('No such site.', ResultCode.notFound);

/** Configurations and stores. */
export const siteCalls = (api: ApiRoutes): void => {
  api.get('web_data/:webId', (call) => webConfiguration(siteNamed(call.params['webId'])));
  api.get('app_data/:bundleId', (call) => appConfiguration(siteNamed(call.params['bundleId'])));

  api.get('merchants/:merchantId', (call) => {
    const store = findStore(call.params['merchantId'] ?? '') ?? refuse('No such store.', ResultCode.notFound);
    const fields = new Set(textsOf(call.data['only_fields']));
    if (fields.size === 0) return { merchant: store };
    return { merchant: Object.fromEntries(Object.entries(store).filter(([name]) => fields.has(name))) };
  });
};
