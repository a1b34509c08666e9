import type { BilledLine, ChargeRecord } from '../../core/rest/answers';
import { wholeCents } from '../../kit/utilities/money-util';
import { Invoice, LineItem, billingDocument, numericDay } from '../../lines';

interface ChargeFields extends Omit<ChargeRecord, 'invoices' | 'charge_items'> {
  readonly invoices?: readonly Invoice[];
  readonly charge_items: readonly LineItem[];
}

/** What was paid for some lines, with their tax. */
export const chargeItemsTotal = (items: readonly BilledLine[]): number =>
  wholeCents(items.reduce((sum, item) => sum + (item.tax_amount?.units ?? 0) + (item.subtotal_amount?.units ?? 0), 0));

/** A payment of a business customer: of invoices, or onto his account. */
export class Charge extends billingDocument<ChargeFields>() {
  static fromAPI(record: ChargeRecord): Charge {
    return new Charge({
      ...record,
      invoices: record.invoices?.map(Invoice.fromAPI),
      charge_items: (record.charge_items ?? []).map(LineItem.fromAPI),
    });
  }

  #byInvoice?: Readonly<Record<string, readonly LineItem[]>>;

  get state() {
    return this.charge_state;
  }

  get lineItems() {
    return this.charge_items;
  }

  /** "03/07/2025", for a payment that was put off. */
  get paymentScheduledFor(): string {
    return numericDay(this.payment_scheduled_for);
  }

  get isScheduled(): boolean {
    return this.paymentScheduledFor !== '' && this.isSchedule;
  }

  get stateHistory() {
    return this.charge_state_history ?? [];
  }

  /** The day of a payment that was put off is yet to come. */
  get paymentDate() {
    return this.isScheduled ? this.payment_scheduled_for : this.payment_date;
  }

  get shortTransactionId(): string | undefined {
    return this.transaction_id?.slice(0, 8);
  }

  /** What was paid, by the key of the invoice that it was for. */
  get groupedChargeItemsByInvoice(): Readonly<Record<string, readonly LineItem[]>> {
    if (!this.#byInvoice) {
      // A plain record has members of its own, by whose names an invoice may go.
      const groups = Object.create(null) as Record<string, LineItem[]>;
      for (const item of this.charge_items) (groups[item.invoiceKey] ??= []).push(item);
      this.#byInvoice = groups;
    }
    return this.#byInvoice;
  }
}
