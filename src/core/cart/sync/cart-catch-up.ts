import { Injectable, Injector, inject } from '@angular/core';
import { CustomerManager } from '../../customer/customer-manager';
import type { CartAction, CartLine, CartMap, CartRecord } from '../../models/cart-record';
import { sameId } from '../../models/same-id';
import { Refusal, isRefusal } from '../../rest/request-outcome';
import { VornNetService } from '../../rest/vorn-net.service';
import { CartContents } from '../contents/cart-contents';
import { type AnyProduct, byProductKey, findLine, linesOf, productKey } from '../contents/cart-lines';
import { CartKeeper, startKeeping } from './cart-keeper';
import { CartReader } from './cart-reader';
import { cartReplacement } from './cart-replacement';
import { CartSync } from './cart-sync';
import type { CartChange, QueuedChange } from './cart-queue';
import { carriedOver } from './carried-over';
import { CartTurns } from './cart-turns';
import { ConfirmedCarts } from './confirmed-carts';
import type { UnfinishedCarts } from './unfinished-changes';

export { CartKeeper, startKeeping };

/** Pauses before each attempt to read carts on which a change waits. */
const READ_PAUSES_MS = [0, 500, 1500];
/** No further attempt after this time: the shopper wants to know. */
const PATIENCE_MS = 20_000;

/** A line may not name its unit yet; the server's always do. */
const amountIn = (cart: CartRecord | undefined, line: CartLine): number => findLine(linesOf(cart), line)?.quantity ?? 0;

/**
 * The lines that were changed from one to the other, and are still on the way there: a first click may have been made.
 *
 * @param sent what the server was being told. The shopper may have taken that back since.
 */
function unmadeLines(before?: CartRecord, now?: CartRecord, present?: CartRecord, sent = now): [string, CartLine][] {
  const gone = Object.entries({ ...before?.products, ...sent?.products }).filter(([, line]) => !amountIn(now, line));
  return [...Object.entries(now?.products ?? {}), ...gone].filter(([, line]) => {
    const there = amountIn(present, line);
    const wanted = amountIn(now, line);
    const way = [wanted, amountIn(before, line), amountIn(sent, line)];
    return there !== wanted && there >= Math.min(...way) && there <= Math.max(...way);
  });
}

/** Learns how the carts are when they may have changed elsewhere, or when an answer was lost. */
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
  private failedAt = 0;

  constructor() {
    // Whoever has bought something may leave before all of the page has come, which on some never happens.
    startKeeping(inject(Injector));
  }

  /** A change sends a whole cart and would undo what it does not know. So it waits for other windows, and for news. */
  async awaitTurn(): Promise<void> {
    if (await this.turns.take()) this.reader.doubtCarts();
    if (this.reader.isBehind) await this.catchUp();
  }

  /** A change as it is to be sent now, with its cart: another window may have opened that, or changed the line. */
  asItStands({ action, product }: CartChange): { readonly action: CartAction; readonly cart: CartRecord | undefined } {
    const key = String(action.cart_type);
    const cart = this.contents.carts[key];
    const line = product && findLine(linesOf(cart), product);
    return {
      action: {
        ...action,
        ...(action.cart_id === 'new' && { cart_id: cart?.cart_id ?? 'new' }),
        ...(line && action.quantity !== undefined && { quantity: line.quantity }),
      },
      cart: action.action === 'ClearCart' ? undefined : this.withoutLater(key, product),
    };
  }

  /** The cart without what later changes do to other lines: the server takes or refuses all that it is sent together. */
  private withoutLater(key: string, product: AnyProduct | undefined): CartRecord {
    const cart = this.contents.carts[key];
    const known = linesOf(this.confirmed.carts[key]);
    const own = product && productKey(product);
    let lines = linesOf(cart);
    for (const { action, product: other } of this.confirmed.queue.changesOf(key)) {
      if (!other || action.option_id === undefined || productKey(other) === own) continue;
      const line = findLine(lines, other);
      const former = findLine(known, other) ?? [];
      lines = line ? lines.flatMap((each) => (each === line ? former : each)) : lines.concat(former);
    }
    return { ...cart, products: byProductKey(lines) };
  }

  endTurn(): void {
    this.turns.end();
  }

  /** Makes what the shopper changed on the page before this one, as far as the server has not done it by now. */
  async finish({ before, sent, now }: UnfinishedCarts): Promise<void> {
    this.reader.doubtCarts();
    try {
      await this.confirmed.queue.inTurn(() => this.awaitTurn());
      for (const key of Object.keys({ ...before, ...sent, ...now })) {
        const present = this.contents.carts[key];
        const unmade = unmadeLines(before[key], now[key], present, sent[key] ?? {});
        if (!unmade.length) continue;
        this.makeAgain(key, unmade, present, now[key]);
        this.sendCart(key);
      }
    } finally {
      if (!this.sync.isUpdating) this.endTurn();
    }
  }

  /** Whether the server made a change though its answer was lost, or makes it with the next one of the same cart. */
  async isMade(own: QueuedChange, key: string): Promise<boolean> {
    const { confirmed } = this;
    const before = confirmed.carts[key];
    const sent = confirmed.sent[key];
    this.reader.doubtCarts();
    let failure: unknown;
    // Until the change has ended the copy stays as it is, and tells what the shopper wants by now.
    if (confirmed.queue.isSending) await this.catchUp().catch((reason: unknown) => (failure = reason));
    // The page was left meanwhile, and the next one makes it. Or somebody else's carts have come.
    if (!confirmed.queue.end(own)) return true;
    if (failure) throw failure;
    const present = confirmed.carts[key];
    const unmade = unmadeLines(before, sent, present);
    if (unmade.length && !confirmed.queue.changesOf(key).length) return false;
    const products = { ...sent?.products };
    for (const [name, line] of unmade) {
      const there = findLine(linesOf(present), line);
      if (there) products[name] = there;
      else delete products[name];
    }
    confirmed.noteSending(key, { ...sent, products });
    confirmed.show();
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

  /** Reads the carts until they are known, or fails. To be called in a turn of the queue. */
  async catchUp(): Promise<void> {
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
