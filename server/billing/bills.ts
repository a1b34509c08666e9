/*
 * Joins the kept invoices of a business with its kept charges to show how each invoice stands. The
 * link is made anew on each reading and never stored, so a new or scheduled charge shows at once.
 * The history of an invoice is then made from the charges attached to it here.
 */
import type { BillingEvent, ChargeRecord, InvoiceRecord } from '../../src/core/rest/answers';
import { money } from '../checkout/order-total';
import type { ApiCall } from '../rest/api';
import type { Session } from '../sessions';
import { keptCharges, payerOf } from './charges';
import { keptInvoices } from './invoices';

/** What a payment does for one invoice. */
const shareOf = ({ charge_items = [] }: ChargeRecord, id: string): number =>
  charge_items
    .filter(({ originating_invoice_reference: reference }) => reference === `lref_Invoice_${id}`)
    .reduce((cents, { subtotal_amount: amount }) => cents + (amount?.cents ?? 0), 0) / 100;

/** An invoice with its payments. While some are still to be made, it counts as scheduled. */
const withPayments = (invoice: InvoiceRecord, all: readonly ChargeRecord[]): InvoiceRecord => {
  // Each charge is copied with its total cut down to this invoice's share. A charge of 80 that
  // pays 50 of one invoice and 30 of another shows as 50 on the first. The copy names no invoices,
  // so the records don't nest.
  const charges = all
    .filter(({ invoices = [] }) => invoices.some(({ id }) => id === invoice.id))
    .map((charge) => ({ ...charge, invoices: [], total_amount: shareOf(charge, invoice.id) }));
  // Both the state and the date are needed, so a charge that has left "scheduled" no longer holds
  // the invoice there.
  const waiting = charges.flatMap(({ charge_state, payment_scheduled_for: date, total_amount: amount }) =>
    charge_state === 'scheduled' && date ? { date, amount } : [],
  );
  if (!waiting.length) return { ...invoice, charges };
  // The stored state is covered in this copy only and shows again once no payment is waiting.
  return {
    ...{ ...invoice, charges, invoice_state: 'scheduled', payments_scheduled_for_with_amount: waiting },
    payments_scheduled_for: waiting.map(({ date }) => date),
  };
};

/** The invoices of a business as they stand by now. */
export const billsOf = (session: Session, payer: string): readonly InvoiceRecord[] => {
  // A business without charges or invoices gets empty lists, not an error.
  const charges = keptCharges(session).get(payer) ?? [];
  return (keptInvoices(session).get(payer) ?? []).map((invoice) => withPayments(invoice, charges));
};

export const invoicesOf = (call: ApiCall): readonly InvoiceRecord[] => billsOf(call.session, payerOf(call));

/**
 * States missing here, such as that of a completed payment, are named in `eventOf` by what is left
 * to pay.
 */
const EVENTS: Readonly<Record<string, string>> = {
  pending: 'Charging',
  charging: 'Charging',
  scheduled: 'Scheduled',
  failed: 'Failed',
  canceled: 'Canceled',
};

/**
 * `open` is what the invoice has open now, not what it had after this charge. Once it is zero,
 * earlier part payments read "Closed" as well.
 */
const eventOf = (charge: ChargeRecord, open: number): BillingEvent => {
  const { charge_state: state = '', charge_state_history: [first] = [], total_amount = 0 } = charge;
  const source = first?.event_data?.charge_source;
  return {
    state: EVENTS[state] ?? (open ? 'Partial' : 'Closed'),
    timestamp: charge.created_at,
    description: `Payment of ${money(total_amount)} ${state}`,
    user: first?.modifier ? { ...first.modifier, ...(source && { charge_source: source }) } : null,
  };
};

/** What happened to an invoice, oldest first. */
export const historyOf = ({
  is_credit,
  created_at,
  open_amount = 0,
  charges = [],
}: InvoiceRecord): readonly BillingEvent[] => [
  { state: is_credit ? 'Credit' : 'Created', timestamp: `${created_at}T14:30:00Z`, description: 'created', user: null },
  ...charges.map((charge) => eventOf(charge, open_amount)).reverse(),
];
