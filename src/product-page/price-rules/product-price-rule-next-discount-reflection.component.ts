/*
 * Works out a note from the price group, the product and the cart, and shows it as a status that
 * assistive technology can announce. A quantity group gets a note on what is missing, an
 * assortment group also the total reached so far. Apart from the display, an effect selects the
 * assortment that the note reports as reached.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject, input, untracked } from '@angular/core';
import type { Carts } from '../../core/models/carts';
import type { Product } from '../../core/models/product';
import { unitName } from '../../core/models/unit-name';
import { sameData } from '../../shared/same-data';
import { assortmentNote, quantityNote } from './discount-note';
import type { PriceGroup } from './price-rules-groups';
import { PriceRulesHelper } from './price-rules-helper';

/** Tells how much more brings the next discount, and turns to the assortment whose prices hold for the cart. */
@Component({
  selector: 'qz-product-price-rule-next-discount-reflection',
  template: `@if (note(); as note) {
    @if (!isQuantityDiscount()) {
      <span>
        Total <b>{{ note.total }}</b> {{ word(note.total) }}
      </span>
    }
    @if (note.missing > 0) {
      <span class="qz-primary-alt-color">
        Add <b>{{ note.missing }}</b> more {{ word(note.missing) }} for additional discount
      </span>
    }
  }`,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: 0 var(--qz-space-3);
    }
  `,
  host: { role: 'status' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductPriceRuleNextDiscountReflectionComponent {
  readonly currentPriceGroup = input.required<PriceGroup>();
  readonly product = input.required<Product>();
  readonly cart = input<Carts>();

  private readonly helper = inject(PriceRulesHelper);
  private readonly sources = computed(() => ({
    group: this.currentPriceGroup(),
    product: this.product(),
    cart: this.cart(),
    helper: this.helper,
  }));
  protected readonly isQuantityDiscount = computed(() => this.currentPriceGroup().isQuantityDiscount);
  /**
   * Compared by content: a cart that changes without changing this note does not run the effect
   * again, and the clicked tab stays.
   */
  private readonly assortments = computed(() => assortmentNote(this.sources()), { equal: sameData });
  protected readonly note = computed(() =>
    this.isQuantityDiscount() ? quantityNote(this.sources()) : this.assortments(),
  );

  constructor() {
    // A tab that the shopper has clicked stays until the cart changes.
    effect(() => {
      // These two reads are what the effect depends on, so they stand outside untracked.
      const group = this.currentPriceGroup();
      const reached = this.assortments()?.reached;
      // Signals that the selection itself reads must not become dependencies, or a click on a tab
      // could run the effect and be undone.
      untracked(() => {
        if (reached !== undefined && !group.isQuantityDiscount) group.selectAssortmentByName(reached);
      });
    });
  }

  /**
   * The count chooses the form, as in 1 case and 5 cases.
   */
  protected word(count: number): string | undefined {
    const unit = this.note()?.unit;
    return unitName(unit, count).toLowerCase();
  }
}
