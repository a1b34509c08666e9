/*
 * Draws a store as one large button and emits the whole store on a click. The distance is
 * formatted here, while items and opening state are left to the status component.
 */
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import type { ListedStore } from '../store/listed-store';
import { MerchantStatusComponent } from './merchant-status.component';

/**
 * Shared by all tiles. It groups thousands and keeps one decimal: 1234.25 becomes "1,234.3".
 */
const MILES = new Intl.NumberFormat('en-US', { minimumFractionDigits: 1, maximumFractionDigits: 1 });

/** A store as a tile with its picture. */
@Component({
  selector: 'qz-merchant-list-item',
  imports: [MerchantStatusComponent],
  template: `
    @let store = merchant();
    <button type="button" (click)="onSelect.emit(store)">
      @if (store.app_info?.feature_path; as picture) {
        <img alt="" loading="lazy" [src]="picture" />
      }
      <span class="qz-facts">
        <span>{{ distance() }}</span>
        <qz-merchant-status [merchant]="store" />
      </span>
      <b>{{ store.name }}</b>
    </button>
  `,
  styleUrl: './merchant-list-item.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MerchantListItemComponent {
  readonly merchant = input.required<ListedStore>();
  readonly onSelect = output<ListedStore>();

  protected readonly distance = computed(() => {
    // The distance may be text, a number or missing. Missing or unreadable values become NaN,
    // which is falsy like 0, so each of them shows no distance.
    const miles = Number(this.merchant().distance_from_user);
    return miles ? `${MILES.format(miles)} mi` : '';
  });
}
