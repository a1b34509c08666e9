import { Injectable, Injector, inject, signal, untracked } from '@angular/core';
import { Logger } from '../../../shared/logger';
import type { CartAction, CartMap, CompressedCarts } from '../../models/cart-record';
import type { Identifier } from '../../models/product';
import { isRefusal } from '../../rest/request-outcome';
import { VornNetService } from '../../rest/vorn-net.service';
import { register, runAll } from '../../state/callbacks';
import { CartContents } from '../contents/cart-contents';
import { AnyProduct, contentLine, indexed, linesOf } from '../contents/cart-lines';
import type { CartCatchUp } from './cart-catch-up';
import type { CartService } from '../cart.service';
import { CartReader } from './cart-reader';
import type { CartChange, QueuedChange } from './cart-queue';
import { ConfirmedCarts } from './confirmed-carts';
import { OrderState } from '../order/order-state';
import { OtherWindows } from './other-windows';
import { cartKey, cartsFrom } from './server-carts';

export type CartCallback = (service: CartService) => unknown;

/**
 * Keeps the page's copy of the carts in step with the server.
 *
 * A change is made in the copy first and then sent as one action with the lines of its cart. The server answers with all
 * open carts. They replace the copy, unless it holds further changes. When the server refuses a change, the copy goes
 * back to what was last confirmed; when its answer is lost, the carts are read, since it may have made the change.
 */
@Injectable({ providedIn: 'root' })
export class CartSync {
  private readonly contents = inject(CartContents);
  private readonly confirmed = inject(ConfirmedCarts);
  private readonly reader = inject(CartReader);
  private readonly orderState = inject(OrderState);
  private readonly vornNet = inject(VornNetService);
  private readonly injector = inject(Injector);
  private readonly windows = new OtherWindows();
  /** Every action sent since the page was opened. */
  readonly cartActions: CartAction[] = [];

  /** The cart as outsiders know it. They get it with every call. */
  service!: CartService;
  readonly onChangeCallbacks: CartCallback[] = [];
  readonly onLoadingCallbacks: CartCallback[] = [];
  /** Called when the server did not take a change that the shopper believes done. */
  readonly onFailureCallbacks: ((failure: unknown, product: AnyProduct | undefined) => unknown)[] = [];
  private readonly openUpdates = signal(0);

  constructor() {
    this.windows.listen(
      () => void this.readAgain(),
      () => void this.readIfBehind(),
    );
  }

  /** An order has changed the carts, which other windows still show. */
  tellOrder(): void {
    this.windows.tellChange();
  }

  /** The carts may have changed elsewhere. When they can't be read now, the next change does it. */
  async readAgain(): Promise<void> {
    this.reader.doubtCarts();
    await this.readIfBehind();
  }

  private async readIfBehind(): Promise<void> {
    if (!this.reader.isBehind) return;
    await this.confirmed.queue.inTurn(() => this.reader.readAgain());
    this.announceChange();
  }

  onChange(callback: CartCallback): () => void {
    return register(this.onChangeCallbacks, callback);
  }

  /** Calls back when a change is about to be sent. */
  onLoading(callback: CartCallback): () => void {
    return register(this.onLoadingCallbacks, callback);
  }

  /** Whether a change is on its way, so that the server's prices and sums may still be those from before it. */
  get isUpdating(): boolean {
    return this.openUpdates() > 0;
  }

  /** The answered action that was sent last. */
  get lastAppliedAction(): CartAction | undefined {
    return this.cartActions.findLast(({ completedCounter }) => completedCounter !== undefined);
  }

  /**
   * Sends an action with the lines that its cart holds now.
   *
   * @param skipApply leaves the copy as it is, whatever the server answers
   * @returns whether the server took the action
   */
  syncWithRemoteCart(action: CartAction, product?: AnyProduct, skipApply = false): Promise<boolean> | undefined {
    if (!this.reader.completedInitialLoad) return undefined;
    return untracked(() => this.carryOut({ action, product, skipApply }));
  }

  /** Takes over the carts of an answer. An answer without carts leaves the copy as it is. */
  setCartContentFromResponse(answer: unknown, silent = false, storeId: Identifier | null = null): void {
    untracked(() => {
      this.reader.takeCarts(answer, storeId);
      if (!silent) this.announceChange();
    });
  }

  /**
   * Fills the copy from carts that were published before. The phone app's shell does so at every change, and the order
   * that the shopper is filling in must survive it; only an empty cart begins a new order.
   */
  fromCompressedCart(compressed: CompressedCarts): void {
    if (!this.reader.completedInitialLoad) return;
    untracked(() => {
      const before = this.contents.carts;
      this.contents.carts = {};
      for (const [key, { products, ...cart }] of Object.entries(compressed)) {
        const lines = products.map((line) => this.contents.lineFor(key, line, line.quantity));
        this.contents.putLines(key, lines, { id: cart.cart_id, ...before[key], ...cart });
      }
      if (this.contents.isCartEmpty()) this.orderState.reset();
    });
  }

  _resetData(): void {
    this.orderState.reset();
    this.contents.merchantId = undefined;
  }

  /** Makes a change that depends on what the carts hold, once that is known. Gives whether it was made and taken. */
  async afterReading(change: () => unknown, product?: AnyProduct): Promise<boolean> {
    runAll(this.onLoadingCallbacks, this.service);
    try {
      await this.confirmed.queue.inTurn(async () => (await this.loadCatchUp()).catchUp());
      this.announceChange();
      return (await change()) !== false;
    } catch (failure) {
      this.tellFailure(failure, product);
      return false;
    }
  }

  announceChange(): void {
    runAll(this.onChangeCallbacks, this.service);
  }

  private async carryOut(change: CartChange): Promise<boolean> {
    runAll(this.onLoadingCallbacks, this.service);
    this.openUpdates.update((open) => open + 1);
    const isMade = await this.confirmed.queue.add(change, (own) => this.make(own));
    this.openUpdates.update((open) => open - 1);
    if (!this.isUpdating) {
      void this.loadCatchUp().then(
        (catchUp) => catchUp.endTurn(),
        () => this.reader.doubtCarts(),
      );
    }
    return isMade;
  }

  /** Gives whether the change was made. When it was not, the shopper hears of it. */
  private async make(own: QueuedChange): Promise<boolean> {
    const { queue } = this.confirmed;
    let isMeant = false;
    try {
      const catchUp = await this.loadCatchUp();
      await catchUp.awaitTurn();
      isMeant = queue.begin(own);
      if (!isMeant) return false;
      await this.send(own, catchUp);
      this.windows.tellChange();
      return true;
    } catch (failure) {
      isMeant ||= queue.begin(own) && queue.end(own);
      if (isMeant && !own.change.skipApply) {
        this.confirmed.show();
        this.tellFailure(failure, own.change.product);
      }
      return false;
    }
  }

  /** Fails when the shopper has to know that the change was not made. */
  private async send(own: QueuedChange, catchUp: CartCatchUp): Promise<void> {
    const { queue } = this.confirmed;
    const { product, skipApply } = own.change;
    const { action, cart } = catchUp.asItStands(own.change);
    const key = String(action.cart_type);
    this.cartActions.push(action);
    this.confirmed.noteSending(key, cart);
    const complete = () => (action.completedCounter = this.cartActions.indexOf(action));
    try {
      const answer = await this.vornNet.cartSync.update({
        actualEntity: this.reader.actualEntity,
        actions: [action],
        cartContent: indexed(linesOf(cart).map(contentLine)),
        cartId: action.cart_id,
        merchantId: product?.merchant_id ?? product?.option?.merchant_id ?? this.contents.merchantId,
        cartType: action.cart_type,
      });
      const carts = this.readAnswer(answer);
      await catchUp.checkOwner(action, carts);
      complete();
      if (!queue.end(own)) return;
      this.confirmed.carts = carts;
      if (!skipApply) this.confirmed.show();
    } catch (failure) {
      Logger.error('Failed updating the cart', failure);
      if (isRefusal(failure) ? queue.end(own) : !(await catchUp.isMade(own, key))) throw failure;
      complete();
    }
    if (!skipApply) this.announceChange();
  }

  private readAnswer(answer: unknown): CartMap {
    const { carts } = this.contents;
    const answered = cartsFrom(answer, (cart) => !this.reader.isSingleStoreApp || cartKey(cart) in carts);
    if (Object.keys(answered).length) return answered;
    // A visitor whose carts the server does not keep gets no carts back. Carts that it knew have been closed.
    return Object.fromEntries(Object.entries(this.confirmed.sent).filter(([, { cart_id }]) => cart_id == null));
  }

  /** Follows after the page's start. Whoever is quicker waits for it. */
  async loadCatchUp(): Promise<CartCatchUp> {
    return this.injector.get((await import('./cart-catch-up')).CartCatchUp);
  }

  private tellFailure(failure: unknown, product: AnyProduct | undefined): void {
    runAll(this.onFailureCallbacks, failure, product);
    this.announceChange();
  }
}
