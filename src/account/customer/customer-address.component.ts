import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import type { Address, AddressRecord } from '../../core/models/address';
import { CustomerModel, alike } from '../../core/models/customer';
import type { AddressEntry } from '../../locations';
import {
  type AddressBookScreen,
  ProfilePageAddressesComponent,
} from '../profile/addresses/profile-page-addresses.component';
import { CustomerService } from './customer.service';

/** What the customer chooses an address for. */
export type AddressState = 'Payment' | 'Billing';

const FIELDS = ['title', 'street_address', 'apt', 'city', 'state', 'zipcode', 'recipient_name'] as const;

/**
 * The addresses of the customer for one purpose: to choose where goods or bills go, or to manage his book. On a merchant's
 * page the customer is the page's, which then keeps what changes.
 */
@Component({
  selector: 'qz-customer-address',
  imports: [ProfilePageAddressesComponent],
  template: '<qz-profile-page-addresses [customer]="customer()" [screen]="this" />',
  styles: `
    :host {
      display: block;
      max-width: 640px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CustomerAddressComponent implements AddressBookScreen {
  readonly shouldShowSelect = input(false);
  readonly addressState = input<AddressState>();

  /** An address was chosen, or added to be used. */
  readonly onDone = output();

  private readonly config = inject(ConfigManagerService);
  private readonly customers = inject(CustomerService);

  protected readonly customer = computed(() => {
    const customer = this.customers.getCustomer();
    return customer instanceof CustomerModel ? customer : new CustomerModel(customer);
  });
  private readonly isBilling = computed(() => this.addressState() === 'Billing');
  private readonly current = computed(() =>
    this.isBilling() ? this.customer().billing_address : this.customer().default_address,
  );
  private readonly addresses = computed(() => {
    const { addresses, billingAddresses } = this.customer();
    const all = this.isBilling() ? [...addresses, ...billingAddresses] : addresses;
    return [...all].sort((one, other) => Number(this.isCurrentAddress(other)) - Number(this.isCurrentAddress(one)));
  });

  getAddresses(): readonly Address[] {
    return this.addresses();
  }

  isCurrentAddress({ id }: AddressRecord): boolean {
    return this.current()?.id != null && alike(id, this.current()?.id);
  }

  /** The page goes at once; should the choice be refused, the customer hears of it on the screen below. */
  useAddress(address: Address): void {
    const choice = { default: true };
    if (!this.isCurrentAddress(address)) {
      void (this.isBilling()
        ? this.customers.changeBillingAddress(this.customer(), address, choice)
        : this.customers.changeDeliveryAddress(this.customer(), address, choice));
    }
    this.hideAddress();
  }

  hideAddress(): void {
    this.onDone.emit();
  }

  entryOf(address: Address | undefined): AddressEntry {
    const isForBills = this.isBilling() && !(address && this.isDeliveryAddress(address));
    const isByHand = isForBills || this.config.currentMerchant?.allow_manual_address === true;
    return { hasPosition: true, isByHand, isForBills };
  }

  readonly saveAddress = async (address: AddressRecord): Promise<boolean> => {
    if (address.id != null) {
      const changes = Object.fromEntries(FIELDS.map((field) => [field, address[field] ?? null]));
      // To correct an address says nothing about where goods and bills go.
      return this.isDeliveryAddress(address)
        ? this.customers.changeDeliveryAddress(this.customer(), address, changes)
        : this.customers.changeBillingAddress(this.customer(), address, changes);
    }
    const add = this.isBilling() ? 'addBillingAddress' : 'addDeliveryAddress';
    return this.customers[add](this.customer(), address, { default: true });
  };

  private isDeliveryAddress({ id }: AddressRecord): boolean {
    return this.customer().addresses.some((address) => alike(address.id, id));
  }
}
