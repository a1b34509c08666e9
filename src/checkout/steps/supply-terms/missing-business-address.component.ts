/*
 * Shows an address form and hands what it saves to the parent. The step counts as filled only when
 * the checkout status comes back with an address, which the title then names.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { AddressRecord } from '../../../core/models/address';
import type { CheckoutStepComponent } from '../../../kit/steps/checkout-step';
import type { CheckoutStatus } from '../../../kit/steps/checkout-status';
import { richText } from '../../../kit/steps/rich-text';
import { AddressFormComponent, address2ndLine } from '../../../locations';

/** Asks a business where its goods go, as long as the distributor doesn't know. */
@Component({
  selector: 'qz-missing-business-address',
  imports: [AddressFormComponent],
  template: '<qz-address-form [address]="address()" [showCancel]="false" [saveWith]="take" />',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MissingBusinessAddressComponent implements CheckoutStepComponent {
  readonly checkoutStatus = input.required<CheckoutStatus>();
  readonly addressGiven = input<(address: AddressRecord) => void>();

  protected readonly address = computed(() => this.checkoutStatus().checkoutData.address);
  /**
   * An arrow function, because the form receives it as a plain value and this must still be the
   * component.
   */
  protected readonly take = (address: AddressRecord): Promise<boolean> => {
    // The full address is written after the spread, so it replaces one that the form may have sent
    // along.
    this.addressGiven()?.({ ...address, full_address: address2ndLine(address, true) });
    // Answers yes at once, without waiting for what the parent does with the address.
    return Promise.resolve(true);
  };

  readonly hasValue = computed(() => Boolean(this.address()));
  /**
   * Unlike the purely informing steps, this one holds back the order until an address is there.
   */
  readonly canCheckout = this.hasValue;
  readonly title = computed(() => {
    const address = this.address();
    return address
      ? richText`The order will be delivered to <b>${address.full_address}</b>`
      : richText`Add the <b>address</b> of your store`;
  });
}
