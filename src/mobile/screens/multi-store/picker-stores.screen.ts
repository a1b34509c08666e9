/*
 * Lets the shopper choose a store in a map picker under a bar with a back button.
 * MultiStorePickerMain holds the state: the picker gets the address, offer types and app store
 * from it, and reports the choice straight to its onSelect. Going back reads and clears its
 * skipped flag.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ChainStorePickerComponent } from '../../../locations';
import { States } from '../../../screens';
import { MultiStorePickerMain } from './multi-store-picker-main';
import { PickerBarComponent } from './picker-bar.component';

/** The app's stores that bring or have what the shopper wants, the nearest first. */
@Component({
  selector: 'qz-picker-stores',
  imports: [ChainStorePickerComponent, PickerBarComponent],
  template: `
    <qz-picker-bar (back)="goBack()" />
    <qz-chain-store-picker
      showMap="true"
      appMode
      [selectedOfferTypes]="selectedOfferTypes"
      [appStoreId]="main.storeId"
      [address]="main.userAddress()"
      [onSelect]="select"
    />
  `,
  styles: `
    :host(:not([hidden])) {
      display: flex;
      flex-direction: column;
    }
    qz-chain-store-picker {
      flex: 1;
      min-height: 0;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PickerStoresScreenComponent {
  private readonly states = inject(States);
  protected readonly main = inject(MultiStorePickerMain);

  /**
   * The picker gets a flat array whatever offerType() holds: nothing gives [], 'delivery' gives
   * ['delivery'], and an array keeps its entries. It is worked out once, at construction.
   */
  protected readonly selectedOfferTypes = [this.main.offerType() ?? []].flat();
  /**
   * Bound because the picker gets the bare function as an input and would otherwise call it
   * without its service as this.
   */
  protected readonly select = this.main.onSelect.bind(this.main);

  protected goBack(): void {
    // Read before the reset below; the other way round, going back would always lead to
    // 'multistore.offerType'.
    const hasSkipped = this.main.skipped();
    this.main.skipped.set(false);
    this.states.go(hasSkipped ? 'multistore.main' : 'multistore.offerType');
  }
}
