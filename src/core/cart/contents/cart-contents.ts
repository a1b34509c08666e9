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
  byProductKey,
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
import { OptionSignals } from './option-signals';
import { OrderState } from '../order/order-state';

const RELEASED = 'release_from_storage';

/** How much of a product can be had; nothing when that is not known. */
export const availableOf = (product: AnyProduct, option: ProductOptionRecord): number | undefined =>
  product.stored_item_action === RELEASED ? option.product_lists_info?.['stored_items']?.quantity : option.quantity;

/**
 * The page's copy of the customer's open carts.
 *
 * The records in it are never changed in place: a change makes new ones, so that everything on screen follows, and the
 * carts as the server last confirmed them can be put back.
 */
@Injectable({ providedIn: 'root' })
export class CartContents {
  private readonly orderState = inject(OrderState);
  private readonly cartMap = signal<CartMap>({});
  private readonly store = signal<Identifier | undefined>(undefined);
  private readonly options = new OptionSignals();

  private readonly published = computed<CompressedCarts>(() => {
    const shared = { merchantId: this.merchantId, offer_type: this.orderState.fields.offer_type };
    return Object.fromEntries(
      Object.entries(this.carts).map(([key, cart]): [string, CompressedCart] => [key, compress(cart, shared)]),
    );
  });

  /** The carts under their keys. */
  get carts(): CartMap {
    return this.cartMap();
  }
  set carts(carts: CartMap) {
    const before = untracked(this.cartMap);
    this.cartMap.set(carts);
    this.options.tell(before, carts);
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
    this.options.follow(product.option?.option_id);
    const carts = () => untracked(this.cartMap);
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
      const key = this._getCartType(product);
      const line = this.getProduct(product);
      if (line)
        this.putLines(
          key,
          linesOf(this.carts[key]).filter((other) => other !== line),
        );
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
    const lines = linesOf(this.carts[key]);
    this.putLines(key, existing ? lines.map((other) => (other === existing ? line : other)) : [...lines, line]);
    return line;
  }

  putLines(key: string, lines: readonly CartLine[], details: CartRecord | undefined = this.carts[key]): void {
    this.carts = { ...this.carts, [key]: { ...details, cart_type: key, products: byProductKey(lines) } };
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
