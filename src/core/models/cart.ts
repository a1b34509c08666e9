import { recordModel } from '../../shared/record-model';
import { configReader } from '../configuration/config-reader';
import type { CompressedCart, PaymentReceiver } from './cart-record';
import { isGiftCard } from './gift-card';
import { EveryChoice, Identifier, Product, ProductOptionRecord, ProductRecord } from './product';
import { ProductList, UnitCount, countUnits } from './product-list';
import { sameId } from './same-id';
import { isSoldOut } from './stock';

export type * from './cart-record';

/** A line as lists outside the cart carry it: the chosen option may stand beside the product. */
export type CartItem = ProductRecord & { readonly option_id?: Identifier };

type Options = readonly (Identifier | undefined)[];

const toProduct = ({ option_id, ...item }: CartItem): Product => new Product(item, option_id);

interface CartFields extends Omit<CompressedCart, 'products' | 'offer_type'> {
  readonly offer_type: string;
  products: Product[];
}

/** One cart as it is at this moment: the products of one store, and answers about them. */
export class Cart extends recordModel<CartFields>() {
  constructor(record?: Partial<CompressedCart> | null, build = true) {
    const given = (build && record) || {};
    super({ ...given, offer_type: given.offer_type || 'delivery', products: (given.products ?? []).map(toProduct) });
  }

  /** The products behind a cart's items. The items stay as they are: other models may be made from them. */
  addProducts(items: readonly CartItem[] | null | undefined): Product[] {
    return (items ?? []).map(toProduct);
  }

  getProductsList(): Product[] {
    return this.products;
  }

  isEmpty(): boolean {
    return this.products.length === 0;
  }

  hasProducts(): boolean {
    return !this.isEmpty();
  }

  get numberOfProducts(): number {
    return this.products.length;
  }

  get firstProduct(): Product | undefined {
    return this.products[0];
  }

  /** Whether no stored goods are mixed with others. */
  noStoredAndNotStoredItemsInCart(): boolean {
    const action = this.firstProduct?.stored_item_action || '';
    return this.products.every(({ stored_item_action }) => (stored_item_action || '') === action);
  }

  updateProductQuantities(records: readonly CartItem[]): void {
    for (const record of records) {
      const { option, quantity } = toProduct(record);
      const product = option && this.findProductByOption(option);
      if (product) product.quantity = quantity;
    }
  }

  hasGiftCards(): boolean {
    return this.products.some(isGiftCard);
  }

  sameProducts(records: readonly CartItem[]): boolean {
    return (
      records.length === this.products.length && records.every((item) => this.optionExists(toProduct(item).option))
    );
  }

  optionExists(option: ProductOptionRecord | undefined): boolean {
    return Boolean(this.findProductByOption(option));
  }

  findProductByOption(option: ProductOptionRecord | undefined): Product | undefined {
    return this.products.find(({ currentOptionId }) => sameId(currentOptionId, option?.option_id));
  }

  findAllProductsByOption(option: ProductOptionRecord | undefined): Product[] {
    return this.products.filter(({ currentOptionId }) => sameId(currentOptionId, option?.option_id));
  }

  constructCorporateOrdersCart() {
    return { offer_type: this.offer_type, products: this.generateItems() };
  }

  generateItems() {
    return this.products.map((product) => ({
      product: {
        product_id: product.id,
        option_id: product.currentOptionId,
        merchant_id: product.merchant_id,
        price: product.price,
        quantity: product.quantity,
        product_modifiers: [],
      } satisfies EveryChoice<'stock_unit' | 'stored_item_action'>,
    }));
  }

  get cartId(): Identifier | undefined {
    return this.cart_id;
  }

  get cartPaymentReceiver(): PaymentReceiver | undefined {
    return this.payment_receiver ?? configReader.actualEntity;
  }

  get cartPaymentReceiverId(): Identifier | undefined {
    return this.cartPaymentReceiver?.node_id ?? this.cartPaymentReceiver?.id;
  }

  isInCart(product: Product, optionIds?: Options): boolean {
    return this.getProductOptionsInCart(product, optionIds).length > 0;
  }

  getProductsInCart({ name }: Product): Product[] {
    return this.products.filter((product) => product.name === name);
  }

  getProductOptionsInCart(product: Product, optionIds?: Options): ProductOptionRecord[] {
    const options = this.getProductsInCart(product).flatMap(({ option }) => option ?? []);
    const wanted = options.filter(({ option_id }) => !optionIds || optionIds.some((id) => sameId(id, option_id)));
    return wanted.filter(({ option_id }, place) => place === wanted.findIndex((one) => one.option_id === option_id));
  }

  itemNotFromStorageInCart(): boolean {
    return this.products.some(({ fromStorage }) => !fromStorage);
  }

  get hasItemsInStorage(): boolean {
    return this.products.some(({ fromStorage }) => fromStorage);
  }

  get hasItemsSentToStorage(): boolean {
    return this.products.some(({ toStorage }) => toStorage);
  }

  get allFromStorage(): boolean {
    return this.products.every(({ fromStorage }) => fromStorage);
  }

  get optionsInCart(): (ProductOptionRecord | undefined)[] {
    return this.products.map(({ option }) => option);
  }

  get numberOfOptions(): number {
    return new Set(this.products.map(({ currentOptionId }) => currentOptionId)).size;
  }

  /** Items that are out of stock do not count. */
  get totalNumberOfItemsInCart(): number {
    return this.products.reduce((sum, line) => sum + (isSoldOut(line) ? 0 : (line.quantity ?? 0)), 0);
  }

  get stockUnitsSummary(): UnitCount[] {
    return ProductList.stockUnitsSummary(this.products);
  }

  get hasBottlesInCart(): boolean {
    return this.products.some(({ isBottle }) => isBottle);
  }

  stockUnitsSummaryByProduct(product: Product, optionIds?: Options): UnitCount[] {
    return this.getProductOptionsInCart(product, optionIds).flatMap((option) => this.stockUnitsSummaryByOption(option));
  }

  /** How much of an option is in the cart, for example 1 Case and 3 Bottles. */
  stockUnitsSummaryByOption(option: ProductOptionRecord): UnitCount[] {
    return countUnits(this.findAllProductsByOption(option));
  }

  get hasDiscounts(): boolean {
    return (
      Boolean(this.original_subtotal && this.estimated_subtotal) && this.estimated_subtotal! < this.original_subtotal!
    );
  }
}
