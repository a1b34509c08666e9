import { Injectable, untracked } from '@angular/core';
import { cartKeyOf } from '../models/cart-key';
import type { CartAction, CartActionName, CartLine, ServerCartItem } from '../models/cart-record';
import type { Identifier, ProductRecord, StoredItemAction } from '../models/product';
import { AnyProduct, findLine, linesOf, optionOf, recordOf } from './cart-lines';
import { CartOrders } from './cart-orders';
import { CartSync } from './cart-sync';
import { lineFrom } from './server-carts';

export type { AnyProduct, ContentLine } from './cart-lines';
export type { OrderCustomer, OrderStructure } from './cart-orders';
export type { CartCallback, UpdateFailureCallback } from './cart-sync';

export interface CartMove {
  readonly product: AnyProduct;
  /** The store whose cart the line moves to. */
  readonly cartType?: Identifier;
  /** What becomes of the goods; the empty text takes them out of storage. Missing: the line moves to another store. */
  readonly storedItemType?: StoredItemAction | null;
  readonly silent?: boolean;
}

/** What another store could deliver of the cart, as the shopper chooses it at the checkout. */
export interface CheckoutOption {
  /** Each with its product inside, or the product itself with the quantity. */
  readonly items?: readonly ((ServerCartItem | ProductRecord) & { readonly out_of_stock?: boolean })[] | null;
}

/** Changes the customer's carts. Older screens reach it directly; elements go through `CartManager`. */
@Injectable({ providedIn: 'root' })
export class CartService extends CartSync {
  readonly orders = new CartOrders(this, this.vornNet);

  /** Sets how much of the product its cart holds. */
  addProduct(product: AnyProduct, quantity = 1, silent = false): Promise<boolean> | undefined {
    if (!this.completedInitialLoad) return undefined;
    if (quantity <= 0) return this.removeProduct(product, silent);
    if (!this.areCartsKnown) {
      // Whoever asks saw an empty cart, so he wants that much more than there turns out to be.
      const present = () => this.getProduct(product)?.quantity ?? 0;
      return this.afterReading(() => this.addProduct(product, present() + quantity, silent), product);
    }
    const line = this.addProductSilently(product, quantity, silent);
    return silent ? Promise.resolve(true) : this.send('addProduct', line);
  }

  removeProduct(product: AnyProduct, silent = false): Promise<boolean> | undefined {
    if (!this.completedInitialLoad) return undefined;
    if (!this.areCartsKnown) return this.afterReading(() => this.removeProduct(product, silent), product);
    return untracked(() => {
      optionOf(product);
      const action = this.actionFor('removeProduct', product);
      this.removeProductSilently(product);
      return silent ? Promise.resolve(true) : this.syncWithRemoteCart(action, product);
    });
  }

  /** One more of the product. Gives the new quantity, if it is known already. */
  incrementQuantity(product: AnyProduct): number | undefined {
    if (!this.completedInitialLoad) return undefined;
    if (!this.areCartsKnown) {
      void this.afterReading(() => this.incrementQuantity(product), product);
      return undefined;
    }
    const line = untracked(() => this.getProduct(product));
    const quantity = (line?.quantity ?? 0) + 1;
    const changed = this.addProductSilently(line ?? product, quantity);
    void this.send(line ? 'incrementQuantity' : 'addProduct', changed);
    return quantity;
  }

  /** One less of the product; the last one takes the line away. */
  decrementQuantity(product: AnyProduct): number | undefined {
    const line = untracked(() => this.getProduct(product));
    if (!this.completedInitialLoad || !line) return undefined;
    const quantity = Math.max((line.quantity ?? 0) - 1, 0);
    if (quantity === 0) void this.removeProduct(line);
    else void this.send('decrementQuantity', this.addProductSilently(line, quantity, true));
    return quantity;
  }

  /** Moves a line to the cart of another store, or into or out of storage. Gives the line as it stands there. */
  async moveProductToCart({ product, cartType, storedItemType, silent = false }: CartMove): Promise<CartLine> {
    if (!this.areCartsKnown && !(await this.afterReading(() => true, product))) return recordOf(product);
    const line = this.getProduct(product) ?? recordOf(product);
    const former = this._getCartType(line);
    const toStore = storedItemType == null;
    const moved: CartLine = toStore
      ? { ...line, merchant_id: cartType, option: { ...optionOf(line), merchant_id: cartType } }
      : { ...line, stored_item_action: storedItemType };
    const key = toStore && !line.merchants?.length ? String(cartType) : cartKeyOf(moved);
    const present = () => findLine(linesOf(this.carts[key]), moved);
    const total = () => (line.quantity ?? 1) + (present()?.quantity ?? 0);

    // Asked while the line still lies in its cart: a refusal afterwards would lose it.
    if (!silent) this.checkStock(moved, total());
    if (!(await this.removeProduct(line, silent))) return line;
    const settled = this.putLine(key, { ...moved, cart_id: present()?.cart_id }, total(), present());
    if (silent || (await this.send('addProduct', settled))) return settled;
    // The goods must not get lost between the two carts.
    await this.send('addProduct', this.putLine(former, line, line.quantity ?? 1, this.getProduct(line)));
    return line;
  }

  /** Sends the product's whole cart. With `skipApply` the carts here stay as they are, whatever the server answers. */
  syncEntireCart(product: AnyProduct, skipApply = false): Promise<boolean> | undefined {
    if (!this.completedInitialLoad) return undefined;
    if (!this.areCartsKnown) return this.afterReading(() => this.syncEntireCart(product, skipApply), product);
    return untracked(() => {
      const cart_type = this._getCartType(product);
      const cart_id = this.carts[cart_type]?.id ?? 'new';
      return this.syncWithRemoteCart({ action: 'syncEntireCart', cart_id, cart_type }, product, skipApply);
    });
  }

  /** Puts what the chosen store can deliver into its cart, in place of what the current store's cart holds. */
  async switchCartFromCheckoutOption(storeId: Identifier, { items }: CheckoutOption): Promise<void> {
    const notMoved = 'The cart could not be moved to the other store.';
    if (!this.areCartsKnown && !(await this.afterReading(() => true))) throw new Error(notMoved);
    const former = this._getCartType();
    const key = String(storeId);
    const wanted = (items ?? [])
      .filter(({ out_of_stock }) => !out_of_stock)
      .map((item) => {
        const product = 'product' in item && item.product ? item.product : (item as ProductRecord);
        const line = lineFrom(item as ServerCartItem, product, { cart_type: key });
        return this.lineFor(key, line, line.quantity);
      });
    this.putLines(key, wanted);
    // The former cart is given up only when the server has the new one.
    const [first] = wanted;
    if (first && !(await this.syncEntireCart(first))) throw new Error(notMoved);
    this.merchantId = storeId;
    const [left] = linesOf(this.carts[former]);
    if (!left || former === key) return;
    this.putLines(former, []);
    const cart_id = this.carts[former]?.id ?? 'new';
    await this.syncWithRemoteCart({ action: 'syncEntireCart', cart_id, cart_type: former }, left);
  }

  /** Empties the given cart, or all of them. The first argument has no meaning any more. */
  async clear(_flag?: unknown, cartId?: Identifier | null, product?: AnyProduct, silent = true): Promise<boolean> {
    if (!silent && !this.areCartsKnown) {
      return this.afterReading(() => this.clear(_flag, cartId, product, silent), product);
    }
    return untracked(async () => {
      const before = this.carts;
      const keys = cartId == null ? Object.keys(before) : [this._getCartType(product)];
      this.carts = Object.fromEntries(Object.entries(before).filter(([key]) => !keys.includes(key)));
      if (silent) return true;
      const answers = keys.map((key) => {
        const cart_id = cartId ?? before[key]?.cart_id ?? 'new';
        return this.syncWithRemoteCart(
          { action: 'ClearCart', cart_id, cart_type: key },
          cartId == null ? undefined : product,
        );
      });
      this.announceChange();
      return (await Promise.all(answers)).every(Boolean);
    });
  }

  private send(action: CartActionName, line: CartLine): Promise<boolean> | undefined {
    return this.syncWithRemoteCart(
      untracked(() => this.actionFor(action, line)),
      line,
    );
  }

  private actionFor(action: CartActionName, product: AnyProduct): CartAction {
    const cart_type = this._getCartType(product);
    const cart = this.carts[cart_type];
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
