import { DestroyRef, Injectable, Injector, inject, untracked } from '@angular/core';
import type { CartAction, CompressedCart, CompressedCarts } from '../../models/cart-record';
import type { Identifier } from '../../models/product';
import { register, runAll } from '../../state/callbacks';
import type { CartService } from '../cart.service';
import { CartContents } from '../contents/cart-contents';
import { type AnyProduct, linesOf, recordOf } from '../contents/cart-lines';
import { CartPresses } from '../contents/cart-presses';
import { type PressPart, amountIn } from '../contents/press';
import { OrderState } from '../order/order-state';
import { CartReader } from './cart-reader';
import type { CartSender } from './cart-sender';
import { OtherWindows } from './other-windows';

export type CartCallback = (service: CartService) => unknown;

/** Has the server make what was pressed, and tells everybody how the carts are. */
@Injectable({ providedIn: 'root' })
export class CartSync {
  private readonly contents = inject(CartContents);
  private readonly presses = inject(CartPresses);
  private readonly reader = inject(CartReader);
  private readonly orderState = inject(OrderState);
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
  /** The era in which something is being sent. */
  private working?: object;

  constructor() {
    this.presses.onWaiting = () => void this.goOn();
    const end = new AbortController();
    inject(DestroyRef).onDestroy(() => end.abort());
    // The answer to what is on its way does not come to this page any more, and nobody waits for it.
    const leave = () => {
      if (this.isUpdating) this.tellChange();
      this.presses.leave();
      this.reader.doubtCarts();
    };
    window.addEventListener('pagehide', leave, { signal: end.signal });
    // What was pressed on the next page shows at once, and comes before whatever is pressed now.
    const goOn = ({ persisted }: PageTransitionEvent) => {
      if (!persisted) return;
      this.presses.takeOver();
      this.announceChange();
    };
    window.addEventListener('pageshow', goOn, { signal: end.signal });
    this.windows.listen(
      () => void this.readAgain(),
      () => void this.readIfBehind(),
    );
  }

  /** The carts have changed, and other windows still show them as they were. */
  tellChange(): void {
    this.windows.tellChange();
  }

  /** The carts may have changed elsewhere. When they can't be read now, the next change does it. */
  async readAgain(): Promise<void> {
    this.reader.doubtCarts();
    await this.readIfBehind();
  }

  private async readIfBehind(): Promise<void> {
    if (!this.reader.isBehind) return;
    await this.presses.queue.inTurn(() => this.reader.readAgain());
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
    return this.presses.list.length > 0;
  }

  /** The answered action that was sent last. */
  get lastAppliedAction(): CartAction | undefined {
    return this.cartActions.findLast(({ completedCounter }) => completedCounter !== undefined);
  }

  /**
   * Sends an action, with what was written to its cart before.
   *
   * @param isQuiet whether nobody hears of it when the server refuses
   * @returns whether the server took the action
   */
  syncWithRemoteCart(action: CartAction, product?: AnyProduct, isQuiet = false): Promise<boolean> | undefined {
    if (!this.reader.completedInitialLoad) return undefined;
    return this.press(this.partOf(action, product, isQuiet));
  }

  /** One request, with what was written to its cart before. */
  partOf(action: CartAction, product?: AnyProduct, isQuiet = false): PressPart {
    const edit = this.presses.takeEdit(String(action.cart_type));
    const isNamed = product && !edit.changes.length;
    return { ...edit, action, ...(isNamed && { product: recordOf(product) }), ...(isQuiet && { isQuiet }) };
  }

  /** Has the server make what the page shows already, one request after the other. */
  press(...parts: [PressPart, ...PressPart[]]): Promise<boolean> {
    return untracked(() => {
      const outcome = this.presses.add(parts);
      runAll(this.onLoadingCallbacks, this.service);
      return outcome;
    });
  }

  /** Takes over the carts of an answer. An answer without carts leaves the copy as it is. */
  setCartContentFromResponse(answer: unknown, silent = false, storeId: Identifier | null = null): void {
    untracked(() => {
      this.reader.takeCarts(answer, storeId);
      if (!silent) this.announceChange();
    });
  }

  /**
   * Shows carts that were published before. The phone app's shell does so at every change, and the order that the shopper
   * is filling in must survive it; only an empty cart begins a new order.
   */
  fromCompressedCart(compressed: CompressedCarts): void {
    if (!this.reader.completedInitialLoad) return;
    untracked(() => {
      const before = this.contents.carts;
      for (const key of Object.keys({ ...before, ...compressed })) {
        const { products = [], ...cart }: Partial<CompressedCart> = compressed[key] ?? {};
        const present = linesOf(before[key]);
        const isSame = products.every((line) => amountIn(before[key], line) === line.quantity);
        if (isSame && present.length === products.length) continue;
        const lines = products.map((line) => this.contents.lineFor(key, line, line.quantity));
        this.contents.putLines(key, lines, { id: cart.cart_id, ...cart });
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
      await this.presses.queue.inTurn(async () => (await this.loadSender()).catchUp());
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

  /** Sends what is on the list, one press at a time. */
  private async goOn(): Promise<void> {
    const { era, queue } = this.presses;
    if (this.working === era) return;
    this.working = era;
    try {
      await queue.inTurn(async () => (await this.loadSender()).sendNext(era));
    } catch (failure) {
      // The code that sends did not arrive.
      if (era === this.presses.era) this.giveUp(failure);
    }
    if (this.working === era) this.working = undefined;
    if (this.isUpdating) void this.goOn();
  }

  /** The first press on the list can't be made, and the shopper hears of it. */
  giveUp(failure: unknown): void {
    const press = this.presses.list[0];
    if (!press) return;
    const { back, changes, isQuiet, product } = press.parts[0]!;
    if (back) this.presses.put({ ...press, parts: [back], isMade: false });
    else this.presses.drop(press, press.isMade ?? false);
    if (isQuiet) this.announceChange();
    else this.tellFailure(failure, changes.at(-1)?.line ?? product);
  }

  /** Follows after the page's start. Whoever is quicker waits for it. */
  private async loadSender(): Promise<CartSender> {
    return this.injector.get((await import('./cart-sender')).CartSender);
  }

  private tellFailure(failure: unknown, product: AnyProduct | undefined): void {
    runAll(this.onFailureCallbacks, failure, product);
    this.announceChange();
  }
}
