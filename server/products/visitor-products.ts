import type { ListReader } from '../search/product-search';
import type { ProductRecord } from './shelf';
import { storageOf, withStored } from './stored-goods';
import { ownerOf, type Visitor } from '../accounts/who';
import { keptOrders } from '../orders/order-records';
import { perVisit } from '../per-visit';
import { listOf, recordOf, textOf } from '../rest/request-data';

/** Product lists by their owner, then by name. */
export const keptLists = perVisit(
  () =>
    new Map([
      [
        'consumer:9101',
        new Map([
          ['favorites', new Set(['6121', '6211'])],
          ['saved_for_later', new Set(['6103'])],
          ['Sunday lunch', new Set(['6101', '6111'])],
        ]),
      ],
    ]),
);

/** What sample shoppers bought before they came here. */
const EARLIER_PURCHASES: Readonly<Record<string, readonly string[]>> = {
  'consumer:9101': ['6121', '6412'],
  'consumer:9102': ['6121'],
};

const purchasesOf = (call: Visitor): ReadonlySet<string> => {
  const owner = ownerOf(call);
  const ordered = (keptOrders(call.session).get(owner) ?? []).flatMap((order) =>
    listOf(order['single_product_orders']).map((line) => textOf(recordOf(recordOf(line)['product'])['id'])),
  );
  return new Set([...(EARLIER_PURCHASES[owner] ?? []), ...ordered]);
};

const NO_PRODUCTS: ReadonlySet<string> = new Set();

/** What a bar ordered of a product before, and how far those orders are. */
const TRADE_HISTORY: Readonly<Record<string, Readonly<Record<string, object>>>> = {
  'business:5201': {
    '6601': {
      history_count: 7,
      quantity: 48,
      ordering_status_metadata: {
        confirmed_quantity: 24,
        backorder_quantity: 12,
        rejected_quantity: 1,
        added_quantity: 6,
        modified_quantity: 5,
      },
    },
    '6602': { history_count: 12, quantity: 24, ordering_status_metadata: { confirmed_quantity: 24 } },
  },
  'business:5202': {
    '6603': { history_count: 3, quantity: 12, ordering_status_metadata: { backorder_quantity: 12 } },
  },
};

/** Products of the asking person's lists. A visitor who has not signed in has none. */
export const listReader = (call: Visitor): ListReader => {
  const owner = ownerOf(call);
  const lists = keptLists(call.session).get(owner);
  return (name) => {
    if (name === 'purchased' && owner.startsWith('consumer:')) return purchasesOf(call);
    if (name === 'stored_items') {
      return new Set([...storageOf(call.session, owner).values()].map(({ product_id }) => product_id));
    }
    return lists?.get(name) ?? NO_PRODUCTS;
  };
};

const boughtBefore = (product: ProductRecord): Pick<ProductRecord, 'merchants'> => ({
  merchants: product.merchants.map((entry) => ({
    ...entry,
    product_options: entry.product_options.map((option) => ({ ...option, past_purchase: true })),
  })),
});

/** The product as this person sees it: with their heart on it, and with what they bought of it. */
export const forVisitor = (call: Visitor, product: ProductRecord): ProductRecord => {
  const read = listReader(call);
  const owner = ownerOf(call);
  return {
    ...withStored(storageOf(call.session, owner), product),
    ...(read('purchased').has(product.id) ? boughtBefore(product) : {}),
    ...TRADE_HISTORY[owner]?.[product.id],
    customer_favorite: read('favorites').has(product.id),
  };
};
