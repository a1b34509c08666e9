/*
 * Cancels a scheduled payment after asking the customer. The merchant's id is checked first, then
 * comes the confirmation, then the request. A refusal, a missing merchant and a failed request all
 * end in undefined, and a failure is also logged and shown as a toast, so callers need no error
 * handling of their own.
 */
import { Injectable, inject } from '@angular/core';
import { CustomerManager } from '../../core/customer/customer-manager';
import type { ChargeRecord } from '../../core/rest/answers';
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
    // A dialog that rejects counts as a no.
    const isSure = await this.popups
      .openConfirmationPopup({
        title: 'Unschedule this payment?',
        body: `Scheduled for ${charge.paymentScheduledFor}`,
        confirmText: 'Yes, unschedule',
      })
      .catch(() => false);
    if (!isSure) return undefined;
    try {
      // Besides the request itself, sendOrFind gets a way to look whether the payment was already
      // called off: false while it is still scheduled, otherwise the record as it stands now.
      return await this.customers.sendOrFind(
        `payment ${charge.id} called off`,
        () => this.vornNet.charges.cancelCharge(merchantId, charge.id),
        async () => {
          const now = await this.vornNet.charges.fetchSentCharge(merchantId, charge.id);
          return now.charge_state !== 'scheduled' && now;
        },
      );
    } catch (failure) {
      Logger.error('[ScheduledPaymentsService] cancel:', failure);
      this.toasts.error(errorText(failure));
      return undefined;
    }
  }
}
