/*
 * Runs the sign-up as a loop: ask for the details, send them, and ask again for as long as the
 * sending fails. The popup is noted as shown before the form opens, but as approved only after the
 * server has accepted the entry. Neither note is waited for, so the storage does not hold up the
 * dialogs.
 */
import { Injectable, inject } from '@angular/core';
import { DialogOpener } from '../../../core/dialogs/dialog-opener';
import type { PopupRecord } from '../../../core/rest/answers';
import { VornNetService } from '../../../core/rest/vorn-net.service';
import { ToastService } from '../../../core/toasts/toast.service';
import { PopupManagerService } from '../../../kit/dialogs/popup-manager.service';
import { errorText } from '../../../shared/error-text';
import { Logger } from '../../../shared/logger';
import type { PopupOpener } from '../popup-openers';
import { EmailOptinPopupComponent, type OptinEntry, type OptinValues } from './email-optin-popup.component';
import { SmsOptinSuccessPopupComponent } from './sms-optin-success-popup.component';

/** Signs a visitor up for the store's e-mails and texts. */
@Injectable({ providedIn: 'root' })
export class SmsOptinPopupService implements PopupOpener {
  private readonly dialog = inject(DialogOpener);
  private readonly popups = inject(PopupManagerService);
  private readonly toasts = inject(ToastService);
  private readonly vornNet = inject(VornNetService);

  async call({ key, id }: PopupRecord): Promise<void> {
    void this.popups.setInvocationTime(key, id);
    let entry: OptinEntry | undefined;
    // With one refusal the order is: empty form, `signUp` gives false, form with the first values,
    // `signUp` gives true, approval. Closing the form in any round returns before the approval is
    // noted.
    do {
      // What could not be sent comes back with all that was typed.
      entry = await this.askForDetails(entry?.formVals);
      if (!entry) return;
    } while (!(await this.signUp(entry)));
    // A visitor who has signed up is not asked again.
    void this.popups.setApprovalTime(key, id);
    await this.dialog.open(() => SmsOptinSuccessPopupComponent, { panelClass: 'popup' });
  }

  private async askForDetails(typed?: OptinValues): Promise<OptinEntry | undefined> {
    const entry = await this.dialog.open<OptinEntry | false>(() => EmailOptinPopupComponent, {
      data: typed,
      panelClass: 'popup',
      width: 'min(760px, calc(100vw - 32px))',
    });
    // `false` from the form's own dismissal and no result at all both become `undefined`, the one
    // value that `call` tests for.
    return entry || undefined;
  }

  private async signUp({ entity, formVals }: OptinEntry): Promise<boolean> {
    // The form has gone, and on a slow line nothing else would tell.
    const waiting = this.toasts.show('Signing you up…', { autoClose: false });
    try {
      await this.vornNet.postProspectiveCustomer(entity, { ...formVals });
      return true;
    } catch (failure) {
      Logger.warn('[SmsOptinPopupService] The sign-up failed:', failure);
      this.toasts.error(errorText(failure));
      // The failure ends here and is not thrown on, because the loop needs the `false` to open the
      // form again.
      return false;
    } finally {
      // Needed after success and failure alike, since this toast does not close by itself.
      waiting.close();
    }
  }
}
