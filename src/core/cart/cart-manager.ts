import { Injectable, inject, untracked } from '@angular/core';
import { errorText } from '../../shared/error-text';
import { isUnanswered, lineIsBack } from '../../shared/line';
import { Logger } from '../../shared/logger';
import type { EntityReference } from '../../shared/rest-path';
import { localStore } from '../../shared/storage';
import { PICKED_STORE } from '../../shared/stored-entity';
import { ConfigManagerService } from '../configuration/config-manager.service';
import { CustomerSession } from '../customer/customer-session';
import { ToastService } from '../toasts/toast.service';
import type { CartAction, CartLine, CompressedCart, CompressedCarts } from '../models/cart-record';
import type { CustomerModel } from '../models/customer';
import { feesOf } from '../models/chosen-modifiers';
import type { Identifier, ProductModifier, ProductOptionRecord, StockUnit } from '../models/product';
import { mostInOrder } from '../models/order-limit';
import { sameId } from '../models/same-id';
import { isSoldOut } from '../models/stock';
import { register, runAll } from '../state/callbacks';
import { AnyProduct, countOf, recordOf } from './contents/cart-lines';
import { CartChanges } from './contents/cart-changes';
import { CartContents } from './contents/cart-contents';
import type { CartMove } from './contents/cart-moves';
import { CartPresses } from './contents/cart-presses';
import { CartReports } from './contents/cart-reports';
import { CartReader } from './sync/cart-reader';
import { CartSync } from './sync/cart-sync';
import { CartService } from './cart.service';
import { caseSize } from './contents/case-size';
import { CouponStoreService } from './order/coupon-store.service';

/** A product and how much of it the cart is to hold. */
export interface AddToCartRecord {
  readonly product: AnyProduct;
  readonly quantity?: number;
  /** Changes the cart on this page only. */
  readonly silent?: boolean;
  /** That much more than the cart holds, or at least that much. */
  readonly adds?: 'more' | 'least';
}

export interface CartErrorDetail {
  readonly error: unknown;
  readonly params: AddToCartRecord | undefined;
  /** "OutOfStockError" when there is not enough of the product. */
  readonly errorType: string;
}

/** The details stand in it twice, since listeners look for them in either place. */
export interface CartError extends CartErrorDetail {
  readonly detail: CartErrorDetail;
}

export type CartContentCallback = (content: CompressedCarts) => unknown;

const NOTHING: Partial<CompressedCart> = {};

/** The one object through which elements and older screens read and change the cart. */
@Injectable({ providedIn: 'root' })
export class CartManager {
  readonly CASE_VIEWS: readonly string[] = ['wine', 'spirits'];

  readonly changeCallbacks: CartContentCallback[] = [];
  readonly loadingCallbacks: (() => unknown)[] = [];
  readonly readyCallbacks: (() => unknown)[] = [];
  readonly onErrorCallbacks: ((error: CartError) => unknown)[] = [];

  private readonly contents = inject(CartContents);
  private readonly changes = inject(CartChanges);
  private readonly reader = inject(CartReader);
  private readonly sync = inject(CartSync);
  private readonly cartService = inject(CartService);
  private readonly config = inject(ConfigManagerService);
  private readonly reports = inject(CartReports);
  private readonly coupons = inject(CouponStoreService);
  private readonly toasts = inject(ToastService);
  private readonly presses = inject(CartPresses);
  private readonly session = inject(CustomerSession);

  _loaded = false;
  /** Whether the change that begins was asked for on the page before this one. */
  isBelated = false;
  private customer = 'nobody yet';
  private storePoll?: ReturnType<typeof setInterval>;
  private lostLoads = 0;
  private awaitsLine = false;

  constructor() {
    this.sync.onChange(() => this.onCartChanged());
    this.sync.onFailureCallbacks.push((failure, product) => this.tellFailedUpdate(failure, product));
    this.session.onLoading = () => this.askAhead();
    // Then the carts can't be read either, and say so.
    this.session.onLost = () => this.initialLoad();
    this.session.follow((customer) => this.followCustomer(customer));
  }

  get isCartReady(): boolean {
    return this._loaded;
  }

  /** All open carts by their keys; `Carts` answers questions about them. */
  get cartContent(): CompressedCarts {
    return this.contents.compressedCarts;
  }

  /** False while the carts could not be loaded: then they only look empty. */
  get areCartsKnown(): boolean {
    return this.reader.areCartsKnown;
  }

  /** Whether a change is on its way, so that prices and sums may still be those from before it. */
  get isCartUpdating(): boolean {
    return this.sync.isUpdating;
  }

  get lastCartAction(): CartAction | undefined {
    return this.sync.lastAppliedAction;
  }

  get actualEntity(): EntityReference | undefined {
    return this.reader.actualEntity;
  }

  /** Loads the carts as soon as the page knows its store. */
  initialLoad(isSameCustomer = false): void {
    clearInterval(this.storePoll);
    this.storePoll = setInterval(() => {
      const { storeId } = this;
      if (!storeId) return;
      clearInterval(this.storePoll);
      this.notifyLoading();
      void this.load(storeId, isSameCustomer);
    });
  }

  /** Loads the carts of a store anew. Without `force` nothing happens. */
  loadFromRemote(storeId: Identifier, force = false): CartService {
    if (force) {
      this.notifyLoading();
      void this.load(storeId);
    }
    return this.cartService;
  }

  /** Shows the given carts, or those there are once more. */
  setCart(compressedCarts?: CompressedCarts): CartService {
    if (compressedCarts) this.sync.fromCompressedCart(compressedCarts);
    this.notifyReady();
    this.onCartChanged();
    return this.cartService;
  }

  /** Empties all carts, and says whether the server did so too. The first argument has no meaning any more. */
  clearCart(_flag?: unknown, silent = false): Promise<boolean> {
    if (!silent && !this.reader.completedInitialLoad) {
      this.presses.wish({ change: undefined, store: this.storeName });
      return this.whenReady().then(() => true);
    }
    const clear = () => this.changes.clear(undefined, undefined, undefined, silent);
    return silent ? clear() : this.reports.during(clear);
  }

  /** The line that the product has in its cart. */
  isInCart(product: AnyProduct, ignoreStockUnit = false): CartLine | undefined {
    return product.option ? this.contents.lineOf(product, ignoreStockUnit) : undefined;
  }

  quantityInCart(product: AnyProduct): number {
    return this.isInCart(product)?.quantity ?? 0;
  }

  /** All lines of the product's option, whatever their units and modifiers. */
  optionsInCart(product: AnyProduct): CartLine[] {
    return this.productsInCart(product).filter(({ option }) => sameId(option?.option_id, product.option?.option_id));
  }

  numberOfItemsInCart(product: AnyProduct): number {
    return this.optionsInCart(product).reduce((sum, { quantity }) => sum + (quantity ?? 0), 0);
  }

  isOptionIdInCart(optionId: Identifier): boolean {
    return this.productsInCart().some(({ option }) => sameId(option?.option_id, optionId));
  }

  productsInCart(product?: AnyProduct): readonly CartLine[] {
    return this.getCart(product).products ?? [];
  }

  getCart(product?: AnyProduct): Partial<CompressedCart> {
    const content = this.cartContent;
    return (product ? content[this.contents._getCartType(product)] : Object.values(content)[0]) ?? NOTHING;
  }

  /** What the cart's icon shows: businesses count products, everybody else the pieces that are in stock. */
  totalNumberOfItemsInCart(): number {
    const lines = Object.values(this.cartContent).flatMap(({ products }) => products);
    if (this.config.portfolioMode) return new Set(lines.map(({ option }) => String(option?.option_id))).size;
    return lines.reduce((sum, line) => sum + (isSoldOut(line) ? 0 : (line.quantity ?? 0)), 0);
  }

  isCartEmpty(product?: AnyProduct): boolean {
    return this.contents.isCartEmpty(product);
  }

  isForSale(product: AnyProduct | null | undefined): boolean {
    // Nobody has priced it yet, or it is not for sale.
    return Boolean(product) && product!.option?.price !== 0 && product!.option?.price !== null;
  }

  isOutOfStock(product: AnyProduct | null | undefined): boolean {
    return product?.option?.quantity === 0;
  }

  shouldCallForAvailability(product: AnyProduct | null | undefined): boolean {
    return this.isOutOfStock(product) && product!.option!.max_purchase_quantity === 0;
  }

  requiredCaseQuantity(option: ProductOptionRecord | null | undefined): number {
    return caseSize(option);
  }

  requestedCaseQuantity(option: ProductOptionRecord | null | undefined, cases?: number): number {
    return caseSize(option) * (cases || 1);
  }

  isCaseAvailable(product: AnyProduct | null | undefined): boolean {
    const isSoldByCase = product?.views?.some((view) => this.CASE_VIEWS.includes(view)) ?? false;
    const size = caseSize(product?.option);
    return isSoldByCase && size > 1 && Boolean(product!.option) && mostInOrder(product!.option) >= size;
  }

  isCaseInCart(product: AnyProduct): boolean {
    return this.quantityInCart(product) >= caseSize(product.option);
  }

  calculateModifiersPrice(modifiers: readonly ProductModifier[] | null | undefined): number {
    return feesOf(modifiers);
  }

  /** Sets how much of a product the cart holds, as soon as the cart is known. */
  addToCart(record: AddToCartRecord): void {
    untracked(() => {
      const { product, silent, adds } = record;
      let change = record;
      try {
        const quantity = countOf(record.quantity ?? 1);
        if (!this.takesChanges) {
          if (!silent) this.wish({ ...record, quantity });
          return;
        }
        const line = adds && this.contents.lineToFill(product, quantity);
        const present = line?.quantity ?? 0;
        if (adds === 'least' && present >= quantity) return;
        if (line && !this.isInCart(product)) {
          change = { ...record, product: { ...recordOf(product), stock_unit: line.stock_unit ?? undefined } };
        }
        if (adds === 'more') change = { product: change.product, quantity: present + quantity };
        this.make(change);
      } catch (error) {
        Logger.error('addToCart error:', error);
        this.tellError(error, change);
      }
    });
  }

  addOrRemove(record: AddToCartRecord): void {
    const { product, quantity = 0 } = record;
    try {
      if (Number(quantity) <= 0) this.removeFromCart(record);
      // Who sees none of it in a cart that is still to come does not mean to take away what lies there.
      else this.addToCart({ ...record, adds: this.takesChanges || this.isInCart(product) ? undefined : 'least' });
    } catch (error) {
      Logger.error('addOrRemove error:', error);
    }
  }

  removeFromCart(record: AddToCartRecord): void {
    if (!this.reader.areCartsKnown) return this.addToCart({ ...record, quantity: 0 });
    void this.reports.during(() => this.changes.removeProduct(record.product, record.silent));
  }

  addOrRemoveProduct(product: AnyProduct, quantity = 1): void {
    const isInOtherUnit = !this.isInCart(product) && this.isInCart(product, true);
    if (isInOtherUnit) this.increaseQuantityBy(product, quantity);
    else this.addOrRemove({ product, quantity: this.isInCart(product) ? 0 : quantity });
  }

  increaseQuantityBy(product: AnyProduct, quantity: number): void {
    this.addToCart({ product, quantity: quantity ?? NaN, adds: 'more' });
  }

  increaseQuantity(product: AnyProduct): void {
    this.increaseQuantityBy(product, 1);
  }

  decreaseQuantityBy(product: AnyProduct, quantity: number): void {
    this.increaseQuantityBy(product, -quantity);
  }

  decreaseQuantity(product: AnyProduct): void {
    this.decreaseQuantityBy(product, 1);
  }

  addCaseToCart(product: AnyProduct, cases = 1): void {
    this.increaseQuantityBy(product, this.requestedCaseQuantity(product.option, cases));
  }

  processAddToCartAppAction(params: {
    readonly product: AnyProduct;
    readonly quantity?: number;
    readonly stock_unit?: StockUnit | null;
  }): void {
    const { product, quantity = 1, stock_unit } = params;
    this.increaseQuantityBy(stock_unit ? { ...recordOf(product), stock_unit } : product, quantity);
  }

  /** Gives the line as it stands afterwards: unmoved when the move was refused. */
  moveProductToCart(move: CartMove): Promise<CartLine> {
    return this.cartService.moveProductToCart(move).catch((failure: unknown) => {
      this.tellError(failure, { product: move.product });
      return recordOf(move.product);
    });
  }

  /** Keeps a coupon for whichever checkout comes next. */
  useCoupon(code: string): void {
    this.coupons.stowCoupon(code);
    this.cartService.promo_code = code;
  }

  onCartChange(callback: CartContentCallback): () => void {
    return register(this.changeCallbacks, callback);
  }

  onCartLoading(callback: () => unknown): () => void {
    return register(this.loadingCallbacks, callback);
  }

  /** Calls back after every load and every add; who waits for the first time keeps a flag. */
  onCartReady(callback: () => unknown): () => void {
    return register(this.readyCallbacks, callback);
  }

  /** Waits until the cart is known, with all that was asked of it before. */
  whenReady(): Promise<void> {
    return new Promise((ready) => {
      if (this._loaded) return ready();
      const stop = this.onCartReady(() => ready(stop()));
    });
  }

  onCartError(callback: (error: CartError) => unknown): () => void {
    return register(this.onErrorCallbacks, callback);
  }

  notifyLoading(): void {
    this._loaded = false;
    runAll(this.loadingCallbacks);
  }

  notifyReady(): void {
    this._loaded = true;
    this.makeWishes();
    runAll(this.readyCallbacks);
  }

  onCartChanged(): void {
    this.makeWishes();
    runAll(this.changeCallbacks, this.cartContent);
  }

  private get takesChanges(): boolean {
    return this._loaded && this.reader.areCartsKnown;
  }

  private get storeName(): string {
    return String(this.storeId ?? '');
  }

  /** What is asked of carts that nobody knows yet is made as soon as they are known. */
  private wish(change: AddToCartRecord): void {
    this.presses.wish({ change, store: this.storeName });
    // They could not be loaded, and only a press reads them again.
    const isRead = this._loaded && this.sync.afterReading(() => true, change.product);
    if (isRead) void isRead.then((isKnown) => isKnown || this.presses.takeWishes(this.storeName));
  }

  private makeWishes(): void {
    if (!this.takesChanges) return;
    for (const { at, wish } of this.presses.takeWishes(this.storeName)) {
      this.isBelated = at < performance.timeOrigin;
      if (wish!.change) this.addToCart(wish!.change);
      else void this.clearCart();
      this.isBelated = false;
    }
  }

  private make({ product, quantity, silent }: AddToCartRecord): void {
    this.notifyLoading();
    try {
      void this.reports.during(() => this.changes.addProduct(product, quantity, silent));
    } finally {
      this.notifyReady();
    }
  }

  /** A business buys for one of its stores, which is not known yet. */
  private askAhead(): void {
    const { storeId } = this;
    if (storeId && !this.config.portfolioMode) this.reader.askAhead(storeId);
  }

  private get storeId(): Identifier | null | undefined {
    const configured = window.ostrelWidgetLoaderConfig?.currentMerchantId;
    // The phone app knows its store; what its elements keep for the page's next visit may be a former one.
    return (this.config.isMobileApp && configured) || localStore.get(PICKED_STORE) || configured;
  }

  /** Customers announce themselves also when only an address has changed; their carts stay on screen meanwhile. */
  private followCustomer({ id, merchant }: CustomerModel): void {
    const customer = `${id ?? ''} for ${merchant?.id ?? ''}`;
    const isSame = customer === this.customer;
    this.customer = customer;
    if (!this.session.announcesLoaded) this.reader.forgetAhead();
    if (!isSame) {
      this.reader.forgetCarts();
      this.notifyLoading();
    }
    this.initialLoad(isSame);
  }

  private async load(storeId: Identifier, isSameCustomer = false): Promise<void> {
    if (!(await this.reader.loadCarts(storeId, isSameCustomer))) return;
    this.isBelated = this.isCartUpdating;
    if (this.isBelated) this.notifyLoading();
    this.isBelated = false;
    this.notifyReady();
    this.sync.announceChange();
    if (this.areCartsKnown) this.lostLoads = 0;
    else if (isUnanswered(this.reader.failure)) void this.loadOnceBack();
  }

  private async loadOnceBack(): Promise<void> {
    // With a customer who isn't known yet, his carts come, too.
    if (this.awaitsLine || !this.session.getCustomer().isReady) return;
    this.awaitsLine = true;
    await lineIsBack(this.lostLoads++);
    this.awaitsLine = false;
    if (!this.areCartsKnown) this.initialLoad();
  }

  private tellError(error: unknown, params: AddToCartRecord | undefined): void {
    const name = error instanceof Error ? error.name : undefined;
    const detail = { error, params, errorType: name || 'error' };
    runAll(this.onErrorCallbacks, { ...detail, detail });
    // A page may have no listener, and whoever asked for the change must learn why nothing came of it.
    this.toasts.error(errorText(error));
  }

  private tellFailedUpdate(failure: unknown, product: AnyProduct | undefined): void {
    const isOutOfStock = failure instanceof Error && failure.name === 'OutOfStockError';
    const error = isOutOfStock ? failure : new Error(errorText(failure));
    this.tellError(error, product && { product, quantity: product.quantity });
  }
}
