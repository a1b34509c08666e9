import { Injectable, inject } from '@angular/core';
import { AnalyticsManager } from '../../core/analytics/analytics-manager';
import { CustomerManager } from '../../core/customer/customer-manager';
import { NewAddress } from '../../core/customer/new-address';
import { withAddresses } from '../../core/customer/with-addresses';
import type { AddressRecord } from '../../core/models/address';
import { alike } from '../../core/models/customer';
import type { AddressBook } from '../../core/rest/answers';
import { isRefusal } from '../../core/rest/request-outcome';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { MessageService } from '../../kit/messages/message.service';
import { SpinnerService } from '../../kit/dialogs/spinner.service';
import { errorText } from '../../shared/error-text';
import { jsonText } from '../../shared/plain-data';
import { callRemote } from '../../shared/remote-functions';
import { restPath } from '../../shared/rest-path';

/** What is to change of an address, and whether orders or bills go there from now on. */
export type AddressChanges = Partial<AddressRecord>;

const NOT_UPDATED = 'Failed to update the address';

/**
 * The delivery and billing addresses of the page's customer. Each change covers the page, says why it failed, and tells
 * its screen whether it was made: a form stays open until it was.
 */
@Injectable({ providedIn: 'root' })
export class CustomerAddresses {
  private readonly analytics = inject(AnalyticsManager);
  private readonly customers = inject(CustomerManager);
  private readonly spinner = inject(SpinnerService);
  private readonly messages = inject(MessageService);
  private readonly vornNet = inject(VornNetService);
  private readonly newAddress = inject(NewAddress);
  private readonly underWay = new Map<string, Promise<boolean>>();

  addDeliveryAddress(_customer: unknown, address: AddressRecord, params: AddressChanges = {}): Promise<boolean> {
    return this.once('addDeliveryAddress', address, async () => {
      const data = await this.customers.addAddress(address, params.default === true);
      void callRemote('Customer_CustomerAddressAdded', { result: 0, data });
    });
  }

  addBillingAddress(_customer: unknown, address: AddressRecord, params: AddressChanges = {}): Promise<boolean> {
    return this.once('addBillingAddress', address, async () => {
      const request = () =>
        this.vornNet.postJSON<AddressBook>('users/customer/billing_address.json', { ...params, address });
      const data = await this.changeBills(this.newAddress.add('billingAddresses', address, request));
      void callRemote('Customer_CustomerBillingAddressAdded', { result: 0, data });
    });
  }

  changeDeliveryAddress(_customer: unknown, address: AddressRecord, params: AddressChanges): Promise<boolean> {
    return this.change('changeDeliveryAddress', () => this.edit(address, params), NOT_UPDATED);
  }

  /** A delivery address may get the bills too. It stays in its own list, and orders go on to where they went. */
  changeBillingAddress(customer: unknown, address: AddressRecord, params: AddressChanges): Promise<boolean> {
    if (this.isDeliveryAddress(address)) {
      const { default: _, ...changes } = params;
      return this.changeDeliveryAddress(customer, address, { ...changes, default_billing_address: true });
    }
    const request = () =>
      this.changeBills(
        this.vornNet.postJSON(() => restPath`users/customer/billing_address/${address.id}.json`, { ...params }),
      );
    return this.change('changeBillingAddress', request, NOT_UPDATED);
  }

  removeDeliveryAddress(_customer: unknown, address: AddressRecord): Promise<boolean> {
    return this.change('removeDeliveryAddress', () => this.customers.deleteAddress(address));
  }

  removeBillingAddress(_customer: unknown, address: AddressRecord): Promise<boolean> {
    return this.change('removeBillingAddress', () =>
      this.changeBills(this.vornNet.deleteJSON(() => restPath`users/customer/billing_address/${address.id}.json`)),
    );
  }

  /** Only a chosen default is sent: to edit an address says nothing about where orders go. */
  private edit(address: AddressRecord, { default: isDefault, ...changes }: AddressChanges): PromiseLike<AddressBook> {
    return this.customers.updateAddress({ ...changes, ...(isDefault && { default: true }), id: address.id });
  }

  /** An edited copy may lack what tells the two kinds apart. */
  private isDeliveryAddress({ id, location }: AddressRecord): boolean {
    return Boolean(location) || this.customers.getCustomer().addresses.some((address) => alike(address.id, id));
  }

  private async changeBills(request: PromiseLike<unknown>): Promise<AddressBook> {
    const book = (await request) as AddressBook;
    const billing_address = book.addresses.find((address) => address.default);
    const customer = this.customers.getCustomer();
    // Bills go to one address of both lists.
    const addresses = customer.addresses.map((address) =>
      billing_address ? { ...address, default_billing_address: false } : address,
    );
    this.customers.updateCustomer(
      withAddresses(customer, { addresses, billingAddresses: book.addresses, billing_address }),
    );
    return book;
  }

  /** A second tap gets the first one's outcome, not a second address. */
  private once(action: string, address: AddressRecord, request: () => PromiseLike<unknown>): Promise<boolean> {
    const key = action + jsonText(address);
    const outcome = this.underWay.get(key) ?? this.change(action, request).finally(() => this.underWay.delete(key));
    this.underWay.set(key, outcome);
    return outcome;
  }

  /** Trackers learn what was done, and not where somebody lives. */
  private async change(action: string, request: () => PromiseLike<unknown>, refused?: string): Promise<boolean> {
    // What it said of the last attempt is over.
    this.messages.clear();
    try {
      await this.spinner.during(request());
    } catch (failure) {
      this.messages.Error((isRefusal(failure) && refused) || errorText(failure));
      return false;
    }
    this.analytics.trackEvent({ category: 'Customer', action });
    return true;
  }
}
