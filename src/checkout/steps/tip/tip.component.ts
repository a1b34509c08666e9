/*
 * Lets a shopper pick a tip level or type an amount, and reports either one to the parent. The
 * chosen tip is read from the checkout status, while the text of the field is kept here, so the
 * two can differ for a while. Picking a level ends the step, but typing does not.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { MoneyPipe, shortMoney } from '../../../kit/display/money.pipe';
import { ProblemOfDirective } from '../../../kit/forms/problem-of.directive';
import { typedText } from '../../../kit/forms/typed-text';
import type { CheckoutStepComponent } from '../../../kit/steps/checkout-step';
import type { CheckoutStatus, TipLevel } from '../../../kit/steps/checkout-status';
import { richText } from '../../../kit/steps/rich-text';
import { CASH_TIP, CUSTOM_TIP, tipLevels } from './tip-levels';
import { typedAmount } from './typed-amount';

/** A share of the subtotal for whoever packs and brings the order, an amount of one's own, or cash. */
@Component({
  selector: 'qz-tip',
  imports: [MoneyPipe, ProblemOfDirective],
  templateUrl: './tip.component.html',
  styleUrls: ['../../../kit/forms/text-field.css', './tip.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TipComponent implements CheckoutStepComponent {
  readonly checkoutStatus = input.required<CheckoutStatus>();
  /** What the percentages apply to. */
  readonly currentSubtotal = input(0);
  /** The second value says whether the shopper is done here. */
  readonly tipSelected = input<(tip: TipLevel, advance: boolean) => void>();

  protected readonly selected = computed(() => this.checkoutStatus().checkoutData.tip);
  private readonly levels = computed(() => tipLevels(this.checkoutStatus().merchant, this.currentSubtotal()));
  protected readonly fixedLevels = computed(() => this.levels().filter(({ key }) => key !== CUSTOM_TIP));
  protected readonly allowsCustom = computed(() => this.levels().some(({ key }) => key === CUSTOM_TIP));

  protected readonly isCustom = computed(() => this.selected()?.key === CUSTOM_TIP);
  /**
   * Only a custom tip fills the field. Its amount may be text or a number, hence the conversion.
   */
  protected readonly typed = typedText(() => (this.isCustom() ? Number(this.selected()?.amount) : undefined), {
    read: typedAmount,
    // Zero, NaN and undefined all leave the field empty.
    write: (amount) => (amount ? String(amount) : ''),
  });
  /**
   * An empty field is not wrong, as it reads as 0.
   */
  protected readonly isTypedWrongly = computed(() => typedAmount(this.typed()) === undefined);

  readonly hasValue = computed(() => this.selected() !== undefined);
  /** No order while the field says something else than the tip that would be charged. */
  readonly canCheckout = computed(() => !this.isTypedWrongly());
  readonly title = computed(() => {
    // With no tip chosen yet, the title shows 0% and a zero amount.
    const { key = '0%', amount = 0 } = this.selected() ?? {};
    return key === CASH_TIP ? richText`Tip: Cash` : richText`Tip: <b>${key} | ${shortMoney(amount)}</b>`;
  });

  protected select(level: TipLevel): void {
    // Clears what was typed, since a leftover such as "ten" would keep canCheckout false although
    // a valid level is picked.
    this.typed.set('');
    this.tipSelected()?.(level, true);
  }

  protected type(text: string): void {
    this.typed.set(text);
    const amount = typedAmount(text);
    // A refused text is not reported, so the former tip stays in the status while canCheckout
    // blocks the order. An emptied field reports a custom tip of 0.
    if (amount !== undefined) this.tipSelected()?.({ key: CUSTOM_TIP, amount }, false);
  }
}
