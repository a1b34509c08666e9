/*
 * Lists the base price of a product, a row for each selected modifier with its fee, and a total.
 * The total is not added up from the rows: it is the product's estimated price, or its plain price
 * where that is null or undefined, so an estimate of 0 is shown as 0. Modifier inputs without a
 * value are left out. The word "each" appears from a quantity of 2 on, and a missing quantity
 * counts as 1.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { MoneyPipe } from '../../kit/display/money.pipe';
import type { Product } from '../../core/models/product';

/** What the extras of one piece cost: engraving, wrapping and the like. */
@Component({
  selector: 'qz-modifiers-breakdown',
  imports: [MoneyPipe],
  template: `
    @let item = product();
    <dl>
      <div>
        <dt>Base price</dt>
        <dd>{{ item.priceBeforeModifiers | money }}</dd>
      </div>
      @for (modifier of item.selectedModifiers; track modifier.id) {
        <div>
          <dt>
            @if (modifier.selector_title) {
              <b>{{ modifier.selector_title }}</b>
            }
            {{ modifier.title }}
            @for (entry of modifier.modifier_inputs; track $index) {
              @if (entry.value) {
                <small>*{{ entry.title }}: {{ entry.value }}</small>
              }
            }
          </dt>
          <dd>{{ modifier.fee | money }}</dd>
        </div>
      }
      <div class="qz-total">
        <dt>Total:</dt>
        <dd>{{ item.estimated_price ?? item.price | money }}</dd>
      </div>
    </dl>
    @if ((item.quantity ?? 1) > 1) {
      <span class="qz-each">each</span>
    }
  `,
  styles: `
    :host {
      display: flex;
      gap: var(--qz-space-2);
      align-items: end;
      padding: var(--qz-space-2) var(--qz-space-3);
      border-radius: var(--qz-radius-1);
      background: var(--qz-surface-soft);
      color: var(--qz-ink-soft);
    }
    dl {
      flex: 1;
      min-width: 0;
      margin: 0;
    }
    div {
      display: flex;
      gap: var(--qz-space-3);
      justify-content: space-between;
    }
    dt {
      min-width: 0;
      overflow-wrap: anywhere;
    }
    dd {
      margin: 0;
      font-variant-numeric: tabular-nums;
    }
    small {
      display: block;
    }
    .qz-total {
      margin-top: var(--qz-space-1);
      padding-top: var(--qz-space-1);
      border-top: 1px solid var(--qz-line-color);
      color: var(--qz-ink);
      font-weight: var(--qz-weight-strong);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ModifiersBreakdownComponent {
  /**
   * Has to be bound, as Angular throws when a required input is read without a value. The input
   * notices a change by identity, so pass a new product object instead of altering the old one in
   * place.
   */
  readonly product = input.required<Product>();
}
