import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { Product, type ProductRecord } from '../../core/models/product';
import { ProductImageComponent, ProductItemCartComponent } from '../../product';
import { OPEN_SCREEN } from '../../screens';

@Component({
  selector: 'qz-product-screen',
  imports: [ProductImageComponent, ProductItemCartComponent],
  template: `
    @if (product(); as product) {
      <qz-product-image [product]="product" />
      <h2>{{ product.name }}</h2>
      <qz-product-item-cart [product]="product" />
    } @else {
      <p>This product is gone. Please look for it again.</p>
    }
  `,
  styles: `
    :host {
      padding: 16px;
    }
    qz-product-image {
      display: block;
      position: relative;
      height: 320px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductScreenComponent {
  private readonly record = inject(OPEN_SCREEN).params['product'] as ProductRecord | null;
  protected readonly product = computed(() => (this.record ? new Product(this.record) : undefined));
}
