import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { CustomerAddressComponent } from '../../account';
import { ScreenHistory } from '../../screens';

/** Where the customer's orders go. With his choice he is back where he came from. */
@Component({
  selector: 'qz-address-screen',
  imports: [CustomerAddressComponent],
  template: `
    <h2>Select an Address</h2>
    <qz-customer-address [shouldShowSelect]="true" (onDone)="history.back()" />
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
  protected readonly history = inject(ScreenHistory);
}
