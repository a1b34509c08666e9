/*
 * Turns one price rule into a button or a quantity counter for its product. Everything is derived
 * from the rule, the cart and the month: the rule's actions give product and unit, and the cart
 * lines of that product give the present quantity. Clicks go through act(), which runs the rule's
 * actions and waits for the cart, while the counter goes through changeQuantity(), which hands a
 * difference in base units to the helper.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';
import { CartManager } from '../../core/cart/cart-manager';
import type { Carts } from '../../core/models/carts';
import { TooltipDirective } from '../../kit/display/tooltip.directive';
import { OnePress } from '../../kit/state/one-press';
import { SafeHtmlDirective } from '../../kit/html/safe-html.directive';
import { QuantityControllerComponent } from '../../product';
import { ActionIconComponent } from './action-icon.component';
import type { PricingPeriod } from './next-month-pricing.pipe';
import type { PriceRule } from './price-rules-groups';
import { PriceRulesHelper, piecesIn } from './price-rules-helper';

/** How one gets the price of a rule: by choosing how much of its product one takes, or with one click. */
@Component({
  selector: 'qz-product-price-rule-actions',
  imports: [ActionIconComponent, QuantityControllerComponent, SafeHtmlDirective, TooltipDirective],
  templateUrl: './product-price-rule-actions.component.html',
  styleUrl: './product-price-rule-actions.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductPriceRuleActionsComponent {
  readonly cart = input<Carts>();
  readonly priceRule = input.required<PriceRule>();
  readonly pricingPeriod = input<PricingPeriod>('current');

  private readonly cartManager = inject(CartManager);
  protected readonly helper = inject(PriceRulesHelper);
  protected readonly press = new OnePress();
  /** True from a click until the page can show what came of it. */
  protected readonly isActing = signal(false);

  protected readonly actions = computed(() => this.priceRule().appActions);
  protected readonly product = computed(() => this.actions().product);
  private readonly unit = computed(() => this.actions().stockUnit);
  /**
   * A unit that is missing or has no size counts as 1, so the divisions and products below stay
   * usable.
   */
  private readonly pieces = computed(() => this.unit()?.num_of_base_units || 1);

  protected readonly isCurrent = computed(() => this.pricingPeriod() === 'current');
  /**
   * A rule of another month can be shown, but nothing can be bought by it.
   */
  private readonly isAvailable = computed(() => this.priceRule().available && this.isCurrent());
  protected readonly shouldCall = computed(() => this.product().option?.max_purchase_quantity === 0);
  protected readonly isDisabled = computed(
    () => this.shouldCall() || this.product().option?.quantity === 0 || !this.isAvailable(),
  );
  /**
   * An unavailable rule is named first, even if the product would also need a call.
   */
  protected readonly tooltip = computed(() => {
    if (!this.isAvailable()) return 'Not Available';
    return this.shouldCall() ? 'Please call for availability' : '';
  });

  /** An assortment may ask for several units at a time. */
  protected readonly hasMultiplier = computed(
    () => this.actions().assortmentQuantity !== this.unit()?.num_of_base_units,
  );
  /**
   * 24 pieces in cases of 12 give a step of 2. Without an assortment quantity the division yields
   * NaN, and the step falls back to 1.
   */
  protected readonly step = computed(() => (this.actions().assortmentQuantity ?? NaN) / this.pieces() || 1);
  protected readonly most = computed(() => this.product().quantityInUom(this.unit(), this.product().mostInOrder));
  private readonly lines = computed(() => this.helper.linesOf(this.cart(), this.product()));
  protected readonly currentQuantity = computed(
    () => this.product().quantityInUom(this.unit(), piecesIn(this.lines())) || this.helper.defaultQuantity,
  );

  protected async act(): Promise<void> {
    if (this.isDisabled() || this.isActing()) return;
    // Set before the actions run, so that a second click returns above until the cart is ready
    // again.
    this.isActing.set(true);
    void this.actions().performActions();
    await this.cartManager.whenReady();
    this.isActing.set(false);
  }

  protected changeQuantity(wanted: number): void {
    // The helper wants a change and not a total: from 1 case to 3, with 12 pieces each, it gets
    // 24.
    this.helper.changeBy((wanted - this.currentQuantity()) * this.pieces(), this.lines(), this.product());
  }
}
