import type { InvoiceRecord } from '../../src/core/rest/answers';
import { refuse, ResultCode } from '../rest/envelope';
import { recordOf, textOf, textsOf, type RequestData } from '../rest/request-data';

const DAY_MS = 86_400_000;
export const PAYABLE = ['open', 'partially_paid', 'charging', 'payment_confirmed', 'scheduled', 'chargedback'];

/** Days that are named by words begin at midnight. */
const WORDS: Readonly<Record<string, (today: Date) => number>> = {
  today: (today) => today.getTime(),
  yesterday: (today) => today.getTime() - DAY_MS,
  'last monday': (today) => today.getTime() - ((today.getUTCDay() + 6) % 7 || 7) * DAY_MS,
  'today month': (today) => Date.UTC(today.getUTCFullYear(), today.getUTCMonth()),
};

const momentOf = (value: unknown): number => {
  const text = textOf(value);
  const moment = WORDS[text]?.(new Date(new Date().toISOString().slice(0, 10))) ?? Date.parse(text);
  return Number.isNaN(moment) ? refuse(`“${text}” is no date.`, ResultCode.invalidParameter) : moment;
};

const holds = (field: string | number | null | undefined, text: unknown): boolean =>
  String(field ?? '')
    .toLowerCase()
    .includes(textOf(text).trim().toLowerCase());

/** Numbers of the distributor's own, by which its people look for an invoice. */
export const orderNumberOf = ({ id }: InvoiceRecord): string => id.replace(/\D+/, 'SO-70');
export const CUSTOMER_NUMBER = 'C-5201';

const typeOf = ({ is_credit, is_unapplied_cash }: InvoiceRecord): string =>
  is_unapplied_cash ? 'on_account' : is_credit ? 'credit' : 'regular_invoice';

const hasStatus = ({ invoice_state: state = '' }: InvoiceRecord, status: string): boolean =>
  status === 'open' ? PAYABLE.includes(state) && state !== 'scheduled' : state === status;

const dueAt = ({ invoice_due_date: day }: InvoiceRecord): number => Date.parse(day ?? '');
const billedAt = ({ billing_period: period }: InvoiceRecord): number => Date.parse(period?.from_date ?? '');

const PREDICATES: Readonly<Record<string, (invoice: InvoiceRecord, value: unknown) => boolean>> = {
  id_in: ({ id }, ids) => textsOf(ids).includes(id),
  invoice_status_eq: (invoice, status) => hasStatus(invoice, textOf(status)),
  invoice_type_eq: (invoice, type) => typeOf(invoice) === textOf(type),
  invoice_state_in: ({ invoice_state: state = '' }, states) => textsOf(states).includes(state),
  billing_period_from_date_gt: (invoice, start) => billedAt(invoice) > momentOf(start),
  billing_period_from_date_lt: (invoice, end) => billedAt(invoice) < momentOf(end),
  invoice_due_date_gt: (invoice, start) => dueAt(invoice) > momentOf(start),
  invoice_due_date_lt: (invoice, end) => dueAt(invoice) < momentOf(end),
  text_search_array_cont: ({ id, external_invoice_id, external_resource_id }, text) =>
    [id, external_invoice_id, external_resource_id].some((name) => holds(name, text)),
  external_customer_id_cont: (_, text) => holds(CUSTOMER_NUMBER, text),
  external_order_id_cont: (invoice, text) => holds(orderNumberOf(invoice), text),
};

const SORT_KEYS: Readonly<Record<string, (invoice: InvoiceRecord) => string | number | undefined>> = {
  'data_import_metadata.friendly_invoice_name': (invoice) => invoice.data_import_metadata?.friendly_invoice_name,
  'billing_period.from_date': billedAt,
  invoice_due_date: dueAt,
  external_invoice_terms: ({ external_invoice_terms: terms }) => terms ?? '',
  friendly_invoice_state: ({ invoice_state: state }) => state,
  open_amount: ({ open_amount: amount }) => amount,
};

const isMissing = (value: unknown): boolean => value === undefined || value === '' || Number.isNaN(value);

/** Invoices without the value come last, in either direction. */
const sorted = (invoices: readonly InvoiceRecord[], text: string): readonly InvoiceRecord[] => {
  const [key = '', direction] = text.split(' ');
  if (!key) return invoices;
  const valueOf = SORT_KEYS[key] ?? refuse(`Invoices can’t be sorted by ${key}.`, ResultCode.invalidParameter);
  const sign = direction === 'desc' ? -1 : 1;
  return [...invoices].sort((one, other) => {
    const [a, b] = [valueOf(one), valueOf(other)];
    if (isMissing(a) || isMissing(b)) return Number(isMissing(a)) - Number(isMissing(b));
    return a === b ? 0 : a! < b! ? -sign : sign;
  });
};

/** What the criteria of a request find, in the order that it asks for. */
export const findInvoices = (invoices: readonly InvoiceRecord[], data: RequestData): readonly InvoiceRecord[] => {
  const { m: _together, ...criteria } = recordOf(data['ransack_criteria']);
  const conditions = Object.entries(criteria).map(([name, value]) => {
    const predicate = Object.hasOwn(PREDICATES, name) ? PREDICATES[name] : undefined;
    if (!predicate) return refuse(`Invoices can’t be searched by ${name}.`, ResultCode.invalidParameter);
    return (invoice: InvoiceRecord) => predicate(invoice, value);
  });
  return sorted(
    invoices.filter((invoice) => conditions.every((fits) => fits(invoice))),
    textOf(data['sort']),
  );
};
