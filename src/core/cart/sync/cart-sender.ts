import { Injectable, Injector, inject } from '@angular/core';
import { configReader } from '../../configuration/config-reader';
import { CustomerManager } from '../../customer/customer-manager';
import type { CartAction, CartMap, CartRecord } from '../../models/cart-record';
import { sameId } from '../../models/same-id';
import { Refusal, isRefusal } from '../../rest/request-outcome';
import { VornNetService } from '../../rest/vorn-net.service';
import { CartContents } from '../contents/cart-contents';
import { contentLine, findLine, indexed, linesOf } from '../contents/cart-lines';
import { CartPresses } from '../contents/cart-presses';
import {
  type LineChange,
  type PressPart,
  amountIn,
  cartOf,
  hasArrived,
  isMade,
  laidOver,
  productsIn,
} from '../contents/press';
import { CartKeeper, startKeeping } from './cart-keeper';
import { CartReader, PATIENCE_MS, inTime } from './cart-reader';
import { cartReplacement } from './cart-replacement';
import { CartSync } from './cart-sync';
import { CartTurns } from './cart-turns';
import { cartKey, cartsFrom } from './server-carts';

export { CartKeeper, startKeeping };

/** Pauses before each attempt to read carts on which a press waits. */
const READ_PAUSES_MS = [0, 500, 1500];
/** A press that got lost on the way is sent once more before anybody is told. */
const ATTEMPTS = 2;

/** Sends the first press of the list, and finds out what became of it. */
@Injectable({ providedIn: 'root' })
export class CartSender {
  private readonly contents = inject(CartContents);
  private readonly customers = inject(CustomerManager);
  private readonly presses = inject(CartPresses);
  private readonly reader = inject(CartReader);
  private readonly sync = inject(CartSync);
  private readonly vornNet = inject(VornNetService);
  private readonly replaceCart = cartReplacement();
  private readonly turns = new CartTurns();
  private failedAt = 0;
  /** What the server was told last of the press that is being made. */
  private action?: CartAction;

  constructor() {
    // Whoever has bought something may leave before all of the page has come, which on some never happens.
    startKeeping(inject(Injector));
  }

  /** @param era in which it was to be sent: afterwards the carts are somebody else's, or another page goes on */
  async sendNext(era: object): Promise<void> {
    const isOver = () => era !== this.presses.era;
    let failure: unknown;
    this.action = undefined;
    try {
      await this.awaitTurn();
      for (let attempt = 0; !isOver(); attempt++) {
        const part = this.presses.list[0]?.parts[0];
        if (!part) return;
        if (isMade(part, this.presses.confirmed[cartOf(part)])) return this.settle();
        if (attempt === ATTEMPTS) throw failure;
        try {
          const carts = await this.send(part);
          if (!isOver()) this.settle(carts);
          return;
        } catch (reason) {
          if (isOver()) return;
          if (isRefusal(reason)) throw reason;
          failure = reason;
        }
        this.reader.doubtCarts();
        await this.catchUp();
      }
    } catch (reason) {
      if (!isOver()) this.sync.giveUp(reason);
    } finally {
      if (!this.sync.isUpdating) this.turns.end();
    }
  }

  /** Reads the carts until they are known, or fails. To be called in a turn of the queue. */
  async catchUp(): Promise<void> {
    const start = Date.now();
    // Whoever waits behind a press that has just failed for this reason is told at once.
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

  /** A request holds a whole cart, and would undo what it does not know. So it waits for other windows, and for news. */
  private async awaitTurn(): Promise<void> {
    const isSecond = await this.turns.take();
    if (this.presses.dropMadeElsewhere() || isSecond) this.reader.doubtCarts();
    if (this.reader.isBehind) await this.catchUp();
  }

  private async send(part: PressPart): Promise<CartMap | undefined> {
    if (part.saves !== undefined) return this.saveForLater(part);
    const { confirmed } = this.presses;
    const key = cartOf(part);
    const cart = laidOver(confirmed, [[key, part]])[key];
    const about = part.changes.at(-1)?.line ?? part.product;
    const line = about && findLine(linesOf(cart), about);
    const action: CartAction = {
      ...part.action,
      ...(part.action.cart_id === 'new' && { cart_id: confirmed[key]?.cart_id ?? 'new' }),
      ...(line && part.action.quantity !== undefined && { quantity: line.quantity }),
    };
    this.noteTold(part, cart);
    this.sync.cartActions.push((this.action = action));
    const answer = await inTime(
      this.vornNet.cartSync.update({
        actualEntity: this.reader.actualEntity,
        actions: [action],
        cartContent: indexed(linesOf(cart).map(contentLine)),
        cartId: action.cart_id,
        merchantId: about?.merchant_id ?? about?.option?.merchant_id ?? this.contents.merchantId,
        cartType: action.cart_type,
      }),
    );
    const carts = this.readAnswer(answer, cart ? { ...confirmed, [key]: cart } : confirmed);
    await this.checkOwner(action, carts);
    return carts;
  }

  private async saveForLater({ saves }: PressPart): Promise<undefined> {
    const { type = '', id } = configReader.actualEntity ?? {};
    await inTime(this.vornNet.updateProductListItem(type, id, { id: saves }, true, 'saved_for_later'));
  }

  /** Whoever goes on with this has to find out whether it was made: the answer may never come. */
  private noteTold(part: PressPart, sent: CartRecord | undefined): void {
    const press = this.presses.list[0]!;
    const before = this.presses.confirmed[cartOf(part)];
    const gone = part.empties
      ? linesOf(before).filter((line) => !part.changes.some((change) => findLine([line], change.line)))
      : [];
    const changes = [...part.changes, ...gone.map((line): LineChange => ({ line, by: 0 }))].map((change) => ({
      ...change,
      told: { had: amountIn(before, change.line), wanted: amountIn(sent, change.line) },
    }));
    const told = part.moves ? { had: productsIn(before) } : { changes };
    this.presses.put({ ...press, parts: [{ ...part, ...told, isTold: true }, ...press.parts.slice(1)] });
  }

  /** The first request of the first press has been answered. */
  private settle(carts?: CartMap): void {
    const { cartActions } = this.sync;
    if (this.action) this.action.completedCounter = cartActions.indexOf(this.action);
    if (carts) this.presses.confirm(carts);
    const press = this.presses.list[0]!;
    const [part, ...parts] = press.parts;
    if (parts.length) {
      this.presses.put({ ...press, parts: parts.map((next) => this.afterMove(part!, next)), isMade: true });
    } else this.presses.drop(press, press.isMade ?? true);
    this.sync.tellChange();
    this.sync.announceChange();
  }

  /** Nobody keeps for a visitor what the other store lacks: it stays where it was. */
  private afterMove(part: PressPart, next: PressPart): PressPart {
    if (part.moves !== 'what it sells') return next;
    const cart = this.presses.confirmed[cartOf(part)];
    return { ...next, changes: next.changes.filter(({ line }) => hasArrived(part, cart, line)) };
  }

  private readAnswer(answer: unknown, sent: CartMap): CartMap {
    const { carts } = this.contents;
    const answered = cartsFrom(answer, (cart) => !this.reader.isSingleStoreApp || cartKey(cart) in carts);
    if (Object.keys(answered).length) return answered;
    // A visitor whose carts the server does not keep gets no carts back. Carts that it knew have been closed.
    return Object.fromEntries(Object.entries(sent).filter(([, { cart_id }]) => cart_id == null));
  }

  /**
   * Fails when a visitor's cart has answered, since the customer's session has ended. It is emptied: what it holds would
   * be added to his own when he signs in again.
   */
  private async checkOwner({ cart_id, cart_type }: CartAction, answered: CartMap): Promise<void> {
    const key = String(cart_type);
    const isAnother = key in answered && cart_id !== 'new' && !sameId(answered[key]!.cart_id, cart_id);
    if (!isAnother || !this.customers.loggedIn) return;
    const isOver = await this.vornNet.Customer.getCurrentUser().then(() => false, isRefusal);
    if (!isOver) return;
    await this.replaceCart(key, []).catch(() => undefined);
    this.reader.onVisitorsCarts?.();
    throw new Refusal('Please sign in again to change your cart.');
  }
}
