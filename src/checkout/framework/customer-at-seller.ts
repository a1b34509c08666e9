import { Injectable, computed, effect, inject, signal, untracked } from '@angular/core';
import { SellerConfig } from '../../core/configuration/seller-config';
import { CustomerManager } from '../../core/customer/customer-manager';
import { CustomerModel } from '../../core/models/customer';
import { sameId } from '../../core/models/same-id';
import type { Merchant } from '../../kit/merchant/merchant';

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
    const isCurrent = () => seller === this.config.actualEntityStr;
    if (customer.isCustomer && isCurrent()) {
      const [credit, methods] = await Promise.allSettled([
        this.customers.maybeLoadAdditionalResources(),
        this.customers.listPaymentMethods(),
      ]);
      if (!isCurrent()) return;
      const now = this.customers.getCustomer();
      if (sameId(now.id, customer.id)) {
        // Without an answer there is none, rather than what another store owes him.
        now.keepCredits(credit.status === 'fulfilled' ? customer : new CustomerModel());
        now.creditCards = methods.status === 'fulfilled' ? methods.value : undefined;
      }
    }
    if (isCurrent()) this.known.set(seller);
  }
}
