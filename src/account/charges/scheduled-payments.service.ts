import { Injectable, inject } from '@angular/core';
import { CustomerManager } from '../../core/customer/customer-manager';
import type { ChargeRecord } from '../../core/rest/answers';
import { isRefusal } from '../../core/rest/request-outcome';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { ToastService } from '../../core/toasts/toast.service';
import { PopupManagerService } from '../../kit/dialogs/popup-manager.service';
import { errorText } from '../../shared/error-text';
import { Logger } from '../../shared/logger';
import type { Charge } from './charge';

/** Calls off payments that are yet to be made. */
@Injectable({ providedIn: 'root' })
export class ScheduledPaymentsService {
  private readonly vornNet = inject(VornNetService);
  private readonly customers = inject(CustomerManager);
  private readonly popups = inject(PopupManagerService);
  private readonly toasts = inject(ToastService);

  /** Asks first. Gives the payment as it is afterwards, or nothing when it was left as it was. */
  async cancel(charge: Charge): Promise<ChargeRecord | undefined> {
    const merchantId = this.customers.getCustomer().merchant?.id;
    if (merchantId === undefined) return undefined;
    const isSure = await this.popups
      .openConfirmationPopup({
        title: 'Unschedule this payment?',
        body: `Scheduled for ${charge.paymentScheduledFor}`,
        confirmText: 'Yes, unschedule',
      })
      .catch(() => false);
    if (!isSure) return undefined;
    try {
      return await this.vornNet.charges.cancelCharge(merchantId, charge.id);
    } catch (failure) {
      const now = isRefusal(failure) ? undefined : await this.lookAgain(merchantId, charge.id);
      if (now && now.charge_state !== 'scheduled') return now;
      Logger.error('[ScheduledPaymentsService] cancel:', failure);
      this.toasts.error(errorText(failure));
      return undefined;
    }
  }

  /** When the answer got lost, the payment may have been called off. */
  private async lookAgain(merchantId: string | number, id: string): Promise<ChargeRecord | undefined> {
    return this.vornNet.charges.fetchSentCharge(merchantId, id).then(undefined, () => undefined);
  }
}
