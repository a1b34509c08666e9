/*
 * Shows the product handed over in the open screen's params, in one of two ways. For an ordinary
 * store the product page is rendered directly, and its switchStore event leads to a change of
 * merchant with the chosen option. For a supplier, the constructor starts loading a separate
 * offers component, which the template renders once the offers signal holds it. Without a product,
 * a short message stands in for both.
 */
import { ChangeDetectionStrategy, Component, type Type, inject, signal } from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { ELEMENTS } from '../../core/elements/element-table';
import { loadPatiently } from '../../shared/load-patiently';
import type { ProductOptionRecord, ProductRecord } from '../../core/models/product';
import { LateComponentDirective } from '../../kit/display/late-component.directive';
import { ProductPageComponent, type StoreSwitch } from '../../product-page';
import { OPEN_SCREEN } from '../../screens';
import { MultiStoreAppService } from '../shell/multi-store-app.service';

/** A product as the app's store sells it; a supplier's product with the stores that have it. */
@Component({
  selector: 'qz-product-screen',
  imports: [LateComponentDirective, ProductPageComponent],
  template: `
    @if (!product) {
      <p>This product is gone. Please look for it again.</p>
    } @else if (!config.isSupplier) {
      <qz-product-page #page [product]="product" (switchStore)="goOnAt($event, page.option())" />
    } @else if (offers(); as page) {
      <ng-container [qzLateComponent]="page" [inputs]="{ entityId: config.actualEntity?.id, productId: product.id }" />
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
  protected readonly config = inject(ConfigManagerService);
  private readonly stores = inject(MultiStoreAppService);
  protected readonly product = inject(OPEN_SCREEN).params['product'] as ProductRecord | null;
  /**
   * Stays undefined until the component's code has arrived; until then the template renders
   * nothing for a supplier's product.
   */
  protected readonly offers = signal<Type<unknown> | undefined>(undefined);

  constructor() {
    // Only suppliers need the offers component, so other stores never fetch it from here. The
    // constructor can't await, hence the void.
    if (this.config.isSupplier) void this.loadOffers();
  }

  protected goOnAt({ merchant }: StoreSwitch, option: ProductOptionRecord | undefined): void {
    // The option comes after the spread, so the one chosen on the page replaces any that the
    // product record carried, even when it is undefined.
    void this.stores.changeMerchant(merchant.id, { ...this.product, option });
  }

  private async loadOffers(): Promise<void> {
    const { ProductOffersWrapperComponent } = await loadPatiently(ELEMENTS['product-offers-wrapper']);
    // Setting the signal is also what makes this OnPush view render again after the wait.
    this.offers.set(ProductOffersWrapperComponent);
  }
}
