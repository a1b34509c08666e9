import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { SHOP_PAGE, onStoreSite } from '../../shared/store-pages';

/** Stands in the place of a product that does not exist, with a way on. */
@Component({
  selector: 'qz-product-not-found',
  template: `
    <h1>404 - Product not found</h1>
    <p>We can't seem to find the product you're looking for.</p>
    <a class="qz-button-solid" [href]="storeUrl() || shop">Shop All</a>
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--qz-space-4);
      justify-items: center;
      padding: var(--qz-space-7) var(--qz-space-4);
      color: var(--qz-ink);
      font: var(--qz-weight) var(--qz-text-2) / var(--qz-line) var(--qz-font);
      text-align: center;
    }
    h1 {
      margin: 0;
      font-size: var(--qz-text-5);
      line-height: var(--qz-line-tight);
    }
    p {
      margin: 0;
    }
    a {
      text-decoration: none;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductNotFoundComponent {
  /** Where the store shows all its products. */
  readonly storeUrl = input<string | null>();

  protected readonly shop = onStoreSite(SHOP_PAGE);
}
