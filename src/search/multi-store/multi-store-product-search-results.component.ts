import { ChangeDetectionStrategy, Component, computed, effect, inject, input, untracked } from '@angular/core';
import { ContainerComponent } from '../../content';
import { AnalyticsManager } from '../../core/analytics/analytics-manager';
import type { Identifier, ProductRecord } from '../../core/models/product-record';
import type { ContainerRecord } from '../../core/rest/answers';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { SpinnerComponent } from '../../kit/display/spinner.component';
import { latestLoad } from '../../kit/state/latest-load';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { storeRows } from './store-rows';

/** Enough to see which store has it. The row of a store leads to the rest. */
const LIMIT = 5;

/** What several stores have for the same words, a row for each store. */
@Component({
  selector: 'qz-multi-store-product-search-results',
  imports: [ContainerComponent, LoadFailureComponent, SpinnerComponent],
  template: `
    @if (!query()) {
      <p class="qz-word qz-primary-color">What can we get for you?</p>
    } @else if (found.error(); as reason) {
      <qz-load-failure [reason]="reason" (again)="found.retry()" />
    } @else {
      @if (found.state() === 'loading') {
        <qz-spinner role="status" aria-label="Searching" />
      } @else if (found.state() === 'empty') {
        <p class="qz-word qz-primary-color" role="status">No matching products :(</p>
      }
      @if (container(); as rows) {
        <qz-container [container]="rows" />
      }
    }
  `,
  styles: `
    :host {
      display: block;
    }
    .qz-word {
      margin: var(--qz-space-6) 0;
      font-size: var(--qz-text-3);
      font-weight: var(--qz-weight-strong);
      text-align: center;
    }
    qz-spinner {
      display: grid;
      place-items: center;
      padding: var(--qz-space-6);
    }
    /* Names of stores are longer than those of shelves. */
    qz-container ::ng-deep .container-title {
      font-size: var(--qz-text-3);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MultiStoreProductSearchResultsComponent {
  static readonly readable = ['selectProduct'];

  readonly merchantIds = input<readonly Identifier[] | null>();
  readonly query = input<string | null>();
  /** Takes the store at which a product was chosen, and the product. */
  readonly onProductSelect = input<(storeId: Identifier, product: ProductRecord) => unknown>();
  /** Takes a store that was chosen by itself. The rows lead there by their own actions. */
  readonly onMerchantSelect = input<(storeId: Identifier) => unknown>();

  private readonly analytics = inject(AnalyticsManager);
  private readonly network = inject(VornNetService);
  protected readonly found = latestLoad<ContainerRecord>(({ containers }) => !containers?.length);
  /** Rows for other words would mislead. */
  protected readonly container = computed(() => (this.found.state() === 'ready' ? this.found.value() : undefined));

  constructor() {
    effect(() => {
      const [text, stores] = [this.query(), this.merchantIds()];
      untracked(() => {
        if (text && stores?.length) void this.serachProducts(text, stores);
        else this.found.clear();
      });
    });
  }

  /** For screens with cards of their own: those of the rows open their product by themselves. */
  readonly selectProduct = (product: ProductRecord & { readonly merchant_id: Identifier }): void => {
    const { merchant_id } = product;
    this.analytics.trackEvent({
      category: 'MultiStorePicker',
      action: 'productSelectFromSearch',
      label: merchant_id,
    });
    this.onProductSelect()?.(merchant_id, product);
  };

  private serachProducts(text: string, stores: readonly Identifier[]): Promise<boolean> {
    return this.found.run(async () => {
      const { products } = await this.network.products.merchantsSearch(stores, { text, limit: LIMIT });
      return storeRows(
        products.map(({ product }) => product),
        text,
      );
    });
  }
}
