import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import type { ProductRecord } from '../../core/models/product';
import { CurrentStoreService } from '../../locations';
import { ProductPageComponent } from '../../product-page';
import { OPEN_SCREEN } from '../../screens';

@Component({
  selector: 'qz-product-screen',
  imports: [ProductPageComponent],
  template: `
    @if (product) {
      <qz-product-page [product]="product" (switchStore)="stores.shopAt($event.merchant)" />
    } @else {
      <p>This product is gone. Please look for it again.</p>
    }
  `,
  styles: `
    :host {
      padding: 16px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductScreenComponent {
  protected readonly stores = inject(CurrentStoreService);
  protected readonly product = inject(OPEN_SCREEN).params['product'] as ProductRecord | null;
}
