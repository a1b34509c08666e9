/*
 * Builds the hours from the merchant and shows one of three texts: no hours, the running span, or
 * closed.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { span } from '../hours/clock-text';
import { StoreHours } from '../hours/store-hours';
import type { StoreRecord } from '../store/store-record';

/** Whether a store is open, in one line. */
@Component({
  selector: 'qz-merchant-hours-preview',
  template: `
    @if (!hours().hasStoreHours()) {
      Store Hours not available
    } @else if (hours().getRunningHours(); as running) {
      <b>Open Now</b>: {{ span(running) }}
    } @else {
      Closed
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MerchantHoursPreviewComponent {
  readonly merchant = input<StoreRecord>();

  /**
   * Without a merchant an empty record stands in, so the template needs no check of its own.
   */
  protected readonly hours = computed(() => new StoreHours(this.merchant() ?? {}));
  /**
   * Templates reach only members of their component, hence the field.
   */
  protected readonly span = span;
}
