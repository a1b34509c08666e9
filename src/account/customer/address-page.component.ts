import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { CustomerManager } from '../../core/customer/customer-manager';
import { ModalPageComponent } from '../../kit/dialogs/modal-page.component';
import { ProfilePageAddressesComponent } from '../profile/addresses/profile-page-addresses.component';

/** The customer's address book above the screen. Each address says whether orders and bills go there, and can take them. */
@Component({
  selector: 'qz-address-page',
  imports: [ModalPageComponent, ProfilePageAddressesComponent],
  template: `<qz-modal-page heading="Addresses">
    <qz-profile-page-addresses [customer]="customers.getCustomer()" />
  </qz-modal-page>`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AddressPageComponent {
  protected readonly customers = inject(CustomerManager);
}
