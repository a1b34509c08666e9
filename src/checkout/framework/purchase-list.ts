import { inject } from '@angular/core';
import type { Identifier } from '../../core/rest/answers';
import { Refusal, isRefusal } from '../../core/rest/request-outcome';
import type { Merchant } from '../../kit/merchant/merchant';
import { Logger } from '../../shared/logger';
import { LEFT_UNSENT } from './kept-orders';
import { UNTRACEABLE } from './order-placing';
import { SentOrder } from './sent-order';

const NOT_SENT = 'We can’t reach the store right now, and nothing was charged. Please try again.';

interface PurchaseList<Purchase, Kept> {
  /** The newest purchases of this kind that the server knows; nothing for people who have no such list. */
  latest(purchase: Purchase): Promise<readonly Kept[] | undefined>;
  /** Whether that is the very purchase. Nothing where the record doesn't say enough. */
  isOf(purchase: Purchase, kept: Kept): boolean | undefined;
  /** Whether the same can be bought twice: what another tab has an answer for is another purchase then. */
  readonly isRepeatable?: boolean;
  /** Whether it can be seen elsewhere that the purchase was not made, whatever others have bought. */
  isStillOpen?(purchase: Purchase): Promise<boolean>;
}

/**
 * Makes purchases so that one whose answer gets lost is found in the list that the server keeps of them, also when the
 * page was loaded again meanwhile. For services that are made.
 */
export function purchaseList<Purchase extends object, Kept extends { readonly id: Identifier }>({
  latest,
  isOf,
  isRepeatable,
  isStillOpen,
}: PurchaseList<Purchase, Kept>) {
  type Sent = Purchase & { readonly known?: readonly Identifier[] };
  const sentOrder = inject(SentOrder);
  const newerThan = (sent: Sent | undefined, kept: readonly Kept[] | undefined) =>
    sent?.known && kept?.filter(({ id }) => !sent.known!.includes(id) && !(isRepeatable && sentOrder.isOfAnother(id)));
  const look = async (purchase: Purchase) => {
    const before = await latest(purchase);
    const late = newerThan(sentOrder.missed<Sent>(), before)?.find((kept) => isOf(purchase, kept));
    return { before, late: late && !(await isStillOpen?.(purchase)) ? late : undefined };
  };

  return {
    /** Gives the purchase's id. One that was looked for in vain and has come late is not made again. */
    async place(purchase: Purchase, send: () => Promise<Identifier>, seller?: Merchant): Promise<Identifier> {
      let isLeft = false;
      const endPreparing = sentOrder.prepare();
      // Without the list as it is now, nobody could tell later whether the purchase was made.
      const { before, late } = await look(purchase)
        .catch((failure: unknown) => {
          if (isRefusal(failure)) return { before: undefined, late: undefined };
          Logger.warn('Nothing was ordered, since it could not be found again', failure);
          throw new Refusal(NOT_SENT);
        })
        .finally(() => (isLeft = endPreparing()));
      // Back has brought the page up again. The one between has told him already.
      if (isLeft) throw new Refusal(LEFT_UNSENT);
      if (late) return late.id;
      sentOrder.remember({ ...purchase, known: before?.map(({ id }) => id) }, seller);
      return send();
    },

    /** Its id; nothing when there is no such purchase. Fails while nobody can tell. */
    async find(): Promise<Identifier | undefined> {
      const sent = sentOrder.details<Sent>();
      if (!sent) return undefined;
      const newer = newerThan(sent, sent.known && (await latest(sent)));
      if (newer?.length === 0 || (await isStillOpen?.(sent))) return undefined;
      const found = newer?.find((kept) => isOf(sent, kept));
      if (found) return found.id;
      if (!isStillOpen && newer?.every((kept) => isOf(sent, kept) === false)) return undefined;
      throw UNTRACEABLE;
    },
  };
}
