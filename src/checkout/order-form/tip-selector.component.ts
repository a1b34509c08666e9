/*
 * Shows the tip levels as a group of toggle buttons and reports which one was pressed. It keeps no
 * choice of its own: the host passes the selected level in, and a press only emits, so a button
 * looks pressed once the host has updated that input.
 */
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { MoneyPipe } from '../../kit/display/money.pipe';
import type { TipLevel } from '../../kit/steps/checkout-status';
import { CASH_TIP, CUSTOM_TIP } from '../steps/tip/tip-levels';

/** A tip in cash, a share of the order, or an amount of one's own, which the host asks for. */
@Component({
  selector: 'qz-tip-selector',
  imports: [MoneyPipe],
  template: `
    <span id="qz-tip">Tip</span>
    <div role="group" aria-labelledby="qz-tip">
      @for (level of levels(); track level.key) {
        <button type="button" [attr.aria-pressed]="level.key === selected()?.key" (click)="select(level)">
          @if (level.key === cash) {
            <b>Cash</b> <span>Tip</span>
          } @else if (level.key === custom) {
            <b>Custom</b> <span>{{ customAmount() ? (customAmount() | money) : '$ ' }}</span>
          } @else {
            <b>{{ level.key }}</b> <span>{{ level.amount | money }}</span>
          }
        </button>
      }
    </div>
  `,
  styleUrl: './tip-selector.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TipSelectorComponent {
  readonly levels = input.required<readonly TipLevel[]>();
  readonly selected = input<TipLevel>();
  readonly onSelect = output<TipLevel>();
  /** Another amount is wanted; gives the one before. */
  readonly onCustom = output<string>();

  protected readonly cash = CASH_TIP;
  protected readonly custom = CUSTOM_TIP;
  /**
   * Filled only while the custom level is selected: a custom amount of 5 gives "5", while any
   * other level, or none, gives an empty string and the button shows a bare "$ ".
   */
  protected readonly customAmount = computed(() => {
    const { key, amount } = this.selected() ?? {};
    return key === CUSTOM_TIP ? String(amount) : '';
  });

  protected select(level: TipLevel): void {
    // The custom level has no final amount yet, so it goes out by its own event and not as a
    // selection.
    if (level.key === CUSTOM_TIP) this.onCustom.emit(this.customAmount());
    else this.onSelect.emit(level);
  }
}
