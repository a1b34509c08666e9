import { ChangeDetectionStrategy, Component, computed, input, signal, viewChild } from '@angular/core';
import {
  type PhoneEntry,
  PhoneNumberGeneralInputComponent,
  phoneTitle,
} from '../../../kit/phone/phone-number-general-input.component';
import type { CheckoutStepComponent, NextButtonState } from '../../../kit/steps/checkout-step';
import type { CheckoutStatus } from '../../../kit/steps/checkout-status';

/** Numbers of other countries are valid before they are complete. */
const isComplete = (number: string) => number.startsWith('+1');

/** The number under which the store reaches the shopper about this order. */
@Component({
  selector: 'qz-edit-phone-number',
  imports: [PhoneNumberGeneralInputComponent],
  template: `
    <p>We'll only text your number with information regarding your order.</p>
    <qz-phone-number-general-input
      label="Phone number"
      [initPhoneNumber]="checkoutStatus().checkoutData.phone_number"
      (onChangeCallback)="entered($event)"
    />
  `,
  styles: `
    p {
      margin: 0 0 var(--qz-space-3);
      color: var(--qz-ink-soft);
      font-size: var(--qz-text-1);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EditPhoneNumberComponent implements CheckoutStepComponent {
  readonly checkoutStatus = input.required<CheckoutStatus>();
  /** The store takes the order without a number, too. */
  readonly isOptional = input(false);
  /** The second value says whether the shopper is done here. */
  readonly phoneNumberAdded = input<(number: string, advance: boolean) => void>();

  private readonly field = viewChild(PhoneNumberGeneralInputComponent);
  private readonly entry = signal<PhoneEntry | undefined>(undefined);

  readonly hasValue = computed(() => Boolean(this.checkoutStatus().checkoutData.phone_number));
  /** Half a number in the field is none: the store would get nothing. */
  readonly canCheckout = computed(() => {
    const { text, valid } = this.entry() ?? {};
    return text ? Boolean(valid) : this.isOptional() || this.hasValue();
  });
  readonly isPending = computed(() => this.field()?.isUnread() ?? false);
  readonly nextButtonState = computed<NextButtonState>(() => (this.hasValue() ? 'enabled' : 'disabled'));
  readonly title = computed(() => this.entry()?.title ?? phoneTitle(this.checkoutStatus().checkoutData.phone_number));

  protected entered(entry: PhoneEntry): void {
    this.entry.set(entry);
    const { details = '', valid } = entry;
    // An emptied field means the number that the store has anyway.
    const stored = details ? '' : (this.checkoutStatus().customer.phone_number ?? '');
    this.phoneNumberAdded()?.(valid ? details : stored, valid && isComplete(details));
  }
}
