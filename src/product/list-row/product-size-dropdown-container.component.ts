import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { Product } from '../../core/models/product';
import { TrimSelectorPipe } from './trim-selector.pipe';

export interface SelectionChange {
  readonly selector: string;
  /** The empty text takes the choice back. */
  readonly value: string;
}

/** The drop-down for one measure of a product, a width or a depth. */
@Component({
  selector: 'qz-product-size-dropdown-container',
  imports: [TrimSelectorPipe],
  template: `@let name = selector() | trimSelector;
    @let chosen = selectedOption() ?? '';
    <select
      #field
      data-hook="size-selector-select"
      [attr.aria-label]="name"
      (change)="selectionChange.emit({ selector: selector(), value: field.value })"
    >
      <option value="" [selected]="!chosen">{{ chosen ? 'Clear' : 'Select' }} {{ name }}</option>
      @for (value of allOptions(); track value) {
        <option
          data-hook="single-selector-option"
          [value]="value"
          [selected]="value === chosen"
          [disabled]="!enabledSelectors().includes(value)"
        >
          {{ name }} {{ value }}"
        </option>
      }
    </select>`,
  styles: `
    :host {
      display: block;
    }
    select {
      width: 100%;
      min-width: calc(9 * var(--qz-rem));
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
export class ProductSizeDropdownContainerComponent {
  readonly selectedOption = input<string>();
  readonly selector = input.required<string>();
  readonly allOptions = input<readonly string[]>([]);
  /** The values that go with what was chosen in the other drop-downs. */
  readonly enabledSelectors = input<readonly string[]>([]);
  /** Pages give it along; everything shown comes from the other inputs. */
  readonly product = input<Product>();
  readonly selectionChange = output<SelectionChange>();
}
