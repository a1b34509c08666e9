import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { convertTodayDate } from '../hours/clock-text';
import { StoreHours } from '../hours/store-hours';
import type { StoreRecord } from '../store/store-record';

/** Whether a store is open, in one line. */
@Component({
  selector: 'qz-merchant-hours-preview',
  template: `
    @if (!hours().hasStoreHours()) {
      Store Hours not available
    } @else if (hours().isOpenNow()) {
      <b>Open Now</b>: {{ today() }}
    } @else {
      Closed
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MerchantHoursPreviewComponent {
  readonly merchant = input<StoreRecord>();

  protected readonly hours = computed(() => new StoreHours(this.merchant() ?? {}));
  protected readonly today = computed(() => convertTodayDate(this.hours().storeHoursFor('pick_up') ?? {}, true).today);
}
