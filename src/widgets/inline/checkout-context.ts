import { getQueryStringParam } from '../../shared/location-parameters';
import { type AskedPurchase, askedPurchase } from '../../shared/purchase-kinds';

/**
 * What the page's address asks a checkout for. Bills are also told by a folder; such a word in a campaign's name means
 * nothing.
 */
export const checkoutContext = (address: string): AskedPurchase =>
  askedPurchase((key) => getQueryStringParam(key, address), new URL(address).pathname.split('/'));
