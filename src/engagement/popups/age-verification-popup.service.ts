/*
 * Opens the age question in a dialog and keeps two separate records of it: the showing, noted
 * before the dialog opens, and the approval, noted only on a "Yes". The popup rules count showings
 * towards the limit per person, but measure the cooldown from the last approval.
 */
import { Injectable, inject } from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { DialogOpener } from '../../core/dialogs/dialog-opener';
import type { PopupRecord } from '../../core/rest/answers';
import {
  type AgeVerificationData,
  AgeVerificationModalComponent,
  standardQuestion,
} from '../../kit/age/age-verification-modal.component';
import { PopupManagerService } from '../../kit/dialogs/popup-manager.service';
import type { PopupOpener } from './popup-openers';

/** Asks whether the visitor is of age. Only a "Yes" is remembered: who said "No" is asked again when he comes back. */
@Injectable({ providedIn: 'root' })
export class AgeVerificationPopupService implements PopupOpener {
  private readonly configuration = inject(ConfigManagerService);
  private readonly dialog = inject(DialogOpener);
  private readonly popups = inject(PopupManagerService);

  async call({ key, id }: PopupRecord): Promise<void> {
    void this.popups.setInvocationTime(key, id);
    const data: AgeVerificationData = {
      ...standardQuestion(this.configuration),
      onVerification: (isOfAge) => isOfAge && void this.popups.setApprovalTime(key, id),
    };
    // `PopupSchedule` holds the popup as open until this promise settles, and ignores further
    // calls for it meanwhile.
    await this.dialog.open(() => AgeVerificationModalComponent, {
      data,
      width: '80vw',
      disableClose: true,
      panelClass: 'age-verificaton-modal',
      ariaLabel: 'Age verification pop up',
    });
  }
}
