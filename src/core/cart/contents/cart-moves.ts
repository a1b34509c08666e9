import { Injectable, inject } from '@angular/core';
import { cartKeyOf } from '../../models/cart-key';
import type { CartLine, ServerCartItem } from '../../models/cart-record';
import type { Identifier, ProductRecord, StoredItemAction } from '../../models/product';
import { CartChanges } from './cart-changes';
import { CartContents } from './cart-contents';
import { type AnyProduct, findLine, linesOf, optionOf, recordOf } from './cart-lines';
import { CartReports } from './cart-reports';
import type { PressPart } from './press';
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

/** Moves goods between carts, each time as one press with two requests. Few pages do: load it when it is first needed. */
@Injectable({ providedIn: 'root' })
export class CartMoves {
  private readonly contents = inject(CartContents);
  private readonly changes = inject(CartChanges);
  private readonly reader = inject(CartReader);
  private readonly reports = inject(CartReports);
  private readonly sync = inject(CartSync);

  /** Moves a line to the cart of another store, or into or out of storage. Gives the line as it stands there. */
  async moveProductToCart(move: CartMove): Promise<CartLine> {
    const { product, silent } = move;
    if (!(await this.knowsCarts(product))) return recordOf(product);
    const removal = this.changes.actionFor('removeProduct', this.contents.getProduct(product) ?? product);
    const { line, moved } = this.shift(move);
    if (silent || moved === line) return moved;
    const addition = this.changes.actionFor('addProduct', moved);
    const isMoved = await this.sync.press(this.sync.partOf(removal, line), {
      ...this.sync.partOf(addition, moved),
      // The goods must not get lost between the two carts.
      back: { action: { ...removal, action: 'addProduct' }, changes: [{ line, by: line.quantity ?? 1 }] },
    });
    return isMoved ? moved : line;
  }

  /**
   * Takes goods to the cart of another store, which may have options of its own for them. What it lacks, the server saves
   * for later.
   *
   * @param keepsMissing whether it stays where it was instead: visitors have no such list
   * @returns false when all stays where it is; the shopper has been told why
   */
  async moveToStore(products: readonly AnyProduct[], store: Identifier, keepsMissing: boolean): Promise<boolean> {
    const [first] = products;
    if (!first || !(await this.knowsCarts(first))) return false;
    const former = this.contents._getCartType(first);
    const moved = products.map((product) => this.shift({ product, cartType: store, silent: true }).moved);
    return this.sync.press(
      { ...this.wholeCart(this.contents._getCartType(moved[0])), moves: keepsMissing ? 'what it sells' : 'all' },
      { ...this.wholeCart(former), isQuiet: true },
    );
  }

  /** Puts what the chosen store can deliver into its cart, in place of what the current store's cart holds. */
  async switchCartFromCheckoutOption(storeId: Identifier, { items }: CheckoutOption): Promise<void> {
    const notMoved = 'The cart could not be moved to the other store.';
    if (!(await this.knowsCarts())) throw new Error(notMoved);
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
    const parts = wanted.length ? [this.wholeCart(key)] : [];
    // The former cart is given up only when the server has the new one.
    if (former !== key && linesOf(this.contents.carts[former]).length) {
      this.contents.putLines(former, []);
      parts.push(this.wholeCart(former));
    }
    const [first, ...others] = parts;
    if (first && !(await this.sync.press(first, ...others))) throw new Error(notMoved);
    this.contents.merchantId = storeId;
  }

  /** Puts a product on the list for later, and takes it out of its cart. */
  async saveForLater(product: AnyProduct): Promise<boolean> {
    if (!(await this.knowsCarts(product))) return false;
    return this.reports.during(() => {
      const action = this.changes.actionFor('removeProduct', product);
      this.contents.removeProductSilently(product);
      return this.sync.press(
        { action, changes: [], product: recordOf(product), saves: product.id ?? '' },
        this.sync.partOf(action, product),
      );
    });
  }

  private async knowsCarts(product?: AnyProduct): Promise<boolean> {
    return this.reader.areCartsKnown || this.sync.afterReading(() => true, product);
  }

  private wholeCart(cart_type: string): PressPart {
    const cart = this.contents.carts[cart_type];
    return this.sync.partOf({ action: 'syncEntireCart', cart_id: cart?.id ?? 'new', cart_type }, linesOf(cart)[0]);
  }

  /** Writes a line to its new cart, where it joins what is there. An earlier press may be moving it already. */
  private shift({ product, cartType, storedItemType, silent }: CartMove): { line: CartLine; moved: CartLine } {
    const toStore = storedItemType == null;
    const known = this.contents.getProduct(product);
    const line = known ?? recordOf(product);
    if (!known && !toStore) return { line, moved: line };
    const target: CartLine = toStore
      ? { ...line, merchant_id: cartType, option: { ...optionOf(line), merchant_id: cartType } }
      : { ...line, stored_item_action: storedItemType };
    const key = toStore && !line.merchants?.length ? String(cartType) : cartKeyOf(target);
    const present = findLine(linesOf(this.contents.carts[key]), target);
    const total = (line.quantity ?? 1) + (present?.quantity ?? 0);
    // Asked while the line still lies in its cart: a refusal afterwards would lose it.
    if (!silent) this.contents.checkStock(target, total);
    this.contents.removeProductSilently(line);
    return { line, moved: this.contents.putLine(key, { ...target, cart_id: present?.cart_id }, total, present) };
  }
}
