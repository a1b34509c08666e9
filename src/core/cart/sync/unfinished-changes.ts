import { DestroyRef, Injectable, inject } from '@angular/core';
import { sessionStore } from '../../../shared/storage';
import { CustomerManager } from '../../customer/customer-manager';
import type { CartMap } from '../../models/cart-record';
import { CartContents } from '../contents/cart-contents';
import { CartReader } from './cart-reader';
import { CartSync } from './cart-sync';
import { ConfirmedCarts } from './confirmed-carts';

const KEY = 'qz_unfinished_cart_changes';
/** After this time the shopper may have changed his carts elsewhere. */
const STILL_MEANT_MS = 600_000;
const HANDS_BACK_WITHIN_MS = 500;

/** The carts as the server had confirmed them, as it was being told, and as the shopper saw them. */
export interface UnfinishedCarts {
  readonly before: CartMap;
  readonly sent: CartMap;
  readonly now: CartMap;
}

interface KeptChanges extends UnfinishedCarts {
  readonly buyer: string;
  readonly at: number;
}

/**
 * Hands changes over to the next page of the tab when the shopper leaves before the server has answered: browsers drop
 * the requests of a page that is gone, and the next one may read the carts before the server has changed them.
 */
@Injectable({ providedIn: 'root' })
export class UnfinishedChanges {
  private readonly contents = inject(CartContents);
  private readonly confirmed = inject(ConfirmedCarts);
  private readonly reader = inject(CartReader);
  private readonly sync = inject(CartSync);
  private readonly customers = inject(CustomerManager);

  constructor() {
    const end = new AbortController();
    const { signal } = end;
    window.addEventListener('pagehide', () => this.keep(), { signal });
    const finish = () => void this.finish().catch(() => undefined);
    const finishAfterBack = ({ persisted }: PageTransitionEvent) => {
      if (!persisted) return;
      finish();
      // The page that is being left may hand them back only after this one is shown.
      setTimeout(finish, HANDS_BACK_WITHIN_MS);
    };
    window.addEventListener('pageshow', finishAfterBack, { signal });
    inject(DestroyRef).onDestroy(() => end.abort());
  }

  /** Makes the changes of the page before, where the server has not done so. */
  async finish(): Promise<void> {
    const kept = sessionStore.getJson<KeptChanges>(KEY);
    // The page may not know yet who is signed in.
    if (!kept || !this.reader.areCartsKnown || kept.buyer !== this.buyer) return;
    if (Date.now() - kept.at < STILL_MEANT_MS) await (await this.sync.loadCatchUp()).finish(kept);
    sessionStore.remove(KEY);
  }

  /** Who is signed in, and for which of his businesses. */
  private get buyer(): string {
    const { id, merchant } = this.customers.getCustomer();
    return `${id} for ${merchant?.id}`;
  }

  private keep(): void {
    if (!this.sync.isUpdating) return;
    const { buyer, confirmed, contents } = this;
    const states = { before: confirmed.carts, sent: confirmed.sent, now: contents.carts };
    sessionStore.setJson(KEY, { buyer, at: Date.now(), ...states } satisfies KeptChanges);
    confirmed.handOver();
  }
}
