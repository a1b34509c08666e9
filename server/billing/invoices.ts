/*
 * Builds the sample invoices that a session starts with. Short drafts give state, total and due
 * day, and invoiceFrom turns each into a full record with tax, lines and dates counted from today.
 * Ids come from the place in DRAFTS, and the sample charges and credits name invoices by these
 * ids, so a draft put in the middle would shift what they point to.
 */
import type { BilledLine, InvoiceRecord } from '../../src/core/rest/answers';
import { money, moneyRecord } from '../checkout/order-total';
import { perVisit } from '../per-visit';
import { inDays } from '../stores/store-days';
import { EARLIER_INVOICES } from './earlier-invoices';
import { linesOfOrder } from './ordered-lines';

/**
 * Draft totals already include the tax, so the net amount is found by division.
 */
const TAX_RATE = 0.08375;

export interface Draft {
  readonly state: string;
  /**
   * Below zero for credits and unapplied cash. Where goods are ordered, their lines are added to
   * this.
   */
  readonly total: number;
  /** What is left of it; all without it. */
  readonly open?: number;
  /** When it is due, from today. */
  readonly due: number;
  /** Ordered goods that it bills beside its other lines: pieces by the option, by the order. They count up to the total. */
  readonly ordered?: Readonly<Record<string, Readonly<Record<string, number>>>>;
  /**
   * Spread last into the record, so it overrides what was worked out, even with undefined or null.
   */
  readonly more?: Partial<InvoiceRecord>;
}

const CREDIT = { is_credit: true };
/**
 * Days from today, so the invoice fell due 40 days ago.
 */
const OVERDUE = -40;

/** Invoices of The Lantern Room, in every state. The first has the number 1. */
const DRAFTS: readonly Draft[] = [
  { state: 'open', total: 100, due: 12 },
  { state: 'partially_paid', total: 240.5, open: 140.5, due: 5 },
  { state: 'open', total: 88.2, due: 0 },
  { state: 'open', total: 1250, due: OVERDUE },
  { state: 'open', total: -30, due: 30, more: CREDIT },
  { state: 'open', total: -500, due: 30, more: { ...CREDIT, open_invoices_for_credit: [] } },
  { state: 'open', total: -75, due: 30, more: { is_unapplied_cash: true } },
  // A payment of it is scheduled.
  { state: 'open', total: 310, due: 9 },
  { state: 'charging', total: 64, due: 2 },
  { state: 'open', total: 415.75, due: 12 },
  { state: 'payment_confirmed', total: 92.4, due: 1 },
  { state: 'chargedback', total: 205, due: -12 },
  { state: 'paid', total: 130, open: 0, due: -20 },
  { state: 'used', total: -45, open: 0, due: -20, more: CREDIT },
  { state: 'failed', total: 77, due: -3 },
  {
    state: 'open',
    total: 560,
    due: 20,
    more: { data_import_metadata: { friendly_invoice_name: 'Monthly Statement' } },
  },
  { state: 'open', total: 18.05, due: 3, more: { external_invoice_id: null, external_resource_id: 'A-17' } },
  { state: 'open', total: 0.1, due: 14 },
  ...Array.from({ length: 12 }, (_, place): Draft => ({
    state: 'open',
    total: Math.round(4000 + place * 1235) / 100,
    due: 15 + place,
  })),
  ...EARLIER_INVOICES,
];

export const lineOf = (id: string, name: string, amount: number, tax = 0): BilledLine => ({
  unique_identifier: `${id}-${name}`,
  description: name,
  number_of_units: 1,
  subtotal_amount: moneyRecord(amount),
  tax_amount: moneyRecord(tax),
  originating_invoice_reference: `lref_Invoice_${id}`,
});

/**
 * Adds whole cents and divides once at the end, so fractions don't pile up rounding errors.
 */
const sumOf = (lines: readonly BilledLine[]): number =>
  lines.reduce((cents, { subtotal_amount: amount }) => cents + (amount?.cents ?? 0), 0) / 100;

/**
 * Places count from 0, so the first draft becomes INV-1.
 */
const invoiceFrom = (place: number, draft: Draft): InvoiceRecord => {
  const id = `INV-${place + 1}`;
  const { state, due, more, ordered = {} } = draft;
  const goods = Object.entries(ordered).flatMap(([order, pieces]) => linesOfOrder(id, order, pieces));
  // For the draft with goods, total is -5: the keg line of -30 and the delivery line of 25 make up
  // that -5, and the goods come on top. The lines therefore add up to this total.
  const total = Math.round((draft.total + sumOf(goods)) * 100) / 100;
  const { open = total } = draft;
  // A business that sells the goods on pays no tax on them.
  const net = goods.length ? total : Math.round((total / (1 + TAX_RATE)) * 100) / 100;
  // Tax is the remainder rather than a rounded product, so both parts add up to the total. For 100
  // the net is 92.27 and the tax 7.73.
  const descriptors = { Subtotal: net, Tax: total - net, Total: total };
  // The open part of the goods line is the net share of what is left. For INV-2, with 140.5 of
  // 240.5 open, a net of 221.91 gives 129.64.
  return {
    id,
    external_invoice_id: null,
    external_resource_id: null,
    external_invoice_terms: 'Net 30',
    billing_period: { from_date: inDays(due - 30) },
    created_at: inDays(due - 30),
    invoice_due_date: inDays(due),
    invoice_state: state,
    invoice_state_history: [],
    total_amount: total,
    open_amount: open,
    is_credit: false,
    is_unapplied_cash: false,
    payment_details: {
      total_amount: moneyRecord(total),
      price_descriptors: Object.entries(descriptors).map(([title, amount]) => ({
        key: `${title.toLowerCase()}_amount`,
        title,
        value: money(amount),
      })),
    },
    ...(goods.length
      ? { invoice_items: [lineOf(id, 'Returned keg', -30), lineOf(id, 'Delivery', draft.total + 30), ...goods] }
      : {
          invoice_items: [lineOf(id, 'Goods', net, total - net)],
          line_items_with_open_amounts: [lineOf(id, 'Goods', Math.round((net * open * 100) / total) / 100)],
        }),
    charges: [],
    ...more,
  };
};

/**
 * Due days are worked out on each call, so they stay relative to the current day.
 */
export const sampleInvoices = (): readonly InvoiceRecord[] => DRAFTS.map((draft, place) => invoiceFrom(place, draft));

/** By the business that has to pay. */
export const keptInvoices = perVisit(() => new Map([['5201', sampleInvoices()]]));
