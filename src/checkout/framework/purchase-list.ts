import { inject } from '@angular/core';
import type { Identifier } from '../../core/rest/answers';
import { Logger } from '../../shared/logger';
import { SentOrder } from './sent-order';

const NOT_SENT = 'We can’t reach the store right now, and nothing was charged. Please try again.';

interface PurchaseList<Purchase, Kept> {
  /** The newest purchases of this kind that the server knows. */
  latest(): Promise<readonly Kept[]>;
  isOf(purchase: Purchase, kept: Kept): boolean;
}

/**
 * Finds a purchase whose answer got lost in the list that the server keeps of such purchases, also when the page was
 * loaded again meanwhile. For services that are made.
 */
export function purchaseList<Purchase extends object, Kept extends { readonly id: string }>({
  latest,
  isOf,
}: PurchaseList<Purchase, Kept>) {
  const sentOrder = inject(SentOrder);
  return {
    /** Comes before the order: whoever could not look now could not tell later whether it was placed. */
    async remember(purchase: Purchase): Promise<void> {
      const before = await latest().catch((failure: unknown) => {
        Logger.warn('Nothing was ordered, since it could not be found again', failure);
        throw NOT_SENT;
      });
      sentOrder.remember({ ...purchase, known: before.map(({ id }) => id) });
    },

    /** Its id; nothing when there is no such purchase. */
    async find(): Promise<Identifier | undefined> {
      const sent = sentOrder.details<Purchase & { readonly known: readonly string[] }>();
      return sent && (await latest()).find((kept) => !sent.known.includes(kept.id) && isOf(sent, kept))?.id;
    },
  };
}
