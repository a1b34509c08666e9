/*
 * Lets the shopper enter an amount from 0 to 50,000 and hands it to the parent once it can be
 * paid. The typed text is the state that the step works with: the error, the title and canCheckout
 * all derive from it. An amount out of range therefore stays in the field with its error, while
 * nothing is emitted for it.
 */
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { FormattedMoneyInputComponent } from '../../../kit/forms/formatted-money-input.component';
import { ProblemOfDirective } from '../../../kit/forms/problem-of.directive';
import { typedText } from '../../../kit/forms/typed-text';
import type { CheckoutStepComponent } from '../../../kit/steps/checkout-step';
import { richText } from '../../../kit/steps/rich-text';
import { readDollars as read } from '../../../kit/utilities/money-util';

const MOST = 50_000;

/** How much is paid onto the account. */
@Component({
  selector: 'qz-on-account-payment-amount',
  imports: [FormattedMoneyInputComponent, ProblemOfDirective],
  template: `
    <div #amountPlace>
      <qz-formatted-money-general-input
        label="Amount to pay"
        [value]="typed()"
        [minValue]="0"
        [maxValue]="most"
        (valueChanged)="type($event)"
        (invalidAmount)="type($event)"
      />
    </div>
    @if (!canCheckout()) {
      <p class="qz-error" role="alert" [qzProblemOf]="amountPlace">Please enter an amount up to $50,000</p>
    }
  `,
  styleUrl: '../../../kit/forms/text-field.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OnAccountPaymentAmountComponent implements CheckoutStepComponent {
  readonly amount = input(0);
  /** Not for an amount that can't be paid. */
  readonly amountChanged = output<number>();

  protected readonly most = MOST;
  protected readonly typed = typedText(() => this.amount(), { read, write: String });

  /**
   * Both bounds can be paid: 0 and 50000 pass, 50001 doesn't. A NaN from read would fail both
   * comparisons.
   */
  readonly canCheckout = computed(() => read(this.typed()) >= 0 && read(this.typed()) <= MOST);
  readonly title = computed(() =>
    this.canCheckout() ? richText`Amount to pay` : richText`Please check the <b>amount to pay</b>`,
  );

  protected type(text: string): void {
    // Has to come first, because canCheckout reads typed. With an amount of 100, typing 60000
    // emits nothing, and going back to 100 emits nothing either, as the parent has that number
    // already.
    this.typed.set(text);
    if (this.canCheckout() && read(text) !== this.amount()) this.amountChanged.emit(read(text));
  }
}
