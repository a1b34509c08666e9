import { Injectable, inject } from '@angular/core';
import type { Merchant } from '../../../kit/merchant/merchant';
import { TimeService } from '../../../locations';

/** On which weekdays a store takes orders for a day far ahead. */
@Injectable({ providedIn: 'root' })
export class FutureOrders {
  private readonly time = inject(TimeService);

  /** Sunday is 0. */
  weekdaysAt({ allow_future_orders, delivery_hours }: Merchant): readonly number[] {
    return allow_future_orders ? this.time.getOpenDaysIndexes(delivery_hours) : [];
  }
}
