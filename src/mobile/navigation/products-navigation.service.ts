/*
 * Moves the customer between home, lists, products and the cart, and keeps the history such that
 * Back does what he expects. Most methods only put together parameters and hand them to States.
 * Opening a product by its id first asks the server, and a failure there ends in a toast instead
 * of a change of screen.
 */
import { Injectable, inject } from '@angular/core';
import { AnalyticsManager } from '../../core/analytics/analytics-manager';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { DialogOpener } from '../../core/dialogs/dialog-opener';
import type { Identifier, ProductOptionRecord, ProductRecord } from '../../core/models/product';
import { sameId } from '../../core/models/same-id';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { ModalInitiatorService } from '../../core/start/modal-initiator.service';
import { ToastService } from '../../core/toasts/toast.service';
import { MODAL_PAGE } from '../../kit/dialogs/modal.service';
import { SpinnerService } from '../../kit/dialogs/spinner.service';
import { isBlank } from '../../kit/utilities/blank';
import { type Params, ScreenHistory, States } from '../../screens';
import { errorText } from '../../shared/error-text';
import { rowOf } from './app-screen';

/** The ways through the store's products, and back. */
@Injectable({ providedIn: 'root' })
export class ProductsNavigationService {
  private readonly analytics = inject(AnalyticsManager);
  private readonly config = inject(ConfigManagerService);
  private readonly dialogs = inject(DialogOpener);
  private readonly history = inject(ScreenHistory);
  private readonly modals = inject(ModalInitiatorService);
  private readonly network = inject(VornNetService);
  private readonly spinner = inject(SpinnerService);
  private readonly states = inject(States);
  private readonly toasts = inject(ToastService);

  /** From home, nothing leads back. */
  goBackToHome(): void {
    // At home already, no transition would follow, and the fresh start asked of the history would
    // hit some later screen instead.
    if (this.states.current().name === 'core.views') return;
    this.history.startWithNext();
    this.states.go('core.views');
  }

  goBack(): void {
    // back() reports whether there was anywhere to go; if not, home is the way back.
    if (!this.history.back()) this.goBackToHome();
  }

  /** However many pages somebody opens from a menu, one step leads back to where he was shopping. */
  openFromMenu(name: string, params?: Params): void {
    const keepsPlace = (screen: string) => rowOf(this.states, screen).keepsPlace;
    // A refused change leaves the history alone. The name is read again afterwards, because the
    // guard may have led to another screen than the one asked for.
    if (!this.states.go(name, params) || keepsPlace(this.states.current().name)) return;
    // Say a shopping screen that keeps its place is followed by events and then messages: events
    // is removed, the shopping screen stays, and Back leads there. The loop also ends when nothing
    // is left.
    while (this.history.previous && !keepsPlace(this.history.previous.name)) this.history.removePrevious();
  }

  goToCheckout(): void {
    this.analytics.trackEvent({ category: 'GoToCheckout', action: 'open' });
    this.states.go('checkout');
  }

  /** Each call opens a list of its own, so that Back leads to the one before. */
  openProducts(title: string | null | undefined, queryParams: Params | null | undefined, sectionText?: string): void {
    this.states.go('core.products', { title, queryParams, sectionText, __refresher: Math.random() });
  }

  openBasicCategory(category: string): void {
    this.openProducts(category, { basic_category: [category] });
  }

  openSearch(title: string | null | undefined, params: Params | string): void {
    // A bare string is a search for that text, and an empty title becomes 'Search'.
    this.openProducts(title || 'Search', typeof params === 'string' ? { text: params } : params);
  }

  openProduct(product: ProductRecord): void {
    this.states.go('core.product', { product });
  }

  /**
   * Opens a product as the store sells it, whatever else is known of it.
   *
   * @param chosen the size or pack to begin with, also one of another store
   */
  async openProductById(id: Identifier | undefined, chosen?: ProductOptionRecord): Promise<void> {
    const product = await this.searchProduct(id);
    // The customer has already been told why by searchProduct.
    if (!product) return;
    const options = product.merchants?.flatMap(({ product_options }) => product_options ?? []);
    // The store's own record of the chosen option is preferred. If option 9 is chosen and the
    // store lists a 9, its record is used; otherwise the given one stays. With nothing chosen, the
    // product opens without an option.
    const own = options?.find(({ option_id }) => chosen && sameId(option_id, chosen.option_id));
    this.openProduct({ ...product, option: own ?? chosen });
  }

  /**
   * Does not reject: a failed request and an empty result both become a toast and undefined, so
   * callers need only check for a product.
   */
  async searchProduct(id: Identifier | undefined): Promise<ProductRecord | undefined> {
    try {
      const query = { ids: [id], all_merchant_products: true, skip: 0, limit: 1 };
      // Without an id, the server would name any product.
      const search = isBlank(id) ? undefined : this.network.productsSearch(query);
      // A blank id leaves no search to wait for, so no request is sent and the same message
      // appears as for an unknown product.
      const product = search && (await this.spinner.during(search)).products?.[0];
      if (!product) this.toasts.error("Whoops! We can't find the product you are looking for :(");
      return product;
    } catch (failure) {
      this.toasts.error(errorText(failure));
      return undefined;
    }
  }

  openSearchPreview(): void {
    void this.modals.openSearchModal({
      merchantId: this.config.merchantId,
      greeting: 'What can we get for you?',
      nothingFound: 'No matching products :(',
    });
  }

  openFilter(): void {
    // The filter's code is fetched only when somebody opens it.
    const load = () => import('../screens/filter.component').then((module) => module.FilterComponent);
    void this.dialogs.open(load, { panelClass: MODAL_PAGE, ariaLabel: 'Filters' });
  }
}
