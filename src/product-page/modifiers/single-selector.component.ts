/*
 * Renders one group of modifiers as a native drop-down and reports the one that is picked. The
 * component holds no choice of its own: the current one comes in with `selectedModifiers`, is
 * matched against `options`, and a new pick goes out through `optionSelected`. The drop-down
 * therefore follows whatever list the host passes back.
 */
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import type { Identifier, ProductModifier } from '../../core/models/product';
import { sameId } from '../../core/models/same-id';
import { formatMoney } from '../../kit/display/money.pipe';

/**
 * A missing fee must not read as free: `Number(null)` would be 0, so the fallback is NaN, which
 * never equals 0, and `formatMoney` gets the value instead. A fee of 0 or "0.00" gives FREE.
 */
const feeText = ({ fee }: ProductModifier): string => (Number(fee ?? NaN) === 0 ? 'FREE' : formatMoney(fee));

/** One of several things that can be done to an option. A choice can be changed, but not taken back. */
@Component({
  selector: 'qz-single-selector',
  template: `<b data-hook="single-selector-title">{{ title() }}</b>
    <select
      #field
      aria-label="Select selector"
      data-hook="single-selector-select"
      [attr.aria-description]="title()"
      (change)="choose(field.selectedIndex - 1)"
    >
      <option value="" disabled hidden [selected]="!chosen()">Select option</option>
      @for (entry of entries(); track entry.modifier.id) {
        <option data-hook="single-selector-option" [selected]="entry.modifier === chosen()">{{ entry.text }}</option>
      }
    </select>`,
  styles: `
    :host {
      display: grid;
      gap: var(--qz-space-1);
      font-size: var(--qz-text-1);
    }
    select {
      width: 100%;
      height: var(--qz-target);
      padding: 0 var(--qz-space-3);
      border: 1px solid #8c8c98;
      border-radius: var(--qz-radius-2);
      background: var(--qz-surface);
      color: var(--qz-ink);
      font: inherit;
      font-size: var(--qz-text-2);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SingleSelectorComponent {
  readonly title = input<string>();
  readonly options = input<readonly ProductModifier[]>([]);
  readonly selectedModifiers = input<readonly ProductModifier[]>([]);
  readonly selectorId = input<Identifier>();
  readonly optionSelected = output<ProductModifier>();

  protected readonly entries = computed(() =>
    this.options().map((modifier) => ({ modifier, text: `${modifier.title ?? ''} ${feeText(modifier)}`.trim() })),
  );
  /**
   * Returns the object out of `options`, not the one out of `selectedModifiers`, because the
   * template marks the chosen entry by `===`. The two lists may hold different objects with the
   * same id.
   */
  protected readonly chosen = computed(() => {
    const mine = this.selectedModifiers().find(({ selector_id }) => sameId(selector_id, this.selectorId()));
    return this.options().find(({ id }) => sameId(id, mine?.id));
  });

  /**
   * The placeholder takes index 0 of the select, so the template subtracts 1: the second modifier
   * has index 2 and arrives as place 1. A place of -1 finds nothing and emits nothing.
   */
  protected choose(place: number): void {
    const modifier = this.options()[place];
    if (modifier) this.optionSelected.emit(modifier);
  }
}
