import { Injectable, inject } from '@angular/core';
import type { CartAction, CartLine, CartMap, CartRecord } from '../../models/cart-record';
import { CartContents } from '../contents/cart-contents';
import { AnyProduct, findLine, linesOf } from '../contents/cart-lines';
import { CartReader } from './cart-reader';
import { CartSync } from './cart-sync';
import { CartTurns } from './cart-turns';
import { ConfirmedCarts } from './confirmed-carts';

/** Pauses before each attempt to read carts on which a change waits. */
const READ_PAUSES_MS = [0, 500, 1500];
/** No further attempt after this time: the shopper wants to know. */
const PATIENCE_MS = 20_000;

/** Adds to the server's carts what was changed here after `before`, line by line. */
function carriedOver(before: CartMap, now: CartMap, confirmed: CartMap): CartMap {
  const result = { ...confirmed };
  for (const key of Object.keys({ ...before, ...now })) {
    const former = before[key]?.products ?? {};
    const present = now[key]?.products ?? {};
    const products: Record<string, CartLine> = { ...confirmed[key]?.products };
    for (const name of Object.keys({ ...former, ...present })) {
      const line = present[name];
      if (line === former[name]) continue;
      const added = (line?.quantity ?? 0) - (former[name]?.quantity ?? 0);
      const quantity = added + (products[name]?.quantity ?? 0);
      if (line && quantity > 0) products[name] = { ...line, quantity };
      else delete products[name];
    }
    result[key] = { ...now[key], ...confirmed[key], products };
  }
  return result;
}

/** The present lines with those changes of a former page that they lack; nothing when they hold them all. */
function withUnmade(before: CartRecord | undefined, now: CartRecord | undefined, present: CartRecord | undefined) {
  const amount = (cart: CartRecord | undefined, name: string) => cart?.products?.[name]?.quantity ?? 0;
  const unmade = Object.keys({ ...before?.products, ...now?.products }).filter((name) => {
    const former = amount(before, name);
    return former !== amount(now, name) && former === amount(present, name);
  });
  const lines = { ...present?.products, ...Object.fromEntries(unmade.map((name) => [name, now?.products?.[name]])) };
  return unmade.length ? Object.values(lines).filter((line) => line !== undefined) : undefined;
}

/** What a cart holds, in a form that can be compared. */
const amountsIn = (cart: CartRecord | undefined): string =>
  linesOf(cart)
    .map(({ option, quantity }) => `${option?.option_id} ${quantity}`)
    .sort()
    .join();

/** Learns how the carts are when they may have changed elsewhere, or when an answer was lost. Few pages need it. */
@Injectable({ providedIn: 'root' })
export class CartCatchUp {
  private readonly contents = inject(CartContents);
  private readonly confirmed = inject(ConfirmedCarts);
  private readonly reader = inject(CartReader);
  private readonly sync = inject(CartSync);
  private readonly turns = new CartTurns();
  private reading?: Promise<void>;

  constructor() {
    this.confirmed.carryOver = carriedOver;
  }

  /**
   * A change sends a whole cart and would undo what it does not know. So it waits for other windows, and for news.
   *
   * @returns the action as it is to be sent then: another window may have opened the cart, or changed the line
   */
  async awaitTurn(action: CartAction, product?: AnyProduct): Promise<CartAction> {
    if (await this.turns.take()) this.reader.doubtCarts();
    if (this.reader.isBehind) await this.catchUp();
    const cart = this.contents.carts[String(action.cart_type)];
    const line = product && findLine(linesOf(cart), product);
    return {
      ...action,
      ...(action.cart_id === 'new' && { cart_id: cart?.cart_id ?? 'new' }),
      ...(line && action.quantity !== undefined && { quantity: line.quantity }),
    };
  }

  /** Ends the turn, unless carts are in doubt: after quick clicks the server may have taken an earlier change last. */
  endTurn([cart_type, ...others]: readonly string[]): void {
    if (cart_type === undefined || others.length) this.turns.end();
    if (others.length) void this.sync.readAgain();
    // The newest answer holds all changes of the one cart, so the server gets that cart once more.
    else if (cart_type !== undefined) this.sendCart(cart_type);
  }

  /** Makes what the shopper changed on the page before this one, unless the server has done it. */
  finish(before: CartMap, now: CartMap): void {
    for (const key of Object.keys({ ...before, ...now })) {
      const lines = withUnmade(before[key], now[key], this.contents.carts[key]);
      if (!lines) continue;
      this.contents.putLines(key, lines);
      this.sendCart(key);
    }
  }

  /** Reads the carts until they are known, or fails. */
  async catchUp(): Promise<void> {
    await this.confirmed.allAnswered();
    await (this.reading ??= this.read().finally(() => (this.reading = undefined)));
  }

  /** Whether the server made a change though its answer was lost. */
  async isMade(update: number, cart: string): Promise<boolean> {
    await this.confirmed.allAnswered();
    // When a later answer has come, it holds this change too.
    if (!this.confirmed.answers.endUpdate(update, false)) return true;
    const sent = amountsIn(this.confirmed.sent[cart]);
    this.reader.doubtCarts();
    await this.catchUp();
    return amountsIn(this.confirmed.carts[cart]) === sent;
  }

  private sendCart(cart_type: string): void {
    const cart = this.contents.carts[cart_type];
    const action: CartAction = { action: 'syncEntireCart', cart_id: cart?.cart_id ?? 'new', cart_type };
    void this.sync.syncWithRemoteCart(action, linesOf(cart)[0]);
  }

  private async read(): Promise<void> {
    const start = Date.now();
    for (const pause of READ_PAUSES_MS) {
      if (Date.now() - start > PATIENCE_MS) break;
      await new Promise((resolve) => setTimeout(resolve, pause));
      await this.reader.readAgain();
      if (!this.reader.isBehind) return;
    }
    throw this.reader.failure;
  }
}
