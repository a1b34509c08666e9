import { Injectable, inject, signal, untracked } from '@angular/core';
import { Logger } from '../../shared/logger';
import type { EntityReference } from '../../shared/rest-path';
import { configReader } from '../configuration/config-reader';
import type { CartAction, CartRecord, CompressedCarts, ServerCart } from '../models/cart-record';
import type { Identifier } from '../models/product';
import { sameId } from '../models/same-id';
import { VornNetService } from '../rest/vorn-net.service';
import { register, runAll } from '../state/callbacks';
import { AnswerOrder } from './answer-order';
import { AnyProduct, contentLine, indexed, linesOf } from './cart-lines';
import { CartContents } from './cart-contents';
import { OrderState } from './order-state';
import { OtherWindows } from './other-windows';
import { cartKey, cartsFrom } from './server-carts';

/** Pauses before each attempt to read carts that could not be loaded. */
const READ_PAUSES_MS = [0, 500, 1500];

export type UpdateFailureCallback = (failure: unknown, product: AnyProduct | undefined) => unknown;

/**
 * Keeps the page's copy of the carts in step with the server.
 *
 * A change is made in the copy first and then sent as one action with the lines of its cart. The server answers with all
 * open carts. They replace the copy, unless it holds further changes that are still on their way. When a change fails,
 * the copy goes back to what the server last confirmed.
 */
@Injectable({ providedIn: 'root' })
export class CartSync {
  private readonly contents = inject(CartContents);
  private readonly orderState = inject(OrderState);
  private readonly vornNet = inject(VornNetService);
  /** Every action sent since the page was opened. */
  readonly cartActions: CartAction[] = [];
  /** Until the server has told what is in the carts, changes are ignored. */
  completedInitialLoad = false;

  readonly otherWindows = new OtherWindows();

  private readonly changeCallbacks: (() => unknown)[] = [];
  private readonly sendingCallbacks: (() => unknown)[] = [];
  private readonly failureCallbacks: UpdateFailureCallback[] = [];
  private readonly answers = new AnswerOrder();
  private confirmed: Readonly<Record<string, CartRecord>> = {};
  private readonly known = signal(false);
  private readonly openUpdates = signal(0);
  private latestLoad?: Promise<boolean>;
  private reading?: Promise<void>;
  private loadFailure: unknown;

  onContentChange(callback: () => unknown): () => void {
    return register(this.changeCallbacks, callback);
  }

  /** Calls back when a change is about to be sent. */
  onSending(callback: () => unknown): () => void {
    return register(this.sendingCallbacks, callback);
  }

  /** Calls back when the server did not take a change that the shopper believes done. */
  onUpdateFailure(callback: UpdateFailureCallback): () => void {
    return register(this.failureCallbacks, callback);
  }

  /** Whether the server has told what this customer's carts hold. When it could not, they only look empty. */
  get areCartsKnown(): boolean {
    return this.known();
  }

  /** Whether a change is on its way, so that the server's prices and sums may still be those from before it. */
  get isUpdating(): boolean {
    return this.openUpdates() > 0;
  }

  /** The answered action that was sent last. */
  get lastAppliedAction(): CartAction | undefined {
    return this.cartActions.findLast(({ completedCounter }) => completedCounter !== undefined);
  }

  /** Whose carts these are; the stores of a chain share theirs. */
  get actualEntity(): EntityReference | undefined {
    const entity = configReader.actualEntity;
    return entity?.type === 'merchant' ? { type: 'merchant', id: configReader.mainMerchantId ?? entity.id } : entity;
  }

  /**
   * Sends an action with the lines that its cart holds now.
   *
   * @param skipApply leaves the copy as it is, whatever the server answers
   * @returns whether the server took the action
   */
  syncWithRemoteCart(action: CartAction, product?: AnyProduct, skipApply = false): Promise<boolean> | undefined {
    if (!this.completedInitialLoad) return undefined;
    return untracked(() => {
      const recorded = { ...action };
      const place = this.cartActions.push(recorded) - 1;
      const update = this.answers.startUpdate(String(action.cart_type));
      runAll(this.sendingCallbacks);
      this.openUpdates.update((open) => open + 1);
      const answer = this.vornNet.cartSync.update({
        actualEntity: this.actualEntity,
        actions: [action],
        cartContent: indexed(linesOf(this.contents.carts[String(action.cart_type)]).map(contentLine)),
        cartId: action.cart_id,
        merchantId: product?.merchant_id ?? product?.option?.merchant_id ?? this.contents.merchantId,
        cartType: action.cart_type,
      });
      return answer.then(
        (carts) => {
          this.openUpdates.update((open) => open - 1);
          recorded.completedCounter = place;
          this.otherWindows.tellChange();
          this.takeUpdate(update, carts, skipApply);
          this.settleDoubt();
          return true;
        },
        (failure: unknown) => {
          this.openUpdates.update((open) => open - 1);
          Logger.error('Failed updating the cart', failure);
          this.giveUpUpdate(update, failure, product, skipApply);
          this.settleDoubt();
          return false;
        },
      );
    });
  }

  /**
   * Loads the open carts of a store.
   *
   * @param keepOnFailure whether the carts are known to be this customer's, so that a failed load says nothing new
   * @returns whether no later load has begun; only then is the cart ready
   */
  loadCarts(storeId: Identifier, keepOnFailure = false): Promise<boolean> {
    return (this.latestLoad = this.load(storeId, keepOnFailure));
  }

  private async load(storeId: Identifier, keepOnFailure: boolean): Promise<boolean> {
    const load = this.answers.startLoad();
    let carts: readonly ServerCart[] | null | undefined;
    try {
      const request = { actualEntity: this.actualEntity, params: { merchant_id: storeId } };
      carts = (await this.vornNet.cartSync.get(request)) ?? null;
    } catch (failure) {
      Logger.error('[CM] Failed retrieving the cart', failure);
      this.loadFailure = failure;
    }
    if (!this.answers.isLatestLoad(load)) return false;
    if (carts !== undefined) this.known.set(true);
    else if (!keepOnFailure) {
      this.known.set(false);
      carts = [];
    }
    if (carts !== undefined && this.answers.loadCounts(load)) {
      this.confirmed = cartsFrom(this.cartsOfStore(carts, storeId));
      this.showConfirmed();
    }
    this.completedInitialLoad = true;
    this.contents.merchantId = storeId;
    return true;
  }

  /** The carts belong to somebody else from now on, and so does whatever is still on its way to them. */
  forgetCarts(): void {
    this.answers.forget();
    this.known.set(false);
    this.confirmed = {};
    this.contents.carts = {};
  }

  /** Takes over the carts of an answer. An answer without carts leaves the copy as it is. */
  setCartContentFromResponse(
    carts: readonly ServerCart[] | null | undefined,
    silent = false,
    storeId: Identifier | null = null,
  ): void {
    untracked(() => {
      const kept = this.cartsOfStore(carts, storeId);
      if (kept.length) {
        this.confirmed = cartsFrom(kept);
        this.showConfirmed();
      }
      this.completedInitialLoad = true;
      this.known.set(true);
      if (!silent) this.announceChange();
    });
  }

  /**
   * Fills the copy from carts that were published before. The phone app's shell does so at every change, and the order
   * that the shopper is filling in must survive it; only an empty cart begins a new order.
   */
  fromCompressedCart(compressed: CompressedCarts): void {
    if (!this.completedInitialLoad) return;
    untracked(() => {
      const before = this.contents.carts;
      this.contents.carts = {};
      for (const [key, { products, ...cart }] of Object.entries(compressed)) {
        const { cart_id, cart_friendly_type, payment_receiver, estimated_subtotal, original_subtotal } = cart;
        const details = { cart_id, cart_friendly_type, payment_receiver, estimated_subtotal, original_subtotal };
        const lines = products.map((line) => this.contents.lineFor(key, line, line.quantity));
        this.contents.putLines(key, lines, { id: cart_id, ...before[key], ...details });
      }
      if (this.contents.isCartEmpty()) this.orderState.reset();
    });
  }

  _resetData(): void {
    this.orderState.reset();
    this.contents.merchantId = undefined;
  }

  /**
   * Reads the carts before a change is made to them. Each change sends a whole cart, so one that is made to a cart which
   * could not be loaded would replace what the customer has in it.
   *
   * @returns whether the change was made and taken; when it was not, the failure callbacks have run
   */
  async afterReading(change: () => unknown, product?: AnyProduct): Promise<boolean> {
    try {
      this.reading ??= this.readCarts().finally(() => (this.reading = undefined));
      await this.reading;
      return (await change()) !== false;
    } catch (failure) {
      runAll(this.failureCallbacks, failure, product);
      this.announceChange();
      return false;
    }
  }

  private async readCarts(): Promise<void> {
    runAll(this.sendingCallbacks);
    for (const pause of READ_PAUSES_MS) {
      await new Promise((resolve) => setTimeout(resolve, pause));
      // Somebody else may wait for a load that is under way, and a new one would overtake it.
      await this.latestLoad;
      if (!this.areCartsKnown) await this.loadCarts(this.contents.merchantId!, true);
      if (this.areCartsKnown) return this.announceChange();
    }
    throw this.loadFailure;
  }

  announceChange(): void {
    runAll(this.changeCallbacks);
  }

  /** Such an app shows one store's carts, though the server answers with those of all stores. */
  private get isSingleStoreApp(): boolean {
    return configReader.isMobileApp && !configReader.multipleCartsEnabled;
  }

  private cartsOfStore(carts: readonly ServerCart[] | null | undefined, storeId: Identifier | null) {
    const isNarrow = storeId != null && this.isSingleStoreApp;
    return (carts ?? []).filter(({ cart_type }) => !isNarrow || sameId(cart_type, storeId));
  }

  private takeUpdate(update: number, carts: readonly ServerCart[] | null, skipApply: boolean): void {
    if (!this.answers.endUpdate(update, true)) return;
    const kept = this.isSingleStoreApp ? carts?.filter((cart) => cartKey(cart) in this.contents.carts) : carts;
    if (kept?.length) this.confirmed = cartsFrom(kept);
    // A visitor whose carts the server does not keep gets no carts back. Carts that it knew have been closed.
    else
      this.confirmed = Object.fromEntries(
        Object.entries(this.contents.carts).filter(([, { cart_id }]) => cart_id == null),
      );
    if (skipApply) return;
    this.showConfirmed();
    this.announceChange();
  }

  private giveUpUpdate(update: number, failure: unknown, product: AnyProduct | undefined, skipApply: boolean): void {
    if (!this.answers.endUpdate(update, false) || skipApply) return;
    this.showConfirmed();
    runAll(this.failureCallbacks, failure, product);
    this.announceChange();
  }

  /** After quick clicks on a slow line the server may have taken an earlier change last. */
  private settleDoubt(): void {
    const [cart_type, ...others] = this.answers.takeDoubtful();
    if (cart_type === undefined) return;
    if (!others.length) {
      // The newest answer holds all changes of the one cart, so the server gets that cart once more.
      const cart = this.contents.carts[cart_type];
      const action: CartAction = { action: 'syncEntireCart', cart_id: cart?.cart_id ?? 'new', cart_type };
      void this.syncWithRemoteCart(action, linesOf(cart)[0]);
      return;
    }
    // Somebody may wait for a load that is under way, and this one would overtake it.
    void Promise.resolve(this.latestLoad)
      .then(() => this.loadCarts(this.contents.merchantId!, true))
      .then((isLatest) => isLatest && this.announceChange());
  }

  private showConfirmed(): void {
    if (this.answers.isWaiting) return;
    this.contents.carts = this.confirmed;
    this.contents.merchantId ??= Object.values(this.confirmed).flatMap(linesOf)[0]?.merchant_id;
  }
}
