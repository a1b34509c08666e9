/*
 * Derives identifiers, amounts and groups of lines from the fields of a billing record, which it
 * reads from `this`. Subclasses supply `lineItems` and `state`. The lists build on one another:
 * lines lead to ordered products, these to groups by order, and the groups to summaries with
 * totals. Each of these derived lists is computed at its first reading and then kept for the life
 * of the document, so later changes to the lines don't show in it.
 */
import { Product } from '../../core/models/product';
import type { BillingRecord, PriceDescriptor } from '../../core/rest/answers';
import { onlyNonZeros } from '../../kit/price-lines/price-lines';
import { recordModel } from '../../shared/record-model';
import { groupByOrder, summaryOf } from './billed-orders';
import type { LineItem } from './line-item';

/** What an invoice and a payment have in common: numbers, prices, and the lines with the orders that they bill. */
export abstract class BillingDocument extends recordModel<BillingRecord>() {
  abstract get lineItems(): readonly LineItem[];
  abstract get state(): string | undefined;

  readonly #found = new Map<string, unknown>();

  get externalId(): string | null | undefined {
    return this.external_resource_id;
  }

  /**
   * An empty external id counts as none, which `??` would not do.
   */
  get displayableId(): string {
    return this.externalId || this.id;
  }

  get shortId(): string {
    return this.id.slice(0, 8);
  }

  get externalOrShortId(): string {
    return this.externalId || this.shortId;
  }

  get externalInvoiceTerms(): string | null | undefined {
    return this.external_invoice_terms;
  }

  get billingFromDateOrCreatedAt(): string | undefined {
    return this.billing_period?.from_date || this.created_at;
  }

  get priceDescriptors(): readonly PriceDescriptor[] {
    return this.payment_details?.price_descriptors ?? [];
  }

  get nonZerosPriceDescriptors(): readonly PriceDescriptor[] {
    return onlyNonZeros(this.priceDescriptors);
  }

  get totalAmount(): number {
    return this.payment_details?.total_amount?.units ?? 0;
  }

  get isCredit(): boolean {
    return this.totalAmount < 0;
  }

  get isSchedule(): boolean {
    return this.state === 'scheduled';
  }

  /**
   * Lines for ordered products are left out here, but not from the credits. With subtotals of 20
   * (ordered), 5 (not ordered) and -3 (ordered), the debits are 5, the credits -3, and `sposItems`
   * holds 20 and -3. A subtotal of 0 is a debit.
   */
  get debitLineItems(): readonly LineItem[] {
    return this.once('debit', () =>
      this.lineItems.filter((item) => !item.referenced_item?.single_product_order && item.subtotalAmount >= 0),
    );
  }

  get hasDebitLineItems(): boolean {
    return this.debitLineItems.length > 0;
  }

  get creditLineItems(): readonly LineItem[] {
    return this.once('credit', () => this.lineItems.filter((item) => item.subtotalAmount < 0));
  }

  get hasCreditLineItems(): boolean {
    return this.creditLineItems.length > 0;
  }

  /** Lines for products that were ordered. */
  get sposItems(): readonly LineItem[] {
    return this.once('spoLines', () => this.lineItems.filter((item) => item.referenced_item?.single_product_order));
  }

  get allSpos() {
    // Both assertions hold because `sposItems` keeps only lines that have such a product.
    return this.once('spos', () => this.sposItems.map((item) => item.referenced_item!.single_product_order!));
  }

  get hasSpos(): boolean {
    return this.allSpos.length > 0;
  }

  get productsFromAllSpos(): readonly Product[] {
    return this.once('products', () => this.allSpos.map((spo) => Product.fromSpo(spo)));
  }

  get groupedSposByMpo() {
    return this.once('groups', () => groupByOrder(this.allSpos));
  }

  /**
   * Products without an order share one summary, whose `short_id` is undefined.
   */
  get orders() {
    return this.once('orders', () => this.groupedSposByMpo.map(summaryOf));
  }

  get hasOrders(): boolean {
    return this.orders.length > 0;
  }

  /** Lists stay the same lists, so that what shows them is not drawn anew. */
  private once<T>(name: string, find: () => T): T {
    // Asking with `has` also keeps a result that is undefined. Every name must belong to one
    // getter: a second one using it would get the first one's list, and the cast below would hide
    // that.
    if (!this.#found.has(name)) this.#found.set(name, find());
    return this.#found.get(name) as T;
  }
}

/** The base for documents whose records hold more: `class Invoice extends billingDocument<InvoiceRecord>()`. */
export const billingDocument = <R extends BillingRecord>() =>
  BillingDocument as unknown as abstract new (record: R) => BillingDocument & R;
