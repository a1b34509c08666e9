import type { BilledProductOrder, Identifier } from '../../core/rest/answers';
import { wholeCents } from '../../kit/utilities/money-util';

type Orders = readonly BilledProductOrder[];

const inDollars = (orders: Orders, amountOf: (order: BilledProductOrder) => number): number =>
  wholeCents(orders.reduce((sum, order) => sum + amountOf(order), 0));

/** What products of orders come to together. */
export const LineItemTotals = {
  subtotalAmount: (orders: Orders): number =>
    inDollars(orders, ({ quantity, price }) => (quantity ?? 0) * (price ?? 0)),
  taxAmount: (orders: Orders): number => inDollars(orders, ({ tax }) => tax ?? 0),
  totalAmount: (orders: Orders): number =>
    inDollars(orders, ({ quantity, price, tax }) => (quantity ?? 0) * (price ?? 0) + (tax ?? 0)),
};

type BilledOrder = NonNullable<BilledProductOrder['mpo']> & { readonly single_product_orders: Orders };

/** An order, with those of its products that are billed. */
export interface BilledOrderSummary extends BilledOrder {
  /** Nothing for products that belong to no order. */
  readonly short_id?: string;
  readonly subtotal_amount: number;
  readonly tax_amount: number;
  readonly total_amount: number;
}

/** The orders in which products were bought, in the order of their first lines. */
export function groupByOrder(products: Orders): readonly BilledOrder[] {
  const groups = new Map<Identifier | undefined, BilledProductOrder[]>();
  for (const product of products) {
    const id = product.mpo?.id;
    groups.set(id, [...(groups.get(id) ?? []), product]);
  }
  return [...groups.values()].map((group) => ({ ...group[0]!.mpo, single_product_orders: group }));
}

export const summaryOf = ({
  id,
  state,
  type,
  pretty_type,
  single_product_orders,
}: BilledOrder): BilledOrderSummary => ({
  ...{ id, state, type, pretty_type, single_product_orders },
  short_id: id == null ? undefined : String(id).slice(0, 8),
  subtotal_amount: LineItemTotals.subtotalAmount(single_product_orders),
  tax_amount: LineItemTotals.taxAmount(single_product_orders),
  total_amount: LineItemTotals.totalAmount(single_product_orders),
});
