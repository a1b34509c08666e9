import type { CartAction } from '../../models/cart-record';
import type { AnyProduct } from '../contents/cart-lines';

/** A change that the page's copy of the carts holds already. */
export interface CartChange {
  readonly action: CartAction;
  readonly product: AnyProduct | undefined;
  /** Leaves the copy as it is, whatever the server answers. */
  readonly skipApply: boolean;
}

interface Waiting {
  change: CartChange;
  readonly outcome: Promise<boolean>;
}

const lineOf = ({ action, skipApply }: CartChange): string =>
  [action.cart_type, action.option_id ?? action.action, skipApply].join();

/**
 * Lets one change of the carts go to the server at a time. Side by side, the server may carry out the older one last, and
 * as each sends its whole cart, the newer one would be undone.
 */
export class ChangeQueue {
  private waiting: Waiting[] = [];
  private last: Promise<unknown> = Promise.resolve();

  /** Whether the copy holds nothing that has yet to be sent. */
  get isEmpty(): boolean {
    return !this.waiting.length;
  }

  isWaitingFor(cart: string): boolean {
    return this.waiting.some(({ change }) => String(change.action.cart_type) === cart);
  }

  /**
   * Sends the change as soon as the one before it has ended. One about the same line that still waits is left out: five
   * quick clicks on "+" are two requests.
   *
   * @param send gets what takes the change out of the queue, right before it goes; nothing comes when somebody else's
   * carts have taken the place of these
   */
  add(change: CartChange, send: (take: () => CartChange | undefined) => Promise<boolean>): Promise<boolean> {
    const former = this.waiting.at(-1);
    if (former && lineOf(former.change) === lineOf(change)) {
      former.change = change;
      return former.outcome;
    }
    const take = () => {
      const isWaiting = this.waiting[0] === own;
      if (isWaiting) this.waiting.shift();
      return isWaiting ? own.change : undefined;
    };
    const own: Waiting = { change, outcome: this.last.then(() => send(take)) };
    this.waiting.push(own);
    this.last = own.outcome.catch(() => undefined);
    return own.outcome;
  }

  forget(): void {
    this.waiting = [];
  }
}
