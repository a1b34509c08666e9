/*
 * Turns the pieces ordered of each option into invoice lines, with product and price looked up at
 * the trade store. invoiceFrom adds the subtotals of these lines to its total.
 */
import type { BilledLine, BilledProductOrder } from '../../src/core/rest/answers';
import { findLine, toCents } from '../carts/open-carts';
import { moneyRecord } from '../checkout/order-total';
import { tradeStore } from '../stores/stores';

/** The lines by which an invoice bills goods of an order, from the pieces of each option. */
export const linesOfOrder = (
  invoiceId: string,
  orderId: string,
  pieces: Readonly<Record<string, number>>,
): readonly BilledLine[] =>
  Object.entries(pieces).flatMap(([option_id, quantity]) => {
    const found = findLine({ product_id: '', option_id, quantity, product_modifiers: [] }, tradeStore.id);
    // An option that isn't found gives no line, and so adds nothing to the invoice's total either.
    if (!found) return [];
    const { product, option, price } = found;
    // The unit is the last of the option's units of measure, or its own stock unit if it lists
    // none. Tax is zero here as on the line itself.
    const single_product_order = {
      ...{ product, option, price, quantity, tax: 0, stock_unit: option.units_of_measure?.at(-1) ?? option.stock_unit },
      ordering_status_metadata: { confirmed_quantity: quantity },
      mpo: { id: orderId, state: 'open', type: 'purchase_order', pretty_type: 'Purchase order' },
    } as BilledProductOrder;
    return {
      unique_identifier: `${invoiceId}-${option_id}`,
      description: product.name,
      number_of_units: quantity,
      subtotal_amount: moneyRecord(toCents(price * quantity)),
      tax_amount: moneyRecord(0),
      referenced_item: { single_product_order },
      originating_invoice_reference: `lref_Invoice_${invoiceId}`,
    };
  });
