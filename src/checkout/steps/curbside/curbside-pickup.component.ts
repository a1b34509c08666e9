/*
 * Offers curbside pickup as one row that a click switches on or off. The click hands
 * `curbsidePickupClick` the option, or null if it is already chosen. Nothing is stored here: the
 * row and the title change only when `checkoutStatus` arrives with new checkout data.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { OrderOption } from '../../../core/rest/answers';
import type { CheckoutStepComponent } from '../../../kit/steps/checkout-step';
import type { CheckoutStatus } from '../../../kit/steps/checkout-status';
import { richText } from '../../../kit/steps/rich-text';
import { TransactionOptionRowComponent } from '../options/transaction-option-row.component';

/** Whether the order is brought to the shopper's car. */
@Component({
  selector: 'qz-curbside-pickup',
  imports: [TransactionOptionRowComponent],
  template: `
    @if (curbsidePickup(); as option) {
      <qz-transaction-option-row
        label="Curbside Pickup"
        [option]="option"
        [isSelected]="isChosen()"
        (click)="curbsidePickupClick()?.(isChosen() ? null : option)"
      />
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CurbsidePickupComponent implements CheckoutStepComponent {
  readonly checkoutStatus = input.required<CheckoutStatus>();
  /**
   * Without an option the template draws no row at all.
   */
  readonly curbsidePickup = input<OrderOption>();
  readonly curbsidePickupClick = input<(option: OrderOption | null) => void>();

  protected readonly isChosen = computed(() => Boolean(this.checkoutStatus().checkoutData.curbside_pickup));

  /**
   * True or undefined, but never false, so a missing answer isn't reported as a wrong one. A null
   * counts as an answer: `hasValue` is then true while `isChosen` is false.
   */
  readonly hasValue = computed(() => this.checkoutStatus().checkoutData.curbside_pickup !== undefined || undefined);
  readonly title = computed(() =>
    this.isChosen() ? richText`It's a <b>Curbside Pickup</b>` : richText`Is it a <b>Curbside Pickup</b>?`,
  );
}
