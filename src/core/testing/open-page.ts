import '../configuration/global-config';
import type { GlobalConfig } from '../configuration/global-config';

/** The store whose pages tests open, as addresses and records name it. */
export const STORE = 412;

/**
 * Opens a page of the sample store: from now on this is the address, and the configuration that the server has sent.
 * What comes back is the live record; whatever shows the configuration follows when a test changes it.
 */
export function openPage(config: GlobalConfig = {}, address = window.location.href): GlobalConfig {
  window.history.replaceState(null, '', address);
  window.qzGlobalConfig = {
    merchantId: STORE,
    actualEntity: { id: STORE, type: 'merchant' },
    currentMerchant: { id: STORE, name: `Store ${STORE}` },
    ...config,
  };
  return window.qzGlobalConfig;
}
