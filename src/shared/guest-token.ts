import { PageAddress } from './page-address';
import { sessionStore } from './storage';

const NAME = 'guest-customer-token';
const KEY = 'qz_guestOrder_';

/**
 * Takes the token by which a guest sees his order out of the page's address, where links, screenshots and statistics
 * would carry it on. This tab keeps it, so that the page can be loaded again.
 */
export function takeGuestToken(): void {
  const address = new PageAddress();
  const token = address.get(NAME);
  if (token === undefined) return;
  if (token) keepGuestToken(address.get('order-id'), token);
  address.remove(NAME).replaceState();
}

/** A guest may see his order in this tab from now on. */
export const keepGuestToken = (orderId: unknown, token: string): boolean =>
  sessionStore.set(KEY + String(orderId), token);

/** The token for this order, in the tab in which it was placed. */
export const guestTokenFor = (orderId: string): string => sessionStore.get(KEY + orderId) ?? '';
