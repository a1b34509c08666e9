import { entityPath, restPath } from '../../../shared/rest-path';
import type { RequestRoad } from '../request-road';
import type { Entity, Fields, Id } from './call-types';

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

export interface OnAccountPayment {
  readonly receiver?: string;
  readonly amount?: unknown;
  readonly payment_method_id?: unknown;
  readonly charge_at?: unknown;
  readonly payment_note?: string;
}

export interface ExportedRows {
  readonly data: readonly unknown[];
  readonly file_name: string;
}

/** Invoices and charges of a business account. */
export const billingCalls = (road: RequestRoad) => {
  const invoicePath = (entity: Entity, call: string) => () =>
    restPath`${entityPath(entity!)}/payments/invoices/` + call;
  const chargePath = (merchantId: Id, call: string) => () => restPath`merchants/${merchantId}/payments/charges/` + call;

  const getInvoicesTotal = <T = unknown>(entity: Entity, invoices_and_amounts: unknown, fields?: Fields) =>
    road.postJSON<T>(invoicePath(entity, 'get_total.json'), { invoices_and_amounts, ...fields });

  return {
    getInvoicesTotal,
    invoices: {
      fetchInvoices: <T = { invoices: unknown[]; invoice_count: number }>(
        entity: Entity,
        skip = 0,
        limit = 10,
        { ransackCriteria, withFullData, sort }: InvoicesQuery = {},
      ) =>
        road.getJSON<T>(invoicePath(entity, 'sent.json'), {
          skip,
          limit,
          ransack_criteria: ransackCriteria,
          with_full_data: withFullData,
          sort,
          new_format: true,
        }),
      fetchInvoice: <T = unknown>(entity: Entity, invoiceId: Id) =>
        road.getJSON<T>(() => restPath`${entityPath(entity!)}/payments/invoices/sent/${invoiceId}.json`, {
          with_orders: true,
        }),
      chargeInvoices: <T = { id?: Id; error_message?: string }>(
        entity: Entity,
        invoices_and_amounts: unknown,
        fields?: Fields,
      ) => road.postJSON<T>(invoicePath(entity, 'sent/charge_invoices.json'), { invoices_and_amounts, ...fields }),
      getTotal: getInvoicesTotal,
      exportSentInvoices: ({ ransackCriteria = {} }: { readonly ransackCriteria?: unknown } = {}) =>
        road.getJSON<ExportedRows>('payments/merchants/invoices/export.json', {
          ransack_criteria: ransackCriteria,
          receiver: road.config.actualEntityStr,
          without_line_items: true,
        }),
      getInvoicesBalance: <T = unknown>() =>
        road.getJSON<T>('payments/merchants/invoices/open_balance_sent.json', {
          receiver: road.config.actualEntityStr,
        }),
      getAutoPaymentSettings: <T = unknown>(entity: Entity, fields?: Fields) =>
        road.getJSON<T>(invoicePath(entity, 'auto_pay.json'), fields),
      toggleAutoPaymentSettings: <T = unknown>(entity: Entity, fields?: Fields) =>
        road.postJSON<T>(invoicePath(entity, 'auto_pay/toggle.json'), fields),
      updateAutoPaymentSettings: <T = unknown>(entity: Entity, fields?: Fields) =>
        road.patchJSON<T>(invoicePath(entity, 'auto_pay.json'), fields),
    },
    charges: {
      fetchSentCharge: <T = unknown>(
        merchantId: Id,
        chargeId: Id,
        { with_orders = false }: { readonly with_orders?: boolean } = {},
      ) =>
        road.getJSON<T>(() => restPath`merchants/${merchantId}/payments/charges/sent/${chargeId}.json`, {
          with_orders,
        }),
      fetchSentCharges: <T = { charges: unknown[]; charge_count: number }>(
        merchantId: Id,
        { ransackCriteria, skip, limit, order, receiver }: ChargesQuery = {},
      ) =>
        road.getJSON<T>(chargePath(merchantId, 'sent.json'), {
          ransack_criteria: ransackCriteria,
          skip,
          limit,
          order,
          receiver,
        }),
      cancelCharge: <T = unknown>(merchantId: Id, charge_id: Id) =>
        road.postJSON<T>(chargePath(merchantId, 'cancel_scheduled_charge.json'), { charge_id, direction: 'sender' }),
      placeOnAccountPayment: ({
        receiver,
        amount,
        payment_method_id,
        charge_at,
        payment_note = '',
      }: OnAccountPayment) =>
        road.postJSON<{ readonly id: string | number }>('payments/merchants/charges/on_account_payment.json', {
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
