/*
 * Draws a line's description, its number of units and its subtotal as money. When the line reports
 * that its original subtotal differs from the total, an info icon with the original amount
 * follows. The icon can take the focus and carries the text as its label too, so that the amount
 * doesn't depend on hovering with a mouse. That text is put together without the money pipe, so
 * -40 reads "$-40".
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { faCircleInfo } from '@fortawesome/free-solid-svg-icons/faCircleInfo';
import { IconComponent } from '../../core/display/icon.component';
import { MoneyPipe } from '../../kit/display/money.pipe';
import { TooltipDirective } from '../../kit/display/tooltip.directive';
import type { LineItem } from '../../lines';

/** One line of an invoice or of a payment. */
@Component({
  selector: 'qz-payment-line-item',
  imports: [IconComponent, MoneyPipe, TooltipDirective],
  template: `
    @let line = lineItem();
    <h3>{{ line.description }}</h3>
    <span class="qz-units">{{ line.number_of_units }} x</span>
    <span class="amount">{{ line.subtotalAmount | money }}</span>
    @if (line.isOriginalSubtotalDifferentThanTotalAmount) {
      @let original = 'Original amount $' + line.orignalSubtotalAmount;
      <span
        data-hook="payment-line-item-original-price-tooltip"
        tabindex="0"
        role="img"
        [attr.aria-label]="original"
        [qzTooltip]="original"
        ><qz-icon [icon]="info"
      /></span>
    }
  `,
  styles: `
    :host {
      display: flex;
      gap: var(--qz-space-2);
      align-items: baseline;
      padding: var(--qz-space-2) 0;
      font-variant-numeric: tabular-nums;
    }
    h3 {
      flex: 1;
      min-width: 0;
      margin: 0;
      font-size: var(--qz-text-1);
      font-weight: var(--qz-weight-strong);
      overflow-wrap: anywhere;
    }
    .qz-units {
      color: var(--qz-ink-soft);
    }
  `,
  host: { 'data-hook': 'payment-line-item' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PaymentLineItemComponent {
  /**
   * Has no default: a parent must bind it, and Angular throws if it is read before that.
   */
  readonly lineItem = input.required<LineItem>();

  protected readonly info = faCircleInfo;
}
