/*
 * Shows the list for managing payment methods inside the payment dialog's frame. The customer
 * comes from the data the dialog was opened with and is handed down as an input; the inner
 * component does the rest.
 */
import { DIALOG_DATA } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import type { ManagementRequest } from '../payment-methods.service';
import { PaymentDialogComponent } from './payment-dialog.component';
import { PaymentMethodsManagementComponent } from './payment-methods-management.component';

/** The stored means of payment in a dialog. */
@Component({
  selector: 'qz-payment-methods-management-modal',
  imports: [PaymentDialogComponent, PaymentMethodsManagementComponent],
  template: `<qz-payment-dialog heading="Payment Methods">
    <qz-payment-methods-management [customer]="sender" />
  </qz-payment-dialog>`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PaymentMethodsManagementModalComponent {
  /**
   * Read once at creation, so the list keeps this customer for as long as the dialog is open.
   */
  protected readonly sender = inject<ManagementRequest>(DIALOG_DATA).sender;
}
