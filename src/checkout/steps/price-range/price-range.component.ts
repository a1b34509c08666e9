/*
 * Lets a shopper type the worth of a gift card and passes it on once it fits the range. The typed
 * text goes through one reader with three kinds of answer: a number is a price, null marks a
 * refused text, and undefined stands for no price. Just the text is kept here. The price belongs
 * to the parent, which hears of a change through the callback and has to hand it back as an input
 * before the step counts as filled.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { MoneyPipe, shortMoney } from '../../../kit/display/money.pipe';
import { NamedByDirective } from '../../../kit/display/named-by.directive';
import { ProblemOfDirective } from '../../../kit/forms/problem-of.directive';
import { typedText } from '../../../kit/forms/typed-text';
import type { CheckoutStepComponent, NextButtonState } from '../../../kit/steps/checkout-step';
import { richText } from '../../../kit/steps/rich-text';
import { chosenPrice } from '../../../kit/sold/chosen-price';

/** What a gift card is to be worth, in whole dollars. */
@Component({
  selector: 'qz-price-range',
  imports: [MoneyPipe, NamedByDirective, ProblemOfDirective],
  template: `
    <label>
      <span #words>Please Select The eGift Card Price</span>
      <span class="qz-range">
        <span>{{ minPrice() | money }}</span>
        <input
          #field
          type="text"
          inputmode="numeric"
          autocomplete="off"
          aria-label="enter gift card amount"
          [qzNamedBy]="words"
          [placeholder]="'$' + minPrice()"
          [value]="typed()"
          [attr.aria-invalid]="isTypedWrongly()"
          (input)="type(field.value)"
        />
        @if (hasLimit()) {
          <span>{{ maxPrice() | money }}</span>
        }
      </span>
    </label>
    <p [class.qz-error]="isTypedWrongly()" [qzProblemOf]="field">
      Whole dollars, from {{ minPrice() | money }}{{ hasLimit() ? ' to ' + (maxPrice() | money) : '' }}
    </p>
  `,
  styleUrls: ['../../../kit/forms/text-field.css', './price-range.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PriceRangeComponent implements CheckoutStepComponent {
  readonly minPrice = input(0);
  readonly maxPrice = input(0);
  /**
   * An infinite maximum means that there is no upper limit, and then neither the field nor the
   * hint below it names one.
   */
  protected readonly hasLimit = computed(() => Number.isFinite(this.maxPrice()));
  /** The price that the checkout counts with. */
  readonly price = input<number>();
  readonly priceSelected = input<(price: number | undefined) => void>();

  protected readonly typed = typedText(this.price, {
    // The price has no null, so a refused text becomes undefined here; isTypedWrongly and type
    // call read themselves to tell the two apart.
    read: (text) => this.read(text) ?? undefined,
    write: (price) => String(price ?? ''),
  });
  protected readonly isTypedWrongly = computed(() => this.read(this.typed()) === null);

  /**
   * Both halves are needed: if the price is 25 and the text is then changed to a refused one, the
   * input stays at 25, and only the first half closes the step.
   */
  readonly hasValue = computed(() => !this.isTypedWrongly() && this.price() !== undefined);
  /** No order while the field says something else than the price that would be charged. */
  readonly canCheckout = this.hasValue;
  readonly nextButtonState = computed<NextButtonState>(() => (this.hasValue() ? 'enabled' : 'disabled'));
  readonly title = computed(() =>
    this.hasValue() ? richText`${shortMoney(this.price())} eGift Card` : richText`Select Gift Price`,
  );

  protected type(text: string): void {
    // The text is stored even when it is refused, or the error could not show.
    this.typed.set(text);
    const price = this.read(text);
    // Undefined is passed on too, so that the parent can drop its price; null is held back.
    if (price !== null) this.priceSelected()?.(price);
  }

  private read(text: string): number | null | undefined {
    return chosenPrice(text, this.minPrice(), this.maxPrice());
  }
}
