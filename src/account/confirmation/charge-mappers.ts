/*
 * Turns the record of a payment into the details of a confirmation. The kind of payment decides
 * how the lines are made, and the rest is copied or wrapped from the record.
 */
import type { ChargeRecord } from '../../core/rest/answers';
import { PaymentMethod } from '../../shared/payment-method';
import type { BillKind } from '../../shared/purchase-kinds';
import { Charge, chargeItemsTotal } from '../charges/charge';
import { ConfirmationDetails, type ConfirmationLineItem } from './confirmation-details';
import { receiverFields } from './purchase-mappers';

type PaymentKind = Exclude<BillKind, 'invoice'> | 'charge';

/** A payment onto the account has lines of its own; one of invoices has a line for each of them. */
export function chargeConfirmationLineItems(record: ChargeRecord, context: PaymentKind): ConfirmationLineItem[] {
  if (context === 'on-account-payment') {
    return (record.charge_items ?? []).map((item) => ({
      description: item.description,
      price: chargeItemsTotal([item]),
      quantity: item.number_of_units,
    }));
  }
  // Items are gathered by invoice: two for one invoice, of 10 plus 1 tax and 20 plus 2 tax, become
  // a single line of 33. The key stands in where no invoice has that id or its external id is
  // empty.
  const { invoices = [], groupedChargeItemsByInvoice } = Charge.fromAPI(record);
  return Object.entries(groupedChargeItemsByInvoice).map(([key, items]) => ({
    description: `Invoice #${invoices.find(({ id }) => id === key)?.external_invoice_id || key}`,
    price: chargeItemsTotal(items),
    quantity: 1,
  }));
}

/**
 * The record must carry payment details, receiver and sender, as the assertions below take them
 * for granted.
 */
export function confirmationFromCharge(contextType: PaymentKind, charge: ChargeRecord): ConfirmationDetails {
  return new ConfirmationDetails({
    purchaseId: charge.id,
    contextType,
    lineItems: chargeConfirmationLineItems(charge, contextType),
    noteFromPaymentSender: charge.payment_note,
    // One that has been deleted since says so.
    paymentMethod: new PaymentMethod(charge.payment_method ?? {}),
    priceDescriptors: charge.payment_details!.price_descriptors,
    ...receiverFields(charge.receiver!),
    paymentSenderEmail: charge.sender!.email,
    paymentScheduledFor: charge.payment_scheduled_for,
    item: Charge.fromAPI(charge),
  });
}
