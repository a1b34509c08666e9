import { Injectable, inject } from '@angular/core';
import { ConfigManagerService } from '../../../core/configuration/config-manager.service';
import { TimeService } from '../../../locations';

/** Whether and on which weekdays the store takes orders for a day far ahead. */
@Injectable({ providedIn: 'root' })
export class FutureOrders {
  private readonly config = inject(ConfigManagerService);
  private readonly time = inject(TimeService);

  /** Sunday is 0. */
  get openDays(): readonly number[] {
    return this.time.getOpenDaysIndexes(this.config.currentMerchant?.delivery_hours);
  }

  get areTaken(): boolean {
    return Boolean(this.config.currentMerchant?.allow_future_orders) && this.openDays.length > 0;
  }
}
