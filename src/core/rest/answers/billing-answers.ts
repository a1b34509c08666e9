import type { PaymentMethodRecord } from '../../../shared/payment-method';
import type { StoredProductOptionRow } from '../../models/product-record';
import type { OrderTotals } from './checkout-answers';
import type { Identifier, Money, Party, PriceDescriptor } from './common';

/** What an invoice and a payment have in common. */
export interface BillingRecord {
  readonly id: string;
  readonly external_resource_id?: string | null;
  readonly external_invoice_terms?: string | null;
  readonly billing_period?: { readonly from_date?: string } | null;
  readonly created_at?: string;
  readonly payment_details?: {
    readonly total_amount?: Money;
    readonly price_descriptors?: readonly PriceDescriptor[];
  };
}

/** A product of an order, as it is billed. */
export interface BilledProductOrder extends StoredProductOptionRow {
  readonly tax?: number | null;
  /** The order that it belongs to. */
  readonly mpo?: {
    readonly id?: Identifier;
    readonly state?: string;
    readonly type?: string;
    readonly pretty_type?: string;
  } | null;
}

export interface BilledLine {
  /** "DELIVERY_CHARGE" and the like. */
  readonly item_type?: string;
  readonly unique_identifier?: string;
  readonly number_of_units?: number;
  readonly description?: string;
  /** Negative for a credit. */
  readonly subtotal_amount?: Money;
  readonly tax_amount?: Money;
  readonly referenced_item?: { readonly single_product_order?: BilledProductOrder | null } | null;
  /** Ends with the id of the invoice that the line belongs to. */
  readonly originating_invoice_reference?: string;
  readonly item_reference?: string;
}

export interface InvoiceRecord extends BillingRecord {
  readonly external_invoice_id?: string | null;
  readonly external_invoice_pdf_url?: string | null;
  readonly invoice_pdf_url?: string | null;
  readonly invoice_due_date?: string;
  readonly invoice_state?: string;
  readonly invoice_state_history?: readonly StateChange[];
  readonly total_amount?: number;
  /** What is still to be paid; negative for a credit. */
  readonly open_amount?: number;
  readonly is_credit?: boolean;
  readonly is_unapplied_cash?: boolean;
  readonly invoice_items?: readonly BilledLine[];
  readonly line_items_with_open_amounts?: readonly BilledLine[];
  readonly open_invoices_for_credit?: readonly InvoiceRecord[];
  readonly open_credits_for_invoice?: readonly InvoiceRecord[];
  readonly related_external_invoice_ids?: readonly string[];
  readonly charges?: readonly ChargeRecord[];
  readonly invoice_charge_history?: readonly BillingEvent[];
  readonly payments_scheduled_for?: readonly (string | { readonly date: string })[];
  readonly payments_scheduled_for_with_amount?: readonly { readonly date: string; readonly amount: number }[];
  readonly data_import_metadata?: { readonly friendly_invoice_name?: string } | null;
}

/** Something that happened to an invoice or to what a business owes. */
export interface BillingEvent {
  readonly state?: string;
  readonly timestamp?: string;
  readonly description?: string;
  readonly user?: { readonly name?: string; readonly charge_source?: string } | null;
}

export interface StateChange {
  readonly to_state?: string;
  readonly time?: string;
  readonly message?: string;
  readonly modifier?: { readonly name?: string } | null;
  readonly event_data?: { readonly charge_source?: string } | null;
}

export interface ChargeRecord extends BillingRecord {
  readonly transaction_id?: string;
  readonly charge_state?: string;
  readonly charge_state_history?: readonly StateChange[];
  readonly payment_date?: string;
  readonly payment_scheduled_for?: string | null;
  readonly payment_note?: string | null;
  readonly error_message?: string | null;
  readonly invoices?: readonly InvoiceRecord[];
  readonly charge_items?: readonly BilledLine[];
  readonly total_amount?: number;
  readonly price_unit?: { readonly subtotal_amount?: Money; readonly tax_amount?: Money } | null;
  readonly payment_method?: PaymentMethodRecord | null;
  readonly receiver?: Party | null;
  readonly sender?: { readonly email?: string } | null;
}

export interface InvoiceList {
  readonly invoices: readonly InvoiceRecord[];
  readonly invoice_count: number;
}

export interface ChargeList {
  readonly charges: readonly ChargeRecord[];
  readonly charge_count: number;
}

/** What the chosen amounts come to, and what they do to each invoice. */
export interface InvoicesTotal extends OrderTotals {
  readonly line_items?: readonly BilledLine[];
}

export interface ChargedInvoices {
  readonly id?: Identifier;
  readonly error_message?: string;
}

export interface ExportedRows {
  readonly data: readonly unknown[];
  readonly file_name: string;
}

export interface OpenBalance {
  /** Negative. */
  readonly credits_sum: number;
  readonly credits_count: number;
  readonly regular_sum: number;
  readonly regular_invoices_count: number;
  readonly balance_history?: readonly ((Omit<BillingEvent, 'timestamp'> & { readonly time?: string }) | null)[];
}

/** When invoices are paid by themselves, and which. */
export interface AutoPayment {
  readonly enabled: boolean;
  /** Its first key names the chosen way. */
  readonly enabled_setting?: Readonly<Record<string, unknown>>;
  /** Which invoices. The distributor may have set more than the limit. */
  readonly ransack_criteria?: { readonly open_amount_lt?: number | null; readonly [key: string]: unknown } | null;
  readonly settings?: Readonly<Record<string, { readonly enabled?: boolean; readonly [key: string]: unknown }>>;
}
