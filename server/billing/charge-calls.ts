/*
 * Answers the calls that list, show, cancel and export a business's charges. The handlers take the
 * payer's charges from chargesOf, swap the invoices noted on them for current records through
 * withInvoices, and let findCharges filter and sort where a list is wanted. The routes under a
 * merchant id pass through ownCharges, which compares that id with the payer; the export has no
 * such id in its path and goes by the payer alone. Canceling is the one step that writes: it puts
 * a new list into keptCharges.
 */
import type * as Answers from '../../src/core/rest/answers';
import { isDay, storeDay } from '../../src/shared/store-time';
import type { ApiCall, ApiRoutes } from '../rest/api';
import { refuse, ResultCode } from '../rest/envelope';
import { pageOf, textOf } from '../rest/request-data';
import { invoicesOf } from './bills';
import { findCharges } from './charge-search';
import { chargesOf, keptCharges, payerOf } from './charges';
import { tradeStore } from '../stores/stores';

/** With their invoices as those are by now. */
const withInvoices = (call: ApiCall, charges: readonly Answers.ChargeRecord[]): readonly Answers.ChargeRecord[] => {
  // The copies have their charges emptied, so that an answer doesn't nest charges in invoices in
  // charges. An id that this map lacks is dropped from the charge by the flatMap below.
  const invoices = new Map(invoicesOf(call).map((invoice) => [invoice.id, { ...invoice, charges: [] }]));
  return charges.map((charge) => ({
    ...charge,
    invoices: (charge.invoices ?? []).flatMap(({ id }) => invoices.get(id) ?? []),
  }));
};

const ownCharges = (call: ApiCall): readonly Answers.ChargeRecord[] => {
  if (call.params['merchantId'] !== payerOf(call)) {
    refuse('You may not act for this business.', ResultCode.authorizationError);
  }
  return withInvoices(call, chargesOf(call));
};

const chargeOf = (call: ApiCall, id: string): Answers.ChargeRecord =>
  ownCharges(call).find((charge) => charge.id === id) ?? refuse('We can’t find this payment.', ResultCode.notFound);

const sentCharges = (call: ApiCall): Answers.ChargeList => {
  const found = findCharges(ownCharges(call), call.data);
  // The count covers everything found, not just the page that is sent.
  return { charges: pageOf(found, call.data, 10), charge_count: found.length };
};

const cancelCharge = (call: ApiCall): Answers.ChargeRecord => {
  const charge = chargeOf(call, textOf(call.data['charge_id']));
  // A second cancel of the same charge ends here as well, since its state is then canceled.
  if (charge.charge_state !== 'scheduled') {
    refuse('This payment has already begun and can’t be unscheduled.', ResultCode.invalidTransaction);
  }
  const step = { to_state: 'canceled', time: new Date().toISOString() };
  const canceled: Answers.ChargeRecord = {
    ...charge,
    charge_state: 'canceled',
    charge_state_history: [...(charge.charge_state_history ?? []), step],
  };
  // Swapping the record at its own place keeps the list newest first.
  const charges = chargesOf(call).map((own) => (own.id === charge.id ? canceled : own));
  keptCharges(call.session).set(payerOf(call), charges);
  return chargeOf(call, charge.id);
};

/** On the store's calendar. */
const dayOf = (date: string | null | undefined): string =>
  isDay(date ?? '') ? date! : storeDay(new Date(date ?? ''), tradeStore.timezone);

/**
 * Unlike the list of sent charges, this isn't cut into pages. A scheduled charge shows the day it
 * is planned for, others their payment date. A total of 310 is written as 310.00.
 */
const exportedCharges = (call: ApiCall): Answers.ExportedRows => ({
  data: findCharges(withInvoices(call, chargesOf(call)), call.data).map((charge) => ({
    'Payment #': charge.external_resource_id ?? charge.id,
    'Transaction ID': charge.transaction_id ?? '',
    'Payment Date': dayOf((charge.charge_state === 'scheduled' && charge.payment_scheduled_for) || charge.payment_date),
    Invoices: (charge.invoices ?? []).map(({ id, external_invoice_id: name }) => name ?? id).join(', '),
    Note: charge.payment_note ?? '',
    Status: charge.charge_state,
    Total: charge.total_amount?.toFixed(2),
  })),
  file_name: 'payments.csv',
});

/** What businesses have paid, and what they will. */
export const chargeCalls = (api: ApiRoutes): void => {
  api.get<Answers.ChargeList>('merchants/:merchantId/payments/charges/sent', sentCharges);
  api.get<Answers.ChargeRecord>('merchants/:merchantId/payments/charges/sent/:chargeId', (call) =>
    chargeOf(call, call.params['chargeId'] ?? ''),
  );
  api.post<Answers.ChargeRecord>('merchants/:merchantId/payments/charges/cancel_scheduled_charge', cancelCharge);
  api.get<Answers.ExportedRows>('payments/merchants/charges/export_sent', exportedCharges);
};
