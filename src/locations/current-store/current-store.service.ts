import { Injectable, inject, signal } from '@angular/core';
import { ShopperMark } from '../../core/customer/shopper-mark';
import type { Identifier } from '../../core/models/product-record';
import { sameId } from '../../core/models/same-id';
import { ElementStorageService } from '../../kit/storage/element-storage.service';
import { answerWithin } from '../../shared/answer-within';
import { readCookie, writeCookie } from '../../shared/cookies';
import { CART_MEANT, historyEntry } from '../../shared/history-entry';
import { leavePage, reloadPage } from '../../shared/leave-page';
import { Logger } from '../../shared/logger';
import { PageAddress } from '../../shared/page-address';
import { sessionStore } from '../../shared/storage';
import { PICKED_STORE } from '../../shared/stored-entity';

export interface CurrentStore {
  readonly id: Identifier;
  readonly name?: string;
}

const NAME = 'qz_currentMerchantName';
/** The store of a checkout that is open. Products without a store of their own would still go there. */
const CHECKOUT_STORE = 'qz_currentCheckoutMerchantId';
/** Longer than any write takes, and no shopper notices. */
const WRITE_MS = 1000;

/** Browsers that block storage keep nothing beyond the page. */
function isKept({ id }: CurrentStore): boolean {
  try {
    return sameId(window.localStorage.getItem(PICKED_STORE), id);
  } catch {
    return false;
  }
}

/**
 * The store that the shopper buys from, for this page and the next ones. The server reads the cookie, which says that he
 * has picked the store himself.
 */
@Injectable({ providedIn: 'root' })
export class CurrentStoreService {
  private readonly storage = inject(ElementStorageService);
  private readonly mark = inject(ShopperMark);
  private readonly store = signal<CurrentStore | undefined>(undefined);
  private reading?: Promise<CurrentStore | undefined>;

  /** Nothing until the storage was read, or when no store was ever chosen. */
  readonly current = this.store.asReadonly();

  /** The stored store. What was set meanwhile is newer and holds. */
  read(): Promise<CurrentStore | undefined> {
    return (this.reading ??= this.readStored());
  }

  /** Whether the shopper chose this store, rather than his cart. */
  isPicked({ id }: CurrentStore): boolean {
    return sameId(readCookie(PICKED_STORE), id);
  }

  /** The goods in the cart, or the page, say that this is the store now. */
  async follow(store: CurrentStore): Promise<void> {
    this.store.set(store);
    const writes = [
      this.storage.store(PICKED_STORE, store.id),
      store.name ? this.storage.store(NAME, store.name) : this.storage.remove(NAME),
    ];
    try {
      await answerWithin(WRITE_MS, Promise.all(writes), 'The store was not kept');
    } catch (failure) {
      Logger.error('The current store could not be stored', failure);
    }
  }

  /**
   * The shopper wants to buy here. The page may be left as soon as this has ended.
   *
   * @returns whether the next page will know it
   */
  async pick(store: CurrentStore): Promise<boolean> {
    writeCookie(PICKED_STORE, store.id);
    this.mark.settle({ store: String(store.id) });
    sessionStore.remove(CHECKOUT_STORE);
    await this.follow(store);
    return isKept(store);
  }

  /** Shows the page, or another one, as this store has it. */
  async shopAt(store: CurrentStore, page?: string): Promise<void> {
    await this.pick(store);
    historyEntry.set(CART_MEANT, undefined);
    const here = new PageAddress();
    if (page) leavePage(page);
    // A cart that the address names lies at the former store.
    else if (here.get('cart-id')) leavePage(here.remove('cart-id').url);
    else reloadPage();
  }

  private async readStored(): Promise<CurrentStore | undefined> {
    const [id, name] = await Promise.all([PICKED_STORE, NAME].map((key) => this.storage.fetch(key)));
    if (!this.store() && id) this.store.set({ id, name });
    return this.store();
  }
}
