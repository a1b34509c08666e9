/*
 * Shows how the order is shipped and at what price, and tells the checkout whether this step is
 * complete. The choice is read from the checkout status and not kept here, so a pick counts only
 * after the parent has passed in a status that holds it. Title and button state both follow from
 * that one value.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { ShippingOption } from '../../../core/rest/answers';
import { MoneyPipe, formatMoney } from '../../../kit/display/money.pipe';
import type { CheckoutStepComponent, NextButtonState } from '../../../kit/steps/checkout-step';
import type { CheckoutStatus } from '../../../kit/steps/checkout-status';
import { richText } from '../../../kit/steps/rich-text';
import { ChoiceComponent } from '../choice/choice.component';
import { OrderNotesComponent } from '../order-notes/order-notes.component';

/** A day of the calendar, whatever the time zone of whoever reads it. */
const asDay = (date: string | undefined): string => {
  // Only the calendar part is used, set at noon UTC and written in UTC:
  // "2027-01-05T23:30:00-08:00" gives "Jan 5, 2027" for every reader. A missing date becomes an
  // invalid one here and ends as an empty text.
  const day = new Date(`${date?.slice(0, 10)}T12:00:00Z`);
  const form = { month: 'short', day: 'numeric', year: 'numeric', timeZone: 'UTC' } as const;
  return Number.isNaN(day.getTime()) ? '' : day.toLocaleDateString('en-US', form);
};

/** Which carrier brings the order, and a note for it. */
@Component({
  selector: 'qz-shipping-method',
  imports: [ChoiceComponent, MoneyPipe, OrderNotesComponent],
  templateUrl: './shipping-method.component.html',
  styleUrl: './shipping-method.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ShippingMethodComponent implements CheckoutStepComponent {
  readonly checkoutStatus = input.required<CheckoutStatus>();
  /** Nothing until the first total has listed them. */
  readonly shippingOptions = input<readonly ShippingOption[]>();
  readonly optionSelected = input<(option: ShippingOption) => void>();
  readonly notesAdded = input<(note: string) => void>();

  protected readonly selected = computed(() => this.checkoutStatus().checkoutData.shipping_option);

  /**
   * An option without a code does not count as chosen.
   */
  readonly hasValue = computed(() => Boolean(this.selected()?.code));
  readonly nextButtonState = computed<NextButtonState>(() => (this.hasValue() ? 'enabled' : 'disabled'));
  readonly title = computed(() => {
    const { pretty_name, amount } = this.selected() ?? {};
    // An amount of 0 is still written out; just null and undefined leave the price away.
    const price = amount == null ? '' : ` (${formatMoney(amount)})`;
    if (this.hasValue()) return richText`Shipping with <b>${pretty_name}${price}</b>`;
    // An empty list counts as loaded, since only undefined means that the options are still to
    // come.
    return this.shippingOptions() ? richText`Select <b>shipping method</b>` : richText`Loading shipping methods...`;
  });

  /**
   * Templates reach members of their class only, so the function is made one.
   */
  protected readonly asDay = asDay;
}
