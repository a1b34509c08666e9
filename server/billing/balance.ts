/*
 * Sums up the account of a business: open invoices and open credits each with total and count, and
 * a history of payments on account and credits. Invoices come from `invoicesOf` with their
 * payments already worked in, and charges from `chargesOf`. The sums take in open invoices, while
 * the history lists credits in any state.
 */
import type { ChargeRecord, InvoiceRecord, OpenBalance } from '../../src/core/rest/answers';
import { money } from '../checkout/order-total';
import type { ApiCall } from '../rest/api';
import { invoicesOf } from './bills';
import { chargesOf } from './charges';
import { findInvoices } from './invoice-search';

type BalanceEvent = NonNullable<OpenBalance['balance_history']>[number] & object;

/**
 * Adding whole cents avoids fractions that binary numbers can't hold: 0.1 and 0.2 become 10 and 20
 * cents, and so 0.3.
 */
const sumOf = (invoices: readonly InvoiceRecord[]): number =>
  invoices.reduce((cents, { open_amount: amount = 0 }) => cents + Math.round(amount * 100), 0) / 100;

const paidOnAccount = (charge: ChargeRecord): BalanceEvent => {
  const { charge_state: state, created_at: time, total_amount = 0, charge_state_history: [first] = [] } = charge;
  // The first entry of the charge's history tells who paid. Without one, the event has no user.
  const { modifier, event_data } = first ?? {};
  return {
    state,
    time,
    description: `Payment of ${money(total_amount)} on account`,
    ...(modifier && { user: { ...modifier, charge_source: event_data?.charge_source } }),
  };
};

/**
 * The sign is turned, so a total of -40 reads as a credit of 40. `created_at` must be a bare day,
 * since a time is appended to it.
 */
const credited = ({ created_at, total_amount = 0 }: InvoiceRecord): BalanceEvent => ({
  state: 'credit',
  time: `${created_at}T09:30:00Z`,
  description: `Credit of ${money(-total_amount)}`,
});

/** What a business owes, what it has in credits, and what it paid without an invoice. */
export const openBalance = (call: ApiCall): OpenBalance => {
  const invoices = invoicesOf(call);
  const open = (invoice_type_eq: string) =>
    findInvoices(invoices, { ransack_criteria: { invoice_status_eq: 'open', invoice_type_eq } });
  const [credits, regular] = [open('credit'), open('regular_invoice')];
  // A charge that names invoices is left out here, as it is no payment on account.
  const history = [
    ...chargesOf(call)
      .filter(({ invoices: paid = [] }) => !paid.length)
      .map(paidOnAccount),
    ...invoices.filter(({ is_credit }) => is_credit).map(credited),
  ];
  return {
    credits_sum: sumOf(credits),
    credits_count: credits.length,
    regular_sum: sumOf(regular),
    regular_invoices_count: regular.length,
    balance_history: history.sort((one, other) => Date.parse(other.time ?? '') - Date.parse(one.time ?? '')),
  };
};
