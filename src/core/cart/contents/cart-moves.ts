import { Injectable, inject } from '@angular/core';
import { cartKeyOf } from '../../models/cart-key';
import type { CartLine, ServerCartItem } from '../../models/cart-record';
import type { Identifier, ProductRecord, StoredItemAction } from '../../models/product';
import { CartChanges } from './cart-changes';
import { CartContents } from './cart-contents';
import { AnyProduct, findLine, linesOf, optionOf, recordOf } from './cart-lines';
import { CartReader } from '../sync/cart-reader';
import { CartSync } from '../sync/cart-sync';
import { lineFrom } from '../sync/server-carts';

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

/** Moves goods between carts. Few pages do: load it when it is first needed. */
@Injectable({ providedIn: 'root' })
export class CartMoves {
  private readonly contents = inject(CartContents);
  private readonly changes = inject(CartChanges);
  private readonly reader = inject(CartReader);
  private readonly sync = inject(CartSync);

  /** Moves a line to the cart of another store, or into or out of storage. Gives the line as it stands there. */
  async moveProductToCart({ product, cartType, storedItemType, silent = false }: CartMove): Promise<CartLine> {
    if (!this.reader.areCartsKnown && !(await this.sync.afterReading(() => true, product))) return recordOf(product);
    const toStore = storedItemType == null;
    const known = this.contents.getProduct(product);
    const line = known ?? recordOf(product);
    // An earlier press is moving it already.
    if (!known && !toStore) return line;
    const former = this.contents._getCartType(line);
    const moved: CartLine = toStore
      ? { ...line, merchant_id: cartType, option: { ...optionOf(line), merchant_id: cartType } }
      : { ...line, stored_item_action: storedItemType };
    const key = toStore && !line.merchants?.length ? String(cartType) : cartKeyOf(moved);
    const present = () => findLine(linesOf(this.contents.carts[key]), moved);
    const total = () => (line.quantity ?? 1) + (present()?.quantity ?? 0);

    // Asked while the line still lies in its cart: a refusal afterwards would lose it.
    if (!silent) this.contents.checkStock(moved, total());
    if (!(await this.changes.removeProduct(line, silent))) return line;
    const settled = this.contents.putLine(key, { ...moved, cart_id: present()?.cart_id }, total(), present());
    if (silent || (await this.changes.send('addProduct', settled))) return settled;
    // The goods must not get lost between the two carts.
    await this.changes.send(
      'addProduct',
      this.contents.putLine(former, line, line.quantity ?? 1, this.contents.getProduct(line)),
    );
    return line;
  }

  /** Puts what the chosen store can deliver into its cart, in place of what the current store's cart holds. */
  async switchCartFromCheckoutOption(storeId: Identifier, { items }: CheckoutOption): Promise<void> {
    const notMoved = 'The cart could not be moved to the other store.';
    if (!this.reader.areCartsKnown && !(await this.sync.afterReading(() => true))) throw new Error(notMoved);
    const former = this.contents._getCartType();
    const key = String(storeId);
    const wanted = (items ?? [])
      .filter(({ out_of_stock }) => !out_of_stock)
      .map((item) => {
        const product = 'product' in item && item.product ? item.product : (item as ProductRecord);
        const line = lineFrom(item as ServerCartItem, product, { cart_type: key });
        return this.contents.lineFor(key, line, line.quantity);
      });
    this.contents.putLines(key, wanted);
    // The former cart is given up only when the server has the new one.
    const [first] = wanted;
    if (first && !(await this.changes.syncEntireCart(first))) throw new Error(notMoved);
    this.contents.merchantId = storeId;
    const [left] = linesOf(this.contents.carts[former]);
    if (!left || former === key) return;
    this.contents.putLines(former, []);
    const cart_id = this.contents.carts[former]?.id ?? 'new';
    await this.sync.syncWithRemoteCart({ action: 'syncEntireCart', cart_id, cart_type: former }, left);
  }
}
