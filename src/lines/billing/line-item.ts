import type { BilledLine, Money } from '../../core/rest/answers';
import { wholeCents } from '../../kit/utilities/money-util';
import { recordModel } from '../../shared/record-model';

/** Ids of test systems begin with it, and have the character in them that ends all others. */
const TEST = 'qz_test_';

interface LineFields extends BilledLine {
  /** What the line came to before anything was paid, beside what is still open of it. */
  readonly orignalSubtotalAmount?: number;
}

const sumOf = (amounts: readonly (Money | undefined)[]): Money => {
  const cents = amounts.reduce((sum, amount) => sum + (amount?.cents ?? 0), 0);
  return { cents, currency: 'USD', units: cents / 100 };
};

/** One line of an invoice or of a payment. */
export class LineItem extends recordModel<LineFields>() {
  static fromAPI(record: LineFields): LineItem {
    return new LineItem(record);
  }

  /** One line in the place of several: what a payment did for one invoice. */
  static mergeLineItems(items: readonly BilledLine[] | undefined): LineItem | undefined {
    return (
      items &&
      new LineItem({
        number_of_units: items.reduce((sum, item) => sum + (item.number_of_units ?? 0), 0),
        subtotal_amount: sumOf(items.map((item) => item.subtotal_amount)),
        tax_amount: sumOf(items.map((item) => item.tax_amount)),
      })
    );
  }

  get subtotalAmount(): number {
    return this.subtotal_amount?.units ?? 0;
  }

  get taxAmount(): number {
    return this.tax_amount?.units ?? 0;
  }

  get totalAmount(): number {
    return wholeCents(this.taxAmount + this.subtotalAmount);
  }

  get uniqueIdentifier(): string | undefined {
    return this.unique_identifier;
  }

  get numberOfUnits(): number | undefined {
    return this.number_of_units;
  }

  get isOriginalSubtotalDifferentThanTotalAmount(): boolean {
    return Boolean(this.orignalSubtotalAmount) && this.orignalSubtotalAmount !== this.subtotalAmount;
  }

  /** The invoice that it belongs to, from the end of its reference: "INV-1" is not "INV-10". */
  get invoiceKey(): string {
    const reference = this.originating_invoice_reference || this.item_reference || '';
    const [, test] = reference.split(TEST);
    return test === undefined ? reference.split('_').at(-1)! : TEST + test;
  }
}
