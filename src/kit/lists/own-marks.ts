import { DestroyRef, Injectable, inject, signal } from '@angular/core';
import { CustomerManager } from '../../core/customer/customer-manager';
import { alike } from '../../core/models/customer';
import type { Identifier, Product } from '../../core/models/product';
import { localStore } from '../../shared/storage';
import { CustomerTurns } from '../state/customer-turns';
import { drawnPage } from '../state/drawn-page';

const KEY = 'qz_changedHearts';
/** Older than any page that a browser still shows. */
const KEPT_MS = 86_400_000;

/** The hearts that a customer has changed in this browser. */
interface ChangedHearts {
  readonly customerId?: Identifier;
  readonly hearts: Readonly<Record<string, { readonly isFavorite: boolean; readonly at: number }>>;
}

const readHearts = (): ChangedHearts => localStore.getJson<ChangedHearts>(KEY) ?? { hearts: {} };

/**
 * What a product says of the customer himself: his heart, and that he has bought it. The server tells it once, while he
 * may change a heart in another window or on a page before this one, and while somebody else may take his place.
 */
@Injectable({ providedIn: 'root' })
export class OwnMarks {
  private readonly customers = inject(CustomerManager);
  private readonly turns = inject(CustomerTurns);
  /** Which customer's turn it was when a product came on screen. */
  private readonly seenIn = new WeakMap<Product, number>();
  private readonly changed = signal(readHearts());

  constructor() {
    const readAgain = () => this.changed.set(readHearts());
    const hear = ({ key }: StorageEvent) => key === KEY && readAgain();
    window.addEventListener('storage', hear);
    window.addEventListener('pageshow', readAgain);
    inject(DestroyRef).onDestroy(() => {
      window.removeEventListener('storage', hear);
      window.removeEventListener('pageshow', readAgain);
    });
  }

  isFavorite(product: Product): boolean {
    const { customerId, hearts } = this.changed();
    const change = hearts[String(product.id)];
    const isNews = change && change.at > drawnPage.at;
    if (isNews && alike(customerId, this.customers.getCustomer().id)) return change.isFavorite;
    return this.isOwn(product) && Boolean(product.customer_favorite);
  }

  wasBought(product: Product): boolean {
    return product.isPastPurchase && this.isOwn(product);
  }

  noteFavorite(id: Identifier | undefined, isFavorite: boolean): void {
    const now = Date.now();
    const customerId = this.customers.getCustomer().id;
    const before = readHearts();
    const known = alike(before.customerId, customerId) ? Object.entries(before.hearts) : [];
    const hearts = Object.fromEntries(known.filter(([, { at }]) => now - at < KEPT_MS));
    const changed = { customerId, hearts: { ...hearts, [String(id)]: { isFavorite, at: now } } };
    localStore.setJson(KEY, changed);
    this.changed.set(changed);
  }

  /** Whether the server told it to whoever is signed in now. */
  private isOwn(product: Product): boolean {
    const turn = this.turns.count();
    if (!this.seenIn.has(product)) this.seenIn.set(product, turn);
    return this.seenIn.get(product) === turn && !this.turns.isForeign();
  }
}
