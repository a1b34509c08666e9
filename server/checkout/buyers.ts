import { sentCodes, type Account } from '../accounts/accounts';
import { buyerOf, ownerOf } from '../accounts/who';
import { storageOf } from '../products/stored-goods';
import type { ApiCall } from '../rest/api';
import { refuse, ResultCode } from '../rest/envelope';
import { recordOf, textOf } from '../rest/request-data';
import { totalOf } from './order-total';
import { businessBuying } from './purchase-orders';

/** Guests that opened a session, by token. The token is the key to their orders. */
export const guestKey = (token: string): string => `guest-token:${token}`;

/** The account that buys; none for a guest with a token. */
export const requireBuyer = (call: ApiCall): Account | undefined => {
  const account = buyerOf(call);
  const token = textOf(call.data['guest_customer_token']);
  if (!account && !sentCodes(call.session).has(guestKey(token))) {
    refuse('Please sign in, or tell us how to reach you.', ResultCode.authenticationError);
  }
  return account;
};

/** What the order of this call costs its buyer. */
export const totalFor = (call: ApiCall, account: Account | undefined) => {
  const customer = recordOf(call.data['customer']);
  const order = recordOf(call.data['order']);
  if (order['offer_type'] === 'purchase_order') businessBuying(account, customer, order);
  const savedId = textOf(customer['address_id']);
  const saved = account?.addresses.find((address) => address.id === savedId);
  return totalOf({
    order,
    address: saved ? { ...saved } : recordOf(customer['address']),
    creditAt: (storeId) => account?.storeCredits[storeId] ?? 0,
    storage: storageOf(call.session, ownerOf(call)),
  });
};
