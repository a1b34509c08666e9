import { ChangeDetectionStrategy, Component, DestroyRef, inject, signal } from '@angular/core';
import type { CustomerModel } from '../models/customer';
import { CustomerManager } from './customer-manager';
import { LOGIN_PAGE, storeOrigin } from '../../shared/store-pages';

/** Greets the customer in a page's header, or leads to the login. */
@Component({
  selector: 'qz-customer-login-status',
  templateUrl: './customer-login-status.component.html',
  styleUrl: './customer-login-status.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CustomerLoginStatusComponent {
  /** Unknown until the first announcement. */
  protected readonly customer = signal<CustomerModel | undefined>(undefined);
  protected readonly loginAddress = storeOrigin() + LOGIN_PAGE;

  constructor() {
    const customers = inject(CustomerManager);
    // The element may arrive after the customer was announced.
    const isKnown = customers.getCustomer().isReady;
    const stop = customers.onChange((customer) => this.customer.set(customer), isKnown);
    inject(DestroyRef).onDestroy(stop);
  }
}
