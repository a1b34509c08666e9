/*
 * Keeps the charges of a session by paying business and makes new ones. A payment runs through
 * charge, which checks the method and the date, settles the state and puts the record at the head
 * of the payer's list. Other billing code reads that list through chargesOf or keptCharges, and
 * relies on its order.
 */
import type { ChargeRecord } from '../../src/core/rest/answers';
import type { Account, PaymentMethodRecord } from '../accounts/accounts';
import { actingFor, requireBusinessUser } from '../accounts/who';
import { money, moneyRecord } from '../checkout/order-total';
import { cardsWithoutMoney } from '../payments/processors';
import { nextNumber, perVisit } from '../per-visit';
import type { ApiCall } from '../rest/api';
import { refuse, ResultCode } from '../rest/envelope';
import { textOf } from '../rest/request-data';
import { tradeStore } from '../stores/stores';
import { sampleCharges } from './sample-charges';

/** Payments by the business that made them, newest first. */
export const keptCharges = perVisit(() => new Map([['5201', sampleCharges()]]));

/** For which business a bill is looked at or paid. */
export const payerOf = (call: ApiCall): string => actingFor(call, requireBusinessUser(call)) ?? '';

/**
 * A payer without an entry gets an empty list, so callers needn't tell a new business from one
 * that has paid nothing.
 */
export const chargesOf = (call: ApiCall): readonly ChargeRecord[] => keptCharges(call.session).get(payerOf(call)) ?? [];

const methodFor = (call: ApiCall, { paymentMethods }: Account): PaymentMethodRecord => {
  const method =
    paymentMethods.find(({ id }) => id === textOf(call.data['payment_method_id'])) ??
    refuse('payment_method is missing', ResultCode.missingParameter);
  if (method.is_expired_payment_method) refuse('This card has expired.', ResultCode.invalidTransaction);
  // A method without verification data passes; one that has it must be verified.
  if (method.verification_data && method.verification_data.verification_status !== 'verified') {
    refuse('This bank account has to be verified first.', ResultCode.invalidTransaction);
  }
  return method;
};

const dateFor = (call: ApiCall): string | null => {
  const text = textOf(call.data['charge_at']);
  // No date means that the payment is made now.
  if (!text) return null;
  // The comparison is negated so that unreadable text is refused too: it parses to NaN, and NaN >
  // Date.now() is false.
  if (!(Date.parse(text) > Date.now())) refuse('A payment can’t be made in the past.', ResultCode.invalidParameter);
  return text;
};

/**
 * The caller says what is paid for. These fields are spread last into the record, and the amount
 * is passed apart from them, so the caller has to keep both in step.
 */
type Purpose = Pick<ChargeRecord, 'invoices' | 'charge_items'>;

/** Takes the money, now or later. What the bank turns down is kept, too. */
export const charge = (call: ApiCall, amount: number, purpose: Purpose): ChargeRecord => {
  // Method and date are checked before a number is drawn, so a refused request stores nothing and
  // uses up no number.
  const method = methodFor(call, requireBusinessUser(call));
  const scheduledFor = dateFor(call);
  const isDeclined = cardsWithoutMoney(call.session).has(method.payment_method_token);
  const id = nextNumber(call.session);
  const now = new Date().toISOString();
  // A decline outweighs a date: a card without money gives failed even when the payment was meant
  // for later.
  const state = isDeclined ? 'failed' : scheduledFor ? 'scheduled' : 'succeeded';
  const { first_name, last_name } = requireBusinessUser(call);
  const modifier = { name: `${first_name} ${last_name}` };
  const record: ChargeRecord = {
    id,
    transaction_id: `sample-${id}`,
    created_at: now,
    payment_date: now,
    payment_scheduled_for: scheduledFor,
    payment_note: textOf(call.data['payment_note']),
    payment_method: method,
    receiver: { ...tradeStore, full_address: tradeStore.address.full_address },
    sender: { email: requireBusinessUser(call).email },
    charge_state: state,
    charge_state_history: [{ to_state: state, time: now, modifier, event_data: { charge_source: 'Web' } }],
    total_amount: amount,
    price_unit: { subtotal_amount: moneyRecord(amount), tax_amount: moneyRecord(0) },
    error_message: isDeclined ? 'Card declined' : null,
    payment_details: {
      total_amount: moneyRecord(amount),
      price_descriptors: [{ key: 'total_amount', title: 'Total', value: money(amount) }],
    },
    ...purpose,
  };
  // The new record goes in front, which keeps the list newest first.
  keptCharges(call.session).set(payerOf(call), [record, ...chargesOf(call)]);
  return record;
};
