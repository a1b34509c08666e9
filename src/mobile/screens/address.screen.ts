import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { CustomerAddressComponent } from '../../account';
import { ScreenHistory } from '../../screens';

/** Where the customer's orders go. With his choice he is back where he came from. */
@Component({
  selector: 'qz-address-screen',
  imports: [CustomerAddressComponent],
  template: '<qz-customer-address [shouldShowSelect]="true" (onDone)="history.back()" />',
  styles: `
    :host {
      padding: 16px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AddressScreenComponent {
  protected readonly history = inject(ScreenHistory);
}
