import { ChangeDetectionStrategy, Component, OnInit, inject, input, signal } from '@angular/core';
import { Product } from '../../core/models/product';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { Logger } from '../../shared/logger';
import { ProductItemComponent } from '../product-item/product-item.component';

/** The card of one product that a page knows by its id only. */
@Component({
  selector: 'qz-product',
  imports: [ProductItemComponent],
  template: `@if (loaded(); as product) {
      <a class="qz-product-item-container" tabindex="-1" [attr.href]="product.url" [attr.aria-label]="product.name">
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
      height: 330px;
      margin: 0 auto;
      color: inherit;
      /* Pages insist on how their links look, but this one is a whole card. */
      border: 0 !important;
      text-decoration: none !important;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductComponent implements OnInit {
  /** The product to load and show. */
  readonly productId = input<string | number>();
  /** The store that sells it. Without it nothing is shown. */
  readonly merchantId = input<string | number>();

  protected readonly loaded = signal<Product | undefined>(undefined);
  private readonly vornNet = inject(VornNetService);

  ngOnInit(): void {
    void this.loadProduct();
  }

  /** Without an answer the place stays as the page made it: that is better than a card with an error in it. */
  private async loadProduct(): Promise<void> {
    const [productId, merchantId] = [this.productId(), this.merchantId()];
    if (!productId || !merchantId) return;
    try {
      const { products } = await this.vornNet.search([merchantId], [productId], true);
      const [record] = products ?? [];
      if (record) this.loaded.set(new Product(record));
    } catch (failure) {
      Logger.debug('The product could not be loaded', failure);
    }
  }
}
