import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { ProductCardBase } from '../product-item/product-card-base';

/** A product as a wide row of a list. */
@Component({
  selector: 'qz-product-item-row',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductItemRowComponent extends ProductCardBase {
  /** Shows goods that the store keeps for the customer, and how many of them to release. */
  readonly useReleaseFromStorageView = input(false);
}
