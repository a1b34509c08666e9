/*
 * Stands in for the customer's session where a merchant's page owns the customer. Records come in
 * through `updateCustomer`, which stores them and runs the listeners; changes go out as calls to
 * the page and leave the stored record alone until the page hands in a new one. The token at the
 * end joins this with store credit and the customer's pages.
 */
import { Injectable, InjectionToken, inject, signal } from '@angular/core';
import type { AddressRecord } from '../../core/models/address';
import type { CustomerSource } from '../../core/models/customer';
import { register, runAll } from '../../core/state/callbacks';
import { type Members, membersOf } from '../../core/state/members-of';
import { MessageService } from '../../kit/messages/message.service';
import { isPresent } from '../../kit/utilities/blank';
import { assetAddress } from '../../shared/assets';
import { errorText } from '../../shared/error-text';
import type { CartNotices, CustomerCalls, Given } from '../../shared/frame-calls';
import { tellCart } from '../../shared/remote-functions';
import { CustomerPages } from './customer-pages';
import { StoreCredit } from './store-credit';

interface CustomerFields {
  readonly image?: string;
  readonly storeCredits?: number | null;
  readonly referralProgram?: { readonly invite_message?: string } | null;
}

type CustomerRecord = (CustomerSource & CustomerFields) | null | undefined;

/** The customer as the merchant's page hands him in. Whatever he changes, the page changes. */
@Injectable({ providedIn: 'root' })
export class CustomerOfHost {
  private readonly messages = inject(MessageService);
  private readonly customer = signal<CustomerRecord>({});
  private readonly callbacks: ((customer: CustomerRecord) => unknown)[] = [];

  /** Calls back at once, and whenever the page tells of a change. */
  onChange(callback: (customer: CustomerRecord) => unknown): () => void {
    // The first call runs before the caller holds the stop function, so a callback cannot use it
    // to end itself there.
    const stop = register(this.callbacks, callback);
    callback(this.getCustomer());
    return stop;
  }

  /**
   * Reads a signal, so a computed value that calls this, such as the address screen's customer,
   * follows each update.
   */
  getCustomer(): CustomerRecord {
    return this.customer();
  }

  loggedIn(): boolean {
    return isPresent(this.customer());
  }

  initCustomer(customer?: CustomerRecord): void {
    this.updateCustomer(customer);
  }

  /**
   * The record is stored before the callbacks run, so one that calls `getCustomer` sees the new
   * customer. Nothing is compared: the same record is announced again, and a call without an
   * argument leaves the customer undefined.
   */
  updateCustomer(customer?: CustomerRecord): void {
    this.customer.set(customer);
    runAll(this.callbacks, customer);
  }

  customerLoggedIn(customer?: CustomerRecord, _type?: string): void {
    this.updateCustomer(customer);
  }

  /**
   * The stored customer stays until the page reports a change. A failure reaches the caller,
   * unlike in the address calls.
   */
  logout(): Promise<unknown> {
    return tellCart('customerLogout');
  }

  addDeliveryAddress(_customer: unknown, address: AddressRecord, params?: object): Promise<boolean> {
    return this.ask('addDeliveryAddress', { address, params });
  }

  addBillingAddress(_customer: unknown, address: AddressRecord, params?: object): Promise<boolean> {
    return this.ask('addBillingAddress', { address, params });
  }

  /** `isDefault` is whatever the screen gives: its record of changes too. */
  changeDeliveryAddress(_customer: unknown, address: AddressRecord, isDefault?: unknown): Promise<boolean> {
    // Choosing an address on the address screen sends `isDefault: { default: true }`, while
    // correcting one sends its edited fields there.
    return this.ask('editDeliveryAddress', { address, isDefault });
  }

  changeBillingAddress(_customer: unknown, address: AddressRecord, isDefault?: unknown): Promise<boolean> {
    return this.ask('editBillingAddress', { address, isDefault });
  }

  removeDeliveryAddress(_customer: unknown, address: AddressRecord): Promise<boolean> {
    return this.ask('removeDeliveryAddress', { address });
  }

  removeBillingAddress(_customer: unknown, address: AddressRecord): Promise<boolean> {
    return this.ask('removeBillingAddress', { address });
  }

  changePhoneNumber(_customer: unknown, number: string): Promise<boolean> {
    return this.ask('customerPhoneChange', { number });
  }

  getProfileImage(): string | undefined {
    // An empty image text gives the default picture too; without a customer there is none at all.
    return this.loggedIn() ? this.customer()!.image || assetAddress('images/Profile-default.png') : undefined;
  }

  getInviteMessage(): string | undefined {
    return this.customer()?.referralProgram?.invite_message;
  }

  /** The page gives its reason; who typed the address looks at this frame. */
  private async ask<Name extends keyof CustomerCalls | 'customerPhoneChange'>(
    name: Name,
    ...data: Given<CartNotices[Name]>
  ): Promise<boolean> {
    try {
      // Only an exact `false` counts as a refusal, so a page that answers with undefined has
      // agreed. The `await` must stay inside the `try`, or a rejected call would pass the `catch`
      // and reach the screen.
      return (await tellCart(name, ...data)) !== false;
    } catch (failure) {
      this.messages.Error(errorText(failure));
      return false;
    }
  }
}

export interface CustomerWidgetService extends Members<CustomerOfHost>, Members<StoreCredit>, Members<CustomerPages> {}

/**
 * Takes the place of `CustomerService` in frames on merchants' pages, with the same members for the screens that such a
 * frame shows: `{ provide: CustomerService, useExisting: CustomerWidgetService }`.
 */
export const CustomerWidgetService = new InjectionToken<CustomerWidgetService>('CustomerWidgetService', {
  factory: () => {
    const host = inject(CustomerOfHost);
    // Store credit gets a function and not the record, so it can ask for the current customer
    // after each update.
    return membersOf(host, new StoreCredit(() => host.getCustomer()), inject(CustomerPages));
  },
});
