/*
 * Notes the showing of a popup that the store has written, then opens it in a dialog and waits for
 * that to end. The note comes first, so that it does not depend on how the dialog is left.
 */
import { Injectable, inject } from '@angular/core';
import { ConfigManagerService } from '../../../core/configuration/config-manager.service';
import { DialogOpener } from '../../../core/dialogs/dialog-opener';
import type { PopupRecord } from '../../../core/rest/answers';
import { PopupManagerService } from '../../../kit/dialogs/popup-manager.service';
import type { PopupOpener } from '../popup-openers';
import { CustomPopupComponent } from './custom-popup.component';

/** Shows what the store has written itself. */
@Injectable({ providedIn: 'root' })
export class CustomPopupService implements PopupOpener {
  readonly dialog = inject(DialogOpener);
  private readonly configuration = inject(ConfigManagerService);
  private readonly popups = inject(PopupManagerService);

  async call(popup: PopupRecord): Promise<void> {
    // The same key under which `popup-openers` lists this service.
    void this.popups.setInvocationTime('custom', popup.id);
    await this.dialog.open(() => CustomPopupComponent, {
      data: { popup },
      panelClass: 'popup',
      ariaLabel: `A message from ${this.configuration.config?.siteName || 'the store'}`,
    });
  }
}
