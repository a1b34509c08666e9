/*
 * Wraps the address list in a modal page and closes the dialog when the list emits `onDone`,
 * whether an address was chosen or the list was left.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ModalPageComponent } from '../../kit/dialogs/modal-page.component';
import { States } from '../../screens';
import { type AddressState, CustomerAddressComponent } from './customer-address.component';
import type { CustomerPageData } from './customer-pages';

/** The customer's addresses above the screen: from his profile to manage them, from anywhere else to choose one. */
@Component({
  selector: 'qz-address-page',
  imports: [CustomerAddressComponent, ModalPageComponent],
  template: `<qz-modal-page
    closeLabel="customer-close-addresses-page"
    [heading]="shouldShowSelect ? 'Select an Address' : 'Addresses'"
  >
    <qz-customer-address
      [shouldShowSelect]="shouldShowSelect"
      [addressState]="addressState"
      (onDone)="dialog.close()"
    />
  </qz-modal-page>`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AddressPageComponent {
  /**
   * The cast checks nothing at run time. The list treats 'Billing' alone as bills; undefined gives
   * delivery addresses.
   */
  protected readonly addressState = inject<CustomerPageData>(DIALOG_DATA).modalState as AddressState | undefined;
  /**
   * Read once, at creation: a later change of screen alters neither heading nor mode.
   */
  protected readonly shouldShowSelect = inject(States).current().name !== 'profile';
  protected readonly dialog = inject<DialogRef>(DialogRef);
}
