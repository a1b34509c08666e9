import { ChangeDetectionStrategy, Component, effect, inject, input, untracked } from '@angular/core';
import { Product } from '../../core/models/product';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { latestLoad } from '../../kit/state/latest-load';
import { sayWhatIsWrong } from '../../shared/say-what-is-wrong';
import { ProductItemComponent } from '../product-item/product-item.component';

/** The card of one product that a page knows by its id only. */
@Component({
  selector: 'qz-product',
  imports: [ProductItemComponent],
  template: `@if (load.value(); as product) {
      <a class="qz-product-item-container" tabindex="-1" [attr.href]="product.url">
        <qz-product-item [product]="product" />
      </a>
    } @else {
      <ng-content />
    }`,
  styles: `
    :host {
      display: block;
    }
    a {
      display: block;
      width: 100%;
      max-width: 220px;
      margin: 0 auto;
      color: inherit;
      /* Pages insist on how their links look, but this one is a whole card. */
      border: 0 !important;
      background: none !important;
      text-decoration: none !important;
    }
  `,
  // What stands below must not move when the card comes.
  host: { '[style.min-height]': "load.state() === 'loading' ? '330px' : null" },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductComponent {
  static readonly needs = ['product-id', 'merchant-id'] as const;

  /** The product to load and show. */
  readonly productId = input<string | number>();
  /** The store that sells it. */
  readonly merchantId = input<string | number>();

  protected readonly load = latestLoad<Product | undefined>();
  private readonly vornNet = inject(VornNetService);

  constructor() {
    effect(() => {
      const [productId, merchantId] = [this.productId(), this.merchantId()];
      // Nobody may buy the former product while the page speaks of another one already.
      untracked(() => this.load.clear());
      if (productId && merchantId) untracked(() => void this.loadProduct(productId, merchantId));
    });
  }

  /** Without an answer the place stays as the page made it: that is better than a card with an error in it. */
  private async loadProduct(productId: string | number, merchantId: string | number): Promise<void> {
    const isLatest = await this.load.run(async () => {
      const { products } = await this.vornNet.search([merchantId], [productId], true);
      return products?.[0] && new Product(products[0]);
    });
    if (!isLatest || this.load.state() === 'ready') return;
    const reason = this.load.error() || `the store ${merchantId} has no product ${productId}`;
    sayWhatIsWrong('qz-elements.product', reason);
  }
}
