/*
 * Sets up what the merchant's page does for its frames, in blocks that each register handlers or
 * forwarders for a group of call names. Flags on the shared namespace record which blocks are in
 * place, so installPageBlocks can run again without registering anything twice. Names with a
 * forwarder are passed on, while a few, such as SDK_getParams and SDK_performAjaxCall, are
 * answered by the page itself.
 */
import { plainData } from '../../shared/plain-data';
import { remoteFunctions } from '../messaging';
import { sdkNamespace } from '../namespace';
import { performForFrame, performWithPageLibrary } from './page-requests';
import { installPositionServices } from './position';

const SDK_FORWARDERS = [
  'SDK_setClientOrigin',
  'SDK_do',
  'SDK_doJSON',
  'SDK_getMerchant',
  'SDK_getSlimMerchant',
  'SDK_cookieCheck',
  'SDK_cookiesApproved',
  'SDK_getApiHost',
  'SDK_getMerchantPolicies',
  'SDK_preferredMerchants',
];

const CUSTOMER_FORWARDERS = [
  'Customer_dispatchAction',
  'Customer_getCustomer',
  'Customer_CustomerChanged',
  'Customer_CustomerAddressAdded',
  'Customer_CustomerAddressChanged',
  'Customer_CustomerBillingAddressAdded',
  'Customer_CustomerBillingAddressChanged',
  'Customer_CustomerCreditCardAdded',
];

const STATISTICS_FORWARDERS = ['sendPingStat', 'sendBuyStat', 'sendLocationStat', 'sendEvent'];

/** The page's own configuration goes along, because a frame has none. */
async function getParams(data: unknown): Promise<unknown> {
  const parameters = await remoteFunctions().call<object | undefined>('SDK_getParams', data);
  // An empty answer is turned into a rejection, since spreading undefined would give the frame an
  // object with nothing but the configuration.
  if (!parameters) throw { message: 'No parameters came' };
  return { ...parameters, qz_global_config: plainData(window.qzGlobalConfig) };
}

/**
 * Gives undefined, not an error, as long as no resource storage with a fetchAPI is present.
 */
function fetchApiResource({ url, data }: { url: string; data?: object }): unknown {
  return sdkNamespace().utils?.resource_storage?.fetchAPI?.(url, data);
}

const forward = (names: readonly string[]): void => names.forEach((name) => remoteFunctions().defineForwarder(name));

/** What the page does for its frames, by the flag under which the page remembers that it does. */
const BLOCKS = {
  __loadOuterLocationInitialized: installPositionServices,
  __loadOuterResourceStorageInitialized: () => {
    forward(['retrieveSourceContent', 'postAPIResource']);
    remoteFunctions().register('fetchAPIResource', fetchApiResource);
  },
  __loadOuterStorageInitialized: () => forward(['Storage_dispatchAction']),
  __loadOuterConfigInitialized: () => forward(['Config_dispatchAction']),
  __loadOuterSDKInitialized: () => {
    forward(SDK_FORWARDERS);
    // A function that the page has already put there stays in use; the library's way only fills
    // the gap.
    window.ostrelWidgetPerformAjaxCall ??= performWithPageLibrary;
    remoteFunctions().register('SDK_performAjaxCall', performForFrame);
    // Not among the forwarders, because the page adds to the answer: getParams calls the same name
    // in turn and extends what comes back.
    remoteFunctions().register('SDK_getParams', getParams);
    forward(['Cart_dispatchAction', 'Cart_cartContentChanged', 'Cart_otherWindow', ...STATISTICS_FORWARDERS]);
  },
  __loadOuterCartManagerInitialized: () => forward(['CartManager_dispatchAction']),
  __loadOuterCustomerInitialized: () => forward(CUSTOMER_FORWARDERS),
} satisfies Record<string, () => void>;

export type PageBlock = keyof typeof BLOCKS;

/**
 * Installs each block once, however many copies of the loader the page carries.
 *
 * @param served those whose calls the script answers itself: passed on, they would reach nobody
 */
export function installPageBlocks(served: readonly PageBlock[] = []): void {
  const namespace = sdkNamespace();
  // Marking a served block as installed is enough to make the loop below pass over it. With
  // '__loadOuterCartManagerInitialized' served, 'CartManager_dispatchAction' gets no forwarder
  // here.
  for (const flag of served) namespace[flag] = true;
  for (const [flag, install] of Object.entries(BLOCKS)) {
    if (namespace[flag]) continue;
    // Set before the block is installed, so a block that throws is not tried again by a later
    // call, and the blocks after it stay unmarked.
    namespace[flag] = true;
    install();
  }
}
