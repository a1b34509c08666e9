/*
 * Says in its title where the order ends up and renders nothing else, as the template is empty. It
 * asks no question, so it always counts as filled.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { CheckoutStepComponent } from '../../../kit/steps/checkout-step';
import type { CheckoutStatus } from '../../../kit/steps/checkout-status';
import { richText } from '../../../kit/steps/rich-text';

/** Where a business's order goes: to the store that it is for, or into the supplier's storage. */
@Component({ selector: 'qz-distributor-address', template: '', changeDetection: ChangeDetectionStrategy.OnPush })
export class DistributorAddressComponent implements CheckoutStepComponent {
  readonly checkoutStatus = input.required<CheckoutStatus>();
  readonly isStored = input(false);

  readonly hasValue = computed(() => true);
  readonly title = computed(() => {
    const { customer, merchant } = this.checkoutStatus();
    // Storage is at the merchant who sells, whereas a delivery goes to the customer's own
    // business.
    if (this.isStored()) return richText`The order will stay in storage at <b>${merchant.name || 'N/A'}</b>`;
    const address = customer.merchant?.address as { full_address?: string } | null | undefined;
    // A missing business, a missing address and an empty one all end as "N/A".
    return richText`The order will be delivered to <b>${address?.full_address || 'N/A'}</b>`;
  });
}
