/*
 * Prepares one price rule for its template: the texts for the corners and an optional icon, both
 * taken from the rule's record. The cart and the month come in beside it.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { Carts } from '../../core/models/carts';
import { TooltipDirective } from '../../kit/display/tooltip.directive';
import { SafeHtmlDirective } from '../../kit/html/safe-html.directive';
import type { PricingPeriod } from './next-month-pricing.pipe';
import type { PriceRule } from './price-rules-groups';
import { ProductPriceRuleActionsComponent } from './product-price-rule-actions.component';

/** One price: what one has to take for it, what it is, and the way to get it. The store writes its texts. */
@Component({
  selector: 'qz-product-price-rule',
  imports: [ProductPriceRuleActionsComponent, SafeHtmlDirective, TooltipDirective],
  templateUrl: './product-price-rule.component.html',
  styleUrl: './product-price-rule.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductPriceRuleComponent {
  readonly cart = input<Carts>();
  readonly priceRule = input.required<PriceRule>();
  readonly pricingPeriod = input<PricingPeriod>('current');

  /**
   * A rule without display elements gives an empty object, so that the template can read any
   * corner without a check.
   */
  protected readonly corners = computed(() => this.priceRule().display_elements ?? {});
  /**
   * An empty html record counts as no icon, since an empty object alone would pass as true.
   */
  protected readonly icon = computed(() => {
    const html = this.priceRule().metadata?.html;
    return html && Object.keys(html).length ? html : undefined;
  });
}
