import type { InvoiceRecord } from '../../src/core/rest/answers';
import type { Draft } from './invoices';

const named = (friendly_invoice_name: string): Partial<InvoiceRecord> => ({
  data_import_metadata: { friendly_invoice_name },
});

/** What a list of invoices can meet. The first is INV-31. */
const SPECIAL: readonly Draft[] = [
  { state: 'open', total: 59.9, due: -1, more: { invoice_pdf_url: '/invoice-documents/INV-31' } },
  { state: 'open', total: 73, due: 0, more: { invoice_pdf_url: '/pictures/missing.pdf' } },
  { state: 'open', total: 1080.4, due: 1, more: { external_invoice_pdf_url: '/invoice-documents/INV-33' } },
  { state: 'open', total: 36, due: 0, more: { invoice_due_date: undefined, external_invoice_terms: null } },
  {
    state: 'open',
    total: -5,
    due: 18,
    ordered: { 'f40a7d61-c2b8': { '660210': 12 }, '3d5ec2f7-a096': { '660310': 12, '660410': 1 } },
    more: { related_external_invoice_ids: ['INV-1', 'INV-2'] },
  },
  { state: 'open', total: 12.5, due: 19, more: named('=1+1') },
  { state: 'open', total: 340, due: 21, more: named('Rosé tasting') },
  // One credit for the two before it.
  { state: 'open', total: -12.5, due: 30, more: { is_credit: true } },
  // Two payments of it are scheduled.
  { state: 'open', total: 480, due: 7 },
];

/** Which invoices a credit was given for. */
const INVOICES_OF_CREDIT: Readonly<Record<string, readonly string[]>> = {
  'INV-5': ['INV-10'],
  'INV-38': ['INV-36', 'INV-37'],
};

/** Ninety more, most of them paid long ago. */
export const EARLIER_INVOICES: readonly Draft[] = [
  ...SPECIAL,
  ...Array.from({ length: 90 - SPECIAL.length }, (_, place): Draft => {
    const total = Math.round(3900 + ((place * 7919) % 90_000)) / 100;
    return place % 4 === 0
      ? { state: 'open', total, due: 22 + (place % 9) }
      : { state: 'paid', total, open: 0, due: -30 - place * 3 };
  }),
];

const isOpen = ({ open_amount: open, invoice_state: state }: InvoiceRecord): boolean =>
  Boolean(open) && state !== 'scheduled';

/** With the open credits of an invoice, and the open invoices of a credit. */
export const withRelated = (invoice: InvoiceRecord, all: readonly InvoiceRecord[]): InvoiceRecord => {
  const openOnes = (ids: readonly string[]) => all.filter((other) => ids.includes(other.id) && isOpen(other));
  const credits = Object.keys(INVOICES_OF_CREDIT).filter((id) => INVOICES_OF_CREDIT[id]!.includes(invoice.id));
  return invoice.is_credit
    ? { ...invoice, open_invoices_for_credit: openOnes(INVOICES_OF_CREDIT[invoice.id] ?? []) }
    : { ...invoice, open_credits_for_invoice: openOnes(credits) };
};
