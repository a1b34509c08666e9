import type { Account } from '../accounts/accounts';
import { tradeCustomer } from '../accounts/user-records';
import { refuse, ResultCode } from '../rest/envelope';
import { recordOf, textOf, type RequestData } from '../rest/request-data';
import { DISTRIBUTOR } from '../stores/stores';

/** The bar that a business's order is for. Only its own people may order for it, and only from the distributor. */
export const businessBuying = (account: Account | undefined, customer: RequestData, order: RequestData) => {
  const id = textOf(customer['id']);
  if (!account?.merchantIds.includes(id)) {
    return refuse('You may not buy for this business.', ResultCode.authorizationError);
  }
  if (textOf(order['payment_receiver']) !== `${DISTRIBUTOR.id}_${DISTRIBUTOR.type}`) {
    refuse('The order names no supplier.', ResultCode.missingParameter);
  }
  return tradeCustomer(account, id)!;
};

/** Without a means of payment the business gets a bill, in its own name. */
export const isBilled = (customer: RequestData): boolean => {
  const method = recordOf(customer['payment_method']);
  const isBill = method['payment_gateway'] === 'out_of_band';
  return isBill && method['payment_method_token'] === `out_of_band_${textOf(customer['id'])}`;
};
