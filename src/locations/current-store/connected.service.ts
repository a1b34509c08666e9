import { Injectable, inject } from '@angular/core';
import { Observable, ReplaySubject } from 'rxjs';
import { CartManager, type AddToCartRecord, type CartError } from '../../core/cart/cart-manager';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { ToastService } from '../../core/toasts/toast.service';
import type { CompressedCarts } from '../../core/models/cart-record';
import type { Identifier } from '../../core/models/product-record';
import { sameId } from '../../core/models/same-id';
import { errorText } from '../../shared/error-text';
import { CurrentStoreService, type CurrentStore } from './current-store.service';
import { extractMerchantsFromProductsResult } from './stores-with-options';

/** Asks whether the cart may be cleared for a product of another store; `SwitchMerchantModalComponent` does. */
export interface SwitchQuestion {
  openDialog(store: CurrentStore | undefined): Promise<boolean | undefined>;
}

type Handler = (error: CartError['detail']) => void;

/**
 * The current store as the cart sees it, and what becomes of products that the cart refused.
 *
 * Every element that shows carts asks for the dialogues; whoever asked last shows them, so that one error opens one.
 */
@Injectable({ providedIn: 'root' })
export class ConnectedService {
  private readonly carts = inject(CartManager);
  private readonly stores = inject(CurrentStoreService);
  private readonly toasts = inject(ToastService);
  private readonly configuration = inject(ConfigManagerService);
  private readonly ids = new ReplaySubject<Identifier | undefined>();
  private told?: { readonly id: Identifier | undefined };
  private readonly handlers: { readonly errorType: string; readonly handle: Handler }[] = [];

  readonly extractMerchantsFromProductsResult = extractMerchantsFromProductsResult;

  constructor() {
    void this.fetchCurrentMerchantData();
    this.carts.onCartChange((content) => this.updateMerchant(content));
    this.carts.onCartError(({ detail }) => {
      this.handlers.findLast(({ errorType }) => errorType === detail.errorType)?.handle(detail);
    });
  }

  get currentMerchant(): CurrentStore | undefined {
    return this.stores.current();
  }

  /** Every store so far, and each one to come. */
  merchantIdObserver(): Observable<Identifier | undefined> {
    return this.ids.asObservable();
  }

  async fetchCurrentMerchantData(): Promise<void> {
    this.tell((await this.stores.read())?.id);
  }

  /**
   * The first product's store is the current one. Where each store sells for itself, one that the shopper picked stays.
   */
  updateMerchant(content: CompressedCarts): void {
    const [first] = Object.values(content).flatMap(({ products }) => products);
    const { merchant_id: id, merchant_name: name } = first?.merchants?.[0] ?? {};
    const current = this.currentMerchant;
    if (id == null || sameId(id, current?.id)) return;
    const { isMerchant, multipleCartsEnabled } = this.configuration;
    if (current && (isMerchant || multipleCartsEnabled) && this.stores.isPicked(current)) return;
    void this.stores.follow({ id, name });
    this.tell(id);
  }

  /** @returns ends it: an element calls it when it leaves */
  listenToCartError(question: SwitchQuestion): () => void {
    return this.handle('MultipleMerchantsError', ({ params }) => void this.offerSwitch(question, params));
  }

  /** @returns ends it: an element calls it when it leaves */
  listenToNoRemainingStockError(): () => void {
    return this.handle('OutOfStockError', ({ error }) => {
      this.showCartAgain();
      this.toasts.error(errorText(error));
    });
  }

  private tell(id: Identifier | undefined): void {
    if (this.told && sameId(id, this.told.id)) return;
    this.told = { id };
    this.ids.next(id);
  }

  private handle(errorType: string, handle: Handler): () => void {
    const handler = { errorType, handle };
    this.handlers.push(handler);
    return () => void this.handlers.splice(this.handlers.indexOf(handler), 1);
  }

  private async offerSwitch(question: SwitchQuestion, refused: AddToCartRecord | undefined): Promise<void> {
    if (!(await question.openDialog(this.currentMerchant))) return this.showCartAgain();
    // Side by side, the server might clear last.
    if ((await this.carts.clearCart()) && refused) this.carts.addToCart(refused);
  }

  private showCartAgain(): void {
    this.carts.setCart(this.carts.cartContent);
  }
}
