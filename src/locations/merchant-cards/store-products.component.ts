/*
 * Loads the given products as the chosen store sells them and lists them as buttons. An effect
 * watches the store and the product list, and each change drops the old result and sends a new
 * search. The template follows the state of that load, with bars while it waits, a reason and a
 * retry on failure, and a sentence when nothing came back. A click hands the loaded product to the
 * parent.
 */
import { ChangeDetectionStrategy, Component, effect, inject, input, output, untracked } from '@angular/core';
import { Product } from '../../core/models/product';
import type { Identifier, ProductRecord } from '../../core/models/product-record';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { MoneyPipe } from '../../kit/display/money.pipe';
import { latestLoad } from '../../kit/state/latest-load';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { ProductImageComponent, ProductOptionPipe } from '../../product';

/** Products as one store sells them. A click opens one; the cart stays as it is. */
@Component({
  selector: 'qz-store-products',
  imports: [LoadFailureComponent, MoneyPipe, ProductImageComponent, ProductOptionPipe],
  template: `
    @if (load.state() === 'failed') {
      <qz-load-failure [reason]="load.error()" (again)="load.retry()" />
    } @else if (load.state() === 'loading' && !load.value()) {
      <p class="qz-visually-hidden" role="status">Loading products</p>
      @for (product of products(); track $index) {
        <div class="qz-loading-bar"></div>
      }
    } @else if (load.state() === 'empty') {
      <p role="status">This store no longer has these products.</p>
    }
    @for (product of load.value(); track product.id) {
      <button type="button" (click)="onOpenProduct.emit(product)">
        <span class="qz-picture" inert><qz-product-image size="thumbnail" [product]="product" /></span>
        <span class="qz-what">
          <b>{{ product.name }}</b>
          <span>{{ product.option | productOption: true }}</span>
        </span>
        @if (product.option?.price; as price) {
          <span>{{ price | money }}</span>
        }
      </button>
    }
  `,
  styles: `
    :host {
      display: grid;
    }
    button,
    .qz-loading-bar {
      box-sizing: border-box;
      height: 72px;
    }
    button {
      display: flex;
      gap: var(--qz-space-3);
      align-items: center;
      height: auto;
      min-height: 72px;
      padding: var(--qz-space-2) 0;
      border: 0;
      border-bottom: 1px solid var(--qz-line-color);
      background: none;
      color: inherit;
      font: inherit;
      font-variant-numeric: tabular-nums;
      text-align: start;
      cursor: pointer;
    }
    .qz-picture {
      position: relative;
      flex: none;
      width: 40px;
      height: 54px;
    }
    .qz-what {
      display: grid;
      flex: 1;
      min-width: 0;
      color: var(--qz-ink-soft);
      overflow-wrap: anywhere;
    }
    b {
      color: var(--qz-ink);
      font-weight: var(--qz-weight-strong);
    }
    button:hover b {
      text-decoration: underline;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StoreProductsComponent {
  readonly storeId = input.required<Identifier>();
  /** Only their ids count. */
  readonly products = input.required<readonly ProductRecord[]>();
  /**
   * Emits the product as loaded for this store, not the record that came in through the input.
   */
  readonly onOpenProduct = output<ProductRecord>();

  private readonly network = inject(VornNetService);
  protected readonly load = latestLoad<Product[]>();

  constructor() {
    effect(() => {
      // Both inputs are read here so that the effect depends on them. Records without an id fall
      // out, as flatMap drops the empty array: ids 1, undefined and 2 become 1 and 2, and an id of
      // 0 would stay. A new array starts a new load even if it holds the same ids.
      const [storeId, ids] = [this.storeId(), this.products().flatMap(({ id }) => id ?? [])];
      // Signals that the load reads while it starts must not become triggers of this effect, or
      // its own progress could start it again.
      untracked(() => {
        // The template lists whatever value the load holds, whatever its state. The products of
        // the former store therefore have to go before the next request begins.
        this.load.clear();
        // Nothing waits for the promise; the template learns of success and failure through the
        // state of the load.
        void this.load.run(async () => {
          const { products } = await this.network.search([storeId], ids, true);
          // The template reads the option and its price from a Product, so the plain records are
          // wrapped first.
          return products.map((record) => new Product(record));
        });
      });
    });
  }
}
