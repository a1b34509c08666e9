/*
 * Makes each change in the page's copy of the carts first and then hands a matching action to the
 * sync part. Most methods do nothing and give undefined until the initial load is complete.
 * Removing, sending a whole cart and clearing aloud also wait for a reading when the carts are not
 * known, and then call themselves again. A silent change stays in the copy and sends nothing.
 */
import { Injectable, inject, untracked } from '@angular/core';
import type { CartAction, CartActionName, CartLine } from '../../models/cart-record';
import type { Identifier } from '../../models/product';
import { AnyProduct, countOf, linesOf, optionOf } from './cart-lines';
import { CartContents } from './cart-contents';
import { CartReader } from '../sync/cart-reader';
import { CartSync } from '../sync/cart-sync';

/** Changes the customer's carts. Elements go through `CartManager`. */
@Injectable({ providedIn: 'root' })
export class CartChanges {
  private readonly contents = inject(CartContents);
  private readonly reader = inject(CartReader);
  private readonly sync = inject(CartSync);

  /** Sets how much of the product its cart holds. */
  addProduct(product: AnyProduct, wanted = 1, silent = false): Promise<boolean> | undefined {
    if (!this.reader.completedInitialLoad) return undefined;
    const quantity = countOf(wanted);
    // The amount is absolute: with 2 in the cart, a wanted 5 makes 5. Zero or less takes the line
    // away instead.
    if (quantity <= 0) return this.removeProduct(product, silent);
    const line = this.contents.addProductSilently(product, quantity, silent);
    return silent ? Promise.resolve(true) : this.send('addProduct', line);
  }

  removeProduct(product: AnyProduct, silent = false): Promise<boolean> | undefined {
    if (!this.reader.completedInitialLoad) return undefined;
    if (!this.reader.areCartsKnown) return this.sync.afterReading(() => this.removeProduct(product, silent), product);
    return untracked(() => {
      optionOf(product);
      // Built before the line is removed, because actionFor may have to take the cart's id from
      // that very line.
      const action = this.actionFor('removeProduct', product);
      this.contents.removeProductSilently(product);
      return silent ? Promise.resolve(true) : this.sync.syncWithRemoteCart(action, product);
    });
  }

  /** One more of the product. Gives the new quantity. */
  incrementQuantity(product: AnyProduct): number | undefined {
    if (!this.reader.completedInitialLoad) return undefined;
    const line = untracked(() => this.contents.getProduct(product));
    // A product without a line starts at 1 and is sent as addProduct; a line of 2 becomes 3 and is
    // sent as incrementQuantity. The number is returned without waiting for the server.
    const quantity = (line?.quantity ?? 0) + 1;
    const changed = this.contents.addProductSilently(line ?? product, quantity);
    void this.send(line ? 'incrementQuantity' : 'addProduct', changed);
    return quantity;
  }

  /** One less of the product; the last one takes the line away. */
  decrementQuantity(product: AnyProduct): number | undefined {
    const line = untracked(() => this.contents.getProduct(product));
    if (!this.reader.completedInitialLoad || !line) return undefined;
    // A line of 3 goes to 2 and is sent as a decrement. A line of 1, or one without a quantity,
    // ends at 0 and is removed.
    const quantity = Math.max((line.quantity ?? 0) - 1, 0);
    if (quantity === 0) void this.removeProduct(line);
    else void this.send('decrementQuantity', this.contents.addProductSilently(line, quantity, true));
    return quantity;
  }

  /** Sends the product's whole cart. With `skipApply` the carts here stay as they are, whatever the server answers. */
  syncEntireCart(product: AnyProduct, skipApply = false): Promise<boolean> | undefined {
    if (!this.reader.completedInitialLoad) return undefined;
    if (!this.reader.areCartsKnown)
      return this.sync.afterReading(() => this.syncEntireCart(product, skipApply), product);
    return untracked(() => {
      const cart_type = this.contents._getCartType(product);
      const cart_id = this.contents.carts[cart_type]?.id ?? 'new';
      return this.sync.syncWithRemoteCart({ action: 'syncEntireCart', cart_id, cart_type }, product, skipApply);
    });
  }

  /** Empties the given cart, or all of them. The first argument has no meaning any more. */
  async clear(_flag?: unknown, cartId?: Identifier | null, product?: AnyProduct, silent = true): Promise<boolean> {
    if (!silent && !this.reader.areCartsKnown) {
      return this.sync.afterReading(() => this.clear(_flag, cartId, product, silent), product);
    }
    return untracked(async () => {
      // Kept because the cart ids for the actions are looked up here after the carts have been
      // emptied.
      const before = this.contents.carts;
      const keys = cartId == null ? Object.keys(before) : [this.contents._getCartType(product)];
      for (const key of keys) this.contents.putLines(key, []);
      if (silent) return true;
      const answers = keys.map((key) => {
        const cart_id = cartId ?? before[key]?.cart_id ?? 'new';
        return this.sync.syncWithRemoteCart(
          { action: 'ClearCart', cart_id, cart_type: key },
          cartId == null ? undefined : product,
        );
      });
      // Announced before the answers are awaited, so listeners need not wait for the server to
      // learn of the empty carts.
      this.sync.announceChange();
      // An answer of undefined counts as not taken. With no carts to clear the list is empty and
      // the result is true.
      return (await Promise.all(answers)).every(Boolean);
    });
  }

  /** Sends a change that a line of the copy has seen. */
  send(action: CartActionName, line: CartLine): Promise<boolean> | undefined {
    return this.sync.syncWithRemoteCart(
      untracked(() => this.actionFor(action, line)),
      line,
    );
  }

  actionFor(action: CartActionName, product: AnyProduct): CartAction {
    const cart_type = this.contents._getCartType(product);
    const cart = this.contents.carts[cart_type];
    // The cart's own id comes first, then those of its lines. With 'new' on the cart and null and
    // 7 on its lines, the action gets 7; 'new' is sent only when no real id is found.
    const ids = [cart?.cart_id, ...linesOf(cart).map(({ cart_id }) => cart_id)];
    return {
      action,
      product_id: product.id,
      option_id: product.option?.option_id,
      quantity: product.quantity,
      ...(product.stored_item_action && { stored_item_action: product.stored_item_action }),
      cart_id: ids.find((id) => id != null && id !== 'new') ?? 'new',
      cart_type,
    };
  }
}
