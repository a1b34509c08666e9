import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import type { FoundProducts } from '../../core/rest/answers/catalogue-answers';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { latestLoad } from '../../kit/state/latest-load';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { ProductItemComponent } from '../../product';
import { SearchBoxComponent } from '../../search';

/** The first screen of the app: the search, and what the store recommends. */
@Component({
  selector: 'qz-home-screen',
  imports: [LoadFailureComponent, ProductItemComponent, SearchBoxComponent],
  template: `
    <qz-search-box [merchantId]="merchantId" />
    @if (found.error(); as reason) {
      <qz-load-failure [reason]="reason" (again)="found.retry()" />
    }
    <div class="cards">
      @for (product of found.value()?.products; track product.id) {
        <qz-product-item [product]="product" />
      }
    </div>
  `,
  styles: `
    qz-search-box {
      display: block;
      margin: 8px 8px 0;
    }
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
  private readonly network = inject(VornNetService);
  protected readonly merchantId = inject(ConfigManagerService).merchantId;
  protected readonly found = latestLoad<FoundProducts>();

  constructor() {
    void this.found.run(() => this.network.productsSearch({ merchant_id: this.merchantId, limit: 24 }));
  }
}
