import type { CartAction } from '../../models/cart-record';
import type { AnyProduct } from '../contents/cart-lines';

/** A change that the page's copy of the carts holds already. */
export interface CartChange {
  readonly action: CartAction;
  readonly product: AnyProduct | undefined;
  /** Leaves the copy as it is, whatever the server answers. */
  readonly skipApply: boolean;
}

/** A change in the queue. */
export interface QueuedChange {
  change: CartChange;
  readonly outcome: Promise<boolean>;
}

const lineOf = ({ action, skipApply }: CartChange): string =>
  [action.cart_type, action.option_id ?? action.action, skipApply].join();

/**
 * Lets the server be asked one thing about the carts at a time. Side by side, it may carry out the older of two changes
 * last, and as each sends its whole cart, the newer one would be undone. And what is read beside a change may be how the
 * carts were before it.
 */
export class CartQueue {
  /** What the copy holds and the server has yet to be told. */
  private waiting: QueuedChange[] = [];
  private sent?: QueuedChange;
  private last: Promise<unknown> = Promise.resolve();

  get isEmpty(): boolean {
    return !this.waiting.length;
  }

  /** Whether a change is on its way that no answer holds yet. */
  get isSending(): boolean {
    return Boolean(this.sent);
  }

  changesOf(cart: string): CartChange[] {
    return this.waiting.map(({ change }) => change).filter(({ action }) => String(action.cart_type) === cart);
  }

  /** Does it once everything before it has ended. It must not wait for a later turn itself. */
  inTurn<T>(work: () => Promise<T>): Promise<T> {
    const outcome = this.last.then(work);
    this.last = outcome.catch(() => undefined);
    return outcome;
  }

  /**
   * Sends the change in its turn. One about the same line that still waits is left out: five quick clicks on "+" are two
   * requests.
   */
  add(change: CartChange, send: (own: QueuedChange) => Promise<boolean>): Promise<boolean> {
    const former = this.waiting.at(-1);
    if (former && lineOf(former.change) === lineOf(change)) {
      former.change = change;
      return former.outcome;
    }
    const own: QueuedChange = { change, outcome: this.inTurn(() => send(own)) };
    this.waiting.push(own);
    return own.outcome;
  }

  /** Takes the change out right before it goes. False when somebody else's carts have taken the place of these. */
  begin(own: QueuedChange): boolean {
    if (this.waiting[0] !== own) return false;
    this.sent = this.waiting.shift();
    return true;
  }

  /** Whether the change's outcome still counts: the carts belong to the same customer. */
  end(own: QueuedChange): boolean {
    if (this.sent !== own) return false;
    this.sent = undefined;
    return true;
  }

  /** The changes belong to somebody else's carts, or to another page. What comes now waits for none of them. */
  forget(): void {
    this.waiting = [];
    this.sent = undefined;
    this.last = Promise.resolve();
  }
}
