import { Injectable, computed, effect, inject, signal, untracked } from '@angular/core';
import { SellerConfig } from '../../core/configuration/seller-config';
import { CustomerManager } from '../../core/customer/customer-manager';
import { CustomerModel } from '../../core/models/customer';
import { sameId } from '../../core/models/same-id';
import type { Merchant } from '../../kit/merchant/merchant';
import { answerWithin } from '../../shared/answer-within';

/** A checkout begins without them, and asks again for cards that are needed. */
const PATIENCE_MS = 10_000;

/**
 * Each store of a chain owes the customer something else, and keeps other cards for him. His record says what he has at the
 * store that sells: that of a checkout while one is open, and afterwards that of the page again.
 */
@Injectable({ providedIn: 'root' })
export class CustomerAtSeller {
  private readonly config = inject(SellerConfig);
  private readonly customers = inject(CustomerManager);
  /** The store that the customer's record speaks of. */
  private readonly known = signal(this.config.actualEntityStr);

  readonly isKnown = computed(() => this.known() === this.config.actualEntityStr);

  constructor() {
    effect(() => {
      if (!this.isKnown()) untracked(() => void this.ask(this.config.actualEntityStr));
    });
  }

  /** From now on this store sells, until what comes back is called. */
  enter(seller: Merchant): () => void {
    return this.config.buyFrom(seller.toJSON());
  }

  private async ask(seller: string | undefined): Promise<void> {
    const customer = await this.customers.whenKnown();
    if (seller !== this.config.actualEntityStr) return;
    if (customer.isCustomer) {
      // Without an answer there is nothing, rather than what he has at another store.
      customer.keepCredits(new CustomerModel());
      customer.creditCards = undefined;
      const answers = [this.askForCredit(customer), this.askForCards(customer, seller)];
      await answerWithin(PATIENCE_MS, Promise.allSettled(answers), '').catch(() => undefined);
    }
    if (seller === this.config.actualEntityStr) this.known.set(seller);
  }

  private async askForCredit(customer: CustomerModel): Promise<void> {
    await this.customers.maybeLoadAdditionalResources();
    // A saved detail has made a new record of the same person meanwhile.
    const now = this.customers.getCustomer();
    if (now !== customer && sameId(now.id, customer.id)) now.keepCredits(customer);
  }

  private async askForCards(customer: CustomerModel, seller: string | undefined): Promise<void> {
    const methods = await this.customers.listPaymentMethods();
    const now = this.customers.getCustomer();
    if (seller === this.config.actualEntityStr && sameId(now.id, customer.id)) now.creditCards = methods;
  }
}
