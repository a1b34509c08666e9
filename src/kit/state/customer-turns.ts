import { Injectable, computed, inject, linkedSignal } from '@angular/core';
import { CustomerManager } from '../../core/customer/customer-manager';
import { drawnPage, noteDrawnFor } from './drawn-page';

interface Turn {
  /** Nothing until it is known who is signed in; empty for a visitor. */
  readonly id?: string;
  readonly count: number;
}

/** What the server says of products depends on who asks, so whatever holds some asks again for somebody else. */
@Injectable({ providedIn: 'root' })
export class CustomerTurns {
  private readonly customers = inject(CustomerManager);

  private readonly turn = linkedSignal<string | undefined, Turn>({
    source: () => {
      const { isReady, id } = this.customers.getCustomer();
      return isReady ? String(id ?? '') : undefined;
    },
    computation: (id, previous) => {
      const before = previous?.value ?? { count: 0 };
      if (id === undefined || id === before.id) return before;
      return { id, count: before.id === undefined ? 0 : before.count + 1 };
    },
  });

  constructor() {
    this.customers.follow(({ id, isReady }) => void (isReady && noteDrawnFor(String(id ?? ''))), true);
  }

  /** Grows when somebody signs in or out. The one for whom the page was loaded is no news. */
  readonly count = computed(() => this.turn().count);

  /** Whether what the page came with was told to somebody else, or may have been. */
  readonly isForeign = computed(() => {
    const { id, count } = this.turn();
    return count === 0 && drawnPage.customer !== undefined && id !== drawnPage.customer;
  });
}
