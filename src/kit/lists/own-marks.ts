import { DestroyRef, Injectable, inject, signal } from '@angular/core';
import { CustomerManager } from '../../core/customer/customer-manager';
import type { Identifier, Product } from '../../core/models/product';
import { localStore } from '../../shared/storage';
import { CustomerTurns } from '../state/customer-turns';
import { drawnPage } from '../state/drawn-page';

const KEY = 'qz_hearts';
/** Older than any page that a browser still shows. */
const KEPT_MS = 86_400_000;

/** A heart that a customer has changed in this browser. */
interface ChangedHeart {
  readonly isFavorite: boolean;
  readonly at: number;
  /** Whose it is. On a page that has just begun, nobody knows it yet. */
  readonly buyer?: string;
}
/** By the ids of their products. */
type ChangedHearts = Readonly<Record<string, ChangedHeart>>;

const readHearts = (): ChangedHearts => localStore.getJson<ChangedHearts>(KEY) ?? {};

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
  private buyer: () => string | undefined = () => undefined;

  constructor() {
    void this.customers.whenKnown().then(() => this.claimHearts());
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
    const change = this.changed()[String(product.id)];
    const buyer = this.customers.loggedIn ? this.turns.buyer() : undefined;
    const isHis = change && (change.buyer ?? buyer) === buyer;
    if (isHis && change.at > drawnPage.at) return change.isFavorite;
    return this.isOwn(product) && Boolean(product.customer_favorite);
  }

  wasBought(product: Product): boolean {
    return product.isPastPurchase && this.isOwn(product);
  }

  /** What he pressed last, in any window. */
  lastHeart(id: Identifier | undefined): boolean | undefined {
    return readHearts()[String(id)]?.isFavorite;
  }

  /** @param isAnswered without, it is kept for the next pages only: whoever goes on at once sees no answer here */
  noteFavorite(id: Identifier | undefined, isFavorite: boolean, isAnswered = true): void {
    const at = Date.now();
    const recent = Object.entries(readHearts()).filter(([, heart]) => at - heart.at < KEPT_MS);
    const hearts = { ...Object.fromEntries(recent), [String(id)]: { isFavorite, at, buyer: this.buyer() } };
    localStore.setJson(KEY, hearts);
    if (isAnswered) this.changed.set(hearts);
  }

  /** What was pressed before anybody was known, here or on the page before, was pressed by whoever it turns out to be. */
  private claimHearts(): void {
    this.buyer = this.turns.buyer;
    const claimed = Object.entries(readHearts()).map(([id, heart]) => [id, { buyer: this.buyer(), ...heart }]);
    const hearts = Object.fromEntries(claimed) as ChangedHearts;
    localStore.setJson(KEY, hearts);
    this.changed.set(hearts);
  }

  /** Whether the server told it to whoever is signed in now. */
  private isOwn(product: Product): boolean {
    const turn = this.turns.count();
    if (!this.seenIn.has(product)) this.seenIn.set(product, turn);
    return this.seenIn.get(product) === turn && !this.turns.isForeign();
  }
}
