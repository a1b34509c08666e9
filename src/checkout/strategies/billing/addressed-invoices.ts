import { Injectable, computed, inject, signal } from '@angular/core';
import { PageAddress } from '../../../shared/page-address';
import { jsonText } from '../../../shared/plain-data';
import { CheckoutVisit } from '../../framework/checkout-visit';

/** Every other key of the address is the id of an invoice. */
const OWN_KEYS = ['checkoutType', 'chargeAt', 'ransackCriteria'];

function readRecord(text: string | undefined): object | undefined {
  try {
    const value: unknown = JSON.parse(text ?? '');
    return typeof value === 'object' && value && !Array.isArray(value) ? value : undefined;
  } catch {
    return undefined;
  }
}

/** The checkout's address says which invoices are paid, how much of each, and when. It is the only record of it. */
@Injectable()
export class AddressedInvoices {
  private readonly visit = inject(CheckoutVisit);
  private readonly text = signal(this.visit.readAddress().toString());
  private readonly address = computed(() => new PageAddress(this.text()));

  readonly amounts = computed<ReadonlyMap<string, string>>(
    () => new Map([...this.address().url.searchParams].filter(([key]) => !OWN_KEYS.includes(key))),
  );
  private readonly chosen = signal<ReadonlyMap<string, number>>(new Map());
  /** What the shopper has changed himself, as text. Amounts also change when invoices are read again. */
  readonly decisions = computed(() => jsonText([...this.chosen(), this.chargeAt()]));
  /** Empty for a payment that is made at once. */
  readonly chargeAt = computed(() => this.address().get('chargeAt') ?? '');

  /** Criteria of the list of invoices; nothing when the address names none either. */
  get criteria(): object | undefined {
    const ids = [...this.amounts().keys()];
    return ids.length ? { id_in: ids } : readRecord(this.address().get('ransackCriteria'));
  }

  choose(amounts: ReadonlyMap<string, number>): void {
    this.chosen.set(amounts);
    this.keepAmounts(amounts);
  }

  keepAmounts(amounts: ReadonlyMap<string, number>): void {
    const address = new PageAddress(this.text()).remove('ransackCriteria');
    for (const id of this.amounts().keys()) address.remove(id);
    for (const [id, amount] of amounts) address.set(id, amount);
    this.keep(address);
  }

  /** Back leads here again: then what is left of them counts, and not what has just been paid. */
  forgetAmounts(): void {
    if (this.visit.standsApart) return;
    const address = new PageAddress(this.text());
    for (const id of this.amounts().keys()) address.set(id, '');
    address.replaceState();
  }

  keepChargeAt(chargeAt: string | undefined): void {
    const address = new PageAddress(this.text());
    this.keep(chargeAt ? address.set('chargeAt', chargeAt) : address.remove('chargeAt'));
  }

  private keep(address: PageAddress): void {
    if (!this.visit.standsApart) address.replaceState();
    this.text.set(address.toString());
  }
}
