/*
 * Puts the common store card above the list that compares the cart with the store's stock. Inputs
 * go down to the two parts, and a choice made in the card is passed up unchanged.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { ItemAtStore } from '../store-card/item-at-store';
import { StoreCartComponent } from '../store-card/store-cart.component';
import type { ListedStore } from '../store/listed-store';
import { MerchantCardBaseComponent } from './merchant-card-base.component';

/** A store, and how much of the shopper's cart it has. */
@Component({
  selector: 'qz-merchant-card-cart',
  imports: [MerchantCardBaseComponent, StoreCartComponent],
  template: `
    @if (merchant(); as merchant) {
      <qz-merchant-card-base
        [merchant]="merchant"
        [isCurrent]="isCurrent()"
        [canSelectStore]="canSelectStore()"
        (onSelectStore)="onSelectStore.emit($event)"
      />
      <qz-store-cart [items]="cartContent()" />
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MerchantCardCartComponent {
  /**
   * May be missing, in which case nothing is rendered, the cart list included. The inner card
   * requires a store, so the template's condition has to stay.
   */
  readonly merchant = input<ListedStore>();
  readonly isCurrent = input(false);
  readonly canSelectStore = input(false);
  readonly cartContent = input<readonly ItemAtStore[]>([]);

  readonly onSelectStore = output<ListedStore>();
}
