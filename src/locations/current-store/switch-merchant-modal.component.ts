/*
 * Puts the question about clearing the cart into the common message dialog, and gives the answer
 * both as the promise of openDialog and through the output modalClosed. ConnectedService awaits
 * the promise before it clears anything.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, inject, output } from '@angular/core';
import { DialogOpener } from '../../core/dialogs/dialog-opener';
import type { SwitchQuestion } from './connected.service';
import type { CurrentStore } from './current-store.service';
import { openCommonModal } from './open-common-modal';

/** Asks whether the cart may be cleared for a product of another store. It shows nothing by itself. */
@Component({
  selector: 'qz-switch-merchant-modal',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SwitchMerchantModalComponent implements SwitchQuestion {
  readonly modalClosed = output<boolean | undefined>();
  private readonly dialogs = inject(DialogOpener);
  private readonly leaving = inject(DestroyRef);

  async openDialog(merchant: CurrentStore | undefined): Promise<boolean | undefined> {
    // A store named Hilltop gives "clear your cart from Hilltop?"; without a name the question
    // ends after "cart".
    const from = merchant?.name ? ` from ${merchant.name}` : '';
    const answer = await openCommonModal(this.dialogs, {
      message: `You added to your cart a product from a different location! Would you like to clear your cart${from}?`,
      closeButtonText: 'No, keep my cart',
      continueButtonText: 'Yes, clear my cart and switch my store',
    });
    // An output must not emit once its component is destroyed, as Angular throws then. The caller
    // still gets the answer.
    if (!this.leaving.destroyed) this.modalClosed.emit(answer);
    return answer;
  }
}
