import type { LastOrder } from '../../src/core/rest/answers';
import { businessUserOf, consumerOf, ownerOf } from '../accounts/who';
import { keptOrders } from '../orders/order-records';
import type { ApiCall } from '../rest/api';
import { refuse, ResultCode } from '../rest/envelope';
import { listOf, numberOf, recordOf, textOf } from '../rest/request-data';

type Order = NonNullable<LastOrder['single_product_order']>;

/** What sample customers ordered before they came here, by the product's id. */
const EARLIER_ORDERS: Readonly<Record<string, Readonly<Record<string, Order>>>> = {
  'consumer:9101': {
    '6121': { created_at: '2026-11-21T17:20:00Z', quantity: 2, price: 15, stock_unit: null },
    '6412': { created_at: '2026-10-04T11:05:00Z', quantity: 1, price: 17, stock_unit: null },
  },
};

/** When the asking customer ordered an option last, and how much of it. */
export const lastOrder = (call: ApiCall): LastOrder => {
  if (!consumerOf(call.session) && !businessUserOf(call))
    refuse('Please sign in first.', ResultCode.authenticationError);
  const optionId = call.params['optionId'] ?? '';
  const owner = ownerOf(call);
  for (const order of keptOrders(call.session).get(owner) ?? []) {
    const lines = listOf(order['single_product_orders']).map(recordOf);
    const line = lines.find(({ option }) => textOf(recordOf(option)['option_id']) === optionId);
    if (!line) continue;
    const { quantity, price, stock_unit } = line;
    const pieces = numberOf(recordOf(stock_unit)['num_of_base_units'], 1);
    return {
      single_product_order: {
        created_at: textOf(order['created_at']),
        quantity: numberOf(quantity),
        // Orders have the price of a bottle, this line that of what was ordered.
        price: Math.round(numberOf(price) * pieces * 100) / 100,
        stock_unit: stock_unit as Order['stock_unit'],
      },
    };
  }
  return { single_product_order: EARLIER_ORDERS[owner]?.[optionId.slice(0, 4)] ?? null };
};
