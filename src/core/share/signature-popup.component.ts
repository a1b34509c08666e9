/*
 * Shows `SignatureComponent` in a CDK dialog: the signature from the dialog's data goes in, and
 * the confirmed one becomes the dialog's result. The focus starts on the heading, which can take
 * it only because of its `tabindex`.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { SignatureComponent } from './signature.component';

/** Asks for a signature and closes with it. */
@Component({
  selector: 'qz-signature-popup',
  imports: [SignatureComponent],
  template: `<h2 tabindex="-1" cdkFocusInitial>Add Signature</h2>
    <qz-signature [signature]="data?.signature ?? ''" (signatureConfirmed)="dialog.close($event)" />`,
  styles: `
    :host {
      display: block;
      padding: var(--qz-space-4);
    }
    h2 {
      margin: 0 0 var(--qz-space-4);
      font-size: var(--qz-text-4);
      line-height: var(--qz-line-tight);
      text-align: center;
      outline: none;
      box-shadow: none;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SignaturePopupComponent {
  /**
   * Null when the dialog is opened without data; the template then passes an empty signature.
   */
  protected readonly data = inject<{ readonly signature?: string } | null>(DIALOG_DATA);
  protected readonly dialog = inject<DialogRef<string>>(DialogRef);
}
