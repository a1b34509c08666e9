/*
 * Lists, exports, totals and charges the invoices of a business, and takes payments on account.
 * Requests that name invoices with amounts go through `sharesIn`, which checks each of them
 * against what is open now, so the total shown and the charge made follow the same rules. After a
 * successful immediate charge the kept invoices are rewritten with their new open amounts. A
 * scheduled charge leaves them alone, and the invoice list works out its effect from the charge.
 */
import type * as Answers from '../../src/core/rest/answers';
import { businessUserOf, consumerOf } from '../accounts/who';
import { money, moneyRecord } from '../checkout/order-total';
import type { ApiCall, ApiRoutes } from '../rest/api';
import { refuse, ResultCode } from '../rest/envelope';
import { flagOf, numberOf, pageOf, recordOf, textOf } from '../rest/request-data';
import { openBalance } from './balance';
import { historyOf, invoicesOf } from './bills';
import { charge, payerOf } from './charges';
import { withRelated } from './earlier-invoices';
import { findInvoices, PAYABLE } from './invoice-search';
import { keptInvoices, lineOf } from './invoices';

const MOST_ON_ACCOUNT = 50_000;

const sentInvoices = (call: ApiCall): Answers.InvoiceList => {
  // Shoppers pay at once.
  if (consumerOf(call.session) && !businessUserOf(call)) return { invoices: [], invoice_count: 0 };
  // All invoices are kept at hand because `withRelated` needs them even when the filter or the
  // page leaves some out.
  const all = invoicesOf(call);
  const found = findInvoices(all, call.data);
  const shown = pageOf(found, call.data, 10).map((invoice) => withRelated(invoice, all));
  // The count covers everything found, not just this page, so that a pager can tell how many pages
  // there are.
  return { invoices: shown, invoice_count: found.length };
};

/**
 * The search covers the payer's own invoices alone, so the id of another business's invoice is
 * answered as not found.
 */
const sentInvoice = (call: ApiCall): Answers.InvoiceRecord => {
  const all = invoicesOf(call);
  const invoice =
    all.find(({ id }) => id === call.params['invoiceId']) ?? refuse('We can’t find this invoice.', ResultCode.notFound);
  return { ...withRelated(invoice, all), invoice_charge_history: historyOf(invoice) };
};

/**
 * Every invoice found is exported, without paging. The keys of a row serve as its column titles.
 */
const exportedInvoices = (call: ApiCall): Answers.ExportedRows => ({
  data: findInvoices(invoicesOf(call), call.data).map((invoice) => ({
    'Invoice #': invoice.external_invoice_id ?? invoice.external_resource_id ?? invoice.id,
    Type: invoice.data_import_metadata?.friendly_invoice_name ?? (invoice.is_credit ? 'Credit' : 'Invoice'),
    'Due Date': invoice.invoice_due_date ?? '',
    Status: invoice.invoice_state,
    Total: (invoice.total_amount ?? 0).toFixed(2),
    Open: (invoice.open_amount ?? 0).toFixed(2),
  })),
  file_name: 'invoices.csv',
});

interface Share {
  readonly invoice: Answers.InvoiceRecord;
  readonly amount: number;
}

/** What is to be paid of which invoice: nothing of another business's, and no more than is open. */
const sharesIn = (call: ApiCall): readonly Share[] => {
  const shares = Object.entries(recordOf(call.data['invoices_and_amounts'])).map(([id, text]): Share => {
    const invoice =
      invoicesOf(call).find((own) => own.id === id) ?? refuse(`There is no invoice ${id}.`, ResultCode.notFound);
    const amount = numberOf(text, NaN);
    // Sorting puts the bounds in order for credits too. An open 50 allows 0 to 50, and a credit
    // with -30 open allows -30 to 0, so credits are used with negative amounts.
    const [least, most] = [0, invoice.open_amount ?? 0].sort((one, other) => one - other);
    // The condition is negated as a whole so that NaN, which fails both comparisons, is refused as
    // well.
    if (!(amount >= least! && amount <= most!)) {
      refuse(`${money(amount)} is more than is open of ${id}.`, ResultCode.invalidParameter);
    }
    // The state is the one worked out by `billsOf`, so an invoice with a payment still to come is
    // tested as "scheduled". Unapplied cash is refused whatever its state.
    if (!PAYABLE.includes(invoice.invoice_state ?? '') || invoice.is_unapplied_cash) {
      refuse(`${id} can’t be paid.`, ResultCode.invalidTransaction);
    }
    return { invoice, amount };
  });
  return shares.length ? shares : refuse('No invoice was named.', ResultCode.missingParameter);
};

/**
 * Each amount is rounded to cents before adding, which keeps the comparisons with zero exact.
 */
const sumOf = (shares: readonly Share[]): number =>
  shares.reduce((cents, { amount }) => cents + Math.round(amount * 100), 0) / 100;

const linesFor = (shares: readonly Share[]) =>
  shares.filter(({ amount }) => amount !== 0).map(({ invoice, amount }) => lineOf(invoice.id, 'Payment', amount));

const invoicesTotal = (call: ApiCall): Answers.InvoicesTotal => {
  const shares = sharesIn(call);
  // Credits are the negative shares. With 50, 30 and -20, the credit is -20, the subtotal 60 - -20
  // = 80 and the total 60. Without credits the sum is 0 and their row is left out.
  const credit = sumOf(shares.filter(({ amount }) => amount < 0));
  const price_descriptors = [
    { key: 'subtotal_amount', title: 'Subtotal', value: money(sumOf(shares) - credit) },
    ...(credit ? [{ key: 'credit_amount', title: 'Credit', value: money(credit) }] : []),
    { key: 'total_amount', title: 'Total', value: money(sumOf(shares)) },
  ];
  return {
    price_descriptors,
    payment_details: { total_amount: moneyRecord(sumOf(shares)), price_descriptors },
    ...(flagOf(call.data['with_line_items']) && { line_items: linesFor(shares) }),
  };
};

/** The invoice after a payment. One that is made later leaves it as it is until then. */
const paidBy = (invoice: Answers.InvoiceRecord, amount: number) => {
  // Rounding to cents makes the test for zero below reliable. Paying 20 of 50 leaves 30 and
  // "partially_paid", while using -30 of a credit of -30 leaves 0 and "used".
  const open_amount = Math.round(((invoice.open_amount ?? 0) - amount) * 100) / 100;
  const settled = invoice.is_credit ? 'used' : 'paid';
  return { ...invoice, open_amount, invoice_state: open_amount === 0 ? settled : 'partially_paid' };
};

const chargeInvoices = (call: ApiCall): Answers.ChargedInvoices => {
  // Shares of zero are allowed when asking for a total, but they are dropped here so that they
  // neither join the charge nor change an invoice's state.
  const shares = sharesIn(call).filter(({ amount }) => amount !== 0);
  const total = sumOf(shares);
  // A total of exactly zero goes through if there are shares, as when a credit of -20 settles an
  // invoice of 20. Credits that outweigh the invoices are refused.
  if (!shares.length || total < 0) refuse('There is nothing to pay.', ResultCode.invalidTransaction);
  // The invoices come with their earlier charges attached. Emptying those keeps a charge from
  // carrying older charges inside it.
  const payment = charge(call, total, {
    invoices: shares.map(({ invoice }) => ({ ...invoice, charges: [] })),
    charge_items: linesFor(shares),
  });
  // A failed payment is answered with its id and message instead of a refusal, and the invoices
  // stay unpaid.
  if (payment.error_message) return { id: payment.id, error_message: payment.error_message };
  if (payment.payment_scheduled_for) return { id: payment.id };
  const kept = keptInvoices(call.session);
  // The change is made to the kept invoices, not to those in the shares, which have charges and
  // perhaps a "scheduled" state worked in. Storing these would make derived values permanent.
  const changed = (kept.get(payerOf(call)) ?? []).map((invoice) => {
    const share = shares.find((one) => one.invoice.id === invoice.id);
    return share ? paidBy(invoice, share.amount) : invoice;
  });
  kept.set(payerOf(call), changed);
  return { id: payment.id };
};

const payOnAccount = (call: ApiCall) => {
  const amount = numberOf(call.data['amount']);
  // An amount of exactly 50,000 is still accepted. Zero, negative amounts and NaN are not.
  if (!(amount > 0 && amount <= MOST_ON_ACCOUNT)) {
    refuse(`Choose an amount up to ${money(MOST_ON_ACCOUNT)}.`, ResultCode.invalidParameter);
  }
  if (!textOf(call.data['receiver'])) refuse('No payment receiver was named.', ResultCode.missingParameter);
  // The empty list of invoices is what makes `openBalance` count this charge as a payment on
  // account.
  const payment = charge(call, amount, {
    invoices: [],
    charge_items: [lineOf('', 'On-account payment', amount)],
  });
  // Unlike in `chargeInvoices`, a failed payment becomes a refusal here.
  if (payment.error_message) refuse(payment.error_message, ResultCode.invalidTransaction);
  return { id: payment.id };
};

/** Invoices of businesses, and what they pay for them. */
export const billingCalls = (api: ApiRoutes): void => {
  api.get<Answers.InvoiceList>(':entity/payments/invoices/sent', sentInvoices);
  api.get<Answers.InvoiceRecord>(':entity/payments/invoices/sent/:invoiceId', sentInvoice);
  api.get<Answers.OpenBalance>('payments/merchants/invoices/open_balance_sent', openBalance);
  api.get<Answers.ExportedRows>('payments/merchants/invoices/export', exportedInvoices);
  api.post<Answers.InvoicesTotal>(':entity/payments/invoices/get_total', invoicesTotal);
  api.post<Answers.ChargedInvoices>(':entity/payments/invoices/sent/charge_invoices', chargeInvoices);
  api.post<{ readonly id: Answers.Identifier }>('payments/merchants/charges/on_account_payment', payOnAccount);
};
