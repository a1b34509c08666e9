import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import type { ProductRecord } from '../../core/models/product';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { ProductItemComponent } from '../../product';
import { SearchBoxComponent } from '../../search';
import { Logger } from '../../shared/logger';

/** The first screen of the app: the search, and what the store recommends. */
@Component({
  selector: 'qz-home-screen',
  imports: [ProductItemComponent, SearchBoxComponent],
  template: `
    <qz-search-box [merchantId]="merchantId" />
    <div class="cards">
      @for (product of products(); track product.id) {
        <qz-product-item [product]="product" />
      }
    </div>
  `,
  styles: `
    .cards {
      display: grid;
      grid-template-columns: repeat(auto-fill, minmax(150px, 1fr));
      grid-auto-rows: 330px;
      gap: 8px;
      padding: 8px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HomeScreenComponent {
  protected readonly merchantId = inject(ConfigManagerService).merchantId;
  protected readonly products = signal<readonly ProductRecord[]>([]);

  constructor() {
    inject(VornNetService)
      .productsSearch({ merchant_id: this.merchantId, limit: 24 })
      .subscribe({
        next: ({ products }) => this.products.set(products ?? []),
        error: (failure: unknown) => Logger.error('The products of the home screen could not be loaded', failure),
      });
  }
}
