/*
 * Confirms a sign-up and does nothing else: both buttons close the dialog without a result. The
 * sign-up service opens it as its last step, once the server has accepted the entry.
 */
import { DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { faXmark } from '@fortawesome/free-solid-svg-icons/faXmark';
import { IconComponent } from '../../../core/display/icon.component';

/** Says that a visitor has signed up. */
@Component({
  selector: 'qz-sms-optin-success-popup',
  imports: [IconComponent],
  template: `
    <button type="button" class="qz-popup-close" aria-label="Close popup" (click)="dialog.close()">
      <qz-icon [icon]="cross" />
    </button>
    <h2 class="qz-primary-alt-color">You have successfully registered!</h2>
    <p>Please wait for an sms to the provided number.</p>
    <button type="button" class="qz-button-solid qz-primary-alt-background" (click)="dialog.close()">Got it</button>
  `,
  styleUrl: '../popup.css',
  styles: `
    :host {
      position: relative;
      display: grid;
      gap: var(--qz-space-4);
      justify-items: center;
      padding: var(--qz-space-7) var(--qz-space-5) var(--qz-space-5);
      text-align: center;
    }
    h2,
    p {
      margin: 0;
    }
    h2 {
      font-size: var(--qz-text-4);
      line-height: var(--qz-line-tight);
    }
    .qz-button-solid {
      min-width: 120px;
      margin: 0;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SmsOptinSuccessPopupComponent {
  /**
   * Required here, while the form takes it as optional: built outside a dialog, this component
   * fails for want of a provider.
   */
  protected readonly dialog = inject<DialogRef<void>>(DialogRef);
  /**
   * A template reaches only the members of its component, so the imported icon needs a field.
   */
  protected readonly cross = faXmark;
}
