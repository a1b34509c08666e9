import type { BilledLine, InvoiceRecord } from '../../core/rest/answers';
import { wholeCents } from '../../kit/utilities/money-util';
import { daysUntil, numericDay } from './billing-dates';
import { billingDocument } from './billing-document';
import { LineItem } from './line-item';

const PAYABLE = ['open', 'partially_paid', 'charging', 'payment_confirmed', 'scheduled', 'chargedback'];
/** States of whatever still has to be paid, also where that is not done here. */
export const UNPAID_STATES: readonly string[] = [...PAYABLE, 'failed', 'pending'];

/** States in which somebody has paid, and the money has not come yet. */
const UNDER_WAY = ['charging', 'payment_confirmed', 'scheduled'];

interface InvoiceFields extends Omit<
  InvoiceRecord,
  'invoice_items' | 'line_items_with_open_amounts' | 'open_invoices_for_credit'
> {
  readonly invoice_items: readonly LineItem[];
  readonly line_items_with_open_amounts: readonly LineItem[];
  readonly open_invoices_for_credit?: readonly Invoice[];
}

const linesOf = (records: readonly BilledLine[] | undefined) => (records ?? []).map(LineItem.fromAPI);

const readInvoice = (record: InvoiceRecord): InvoiceFields => ({
  ...record,
  is_credit: record.is_credit ?? false,
  is_unapplied_cash: record.is_unapplied_cash ?? false,
  invoice_items: linesOf(record.invoice_items),
  line_items_with_open_amounts: linesOf(record.line_items_with_open_amounts),
  open_invoices_for_credit: record.open_invoices_for_credit?.map(Invoice.fromAPI),
});

/** An invoice of a business customer, or a credit that he can use to pay one. */
export class Invoice extends billingDocument<InvoiceFields>() {
  static fromAPI(record: InvoiceRecord): Invoice {
    return new Invoice(readInvoice(record));
  }

  override get externalId() {
    return this.external_invoice_id || this.external_resource_id;
  }

  get state() {
    return this.invoice_state;
  }

  get stateHistory() {
    return this.invoice_state_history ?? [];
  }

  get lineItems() {
    return this.invoice_items;
  }

  override get totalAmount(): number {
    return wholeCents(this.total_amount ?? 0);
  }

  get openAmount(): number {
    return wholeCents(this.open_amount ?? 0);
  }

  override get isCredit(): boolean {
    return Boolean(this.is_credit) || this.openAmount < 0;
  }

  get maximumAmountToPay(): number {
    return this.isCredit ? 0 : this.openAmount;
  }

  get minimumAmountToPay(): number {
    return this.isCredit ? this.openAmount : 0;
  }

  get isOpen(): boolean {
    return this.state === 'open';
  }

  get partiallyPaid(): boolean {
    return this.state === 'partially_paid';
  }

  get charging(): boolean {
    return this.state === 'charging';
  }

  get inPayableState(): boolean {
    return PAYABLE.includes(this.state ?? '');
  }

  get isPaid(): boolean {
    return this.state === 'paid' || this.state === 'used';
  }

  get isUnappliedCash(): boolean {
    return Boolean(this.is_unapplied_cash);
  }

  get canBePaid(): boolean {
    return this.inPayableState && !this.isUnappliedCash && this.openAmount !== 0;
  }

  /** What no payment covers yet, be it one that is scheduled or one that is on its way. */
  get uncoveredAmount(): number {
    const planned = this.payments_scheduled_for_with_amount;
    if (UNDER_WAY.includes(this.state ?? '') && !planned?.length) return 0;
    const covered = (planned ?? []).reduce((sum, { amount }) => sum + amount, 0);
    return Math.abs(covered) < Math.abs(this.openAmount) ? wholeCents(this.openAmount - covered) : 0;
  }

  /** Tells whoever is about to pay it that he has done so already. */
  get paymentUnderWay(): string {
    if (this.hasSchduledPayments) return `Payment scheduled for ${this.paymentsScheduledFor}`;
    return UNDER_WAY.includes(this.state ?? '') ? 'A payment is on its way' : '';
  }

  get isTotalAmountDifferentThanOpenAmount(): boolean {
    return this.totalAmount !== this.openAmount;
  }

  get friendlyInvoiceName(): string | undefined {
    return this.data_import_metadata?.friendly_invoice_name;
  }

  get invoiceType(): string {
    return this.friendlyInvoiceName || (this.isCredit ? 'Credit' : 'Invoice');
  }

  get relatedExternalInvoiceIds() {
    return this.related_external_invoice_ids ?? [];
  }

  get hasRelatedExternalInvoiceIds(): boolean {
    return this.relatedExternalInvoiceIds.length > 0;
  }

  get openInvoicesForCredit() {
    return this.open_invoices_for_credit ?? [];
  }

  get openCreditsForInvoice() {
    return this.open_credits_for_invoice ?? [];
  }

  get openLineItemsAmounts() {
    return this.line_items_with_open_amounts;
  }

  get scheduledCharges() {
    return (this.charges ?? []).filter(({ charge_state }) => charge_state === 'scheduled');
  }

  get hasSchduledPayments(): boolean {
    return Boolean(this.payments_scheduled_for?.length);
  }

  get paymentsScheduledFor(): string {
    const dates = (this.payments_scheduled_for ?? []).map((entry) => (typeof entry === 'string' ? entry : entry.date));
    return dates.map(numericDay).join(', ');
  }

  /** Whole days until it is due, negative afterwards. Nothing for an invoice without a due date. */
  get dueInDays(): number | undefined {
    return this.invoice_due_date ? daysUntil(this.invoice_due_date) : undefined;
  }

  get isOverdue(): boolean {
    return (this.dueInDays ?? 0) < 0 && !this.isPaid && !this.isCredit;
  }

  /**
   * What is still open of each line, beside what it came to. A line of which nothing is known stays as it is, and so do
   * those of a paid invoice, which is a receipt.
   */
  openAmountsForLineItems(items: readonly LineItem[]): readonly LineItem[] {
    if (this.isPaid) return items;
    return items.map((item) => {
      const open = this.openLineItemsAmounts.find(({ uniqueIdentifier }) => uniqueIdentifier === item.uniqueIdentifier);
      return new LineItem({ ...(open ?? item), orignalSubtotalAmount: item.subtotalAmount });
    });
  }

  /** Whether a line of a payment is about this invoice. */
  isMeantBy({ invoiceKey }: LineItem): boolean {
    return invoiceKey === this.id || (Boolean(this.externalId) && invoiceKey === this.externalId);
  }
}
