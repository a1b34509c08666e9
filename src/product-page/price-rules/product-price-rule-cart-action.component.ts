/*
 * Lets the buyer set how much of one product the cart holds, in a unit picked from a small list.
 * The chosen unit decides which cart lines are counted, what the limit is and how the unit is
 * called. A new number goes through changeQuantity(), which turns it into a difference in base
 * units. The list opens by toggleUnits() and closes by a choice or Escape.
 */
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  computed,
  inject,
  input,
  linkedSignal,
  signal,
  viewChild,
} from '@angular/core';
import { faCaretDown } from '@fortawesome/free-solid-svg-icons/faCaretDown';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { IconComponent } from '../../core/display/icon.component';
import type { Carts } from '../../core/models/carts';
import type { Product, UnitOfMeasure } from '../../core/models/product';
import { ClickOutsideDirective } from '../../kit/display/click-outside.directive';
import { TooltipDirective } from '../../kit/display/tooltip.directive';
import { OptionParamsHandlerService, QuantityControllerComponent } from '../../product';
import type { PricingPeriod } from './next-month-pricing.pipe';
import { PriceRulesHelper, inUnit, piecesIn } from './price-rules-helper';

/** How much of the option the cart is to hold, counted in the unit that the buyer chooses. */
@Component({
  selector: 'qz-product-price-rule-cart-action',
  imports: [ClickOutsideDirective, IconComponent, QuantityControllerComponent, TooltipDirective],
  templateUrl: './product-price-rule-cart-action.component.html',
  styleUrl: './product-price-rule-cart-action.component.css',
  host: { '(keydown.escape)': 'closeUnits()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductPriceRuleCartActionComponent {
  readonly cart = input<Carts>();
  readonly product = input.required<Product>();
  /** From the smallest to the largest. */
  readonly unitsOfMeasure = input<readonly UnitOfMeasure[]>([]);
  readonly pricingPeriod = input<PricingPeriod>('current');

  private readonly wording = inject(OptionParamsHandlerService);
  /**
   * Read once, when the component is made. It starts a business with the last unit of the list and
   * others with the first.
   */
  private readonly isBusiness = inject(ConfigManagerService).portfolioMode;
  protected readonly helper = inject(PriceRulesHelper);
  protected readonly caret = faCaretDown;

  /** Businesses buy by the case. */
  protected readonly currentUnit = linkedSignal(() => this.unitsOfMeasure().at(this.isBusiness ? -1 : 0));
  protected readonly quantity = computed(() =>
    this.helper.getUnitCartQuantity(this.cart(), this.product(), this.currentUnit()),
  );
  /**
   * The order limit expressed in the chosen unit, so it changes when the unit does.
   */
  protected readonly most = computed(() =>
    this.product().quantityInUom(this.currentUnit(), this.product().mostInOrder),
  );

  protected readonly shouldCall = computed(() => this.product().option?.max_purchase_quantity === 0);
  /**
   * As with the rules, other months are for reading, and a maximum of 0 means that one has to
   * call.
   */
  protected readonly isDisabled = computed(() => this.pricingPeriod() !== 'current' || this.shouldCall());
  protected readonly hasUnitSelector = computed(() => this.unitsOfMeasure().length > 1);
  protected readonly displayUnitSelector = signal(false);
  private readonly opener = viewChild.required<ElementRef<HTMLElement>>('opener');
  protected readonly unitLabel = computed(() =>
    this.wording.isComboPack(this.product().option ?? {}) ? 'Combos' : this.currentUnit()?.plural_unit_name,
  );

  protected changeQuantity(count: number): void {
    const [product, unit] = [this.product(), this.currentUnit()];
    const lines = this.helper.linesInUnit(this.cart(), product, unit);
    // The count is a total, so what the lines already hold is taken off: 3 cases of 12 with 24
    // pieces in the cart add 12. The product goes along in the chosen unit, to which the change
    // belongs.
    this.helper.changeBy(product.quantityFromUom(unit, count) - piecesIn(lines), lines, inUnit(product, unit));
  }

  protected toggleUnits(): void {
    if (this.hasUnitSelector() && !this.isDisabled()) this.displayUnitSelector.update((isOpen) => !isOpen);
  }

  protected chooseUnit(unit: UnitOfMeasure): void {
    // Holds until the list of units changes; then the unit goes back to its starting value.
    this.currentUnit.set(unit);
    this.closeUnits();
  }

  protected closeUnits(): void {
    // Escape arrives here with a closed list as well. Without this check it would pull the focus
    // to the opener.
    if (!this.displayUnitSelector()) return;
    this.displayUnitSelector.set(false);
    this.opener().nativeElement.focus();
  }
}
