import { Injectable, inject } from '@angular/core';
import { CustomerManager } from '../../customer/customer-manager';
import type { CartAction, CartLine, CartMap, CartRecord } from '../../models/cart-record';
import { sameId } from '../../models/same-id';
import { Refusal, isRefusal } from '../../rest/request-outcome';
import { VornNetService } from '../../rest/vorn-net.service';
import { CartContents } from '../contents/cart-contents';
import { findLine, linesOf, productKey } from '../contents/cart-lines';
import { CartReader } from './cart-reader';
import { cartReplacement } from './cart-replacement';
import { CartSync } from './cart-sync';
import type { CartChange } from './change-queue';
import { CartTurns } from './cart-turns';
import { ConfirmedCarts } from './confirmed-carts';

export { CartKeeper, startKeeping } from './cart-keeper';

/** Pauses before each attempt to read carts on which a change waits. */
const READ_PAUSES_MS = [0, 500, 1500];
/** No further attempt after this time: the shopper wants to know. */
const PATIENCE_MS = 20_000;

/** A line may not name its unit yet; the server's always do. */
const amountIn = (cart: CartRecord | undefined, line: CartLine): number => findLine(linesOf(cart), line)?.quantity ?? 0;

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
      const there = findLine(Object.values(products), (line ?? former[name])!);
      const quantity = (line?.quantity ?? 0) - (former[name]?.quantity ?? 0) + (there?.quantity ?? 0);
      const place = there ? productKey(there) : name;
      if (line && quantity > 0)
        products[place] = { ...line, stock_unit: line.stock_unit ?? there?.stock_unit, quantity };
      else delete products[place];
    }
    result[key] = { ...now[key], ...confirmed[key], products };
  }
  return result;
}

/** The lines that were changed from one to the other, and are still on the way there: a first click may have been made. */
function unmadeLines(before: CartRecord | undefined, now: CartRecord | undefined, present: CartRecord | undefined) {
  const removed = Object.entries(before?.products ?? {}).filter(([, line]) => !amountIn(now, line));
  return [...Object.entries(now?.products ?? {}), ...removed].filter(([, line]) => {
    const former = amountIn(before, line);
    const wanted = amountIn(now, line);
    const there = amountIn(present, line);
    return former < wanted ? there >= former && there < wanted : there <= former && there > wanted;
  });
}

/** Learns how the carts are when they may have changed elsewhere, or when an answer was lost. Few pages need it. */
@Injectable({ providedIn: 'root' })
export class CartCatchUp {
  private readonly contents = inject(CartContents);
  private readonly confirmed = inject(ConfirmedCarts);
  private readonly reader = inject(CartReader);
  private readonly sync = inject(CartSync);
  private readonly customers = inject(CustomerManager);
  private readonly vornNet = inject(VornNetService);
  private readonly replaceCart = cartReplacement();
  private readonly turns = new CartTurns();
  private reading?: Promise<void>;
  private failedAt = 0;

  constructor() {
    this.confirmed.carryOver = carriedOver;
  }

  /** A change sends a whole cart and would undo what it does not know. So it waits for other windows, and for news. */
  async awaitTurn(): Promise<void> {
    if (await this.turns.take()) this.reader.doubtCarts();
    if (this.reader.isBehind) await this.catchUp();
  }

  /** The action as it is to be sent now: another window may have opened the cart, or changed the line. */
  asItStands({ action, product }: CartChange): CartAction {
    const cart = this.contents.carts[String(action.cart_type)];
    const line = product && findLine(linesOf(cart), product);
    return {
      ...action,
      ...(action.cart_id === 'new' && { cart_id: cart?.cart_id ?? 'new' }),
      ...(line && action.quantity !== undefined && { quantity: line.quantity }),
    };
  }

  endTurn(): void {
    this.turns.end();
  }

  /** Makes what the shopper changed on the page before this one, as far as the server has not done it by now. */
  async finish(before: CartMap, now: CartMap): Promise<void> {
    this.reader.doubtCarts();
    await this.awaitTurn();
    for (const key of Object.keys({ ...before, ...now })) {
      const present = this.contents.carts[key];
      const unmade = unmadeLines(before[key], now[key], present);
      if (!unmade.length) continue;
      this.makeAgain(key, unmade, present, now[key]);
      this.sendCart(key);
    }
    if (!this.sync.isUpdating) this.endTurn();
  }

  /** Reads the carts until they are known, or fails. */
  async catchUp(): Promise<void> {
    await this.confirmed.allAnswered();
    await (this.reading ??= this.read().finally(() => (this.reading = undefined)));
  }

  /** Whether the server made a change though its answer was lost, or makes it with the next one of the same cart. */
  async isMade(update: number, key: string): Promise<boolean> {
    await this.confirmed.allAnswered();
    if (!this.confirmed.answers.endUpdate(update, false)) return true;
    const before = this.confirmed.carts[key];
    const sent = this.confirmed.sent[key];
    this.reader.doubtCarts();
    await this.catchUp();
    const present = this.confirmed.carts[key];
    const unmade = unmadeLines(before, sent, present);
    if (!unmade.length) return true;
    if (!this.confirmed.queue.isWaitingFor(key)) return false;
    this.makeAgain(key, unmade, present, sent);
    return true;
  }

  /**
   * Fails when a visitor's cart has answered, since the customer's session has ended. It is emptied: what it holds would
   * be added to his own when he signs in again.
   */
  async checkOwner({ cart_id, cart_type }: CartAction, answered: CartMap): Promise<void> {
    const key = String(cart_type);
    const isAnother = key in answered && cart_id !== 'new' && !sameId(answered[key]!.cart_id, cart_id);
    if (!isAnother || !this.customers.loggedIn) return;
    const isOver = await this.vornNet.Customer.getCurrentUser().then(() => false, isRefusal);
    if (!isOver) return;
    await this.replaceCart(key, []).catch(() => undefined);
    this.reader.onVisitorsCarts?.();
    throw new Refusal('Please sign in again to change your cart.');
  }

  /** Brings the lines from what the server has to what the shopper wanted, whatever he has changed since. */
  private makeAgain(key: string, lines: readonly [string, CartLine][], present?: CartRecord, now?: CartRecord): void {
    const pick = (find: (name: string, line: CartLine) => CartLine | undefined) =>
      Object.fromEntries(
        lines.flatMap(([name, line]) => {
          const found = find(name, line);
          return found ? [[name, found]] : [];
        }),
      );
    const before = { products: pick((_, line) => findLine(linesOf(present), line)) };
    const wanted = { ...now, products: pick((name) => now?.products?.[name]) };
    this.contents.carts = carriedOver({ [key]: before }, { [key]: wanted }, this.contents.carts);
  }

  private sendCart(cart_type: string): void {
    const cart = this.contents.carts[cart_type];
    const action: CartAction = { action: 'syncEntireCart', cart_id: cart?.cart_id ?? 'new', cart_type };
    void this.sync.syncWithRemoteCart(action, linesOf(cart)[0]);
  }

  private async read(): Promise<void> {
    const start = Date.now();
    // Whoever waits behind a change that has just failed for this reason is told at once.
    const pauses = start - this.failedAt < PATIENCE_MS / 4 ? [0] : READ_PAUSES_MS;
    for (const pause of pauses) {
      if (Date.now() - start > PATIENCE_MS) break;
      await new Promise((resolve) => setTimeout(resolve, pause));
      await this.reader.readAgain();
      if (!this.reader.isBehind) return;
    }
    this.failedAt = Date.now();
    throw this.reader.failure;
  }
}
