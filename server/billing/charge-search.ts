/*
 * Says by which criteria and keys charges can be found and sorted, and hands that table to
 * findRecords, which does the work for a request. Dates are compared as milliseconds.
 */
import type { ChargeRecord } from '../../src/core/rest/answers';
import { textsOf, type RequestData } from '../rest/request-data';
import { findRecords, holds, momentOf, type SearchTerms } from './record-search';

/**
 * A scheduled charge counts at its planned time, others at their payment date. Without a date this
 * is NaN, which fails the comparison below and sorts last.
 */
const paidAt = ({ charge_state, payment_scheduled_for: later, payment_date: date }: ChargeRecord): number =>
  Date.parse((charge_state === 'scheduled' && later) || date || '');
const madeAt = ({ created_at: date }: ChargeRecord): number => Date.parse(date ?? '');

const PAYMENTS: SearchTerms<ChargeRecord> = {
  name: 'Payments',
  predicates: {
    id_in: ({ id }, ids) => textsOf(ids).includes(id),
    charge_state_in: ({ charge_state: state = '' }, states) => textsOf(states).includes(state),
    payment_date_gt: (charge, start) => paidAt(charge) > momentOf(start),
    created_at_gt: (charge, start) => madeAt(charge) > momentOf(start),
    created_at_lt: (charge, end) => madeAt(charge) < momentOf(end),
    text_search_array_cont: ({ id, external_resource_id }, text) =>
      [id, external_resource_id].some((name) => holds(name, text)),
    transaction_id_cont: ({ transaction_id: id }, text) => holds(id, text),
    // Ids and external ids of the invoices are joined by spaces into one text, so part of either
    // kind of number finds the charge.
    charge_metadata_invoice_identifiers_cont: ({ invoices = [] }, text) =>
      holds(invoices.flatMap(({ id, external_invoice_id }) => [id, external_invoice_id]).join(' '), text),
  },
  sortKeys: {
    id: ({ id }) => id,
    transaction_id: ({ transaction_id: id }) => id,
    payment_date: paidAt,
    created_at: madeAt,
    charge_state: ({ charge_state: state }) => state,
    total_amount: ({ total_amount: amount }) => amount,
  },
};

/**
 * The sort text comes from the order field; findInvoices reads sort instead.
 */
export const findCharges = (charges: readonly ChargeRecord[], data: RequestData): readonly ChargeRecord[] =>
  findRecords(charges, data, data['order'], PAYMENTS);
