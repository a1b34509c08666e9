/*
 * Reshapes an order and its customer into one plain object of three parts: the products, the
 * customer and the transaction. The amounts are copied from the order under new names and are not
 * computed here.
 */
import type { CustomerModel } from '../../core/models/customer';
import { Product } from '../../core/models/product';
import type { OrderRecord } from '../../core/rest/answers';
import { wholeAddress } from '../../locations';

/** What a merchant's page learns of an order, for its own statistics and thanks. */
export function orderSummary(order: OrderRecord, { id, email, name, phone_number }: CustomerModel, promoCode?: string) {
  // An order without single_product_orders gives an empty cartContent, and a missing phone number
  // becomes ''. The fields of transactionData get no such default, so promoCode stays undefined
  // when the caller passes none.
  return {
    cartContent: (order.single_product_orders ?? []).map((row) => Product.prepareDataFromSpo(row)),
    customer: {
      name,
      address: wholeAddress(order.delivery_address),
      deliveryNote: order.order_note,
      phone: phone_number ?? '',
      email,
      id,
    },
    transactionData: {
      transactionId: order.transaction_id,
      promoCode,
      discountAmount: order.discount_amount,
      subtotalAmount: order.subtotal_amount,
      originalSubtotalAmount: order.original_subtotal_amount,
      storeCreditEarned: order.store_credit_earned,
      storeCreditUsed: order.store_credit_used,
      taxAmount: order.tax_amount,
      tipAmount: order.tip_amount,
      totalAmount: order.total_amount,
      orderId: order.id,
      type: order.type,
    },
  };
}
