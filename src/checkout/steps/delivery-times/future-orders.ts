import { Injectable, inject } from '@angular/core';
import type { Merchant } from '../../../kit/merchant/merchant';
import { TimeService } from '../../../locations';
import type { OpenDays } from './bookable-days';

/** On which weekdays a store takes orders for a day far ahead. */
@Injectable({ providedIn: 'root' })
export class FutureOrders {
  private readonly time = inject(TimeService);

  /** Nothing where it takes none. Its drivers may have other days than its door. */
  daysAt(store: Merchant, offerType: string | undefined): OpenDays | undefined {
    const isPickup = offerType === 'pick_up';
    const weekdays = this.time.getOpenDaysIndexes(isPickup ? store.business_hours : store.delivery_hours);
    if (!store.allow_future_orders || !weekdays.length) return undefined;
    return { weekdays, otherwise: isPickup ? 'We’re closed on' : 'We don’t deliver on' };
  }
}
