import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import type { PaymentMethod } from '../../shared/payment-method';
import type { NewMethodRequest } from '../payment-methods.service';
import { NewPaymentMethodSelectorComponent } from './new-payment-method-selector.component';
import { PaymentDialogComponent } from './payment-dialog.component';

/** Takes a new means of payment, and closes with all that the customer has then. */
@Component({
  selector: 'qz-new-payment-method-modal',
  imports: [NewPaymentMethodSelectorComponent, PaymentDialogComponent],
  template: `<qz-payment-dialog heading="Add New Payment Method">
    <qz-new-payment-method-selector
      [customer]="data.sender"
      [merchant]="data.receiver"
      [address]="data.address"
      (newPaymentMethodAdded)="dialog.close($event)"
    />
  </qz-payment-dialog>`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NewPaymentMethodModalComponent {
  protected readonly data = inject<NewMethodRequest>(DIALOG_DATA);
  protected readonly dialog = inject<DialogRef<readonly PaymentMethod[] | null>>(DialogRef);
}
