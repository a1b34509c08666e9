/*
 * Puts the selector into the payment dialog's frame and turns its output into the dialog's result.
 * The data the dialog was opened with is spread over the selector's inputs, and the first choice
 * it emits closes the dialog.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import type { PaymentMethod } from '../../shared/payment-method';
import type { SelectionRequest } from '../payment-methods.service';
import { PaymentDialogComponent } from './payment-dialog.component';
import { PaymentMethodsSelectorComponent } from './payment-methods-selector.component';

/** Asks with what to pay, and closes with the answer. */
@Component({
  selector: 'qz-payment-methods-selector-modal',
  imports: [PaymentDialogComponent, PaymentMethodsSelectorComponent],
  template: `<qz-payment-dialog heading="Select Payment Method">
    <qz-payment-methods-selector
      [customer]="data.sender"
      [merchant]="data.receiver"
      [address]="data.address"
      [paymentMethod]="data.paymentMethod"
      [useWalletPayments]="data.useWalletPayments ?? true"
      [phoneWallet]="data.phoneWallet"
      (paymentMethodSelected)="dialog.close($event)"
    />
  </qz-payment-dialog>`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PaymentMethodsSelectorModalComponent {
  /**
   * useWalletPayments may be left out and then counts as true; an explicit false is kept, because
   * ?? replaces only null and undefined.
   */
  protected readonly data = inject<SelectionRequest>(DIALOG_DATA);
  /**
   * The result may be undefined, since the selector's output allows for a choice of nothing.
   */
  protected readonly dialog = inject<DialogRef<PaymentMethod | undefined>>(DialogRef);
}
