import { ownerOf, requireConsumer } from '../accounts/who';
import { keptCarts, type CartLine } from '../carts/cart-records';
import { findLine } from '../carts/open-carts';
import { nextNumber, perVisit } from '../per-visit';
import type { ApiCall } from '../rest/api';
import { refuse, ResultCode } from '../rest/envelope';
import { findStore } from '../stores/stores';
import { recipientFrom, type GiftRecipient } from './gift-recipients';

/** Stores of a chain sell one another's goods as gifts. */
export interface GiftLine extends CartLine {
  readonly merchant_id: string;
}

/** The same goods for many recipients, prepared by one buyer. */
export interface CorporateOrder {
  readonly id: string;
  readonly merchant_id: string;
  /** Placed orders are pending until the store approves them, and can't be changed afterwards. */
  readonly state: 'draft' | 'pending' | 'approved';
  readonly lines: readonly GiftLine[];
  readonly recipients: readonly GiftRecipient[];
}

const lines: readonly GiftLine[] = [
  { product_id: '6103', option_id: '610311', quantity: 2, product_modifiers: [], merchant_id: '4101' },
  { product_id: '6204', option_id: '620411', quantity: 1, product_modifiers: [], merchant_id: '4101' },
];

const recipients: readonly GiftRecipient[] = [
  recipientFrom('2901', { name: 'Ida Marsh', address: '3 Quay Row, Ellery Harbor, NY 10987', gift_note: 'Thank you!' }),
  recipientFrom('2902', { name: 'Jo Penn', address: '74 Sailmaker Court, Apt 4C, Ellery Harbor, NY 10987' }),
];

const placed = (id: string, state: CorporateOrder['state']): CorporateOrder[] => [
  { id, merchant_id: '4101', state, lines, recipients },
];

/** Nora begins one, the store looks at Priya's, and Sam's is on its way. The newest comes first. */
const keptCorporateOrders = perVisit(
  () =>
    new Map<string, readonly CorporateOrder[]>([
      ['consumer:9103', placed('2801', 'pending')],
      ['consumer:9102', placed('2802', 'approved')],
    ]),
);

const storeIdOf = (call: ApiCall): string => {
  const id = call.params['merchantId'] ?? '';
  return findStore(id) ? id : refuse('We don’t know this store.', ResultCode.notFound);
};

const ordersOf = (call: ApiCall): readonly CorporateOrder[] => {
  requireConsumer(call);
  const storeId = storeIdOf(call);
  const orders = keptCorporateOrders(call.session).get(ownerOf(call)) ?? [];
  return orders.filter((order) => order.merchant_id === storeId);
};

export const saveOrder = (call: ApiCall, order: CorporateOrder): CorporateOrder => {
  const all = keptCorporateOrders(call.session);
  const others = (all.get(ownerOf(call)) ?? []).filter(({ id }) => id !== order.id);
  all.set(ownerOf(call), [order, ...others]);
  return order;
};

/** A placed order stays the current one as long as the gifts have not been delivered. */
export const currentOrder = (call: ApiCall): CorporateOrder =>
  ordersOf(call)[0] ??
  saveOrder(call, {
    id: nextNumber(call.session),
    merchant_id: storeIdOf(call),
    state: 'draft',
    lines: [],
    recipients: [],
  });

export const orderOf = (call: ApiCall): CorporateOrder =>
  ordersOf(call).find((order) => order.id === call.params['orderId']) ??
  refuse('We can’t find this order.', ResultCode.notFound);

/** The order, for a call that changes it. */
export const openOrderOf = (call: ApiCall): CorporateOrder => {
  const order = orderOf(call);
  if (order.state === 'approved') refuse('The store is already preparing this order.', ResultCode.invalidTransition);
  return order;
};

export const orderRecord = ({ lines, ...order }: CorporateOrder) => ({
  ...order,
  single_product_orders: lines.flatMap((line) => {
    const found = findLine(line, line.merchant_id, lines);
    return found
      ? [{ product: found.product, option: found.option, price: found.unitPrice, quantity: line.quantity }]
      : [];
  }),
});

/** Takes what was bought out of the buyer's carts. What he has added since stays. */
export const emptyCarts = (call: ApiCall, { lines }: CorporateOrder): void => {
  const carts = keptCarts(call.session);
  const bought = lines.map((line) => ({ ...line }));
  const left = (carts.get(ownerOf(call)) ?? []).map((cart) => ({
    ...cart,
    lines: cart.lines.flatMap((line) => {
      const gift = bought.find((own) => own.merchant_id === cart.merchant_id && own.option_id === line.option_id);
      const taken = Math.min(gift?.quantity ?? 0, line.quantity);
      if (gift) gift.quantity -= taken;
      return taken === line.quantity ? [] : [{ ...line, quantity: line.quantity - taken }];
    }),
  }));
  carts.set(
    ownerOf(call),
    left.filter((cart) => cart.lines.length > 0),
  );
};
