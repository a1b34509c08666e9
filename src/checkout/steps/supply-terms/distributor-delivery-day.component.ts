/*
 * Tells in its title when the goods are expected and renders nothing else. The delivery day is put
 * into words on the UTC calendar, unless the order stays in storage.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { ordinal } from '../../../kit/display/schedule-day.pipe';
import type { CheckoutStepComponent } from '../../../kit/steps/checkout-step';
import { richText } from '../../../kit/steps/rich-text';

/** "Tuesday, January 5th, 2027" */
export function inWords(day: string): string {
  // Noon UTC, read back in UTC below, keeps the day the same in any time zone. The day must come
  // without a time, as one is appended here.
  const date = new Date(`${day}T12:00:00Z`);
  const part = (form: Intl.DateTimeFormatOptions) => date.toLocaleString('en-US', { ...form, timeZone: 'UTC' });
  const number = ordinal(date.getUTCDate());
  return `${part({ weekday: 'long' })}, ${part({ month: 'long' })} ${number}, ${date.getUTCFullYear()}`;
}

/** When the supplier brings the goods. */
@Component({ selector: 'qz-distributor-delivery-day', template: '', changeDetection: ChangeDetectionStrategy.OnPush })
export class DistributorDeliveryDayComponent implements CheckoutStepComponent {
  /** A day as YYYY-MM-DD. */
  readonly deliveryDate = input<string>();
  readonly isStored = input(false);

  readonly hasValue = computed(() => true);
  readonly title = computed(() => {
    const day = this.deliveryDate();
    // Storage wins even if a date is known. An empty or missing date falls through to "N/A".
    const when = this.isStored() ? 'once you release it from storage' : day && inWords(day);
    return richText`Expected delivery time: <b>${when || 'N/A'}</b>`;
  });
}
