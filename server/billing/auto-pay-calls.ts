/*
 * Reads and changes the terms on which a business has its invoices paid automatically. Each call
 * goes through `termsOf` first, which checks the business and the payment receiver and finds the
 * terms kept for the visit. A change builds new terms from the old ones and puts them back with
 * `keep`, which also returns them as the answer.
 */
import type { AutoPayment } from '../../src/core/rest/answers';
import { perVisit } from '../per-visit';
import type { ApiCall, ApiRoutes } from '../rest/api';
import { refuse, ResultCode } from '../rest/envelope';
import { flagOf, numberOf, recordOf, textOf, type RequestData } from '../rest/request-data';
import { DISTRIBUTOR } from '../stores/stores';
import { payerOf } from './charges';

/**
 * Makes a check for one range, both ends included. With 1 and 28, 28 passes while 29 and 1.5 fail.
 * What is no number becomes NaN, which `isInteger` turns down.
 */
const wholeNumber = (least: number, most: number) => (value: unknown) => {
  const number = numberOf(value, NaN);
  return Number.isInteger(number) && number >= least && number <= most;
};

/** When invoices can be paid by themselves, each with what its value may be. */
const WAYS: Readonly<Record<string, (value: unknown) => boolean>> = {
  day_of_month: wholeNumber(1, 28),
  // This way has no value of its own, so there is nothing to check.
  last_day_of_month: () => true,
  due_date_offset: wholeNumber(-365, 0),
  creation_date_offset: wholeNumber(0, 365),
};

const SAMPLE: AutoPayment = {
  enabled: true,
  enabled_setting: { due_date_offset: -5 },
  ransack_criteria: { open_amount_lt: 500, invoice_type_eq: 'regular_invoice' },
  settings: {
    day_of_month: { day_of_month: 15, enabled: false },
    last_day_of_month: { enabled: false },
    due_date_offset: { due_date_offset: -5, enabled: true },
    creation_date_offset: { creation_date_offset: 10, enabled: false },
  },
};

/**
 * Each new map holds the same `SAMPLE` object, so terms must be replaced and never changed in
 * place, or one visit would alter another's. A business other than 5201 has no entry and is
 * refused as not found.
 */
const keptTerms = perVisit(() => new Map([['5201', SAMPLE]]));

const termsOf = (call: ApiCall): AutoPayment => {
  if (call.entity.id !== payerOf(call)) refuse('You may not act for this business.', ResultCode.authorizationError);
  if (textOf(call.data['payment_receiver']) !== `${DISTRIBUTOR.id}_${DISTRIBUTOR.type}`) {
    refuse('No payment receiver was named.', ResultCode.missingParameter);
  }
  return keptTerms(call.session).get(call.entity.id) ?? refuse('AutoPay is not open to you.', ResultCode.notFound);
};

const keep = (call: ApiCall, terms: AutoPayment): AutoPayment => {
  keptTerms(call.session).set(call.entity.id, terms);
  return terms;
};

/**
 * Criteria without a limit pass as they are. Zero, negative amounts and NaN all fail `> 0` and are
 * refused, and a good limit is kept as a number.
 */
const limitIn = (criteria: RequestData): RequestData => {
  if (!('open_amount_lt' in criteria)) return criteria;
  const open_amount_lt = numberOf(criteria['open_amount_lt'], NaN);
  return open_amount_lt > 0 ? { ...criteria, open_amount_lt } : refuse('No such limit.', ResultCode.invalidParameter);
};

const changed = (call: ApiCall): AutoPayment => {
  const terms = termsOf(call);
  // A way that was not sent becomes an empty record, so the new settings still have an entry for
  // it.
  const ways = Object.keys(WAYS).map((name) => ({ name, sent: recordOf(call.data[name]) }));
  const chosen = ways.filter(({ sent }) => flagOf(sent['enabled']));
  // Exactly one way has to be enabled: none is refused just as two are. That is why `way` can be
  // taken as present below.
  const [way] = chosen.length === 1 ? chosen : refuse('Choose one way to pay.', ResultCode.invalidParameter);
  const { name, sent } = way!;
  if (!WAYS[name]!(sent[name])) refuse(`“${textOf(sent[name])}” is no ${name}.`, ResultCode.invalidParameter);
  // With `due_date_offset` chosen at -5, `enabled_setting` becomes `{ due_date_offset: -5 }`. The
  // last day of the month may come without a value and is then kept as true. Whether automatic
  // payment is on at all comes from the old terms, as only the toggle changes that.
  return keep(call, {
    ...terms,
    enabled_setting: { [name]: sent[name] ?? true },
    ransack_criteria: limitIn(recordOf(call.data['ransack_criteria'])),
    settings: Object.fromEntries(ways.map((one) => [one.name, { ...one.sent, enabled: one === way }])),
  });
};

/** How a business has its new invoices paid by themselves. */
export const autoPayCalls = (api: ApiRoutes): void => {
  api.get<AutoPayment>(':entity/payments/invoices/auto_pay', termsOf);
  api.patch<AutoPayment>(':entity/payments/invoices/auto_pay', changed);
  // Flips what is there, whatever the page that asks for it shows.
  api.post<AutoPayment>(':entity/payments/invoices/auto_pay/toggle', (call) => {
    const terms = termsOf(call);
    return keep(call, { ...terms, enabled: !terms.enabled });
  });
};
