/*
 * Lists the options and switches them on or off by click. The chosen ones live in checkoutStatus:
 * a click computes a new list and passes it to optionsAdded, and the rows follow when the status
 * comes back changed.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { OrderOption } from '../../../core/rest/answers';
import type { CheckoutStepComponent } from '../../../kit/steps/checkout-step';
import type { CheckoutStatus } from '../../../kit/steps/checkout-status';
import { richText } from '../../../kit/steps/rich-text';
import { TransactionOptionRowComponent } from './transaction-option-row.component';

/** The extras that the store offers with an order. What it requires can't be switched off. */
@Component({
  selector: 'qz-transaction-options',
  imports: [TransactionOptionRowComponent],
  template: `
    @for (option of options(); track option.key) {
      <qz-transaction-option-row [option]="option" [isSelected]="isSelected(option)" (click)="selectOption(option)" />
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--qz-space-2);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TransactionOptionsComponent implements CheckoutStepComponent {
  readonly checkoutStatus = input.required<CheckoutStatus>();
  readonly options = input<readonly OrderOption[]>([]);
  readonly optionsAdded = input<(options: readonly OrderOption[]) => void>();

  private readonly current = computed(() => this.checkoutStatus().checkoutData.transaction_options ?? []);

  readonly hasValue = computed(() => this.current().length > 0);
  readonly title = computed(() =>
    this.options().some(({ required }) => required) ? richText`More options * REQUIRED` : richText`More options`,
  );

  protected isSelected({ key }: OrderOption): boolean {
    // Compares keys, not objects, so a chosen option is still found when the status holds another
    // copy of it.
    return this.current().some((option) => option.key === key);
  }

  protected selectOption(option: OrderOption): void {
    // The row's aria-disabled lets clicks through, so this line is what keeps a required option as
    // it is.
    if (option.required) return;
    // Works on a new array and leaves the one in the status untouched. With a and b chosen,
    // clicking b passes [a], and clicking c passes [a, b, c].
    const others = this.current().filter(({ key }) => key !== option.key);
    this.optionsAdded()?.(this.isSelected(option) ? others : [...others, option]);
  }
}
