import { signal, untracked } from '@angular/core';
import type { CorporateOrderRecord, CorporateRecipient } from '../../../core/rest/answers';
import { wholeCents } from '../../../kit/utilities/money-util';
import { recordModel } from '../../../shared/record-model';

let lastKey = 0;

/** A recipient as he is being entered, or as he came from the server. */
type RecipientRecord = Partial<CorporateRecipient & Pick<CorporateOrderRecipient, 'key' | 'stored'>>;

/** The recipient of a gift, and the address. Without an `id` the server does not know him yet. */
export class CorporateOrderRecipient extends recordModel<CorporateRecipient>() {
  /** Tells him from the others, whatever changes about him or the list. */
  readonly key: number;
  /** What the server has of him, beside what has been typed since. */
  readonly stored?: CorporateRecipient;

  constructor(record: RecipientRecord = {}) {
    super(record);
    this.key = record.key ?? ++lastKey;
    this.stored = record.stored ?? (record.id ? (record as CorporateRecipient) : undefined);
  }

  /** One of whom nothing is known. */
  static createPristine(): CorporateOrderRecipient {
    const address = { street_address: '', city: '', state: '', zipcode: '', apt: '' };
    return new CorporateOrderRecipient({ id: '', name: '', email: '', gift_note: '', phone_number: '', address });
  }
}

type ProductLine = NonNullable<CorporateOrderRecord['single_product_orders']>[number];

interface Content extends CorporateOrderRecord {
  readonly recipients: readonly CorporateOrderRecipient[];
  readonly single_product_orders: readonly ProductLine[];
}

const wrap = (recipients: readonly CorporateRecipient[] | null | undefined) =>
  (recipients ?? []).map((recipient) =>
    recipient instanceof CorporateOrderRecipient ? recipient : new CorporateOrderRecipient(recipient),
  );

/**
 * The same goods for many recipients. The steps in which it is prepared share one of these, and whatever reads it
 * follows each change.
 */
export class CorporateOrder {
  private readonly content = signal<Content>({ id: '', state: '', recipients: [], single_product_orders: [] });

  constructor(record: Partial<CorporateOrderRecord>) {
    this.update(record);
  }

  /** What identifies it in every request. */
  get id(): string {
    return this.content().id;
  }

  /** Those that the server keeps, and those that are still being entered. */
  get recipients(): readonly CorporateOrderRecipient[] {
    return this.content().recipients;
  }

  /** What each recipient gets. */
  get single_product_orders(): readonly ProductLine[] {
    return this.content().single_product_orders;
  }

  /** Takes over an answer of the server. Fields that it lacks stay, but for the two lists. */
  update(record: Partial<CorporateOrderRecord>): void {
    this.content.set({
      ...untracked(this.content),
      ...record,
      single_product_orders: record.single_product_orders ?? [],
      recipients: wrap(record.recipients),
    });
  }

  setRecipients(recipients: readonly CorporateRecipient[]): void {
    this.content.update((content) => ({ ...content, recipients: wrap(recipients) }));
  }

  /** Whether the server keeps at least one. */
  hasRecipients(): boolean {
    return this.recipients.some(({ id }) => Boolean(id));
  }

  getRecipients(): readonly CorporateOrderRecipient[] {
    return this.recipients;
  }

  getPricePerRecipient(): number {
    return wholeCents(
      this.single_product_orders.reduce((sum, { price = 0, quantity = 0 }) => sum + price * quantity, 0),
    );
  }

  getSingleProductOrders(): readonly ProductLine[] {
    return this.single_product_orders;
  }

  /** "draft" until it is placed, "pending" until the store approves it. */
  getState(): string {
    return this.content().state;
  }

  isPlaced(): boolean {
    return this.getState() !== 'draft';
  }

  toJSON(): object {
    return this.content();
  }
}
