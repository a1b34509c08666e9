import { Injectable, type Signal, computed, inject, linkedSignal } from '@angular/core';
import { historyEntry } from '../../shared/history-entry';
import type { PlacedPurchase } from '../../shared/purchases';
import { OpenCarts } from '../cart/open-carts';

/** By which its confirmation is found. */
export type ShownPurchase = Pick<PlacedPurchase, 'id' | 'context'>;

interface KeptPurchase extends ShownPurchase {
  /** What the checkout was for. */
  readonly wanted: string;
}

const KEY = 'qz_placedPurchase';

/** What was bought on this page before it was loaded anew. */
@Injectable({ providedIn: 'root' })
class EarlierPurchase {
  private kept = historyEntry.get(KEY) as KeptPurchase | undefined;

  /** For the page's first checkout alone: a later one is opened for something new. */
  take(): KeptPurchase | undefined {
    const { kept } = this;
    this.kept = undefined;
    return kept;
  }
}

/**
 * The purchase whose confirmation stands in the place of its checkout, also when the page is loaded again: people would pay
 * twice there. For components that are made.
 */
export function placedPurchase(wanted: Signal<string>) {
  const carts = inject(OpenCarts);
  const earlier = inject(EarlierPurchase).take();
  const placed = linkedSignal<ShownPurchase | undefined>(() => (earlier?.wanted === wanted() ? earlier : undefined));
  return {
    shown: computed(() => {
      const purchase = placed();
      // Whoever has filled his cart again wants to buy that.
      const isOver = purchase === earlier && purchase?.context === 'products' && carts.withProducts().length > 0;
      return isOver ? undefined : purchase;
    }),
    confirm({ id, context }: ShownPurchase): void {
      historyEntry.set(KEY, { id, context, wanted: wanted() } satisfies KeptPurchase);
      placed.set({ id, context });
    },
  };
}
