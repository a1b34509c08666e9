import { Logger } from '../../shared/logger';

/** What scripts and frames call by name. */
export type Served = Readonly<Record<string, (data: never) => unknown>>;

interface CartAction {
  readonly action_name: string;
  readonly action_params?: never;
}

/** The cart's operations under the names by which scripts dispatch them. */
const OPERATIONS: ReadonlyMap<string, string> = new Map([
  ['goToCheckout', 'goToCheckout'],
  ['USE_COUPON', 'useCoupon'],
  ['GET_CART_CONTENT', 'getCartContent'],
  ['SET_MERCHANT', 'setMerchant'],
]);

/** Answers a dispatched action with the served operation that it means. */
export function answerCartAction(served: Served, { action_name, action_params }: CartAction): unknown {
  const name = OPERATIONS.get(action_name);
  if (name) return served[name]!(action_params!);
  return Logger.log('Received an unknown cart action: ', { action_name, action_params });
}
