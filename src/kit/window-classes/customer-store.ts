import { Injectable, signal } from '@angular/core';
import type { CustomerSource } from '../../core/models/customer';
import type { Identifier } from '../../core/models/product';
import { register, runAll } from '../../core/state/callbacks';
import { isMainWindow } from '../../shared/page-elements';
import { callRemote, registerRemote } from '../../shared/remote-functions';

type CustomerCallback = (customer: CustomerSource | null) => unknown;

/** Follows the customer of another window. It knows nobody until that window tells of a change. */
@Injectable({ providedIn: 'root' })
export class CustomerStore {
  private readonly customer = signal<CustomerSource | null | undefined>(undefined);
  private readonly callbacks: CustomerCallback[] = [];

  constructor() {
    registerRemote('Customer_CustomerChanged', (customer: CustomerSource | null) => {
      this.customer.set(customer);
      runAll(this.callbacks, customer);
    });
  }

  /** The record as it was told last: null after a sign-out. */
  getCustomer(): CustomerSource | null | undefined {
    return this.customer();
  }

  onCustomerChange(callback: CustomerCallback): () => void {
    return register(this.callbacks, callback);
  }

  /** Asks the window that has the customer to load what he has at a store. */
  reloadMerchantData(id: Identifier): Promise<unknown> {
    const request = { action_name: 'reloadMerchantData', action_params: { id } };
    return callRemote('Customer_dispatchAction', request, isMainWindow());
  }
}
