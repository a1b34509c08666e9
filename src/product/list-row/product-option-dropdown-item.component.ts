/*
 * Sets an option's description beside its price. Without a label from the store, the description
 * is put together from what `optionParamFilter` returns for each entry of `parameters`, and the
 * price is left to `ProductOptionPriceComponent`. There is no state here besides the input.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { ProductOptionRecord } from '../../core/models/product';
import { OptionParamFilterPipe } from './option-param-filter.pipe';
import { ProductOptionPriceComponent } from './product-option-price.component';

/**
 * One option in a line: size, vintage and price. A label that the store wrote itself comes first, since it tells options
 * apart that have the same size.
 */
@Component({
  selector: 'qz-product-option-dropdown-item',
  imports: [OptionParamFilterPipe, ProductOptionPriceComponent],
  template: `<span class="qz-texts">
      @if (option()?.option_str; as text) {
        <span data-hook="option-description">{{ text }}</span>
      } @else {
        @for (parameter of parameters; track parameter) {
          @if (option() | optionParamFilter: parameter; as text) {
            <span data-hook="option-description">{{ text }}</span>
          }
        }
      }
    </span>
    <qz-product-option-price [option]="option()" />`,
  styles: `
    :host {
      display: flex;
      flex: 1;
      gap: var(--qz-space-2);
      align-items: center;
      justify-content: space-between;
      min-width: 0;
      text-align: left;
    }
    .qz-texts {
      display: flex;
      flex-wrap: wrap;
      gap: 0 var(--qz-space-2);
      min-width: 0;
      overflow-wrap: anywhere;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductOptionDropdownItemComponent {
  readonly option = input<ProductOptionRecord | null>();

  /**
   * The order here is the order on the screen, and a parameter with an empty text gets no element.
   * So a combo pack, whose size is empty, shows "Combo Pack" instead, while 750 ML of 2016 reads
   * "750ml Bottle" and "2016".
   */
  protected readonly parameters = ['size', 'vintage', 'combo_pack'];
}
