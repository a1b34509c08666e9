import { Injectable, computed, inject, signal, untracked } from '@angular/core';
import { Logger } from '../../../shared/logger';
import { configReader } from '../../configuration/config-reader';
import { baseCartKey, cartKeyOf, storeOfOption } from '../../models/cart-key';
import type { CartLine, CartMap, CartRecord, CompressedCart, CompressedCarts } from '../../models/cart-record';
import { chosenModifiers, feesOf } from '../../models/chosen-modifiers';
import { isGiftCard } from '../../models/gift-card';
import type { EveryChoice, Identifier, Product, ProductOptionRecord } from '../../models/product';
import { limitBelowStock } from '../../models/order-limit';
import {
  AnyProduct,
  ContentLine,
  SentModifier,
  compress,
  contentLine,
  findLine,
  indexed,
  lineToFill,
  linesOf,
  optionOf,
  productKey,
  recordOf,
  sentModifiers,
  subTotal,
} from './cart-lines';
import { CartPresses } from './cart-presses';
import { OrderState } from '../order/order-state';

const RELEASED = 'release_from_storage';

/** How much of a product can be had; nothing when that is not known. */
export const availableOf = (product: AnyProduct, option: ProductOptionRecord): number | undefined =>
  product.stored_item_action === RELEASED ? option.product_lists_info?.['stored_items']?.quantity : option.quantity;

/** What the customer's open carts hold, as the page shows them. The records are never changed in place. */
@Injectable({ providedIn: 'root' })
export class CartContents {
  private readonly orderState = inject(OrderState);
  private readonly presses = inject(CartPresses);
  private readonly store = signal<Identifier | undefined>(undefined);

  private readonly published = computed<CompressedCarts>(() => {
    const shared = { merchantId: this.merchantId, offer_type: this.orderState.fields.offer_type };
    return Object.fromEntries(
      Object.entries(this.carts).map(([key, cart]): [string, CompressedCart] => [key, compress(cart, shared)]),
    );
  });

  /** The carts under their keys. */
  get carts(): CartMap {
    return this.presses.shown;
  }

  /** The store of the carts. */
  get merchantId(): Identifier | undefined {
    return this.store();
  }
  set merchantId(id: Identifier | undefined) {
    this.store.set(id);
  }

  /** The carts in the form in which elements and other windows get them. They follow every change by themselves. */
  get compressedCarts(): CompressedCarts {
    return this.published();
  }

  compressCarts(): CompressedCarts {
    return this.compressedCarts;
  }

  getCompressedCart(): CompressedCarts {
    return this.compressedCarts;
  }

  /**
   * The key of the cart that a product lies in or would go into. A line that came from a cart names it; that holds as
   * long as the cart still has the line.
   */
  _getCartType(product?: AnyProduct | null): string {
    return this.cartTypeIn(() => this.carts, product);
  }

  private cartTypeIn(carts: () => CartMap, product?: AnyProduct | null): string {
    if (!product) return baseCartKey();
    const named = product.cart_type == null ? undefined : String(product.cart_type);
    const line = named === undefined ? undefined : findLine(linesOf(carts()[named]), product);
    const isThere = line && (line.stored_item_action || '') === (product.stored_item_action || '');
    return isThere ? named! : cartKeyOf(product);
  }

  _getProductKey(product: AnyProduct): string {
    return productKey(product);
  }

  /** The product's line, for a reader who follows this one option and no other change of the carts. */
  lineOf(product: AnyProduct, anyUnit = false): CartLine | undefined {
    this.presses.options.follow(product.option?.option_id);
    const carts = () => untracked(() => this.carts);
    return findLine(linesOf(carts()[this.cartTypeIn(carts, product)]), product, anyUnit);
  }

  getProduct(product: AnyProduct): CartLine | undefined {
    return findLine(linesOf(this.carts[this._getCartType(product)]), product);
  }

  /** The line that so much more of the product goes to. */
  lineToFill(product: AnyProduct, quantity: number): CartLine | undefined {
    return lineToFill(linesOf(this.carts[this._getCartType(product)]), product, quantity);
  }

  isInCart(product: AnyProduct): boolean {
    return Boolean(this.getProduct(product));
  }

  /** The lines of the product's cart; without a product those of all carts, or in a store's own app of the first one. */
  getProductsList(product?: AnyProduct | null): CartLine[] {
    if (product) return linesOf(this.carts[this._getCartType(product)]);
    const carts = Object.values(this.carts);
    return configReader.isMobileApp && configReader.isMerchant ? linesOf(carts[0]) : carts.flatMap(linesOf);
  }

  numberOfProducts(product?: AnyProduct): number {
    return this.getProductsList(product).length;
  }

  numberOfItems(): number {
    return this.getProductsList().reduce((sum, { quantity }) => sum + (quantity ?? 0), 0);
  }

  numberOfOptions(): number {
    return new Set(this.getProductsList().map(({ option }) => String(option?.option_id))).size;
  }

  isCartEmpty(product?: AnyProduct): boolean {
    return this.numberOfProducts(product) === 0;
  }

  hasGiftCards(product?: AnyProduct): boolean {
    return this.getProductsList(product).some(isGiftCard);
  }

  onlyGiftCards(): boolean {
    return !this.isCartEmpty() && this.getProductsList().every(isGiftCard);
  }

  /** The lines as the server takes them. */
  getCartItems(product?: AnyProduct | null, asRecord?: false): ContentLine[];
  getCartItems(product: AnyProduct | null | undefined, asRecord: true): Record<string, ContentLine>;
  getCartItems(product?: AnyProduct | null, asRecord = false): ContentLine[] | Record<string, ContentLine> {
    const items = this.getProductsList(product).map(contentLine);
    return asRecord ? indexed(items) : items;
  }

  getSelectedProductModifiers(option: ProductOptionRecord | undefined): SentModifier[] {
    return sentModifiers(option);
  }

  calculateSelectedModifiersPrice(product: AnyProduct): number {
    return feesOf(chosenModifiers(product.option));
  }

  getSubTotal(lines?: readonly AnyProduct[]): number {
    return subTotal(this.getProductsList(lines?.[0]));
  }

  /**
   * Writes a line without telling the server.
   *
   * @param quantity how much of the product the cart is to hold, not how much is added
   */
  addProductSilently(product: AnyProduct, quantity = 1, skipStockCheck = false): CartLine {
    return untracked(() => {
      const line = this.getProduct(product);
      if (!skipStockCheck && !((line?.quantity ?? 0) >= quantity)) this.checkStock(product, quantity);
      return this.putLine(this._getCartType(product), product, quantity, line);
    });
  }

  removeProductSilently(product: AnyProduct): void {
    untracked(() => {
      optionOf(product);
      const line = this.getProduct(product);
      if (line) this.presses.write(this._getCartType(product), { changes: [{ line, by: 0, isAnew: true }] });
    });
  }

  checkStock(product: AnyProduct, quantity: number): void {
    const available = availableOf(product, optionOf(product));
    if (available === undefined || available === null) return;
    if (available <= 0) throw Logger.outOfStockError(`Sorry! ${product.name} is out of stock`);
    if (quantity > available) {
      const amount = 'stockInWords' in product ? (product as Product).stockInWords(available, quantity) : available;
      throw Logger.outOfStockError(`Sorry! We only have ${amount} of ${product.name} available in stock`);
    }
    const limit = product.stored_item_action === RELEASED ? undefined : limitBelowStock(product.option);
    if (limit && quantity > limit)
      throw Logger.outOfStockError(`Sorry! We sell up to ${limit} of ${product.name} in one order`);
  }

  /** Writes a line, in place of the existing one if there is one. */
  putLine(key: string, product: AnyProduct, quantity: number, existing?: CartLine): CartLine {
    const line = this.lineFor(key, product, quantity, existing);
    this.presses.write(key, { changes: [{ line, by: line.quantity! - (existing?.quantity ?? 0) }] });
    this.merchantId ??= line.merchant_id;
    return line;
  }

  /** Writes all that a cart holds. */
  putLines(key: string, lines: readonly CartLine[], details?: CartRecord): void {
    const changes = lines.map((line) => ({ line, by: line.quantity ?? 1 }));
    this.presses.write(key, { empties: true, changes, ...(details && { details }) });
    this.merchantId ??= lines[0]?.merchant_id;
  }

  lineFor(key: string, product: AnyProduct, quantity: number | undefined, existing?: CartLine): CartLine {
    const source = existing ?? recordOf(product);
    const given = optionOf(source);
    const merchant_id = storeOfOption(given);
    // The shopper may go on choosing modifiers on the product's page; the line keeps those it was added with.
    const selected_product_modifiers = structuredClone(chosenModifiers(given));
    return {
      ...source,
      option: { ...given, merchant_id, selected_product_modifiers },
      merchant_id,
      price:
        given.estimated_price == null
          ? (given.price ?? undefined)
          : given.estimated_price - feesOf(selected_product_modifiers),
      quantity: quantity || 1,
      stock_unit: product.stock_unit ?? existing?.stock_unit,
      stored_item_action: product.stored_item_action,
      cart_type: key,
    } satisfies EveryChoice;
  }
}
