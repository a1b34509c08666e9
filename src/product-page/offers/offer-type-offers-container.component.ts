import { ChangeDetectionStrategy, Component, computed, input, signal } from '@angular/core';
import type { Identifier } from '../../core/models/product';
import { type ChosenAddress, ProductOffersAddressComponent, addressText } from '../../locations';
import { type ProductInput, productModel } from '../../product';
import { OfferTypeOffersComponent } from './offer-type-offers.component';

/** How the store gets an option to the shopper, wherever he says that he is. */
@Component({
  selector: 'qz-offer-type-offers-conatiner',
  imports: [OfferTypeOffersComponent, ProductOffersAddressComponent],
  template: `
    @if (isReady()) {
      <qz-offer-type-offers
        [productId]="model()?.id"
        [optionId]="optionId()"
        [merchantId]="storeId()"
        [address]="address()"
        [extras]="model()?.onlySelectedModifiersTotal ?? 0"
      />
    }
    <qz-product-offers-address (addressChanged)="onAddressChanged($event)" />
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--qz-space-3);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OfferTypeOffersContainerComponent {
  static readonly needs = ['product'] as const;

  /** The product that is offered. */
  readonly product = input<ProductInput>();
  /** The size or pack of it. */
  readonly optionId = input<Identifier>();
  /** Older pages give it along. It changes nothing. */
  readonly modalLocation = input<string | null>();

  protected readonly model = productModel(this.product);
  protected readonly address = signal('');
  /** The one that the option belongs to. */
  protected readonly storeId = computed(() => this.model()?.getSelectedMerchant()?.merchant_id);
  protected readonly isReady = computed(() => this.address() !== '' && this.model()?.id != null);

  protected onAddressChanged(address: ChosenAddress): void {
    this.address.set(addressText(address));
  }
}
