/*
 * Turns calls about invoices, charges and automatic payment into requests on the road that is
 * passed in. The result has two groups, invoices and charges, and the functions keep no state of
 * their own. Most calls are told whose account is meant by an entity or a merchant id, which goes
 * into the path; the exports and the open balance take the current entity from the road's
 * configuration instead. Paths with an id in them are passed as functions, so they are built when
 * the road asks for them; the others are plain strings.
 */
import { LONGEST_ANSWER_MS } from '../../../shared/request';
import { entityPath, restPath } from '../../../shared/rest-path';
import type {
  AutoPayment,
  ChargeList,
  ChargeRecord,
  ChargedInvoices,
  ExportedRows,
  InvoiceList,
  InvoiceRecord,
  InvoicesTotal,
  OpenBalance,
} from '../answers/billing-answers';
import type { Identifier } from '../answers/common';
import type { RequestRoad } from '../request-road';
import type { Entity, Fields, MaybeId } from './call-types';

export interface InvoicesQuery {
  readonly ransackCriteria?: unknown;
  readonly withFullData?: boolean;
  readonly sort?: unknown;
}

export interface ChargesQuery {
  readonly skip?: number;
  readonly limit?: number;
  readonly order?: unknown;
  readonly ransackCriteria?: unknown;
  readonly receiver?: string;
}

/**
 * Every field is optional to the compiler, so a payment without a receiver or an amount still
 * compiles; the caller has to see to them.
 */
export interface OnAccountPayment {
  readonly receiver?: string;
  readonly amount?: unknown;
  readonly payment_method_id?: unknown;
  readonly charge_at?: unknown;
  readonly payment_note?: string;
}

/** Invoices and charges of a business account. */
export const billingCalls = (road: RequestRoad) => {
  // The tag applies to the template alone and call is joined on afterwards, so restPath never sees
  // it. That is why endings with a slash such as "sent/charge_invoices.json" can be passed, and
  // why call should stay a fixed text and not hold an id.
  const invoicePath = (entity: Entity, call: string) => () =>
    restPath`${entityPath(entity!)}/payments/invoices/` + call;
  const chargePath = (merchantId: MaybeId, call: string) => () =>
    restPath`merchants/${merchantId}/payments/charges/` + call;

  // Stands apart because it is handed out twice, at the top level and as invoices.getTotal. The
  // extra fields are spread last, so one named invoices_and_amounts would replace the argument.
  const getInvoicesTotal = (entity: Entity, invoices_and_amounts: unknown, fields?: Fields) =>
    road.postJSON<InvoicesTotal>(invoicePath(entity, 'get_total.json'), { invoices_and_amounts, ...fields });

  return {
    getInvoicesTotal,
    invoices: {
      // Skip counts invoices, not pages: with the default limit of 10 the third page needs skip
      // 20. Sorting and criteria come in the last argument, so whoever passes them must give skip
      // and limit too, or undefined to get the defaults.
      fetchInvoices: (
        entity: Entity,
        skip = 0,
        limit = 10,
        { ransackCriteria, withFullData, sort }: InvoicesQuery = {},
      ) =>
        road.getJSON<InvoiceList>(invoicePath(entity, 'sent.json'), {
          skip,
          limit,
          ransack_criteria: ransackCriteria,
          with_full_data: withFullData,
          sort,
          new_format: true,
        }),
      fetchInvoice: (entity: Entity, invoiceId: MaybeId) =>
        road.getJSON<InvoiceRecord>(() => restPath`${entityPath(entity!)}/payments/invoices/sent/${invoiceId}.json`, {
          with_orders: true,
        }),
      // The same body as for getInvoicesTotal, so a total can be asked for with exactly the values
      // that are then charged.
      chargeInvoices: (entity: Entity, invoices_and_amounts: unknown, fields?: Fields) =>
        road.postJSON<ChargedInvoices>(
          invoicePath(entity, 'sent/charge_invoices.json'),
          { invoices_and_amounts, ...fields },
          false,
          // A bar may pay a hundred at once.
          LONGEST_ANSWER_MS,
        ),
      getTotal: getInvoicesTotal,
      // Both defaults are needed: the outer one allows a call without an argument, the inner one a
      // call with an empty object. The receiver is read at each call, so it follows a change of
      // the entity in the configuration.
      exportSentInvoices: ({ ransackCriteria = {} }: { readonly ransackCriteria?: unknown } = {}) =>
        road.getJSON<ExportedRows>('payments/merchants/invoices/export.json', {
          ransack_criteria: ransackCriteria,
          receiver: road.config.actualEntityStr,
          without_line_items: true,
        }),
      getInvoicesBalance: () =>
        road.getJSON<OpenBalance>('payments/merchants/invoices/open_balance_sent.json', {
          receiver: road.config.actualEntityStr,
        }),
      getAutoPaymentSettings: (entity: Entity, fields?: Fields) =>
        road.getJSON<AutoPayment>(invoicePath(entity, 'auto_pay.json'), fields),
      toggleAutoPaymentSettings: (entity: Entity, fields?: Fields) =>
        road.postJSON<AutoPayment>(invoicePath(entity, 'auto_pay/toggle.json'), fields),
      // Shares its path with getAutoPaymentSettings; only the HTTP method tells reading from
      // changing. Toggling has a path of its own.
      updateAutoPaymentSettings: (entity: Entity, fields?: Fields) =>
        road.patchJSON<AutoPayment>(invoicePath(entity, 'auto_pay.json'), fields),
    },
    charges: {
      // Orders are left out unless asked for, whereas fetchInvoice always requests them.
      fetchSentCharge: (
        merchantId: MaybeId,
        chargeId: MaybeId,
        { with_orders = false }: { readonly with_orders?: boolean } = {},
      ) =>
        road.getJSON<ChargeRecord>(() => restPath`merchants/${merchantId}/payments/charges/sent/${chargeId}.json`, {
          with_orders,
        }),
      // Has no defaults for skip and limit, unlike fetchInvoices: what the caller leaves out is
      // passed to the road as undefined.
      fetchSentCharges: (merchantId: MaybeId, { ransackCriteria, skip, limit, order, receiver }: ChargesQuery = {}) =>
        road.getJSON<ChargeList>(chargePath(merchantId, 'sent.json'), {
          ransack_criteria: ransackCriteria,
          skip,
          limit,
          order,
          receiver,
        }),
      // The charge is named in the body and the merchant in the path. The direction is fixed, so
      // this call cancels from the sender's side only.
      cancelCharge: (merchantId: MaybeId, charge_id: MaybeId) =>
        road.postJSON<ChargeRecord>(chargePath(merchantId, 'cancel_scheduled_charge.json'), {
          charge_id,
          direction: 'sender',
        }),
      // The argument itself has no default, so calling it with nothing throws while it is taken
      // apart. A missing note becomes an empty text.
      placeOnAccountPayment: ({
        receiver,
        amount,
        payment_method_id,
        charge_at,
        payment_note = '',
      }: OnAccountPayment) =>
        road.postJSON<{ readonly id: Identifier }>('payments/merchants/charges/on_account_payment.json', {
          receiver,
          amount,
          payment_method_id,
          payment_note,
          charge_at,
        }),
      exportSentCharges: ({ ransackCriteria = {} }: { readonly ransackCriteria?: unknown } = {}) =>
        road.getJSON<ExportedRows>('payments/merchants/charges/export_sent.json', {
          ransack_criteria: ransackCriteria,
          receiver: road.config.actualEntityStr,
        }),
    },
  };
};
