import { ChangeDetectionStrategy, Component, computed, input, linkedSignal, signal } from '@angular/core';
import { NamedByDirective } from '../../../kit/display/named-by.directive';
import { isEmail } from '../../../kit/forms/email';
import { ProblemOfDirective } from '../../../kit/forms/problem-of.directive';
import { typedText } from '../../../kit/forms/typed-text';
import { isPhone, plainPhone } from '../../../kit/phone/plain-phone';
import type { CheckoutStepComponent } from '../../../kit/steps/checkout-step';
import type { CheckoutStatus, GiftData } from '../../../kit/steps/checkout-status';
import { richText } from '../../../kit/steps/rich-text';
import { ChoiceComponent } from '../choice/choice.component';

type Field = 'first_name' | 'last_name' | 'phone_number' | 'email' | 'note';

/** Whether the purchase is a gift, for whom, and what the card says. */
@Component({
  selector: 'qz-gift-selection',
  imports: [ChoiceComponent, NamedByDirective, ProblemOfDirective],
  templateUrl: './gift-selection.component.html',
  styleUrls: ['../../../kit/forms/text-field.css', './gift-selection.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class GiftSelectionComponent implements CheckoutStepComponent {
  readonly checkoutStatus = input.required<CheckoutStatus>();
  readonly defaultName = input('Is it a gift?');
  /** The gift itself travels by mail: nothing can be bought for somebody without a name and an address. */
  readonly isSentByEmail = input(false);
  /** Where it is brought, unless the buyer picks it up: to his own door, if he says nothing else. */
  readonly deliveredTo = input<string>();
  readonly changeAddress = input<() => void>();
  readonly giftDataAdded = input<(gift: GiftData) => void>();

  /** A browser fills in all fields at once, before the checkout gives the first of them back. */
  protected readonly gift = linkedSignal<GiftData>(
    () => this.checkoutStatus().checkoutData.gift_data ?? { is_a_gift: false },
  );
  /** A number that is not complete is no number yet, but stays in its field. */
  protected readonly phone = typedText(() => this.gift().phone_number ?? '', {
    read: (text) => (isPhone(text) ? plainPhone(text) : ''),
    write: (number) => number,
  });
  protected readonly isPhoneWrong = computed(() => this.phone() !== '' && !isPhone(this.phone()));

  /** Nobody is told that something is not whole while he still types it. */
  protected readonly isPhoneLeft = signal(false);
  protected readonly isEmailLeft = signal(false);

  protected readonly isEmailWrong = computed(() => {
    const { email } = this.gift();
    return this.isSentByEmail() && Boolean(email) && !isEmail(email!);
  });

  readonly hasValue = computed(() => {
    const { gift_data: gift } = this.checkoutStatus().checkoutData;
    if (!gift?.is_a_gift) return gift && true;
    const isReachable = this.isSentByEmail() ? !this.isEmailWrong() : gift.phone_number;
    return Boolean(gift.name?.trim() && gift.email && isReachable);
  });
  readonly canCheckout = computed(() => !this.isSentByEmail() || this.hasValue() !== false);
  readonly title = computed(() => {
    const { gift_data: gift } = this.checkoutStatus().checkoutData;
    if (!gift) return richText`${this.defaultName()}`;
    if (!gift.is_a_gift) return richText`No, it's not a gift`;
    if (!this.hasValue()) return richText`Please complete gift recipient details`;
    return richText`Recipient is <b>${gift.name}</b> (this is a gift)`;
  });

  protected toggle(): void {
    this.report({ is_a_gift: !this.gift().is_a_gift });
  }

  protected change(field: Field, text: string): void {
    if (field === 'phone_number') {
      this.phone.set(text);
      this.report({ phone_number: isPhone(text) ? plainPhone(text) : '' });
    } else this.report({ [field]: text });
  }

  private report(patch: Partial<GiftData>): void {
    const gift = { ...this.gift(), ...patch };
    const name = [gift.first_name, gift.last_name].filter(Boolean).join(' ');
    this.gift.set({ ...gift, name });
    this.giftDataAdded()?.(this.gift());
  }
}
