/*
 * Lets the customer pick an address, showing a spinner until the customer is ready, and goes one
 * screen back as soon as the address component says that it is done.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { CustomerAddressComponent } from '../../account';
import { CustomerManager } from '../../core/customer/customer-manager';
import { SpinnerComponent } from '../../kit/display/spinner.component';
import { ScreenHistory } from '../../screens';

/** Where the customer's orders go. With his choice he is back where he came from. */
@Component({
  selector: 'qz-address-screen',
  imports: [CustomerAddressComponent, SpinnerComponent],
  template: `
    <h2>Select an Address</h2>
    @if (customers.getCustomer().isReady) {
      <qz-customer-address [shouldShowSelect]="true" (onDone)="history.back()" />
    } @else {
      <qz-spinner role="status" aria-label="Loading" />
    }
  `,
  styles: `
    :host {
      padding: 16px;
    }
    h2 {
      margin: 0 0 var(--qz-space-3);
      font: var(--qz-weight-strong) var(--qz-text-4) / var(--qz-line-tight) var(--qz-font);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AddressScreenComponent {
  /**
   * The template asks getCustomer() anew at each check of the view, so no copy of the customer is
   * kept here that could grow stale.
   */
  protected readonly customers = inject(CustomerManager);
  protected readonly history = inject(ScreenHistory);
}
