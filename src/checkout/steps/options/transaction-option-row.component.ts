/*
 * Shows one option as a button with its title, optional subtitle and fee. It has no click handler:
 * the parent listens on the row and passes the new isSelected back in. A required option gets an
 * asterisk and aria-disabled, which only announces the state and, unlike disabled, doesn't stop
 * clicks, so the parent has to ignore them.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { OrderOption } from '../../../core/rest/answers';
import { NamedByDirective } from '../../../kit/display/named-by.directive';
import { ChoiceComponent } from '../choice/choice.component';

/** One extra that the store offers with an order. */
@Component({
  selector: 'qz-transaction-option-row',
  imports: [ChoiceComponent, NamedByDirective],
  template: `
    <button
      qz-choice
      data-hook="transaction-option"
      [attr.aria-label]="label()"
      [qzNamedBy]="[words, fee]"
      [isSelected]="isSelected()"
      [attr.aria-disabled]="option().required ? true : null"
    >
      <span #words>
        <span data-hook="transaction-option-title">{{ option().display_name }}{{ option().required ? '*' : '' }}</span>
        @if (option().subtitle) {
          <small>{{ option().subtitle }}</small>
        }
      </span>
      <span #fee qz-choice-end data-hook="transaction-option-price">{{ option().display_fee }}</span>
    </button>
  `,
  styles: `
    small {
      display: block;
      color: var(--qz-ink-soft);
      font-size: var(--qz-text-1);
    }
    [aria-disabled] {
      cursor: not-allowed;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TransactionOptionRowComponent {
  readonly option = input.required<OrderOption>();
  /**
   * Comes from the parent's list of chosen options; the row never changes it itself.
   */
  readonly isSelected = input(false);
  /** By which scripts find it. */
  readonly label = input<string>();
}
