import { Injectable, computed, inject, linkedSignal } from '@angular/core';
import { CustomerManager } from '../../core/customer/customer-manager';
import { drawnPage, noteDrawnFor } from './drawn-page';

interface Buyer {
  /** Empty for a visitor. */
  readonly id: string;
  /** The business for which he buys; nothing until it is known. */
  readonly business?: string;
}

interface Turn extends Partial<Buyer> {
  readonly count: number;
}

/** What the server says of products depends on who asks, so whatever holds some asks again for somebody else. */
@Injectable({ providedIn: 'root' })
export class CustomerTurns {
  private readonly customers = inject(CustomerManager);

  private readonly turn = linkedSignal<Buyer | undefined, Turn>({
    source: () => {
      const { isReady, id, merchant } = this.customers.getCustomer();
      return isReady ? { id: String(id ?? ''), business: merchant?.id?.toString() } : undefined;
    },
    computation: (buyer, previous) => {
      const before = previous?.value ?? { count: 0 };
      if (!buyer) return before;
      const { id, business = id === before.id ? before.business : undefined } = buyer;
      if (id === before.id && business === before.business) return before;
      const isNews = before.id !== undefined && (id !== before.id || before.business !== undefined);
      return { id, business, count: before.count + Number(isNews) };
    },
  });

  constructor() {
    this.customers.follow(({ id, isReady }) => void (isReady && noteDrawnFor(String(id ?? ''))), true);
  }

  /** Grows when somebody signs in or out, or buys for another business. The one for whom the page was loaded is no news. */
  readonly count = computed(() => this.turn().count);

  /** Names him, and the business for which he buys. */
  readonly buyer = computed(() => {
    const { id = '', business = '' } = this.turn();
    return `${id} for ${business}`;
  });

  /** Whether what the page came with was told to somebody else, or may have been. */
  readonly isForeign = computed(() => {
    const { id, count } = this.turn();
    return count === 0 && drawnPage.customer !== undefined && id !== drawnPage.customer;
  });
}
