/*
 * Lays out one tile per store in a grid and passes a tile's selection on to the parent, without
 * sorting or keeping a choice itself.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MerchantListItemComponent } from '../store-status/merchant-list-item.component';
import type { ListedStore } from '../store/listed-store';

/** The stores of a picker as tiles, in its order. */
@Component({
  selector: 'qz-store-picker-list',
  imports: [MerchantListItemComponent],
  template: `
    @for (store of merchants(); track store.id) {
      <qz-merchant-list-item [merchant]="store" (onSelect)="onMerchantSelection.emit($event)" />
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: repeat(auto-fill, minmax(min(100%, 280px), 1fr));
      gap: var(--qz-space-3);
      padding: var(--qz-space-3);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StorePickerListComponent {
  /**
   * Tracked by id, so tiles are moved and not rebuilt when the same stores arrive in another order
   * or as copies.
   */
  readonly merchants = input<readonly ListedStore[]>([]);
  readonly onMerchantSelection = output<ListedStore>();
}
