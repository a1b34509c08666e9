/*
 * Holds the state of the locator as signals and carries calls both ways between it and the page
 * around. The page's parameters fill the signals through takeParams, which also asks for the carts
 * if the page can check out. Later calls from the page change the display mode, open a map for a
 * new query or have the carts fetched again.
 */
import { Injectable, computed, inject, signal } from '@angular/core';
import type { Identifier, ProductRecord } from '../../core/models/product-record';
import type { ListedStore } from '../../locations';
import { BaseWidgetController, InitializationParamsService, States } from '../../screens';
import type { FrameEnd, StoreLocatorFrame } from '../../shared/frame-calls';
import { plainData } from '../../shared/plain-data';

/** What the merchant's page has told about the store locator, and what the locator tells that page. */
@Injectable({ providedIn: 'root' })
export class StoreLocatorWidgetController {
  private readonly states = inject(States);
  private readonly widget = inject(BaseWidgetController);
  private readonly page: FrameEnd<StoreLocatorFrame> = this.widget;

  readonly displayMode = signal('modal');
  readonly offerType = signal<string | undefined>(undefined);
  readonly markers = signal<Readonly<Record<string, unknown>> | undefined>(undefined);
  /** The parameters have come: from here on the map can be shown. */
  readonly finishedInitialization = signal(false);
  /** What the page around has something to do for. */
  private readonly served = signal<readonly string[]>([]);

  /** The cart is the page's, which may not say. */
  private readonly carts = signal<Readonly<Record<string, Identifier>> | undefined>(undefined);
  /**
   * Carts that are not known stay undefined, unlike an empty record, which gives []. Carts of {
   * 12: 'a' } give ['12'].
   */
  readonly storesInCart = computed(() => this.carts() && Object.keys(this.carts()!));

  readonly isInlineMode = computed(() => this.displayMode() === 'inline');
  readonly canSetMerchant = computed(() => this.served().includes('setMerchant'));
  readonly canCheckout = computed(() => this.served().includes('goToCheckout'));

  /**
   * The handlers are registered before notifyReady, so a page that calls as soon as it hears of
   * readiness finds them in place.
   */
  constructor() {
    this.page.registerCall('setQueryParams', (query_params) => this.states.go('widget.map', { query_params }));
    this.page.registerCall('setDisplayMode', (mode) => this.displayMode.set(mode));
    this.page.registerCall('cartChanged', () => this.askForCart());
    inject(InitializationParamsService).onSet(() => this.takeParams());
    this.widget.notifyReady();
  }

  close(): Promise<unknown> {
    return this.page.makeCall('closeUs');
  }

  setMerchant({ id }: ListedStore): Promise<unknown> {
    return this.page.makeCall('setMerchant', id);
  }

  async goToCheckout(store: ListedStore): Promise<void> {
    // The page learns of the store before it is sent to checkout. If that call fails, the checkout
    // is not asked for.
    if (this.canSetMerchant()) await this.setMerchant(store);
    const cartId = this.carts()?.[store.id];
    await this.page.makeCall('goToCheckout', { context: 'products', cartId, merchantId: store.id });
  }

  private askForCart(): void {
    if (!this.canCheckout()) return;
    this.page.makeCall('filledCarts').then(
      (carts) => this.carts.set(carts),
      () => this.carts.set(undefined),
    );
  }

  openProduct(product: ProductRecord): void {
    void this.page.makeCall('performAction', { action: 'openProduct', params: plainData(product) });
  }

  private takeParams(): void {
    const { widget } = this;
    // A missing or empty parameter keeps the present value, here and in the next two lines.
    this.displayMode.update((mode) => widget.getWidgetParam<string>('display_mode') || mode);
    this.offerType.update((type) => widget.getWidgetParam<string>('offer_type') || type);
    this.markers.update((markers) => widget.getWidgetParam<Record<string, unknown>>('markers') || markers);
    // Unlike the values above, this list is replaced, and by an empty one if the parameter is
    // missing. It has to be set before askForCart, which reads canCheckout from it.
    this.served.set(widget.getWidgetParam<readonly string[]>('served_calls') ?? []);
    this.finishedInitialization.set(true);
    this.askForCart();
  }
}
