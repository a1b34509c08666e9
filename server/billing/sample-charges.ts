/*
 * Builds the sample payments that a session starts with: hand-written ones in various states, then
 * ones that settle paid sample invoices, then one old one. chargeFrom turns each draft into a full
 * record and numbers it by its place, so the order of the joined list decides both the ids and
 * which payment is newest. Amounts and invoice ids have to agree with the drafts of the sample
 * invoices.
 */
import type { ChargeRecord, InvoiceRecord, StateChange } from '../../src/core/rest/answers';
import { money, moneyRecord } from '../checkout/order-total';
import { inDays } from '../stores/store-days';
import { tradeStore } from '../stores/stores';
import { lineOf, sampleInvoices } from './invoices';

const DAY_MS = 86_400_000;
const THEO = { name: 'Theo Brandt' };

interface Draft {
  /**
   * Has to be a key of STEPS, or the charge gets an empty history.
   */
  readonly state: string;
  readonly daysAgo: number;
  /** What it pays, by the invoice. Money on account has none. */
  readonly pays: Readonly<Record<string, number>>;
  /**
   * Spread last into the record, so it overrides the defaults, including the transaction id.
   */
  readonly more?: Partial<ChargeRecord>;
}

/**
 * The explicit undefined matters: spread over the record, it removes the transaction id that
 * chargeFrom would otherwise give.
 */
const scheduled = (days: number): Partial<ChargeRecord> => ({
  payment_scheduled_for: inDays(days),
  transaction_id: undefined,
});

/** A payment in each state, of no invoice, of one and of several. */
const SPECIAL: readonly Draft[] = [
  { state: 'scheduled', daysAgo: 1, pays: { 'INV-8': 310 }, more: scheduled(6) },
  { state: 'scheduled', daysAgo: 1, pays: { 'INV-39': 300 }, more: scheduled(3) },
  { state: 'scheduled', daysAgo: 1, pays: { 'INV-39': 180 }, more: scheduled(6) },
  { state: 'pending', daysAgo: 2, pays: { '': 120 }, more: { transaction_id: undefined } },
  { state: 'charging', daysAgo: 3, pays: { 'INV-9': 64 } },
  { state: 'failed', daysAgo: 4, pays: { 'INV-15': 77 }, more: { error_message: 'The bank account has been closed.' } },
  { state: 'succeeded', daysAgo: 5, pays: { 'INV-2': 100 }, more: { payment_note: 'First half, the rest in March' } },
  { state: 'canceled', daysAgo: 8, pays: { 'INV-10': 415.75 } },
  { state: 'succeeded', daysAgo: 12, pays: { '': 500 }, more: { external_resource_id: 'ACH-5521' } },
];

/** The oldest one still waits. */
const OLDEST: Draft = { state: 'scheduled', daysAgo: 400, pays: { '': 45 }, more: scheduled(20) };

/**
 * The states a charge passes through, in order, ending with the one it is in.
 */
const STEPS: Readonly<Record<string, readonly string[]>> = {
  pending: ['pending'],
  charging: ['pending', 'charging'],
  succeeded: ['pending', 'charging', 'succeeded'],
  failed: ['pending', 'charging', 'failed'],
  canceled: ['scheduled', 'canceled'],
  scheduled: ['scheduled'],
};

/**
 * Steps lie a minute apart, counted from when the charge was made, so a failed one fails two
 * minutes in. Just the first step names who made it, and just a failed step carries the error
 * message.
 */
const historyOf = ({ state, daysAgo, more }: Draft): readonly StateChange[] =>
  (STEPS[state] ?? []).map((to_state, step) => ({
    to_state,
    time: new Date(Date.now() - daysAgo * DAY_MS + step * 60_000).toISOString(),
    message: to_state === 'failed' ? (more?.error_message ?? undefined) : undefined,
    ...(step === 0 && { modifier: THEO, event_data: { charge_source: 'Web' } }),
  }));

/**
 * Places count from 0 and numbers fall with age: the newest is P-7100, the next P-7099. Money on
 * account has an empty key in pays, so it gets a charge item but no invoice.
 */
const chargeFrom = (draft: Draft, place: number): ChargeRecord => {
  const { state, daysAgo, pays, more } = draft;
  const made = new Date(Date.now() - daysAgo * DAY_MS).toISOString();
  // Each amount is rounded to cents before adding, so the total of several invoices stays exact.
  const total = Object.values(pays).reduce((cents, amount) => cents + Math.round(amount * 100), 0) / 100;
  return {
    id: `P-${7100 - place}`,
    external_resource_id: null,
    transaction_id: `tx${(7100 - place) * 7919}`,
    created_at: made,
    payment_date: made,
    payment_scheduled_for: null,
    payment_note: null,
    error_message: null,
    charge_state: state,
    charge_state_history: historyOf(draft),
    receiver: { ...tradeStore, full_address: tradeStore.address.full_address },
    sender: { email: 'theo@lanternroom.example' },
    invoices: Object.keys(pays).flatMap((id) => (id ? { id } : [])),
    charge_items: Object.entries(pays).map(([id, amount]) => lineOf(id, id ? 'Payment' : 'On-account payment', amount)),
    total_amount: total,
    price_unit: { subtotal_amount: moneyRecord(total), tax_amount: moneyRecord(0) },
    payment_details: {
      total_amount: moneyRecord(total),
      price_descriptors: [{ key: 'total_amount', title: 'Total', value: money(total) }],
    },
    ...more,
  };
};

/** The payments of settled invoices, three of them at once in the latest one. */
const settling = (invoices: readonly InvoiceRecord[]): readonly Draft[] => {
  // Paid credits are left out, since no payment settles them.
  const paid = invoices.filter(({ invoice_state, is_credit }) => invoice_state === 'paid' && !is_credit);
  // The first three paid invoices share one payment, here INV-13, INV-41 and INV-42; the next ten
  // get one each. These 11, the nine special ones and the oldest make 21.
  const groups = [paid.slice(0, 3), ...paid.slice(3, 13).map((invoice) => [invoice])];
  // Starts at 20 days ago and goes back nine days at a time, to 110 for the last. That lies
  // between the special payments, at most 12 days old, and the oldest at 400, so the joined list
  // stays newest first.
  return groups.map((group, place) => ({
    state: 'succeeded',
    daysAgo: 20 + place * 9,
    pays: Object.fromEntries(group.map(({ id, total_amount = 0 }) => [id, total_amount])),
  }));
};

/** Three pages of payments of The Lantern Room, newest first. The last page holds one. */
export const sampleCharges = (): readonly ChargeRecord[] =>
  [...SPECIAL, ...settling(sampleInvoices()), OLDEST].map(chargeFrom);
