/*
 * Keeps a picked number of tickets between 1 and a maximum by disabling the button that would
 * leave that range. A click goes through pick, which updates the shown count and then tells the
 * parent. The parent need not send the number back, but a changed currentQuantity replaces what
 * was picked.
 */
import { ChangeDetectionStrategy, Component, computed, input, linkedSignal, output } from '@angular/core';

/** As many as one may buy at once where the seller sets no limit. */
const MOST = 50;

/** A small counter: it shows what was picked, and tells each new count. */
@Component({
  selector: 'qz-quantity-input-field',
  template: `
    @let count = pickedQuantity();
    <button
      type="button"
      data-hook="fewer-tickets"
      [attr.aria-label]="'Decrease number of tickets to ' + (count - 1)"
      [disabled]="count <= 1"
      (click)="pick(count - 1)"
    >
      -
    </button>
    <span role="status">{{ count }}</span>
    <button
      type="button"
      data-hook="more-tickets"
      [attr.aria-label]="'Increase number of tickets to ' + (count + 1)"
      [disabled]="count >= getMaxQuantity()"
      (click)="pick(count + 1)"
    >
      +
    </button>
  `,
  styles: `
    :host {
      display: inline-flex;
      align-items: center;
      border: 1px solid var(--qz-line-color);
      border-radius: var(--qz-radius-pill);
    }
    span {
      min-width: 2ch;
      font-variant-numeric: tabular-nums;
      text-align: center;
    }
    button {
      width: var(--qz-target);
      height: var(--qz-target);
      margin: 0;
      padding: 0;
      border: 0;
      border-radius: 50%;
      background: none;
      color: inherit;
      font: var(--qz-weight-strong) var(--qz-text-3) / 1 var(--qz-font);
      cursor: pointer;
    }
    button:disabled {
      color: var(--qz-ink-soft);
      opacity: 0.5;
      cursor: default;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class QuantityInputFieldComponent {
  readonly availableQuantity = input<number | null>();
  /** What was picked before, when the counter comes back to the page. */
  readonly currentQuantity = input<number | null>();
  readonly quantityChanged = output<number>();

  /**
   * Starts at 1 when no number or 0 is given. It can be written like a plain signal and is reset
   * only when currentQuantity changes: after picking 3, a change of the input from 2 to 5 shows 5,
   * while a new availableQuantity leaves the 3 alone.
   */
  protected readonly pickedQuantity = linkedSignal(() => this.currentQuantity() || 1);
  protected readonly getMaxQuantity = computed(() => this.availableQuantity() || MOST);

  /**
   * Does not check the range itself; that rests on the disabled buttons, so another caller would
   * have to keep to it.
   */
  protected pick(count: number): void {
    this.pickedQuantity.set(count);
    this.quantityChanged.emit(count);
  }
}
