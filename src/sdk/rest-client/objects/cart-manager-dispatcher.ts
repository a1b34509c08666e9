/*
 * Sends named actions through the widget layer's remote functions and keeps a local copy of the
 * cart in `cart`. The commands return nothing and leave that copy alone: it is refreshed by the
 * announcements that `listenForCart` registers for, or by the answer to `syncWithCart`.
 * `listenForCart` has to run once the layer exists, because without a layer it registers nothing
 * and raises no error.
 */
import { isMainWindow } from '../../utilities/environment';

type Listener<T extends unknown[]> = (...data: T) => void;

/** Works the cart that the page's cart manager holds, from any frame, and hears of its changes. */
export class CartManagerDispatcher {
  cart?: unknown;
  onChangeCallback?: Listener<[cart: unknown]>;
  onLoadingCallback?: Listener<[]>;
  private changes = 0;

  /** Asks for the cart. A change that is announced in the meantime is newer than the answer. */
  syncWithCart(): void {
    // With `changes` at 3 when asking, an announcement makes it 4, and the late answer is dropped.
    const before = this.changes;
    this.dispatch('getCurrentCart').then(
      (cart) => {
        if (before === this.changes) this.cart = cart;
      },
      () => undefined,
    );
  }

  clearCart(): void {
    this.tell('clearCart');
  }

  addOrRemove(params?: object): void {
    this.tell('addOrRemove', params);
  }

  addProduct(params?: object): void {
    this.tell('addProduct', params);
  }

  removeFromCart(params?: object): void {
    this.tell('removeFromCart', params);
  }

  syncCart(params?: object): void {
    this.tell('syncCart', params);
  }

  setCart(content?: object): void {
    this.tell('setCart', content);
  }

  setCartLoading(): void {
    this.tell('setCartLoading');
  }

  isCartReady(): Promise<unknown> {
    return this.dispatch('isCartReady');
  }

  getCart(): unknown {
    return this.cart;
  }

  /**
   * There is one slot: a second listener replaces the first.
   */
  onChange(listener: Listener<[cart: unknown]>): void {
    this.onChangeCallback = listener;
  }

  onLoading(listener: Listener<[]>): void {
    this.onLoadingCallback = listener;
  }

  listenForCart(): void {
    const remote = window.ostrelWidget?.utils?.remote_function;
    remote?.register('Cart_cartContentChanged', (cart: unknown) => {
      // Counting and storing come before the callback, so a listener that calls `getCart` gets the
      // new cart.
      this.changes++;
      this.cart = cart;
      this.onChangeCallback?.(cart);
    });
    remote?.register('Cart_cartContentLoading', () => this.onLoadingCallback?.());
  }

  /**
   * `dispatch` is async, so even a missing layer arrives here as a rejection and is dropped.
   */
  private tell(action: string, params?: object): void {
    this.dispatch(action, params).catch(() => undefined);
  }

  private async dispatch(action_name: string, action_params: object = {}): Promise<unknown> {
    const remote = window.ostrelWidget?.utils?.remote_function;
    if (!remote) throw new Error('The page has no widget layer that could reach the cart manager');
    return remote.call('CartManager_dispatchAction', { action_name, action_params }, isMainWindow());
  }
}
