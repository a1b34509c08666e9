/*
 * Says by which criteria and keys invoices can be found and sorted, and hands that table to
 * findRecords. Some criteria look at values that aren't fields of the record but are worked out
 * here, such as the type, the order number and the customer number.
 */
import type { InvoiceRecord } from '../../src/core/rest/answers';
import { textOf, textsOf, type RequestData } from '../rest/request-data';
import { findRecords, holds, momentOf, type SearchTerms } from './record-search';

/**
 * Includes scheduled, which hasStatus takes out again for its open filter.
 */
export const PAYABLE = ['open', 'partially_paid', 'charging', 'payment_confirmed', 'scheduled', 'chargedback'];

/** Numbers of the distributor's own, by which its people look for an invoice. */
const orderNumberOf = ({ id }: InvoiceRecord): string => id.replace(/\D+/, 'SO-70');
const CUSTOMER_NUMBER = 'C-5201';

/**
 * Unapplied cash is asked first, so a record with both flags counts as on_account, not as credit.
 */
const typeOf = ({ is_credit, is_unapplied_cash }: InvoiceRecord): string =>
  is_unapplied_cash ? 'on_account' : is_credit ? 'credit' : 'regular_invoice';

/**
 * The status open is a group: an invoice that is charging or partially_paid matches it too. Other
 * statuses must equal the state exactly.
 */
const hasStatus = ({ invoice_state: state = '' }: InvoiceRecord, status: string): boolean =>
  status === 'open' ? PAYABLE.includes(state) && state !== 'scheduled' : state === status;

/**
 * A missing day gives NaN, so the invoice matches neither due date bound and sorts last.
 */
const dueAt = ({ invoice_due_date: day }: InvoiceRecord): number => Date.parse(day ?? '');
const billedAt = ({ billing_period: period }: InvoiceRecord): number => Date.parse(period?.from_date ?? '');

const INVOICES: SearchTerms<InvoiceRecord> = {
  name: 'Invoices',
  predicates: {
    id_in: ({ id }, ids) => textsOf(ids).includes(id),
    invoice_status_eq: (invoice, status) => hasStatus(invoice, textOf(status)),
    invoice_type_eq: (invoice, type) => typeOf(invoice) === textOf(type),
    invoice_state_in: ({ invoice_state: state = '' }, states) => textsOf(states).includes(state),
    billing_period_from_date_gt: (invoice, start) => billedAt(invoice) > momentOf(start),
    billing_period_from_date_lt: (invoice, end) => billedAt(invoice) < momentOf(end),
    invoice_due_date_gt: (invoice, start) => dueAt(invoice) > momentOf(start),
    // Both bounds are exclusive: an invoice due today isn't found by a due date before today.
    invoice_due_date_lt: (invoice, end) => dueAt(invoice) < momentOf(end),
    text_search_array_cont: ({ id, external_invoice_id, external_resource_id }, text) =>
      [id, external_invoice_id, external_resource_id].some((name) => holds(name, text)),
    // The number is the same for all invoices, so this criterion keeps either all of them or none.
    external_customer_id_cont: (_, text) => holds(CUSTOMER_NUMBER, text),
    // The first run of non-digits is replaced, so INV-31 is found by SO-7031 or a part of it.
    external_order_id_cont: (invoice, text) => holds(orderNumberOf(invoice), text),
  },
  sortKeys: {
    'data_import_metadata.friendly_invoice_name': (invoice) => invoice.data_import_metadata?.friendly_invoice_name,
    'billing_period.from_date': billedAt,
    invoice_due_date: dueAt,
    // Null becomes an empty text, which the sorting treats as missing and puts last.
    external_invoice_terms: ({ external_invoice_terms: terms }) => terms ?? '',
    friendly_invoice_state: ({ invoice_state: state }) => state,
    open_amount: ({ open_amount: amount }) => amount,
  },
};

export const findInvoices = (invoices: readonly InvoiceRecord[], data: RequestData): readonly InvoiceRecord[] =>
  findRecords(invoices, data, data['sort'], INVOICES);
