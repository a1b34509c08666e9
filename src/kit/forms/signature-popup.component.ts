/*
 * Puts the signature pad into a dialog and passes the drawing both ways: the one in the dialog's
 * data is what the pad starts from, and what the pad emits on confirming becomes the dialog's
 * result. The focus starts on the heading, so that the first Tab leads into the pad's controls.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, ViewEncapsulation, inject } from '@angular/core';
import { SignatureComponent } from './signature.component';

/** Asks for a signature and closes with it. Its style reaches the dialog around it, which is as wide as the pad. */
@Component({
  selector: 'qz-signature-popup',
  imports: [SignatureComponent],
  template: `<h2 tabindex="-1" cdkFocusInitial>Add Signature</h2>
    <qz-signature [signature]="data?.signature ?? ''" (signatureConfirmed)="dialog.close($event)" />`,
  styles: `
    .qz-dialog:has(qz-signature-popup) {
      width: min(732px, calc(100vw - 32px));
    }
    qz-signature-popup {
      display: block;
      padding: var(--qz-space-4);
    }
    qz-signature-popup h2 {
      margin: 0 0 var(--qz-space-4);
      font-size: var(--qz-text-4);
      line-height: var(--qz-line-tight);
      text-align: center;
      outline: none;
      box-shadow: none;
    }
  `,
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SignaturePopupComponent {
  /**
   * Null when the dialog was opened without data; the pad then starts empty.
   */
  protected readonly data = inject<{ readonly signature?: string } | null>(DIALOG_DATA);
  /**
   * Closes with an empty text, not with undefined, when nothing was drawn.
   */
  protected readonly dialog = inject<DialogRef<string>>(DialogRef);
}
