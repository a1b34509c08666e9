/*
 * Shows a yes-or-no question in a dialog and hands the answer to whoever opened it. The data
 * passed in says whether the club is active, and from that the wording is derived once, when the
 * dialog is created. Yes closes with true, while No closes without a result, so the opener has to
 * take undefined for a no.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';

export interface SubscriptionPopUpData {
  readonly isClubActive: boolean;
}

/** Asks before a subscription is switched off or on: from then on cards are charged no longer, or again. */
@Component({
  selector: 'qz-my-subscription-pop-up',
  template: `
    <div class="qz-own-content" data-hook="popup-container">
      <h2>{{ calledAction[0]!.toUpperCase() + calledAction.slice(1) }} the subscription?</h2>
      <div class="qz-actions">
        <button type="button" class="qz-button-outline" (click)="cancelTheAction()">No</button>
        <button
          type="button"
          class="qz-button-solid"
          data-hook="apply-button"
          cdkFocusInitial
          (click)="dialog.close(true)"
        >
          Yes, {{ calledAction }}
        </button>
      </div>
    </div>
  `,
  styles: `
    .qz-own-content {
      padding: var(--qz-space-5);
      text-align: center;
    }
    h2 {
      margin: 0 0 var(--qz-space-5);
      font-size: var(--qz-text-4);
      line-height: var(--qz-line-tight);
    }
    .qz-actions {
      display: flex;
      flex-wrap: wrap;
      gap: var(--qz-space-3);
      justify-content: center;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MySubscriptionPopUpComponent {
  protected readonly dialog = inject<DialogRef<boolean>>(DialogRef);
  /**
   * Names the opposite of the present state: an active club gives "deactivate", which the template
   * turns into "Deactivate the subscription?" and "Yes, deactivate".
   */
  protected readonly calledAction = inject<SubscriptionPopUpData>(DIALOG_DATA).isClubActive ? 'deactivate' : 'activate';

  protected cancelTheAction(): void {
    this.dialog.close();
  }
}
