/*
 * Sums up a cart for one store in a button that opens and closes the list of its lines. The count,
 * the total and the names of missing products are computed from `items`, so they follow a new cart
 * at once, whether the list is open or not. Prices come from the helpers beside `ItemAtStore`, so
 * a line and the total use the same option.
 */
import { ChangeDetectionStrategy, Component, computed, input, signal } from '@angular/core';
import { faCartShopping } from '@fortawesome/free-solid-svg-icons/faCartShopping';
import { faChevronDown } from '@fortawesome/free-solid-svg-icons/faChevronDown';
import { IconComponent } from '../../core/display/icon.component';
import { MoneyPipe } from '../../kit/display/money.pipe';
import { CartContentProductDisplayLineComponent } from './cart-content-product-display-line.component';
import { type ItemAtStore, optionOfItem, priceAtStore } from './item-at-store';

/** How much of the shopper's cart a store has, and what that costs there. */
@Component({
  selector: 'qz-store-cart',
  imports: [CartContentProductDisplayLineComponent, IconComponent, MoneyPipe],
  template: `
    <button type="button" [attr.aria-expanded]="isOpen()" (click)="isOpen.set(!isOpen())">
      <qz-icon [icon]="cartIcon" />
      <span>Available items from cart ({{ inStock() }}/{{ items().length }})</span>
      <qz-icon class="qz-chevron" [icon]="chevronIcon" />
      <b>{{ total() | money }}</b>
    </button>
    @if (missing(); as names) {
      <p>Not in stock here: {{ names }}</p>
    }
    @if (isOpen()) {
      <ul>
        @for (item of items(); track $index) {
          <li><qz-cart-content-product-display-line [item]="item" [itemOption]="optionOf(item)" /></li>
        }
      </ul>
    }
  `,
  styles: `
    :host {
      display: block;
      border-top: 1px solid var(--qz-line-color);
    }
    button {
      display: flex;
      gap: var(--qz-space-2);
      align-items: center;
      width: 100%;
      min-height: 44px;
      padding: var(--qz-space-2) var(--qz-space-4);
      border: 0;
      border-radius: var(--qz-radius-2);
      background: none;
      color: inherit;
      font: inherit;
      font-size: var(--qz-text-1);
      text-align: start;
      cursor: pointer;
    }
    button[aria-expanded='true'] .qz-chevron {
      rotate: 180deg;
    }
    b {
      margin-inline-start: auto;
      font-variant-numeric: tabular-nums;
    }
    p {
      margin: 0;
      padding: 0 var(--qz-space-4) var(--qz-space-3);
      color: var(--qz-bad);
    }
    ul {
      display: grid;
      gap: var(--qz-space-3);
      margin: 0;
      padding: var(--qz-space-1) var(--qz-space-4) var(--qz-space-4);
      list-style: none;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StoreCartComponent {
  /**
   * An empty list is allowed and gives 0/0. Lines are tracked by position in the template, since
   * the same product and option may occur twice, once in stock and once out of it.
   */
  readonly items = input.required<readonly ItemAtStore[]>();

  /**
   * Belongs to this card alone and starts closed; the button flips it.
   */
  protected readonly isOpen = signal(false);
  /**
   * A template reaches only members of its class, so the imported function is passed on through a
   * field.
   */
  protected readonly optionOf = optionOfItem;
  protected readonly cartIcon = faCartShopping;
  protected readonly chevronIcon = faChevronDown;

  /** Before a switch of stores the shopper has to see this without opening the list. */
  protected readonly missing = computed(() =>
    this.items()
      .flatMap(({ out_of_stock, product }) => (out_of_stock && product.name) || [])
      .join(', '),
  );
  /**
   * Counts lines and not pieces: 3 of one product and 4 of another make 2. A line without
   * `out_of_stock` counts as in stock.
   */
  protected readonly inStock = computed(() => this.items().filter(({ out_of_stock }) => !out_of_stock).length);
  /**
   * Each price is rounded to whole cents before it is multiplied and added, which keeps fractions
   * from piling up: 12.1 becomes 1210, times 3 is 3630, shown as 36.30. Lines out of stock are
   * left out, and a missing quantity counts as 0.
   */
  protected readonly total = computed(() => priceAtStore(this.items()));
}
