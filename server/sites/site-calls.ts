/*
 * Answers with the configuration of a site, for web or app, and with a single store. The first two
 * take the site from the path, while a store is dressed in the site of the session, so one store
 * can look different from site to site.
 */
import type * as Answers from '../../src/core/rest/answers';
import { refuse, ResultCode } from '../rest/envelope';
import { colorsOf, findSite, webConfiguration, storeOn, type Site } from './configuration';
import { findStore, withFields } from '../stores/stores';
import { appData, messageOf } from '../phone/sample-apps';
import { textsOf } from '../rest/request-data';
import type { ApiRoutes } from '../rest/api';

const siteNamed = (name = ''): Site => findSite(name) ?? refuse('No such site.', ResultCode.notFound);

/** Configurations and stores. */
export const siteCalls = (api: ApiRoutes): void => {
  api.get<unknown>('web_data/:webId', (call) => webConfiguration(siteNamed(call.params['webId'])));
  api.get<Answers.RawGlobalConfig>('app_data/:bundleId', (call) =>
    appData(call.session, siteNamed(call.params['bundleId'])),
  );

  api.get<Answers.StoreAnswer>('merchants/:merchantId', (call) => {
    const store = findStore(call.params['merchantId'] ?? '') ?? refuse('No such store.', ResultCode.notFound);
    // Order matters: app_info replaces the one from storeOn, keeping the store's own entries but
    // with the site's colors.
    const merchant = {
      ...storeOn(call.session.site, store),
      app_info: { ...store.app_info, colors: colorsOf(call.session.site) },
      storefront_info: { colors: colorsOf(call.session.site) },
      ...messageOf(call.session),
    };
    return { merchant: withFields(merchant, textsOf(call.data['only_fields'])) };
  });
};
