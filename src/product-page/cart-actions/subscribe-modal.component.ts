/*
 * Shows the subscription plans of a product in a dialog, each as a link to the checkout. Whoever
 * opens the dialog hands over the plans and the product as its data. Both are turned into display
 * rows once, on creation, and the template reads only those rows.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import type { Product } from '../../core/models/product';
import type { ProductPlan } from '../../core/rest/answers';
import { formatMoney } from '../../kit/display/money.pipe';
import { PageNavigationDirective } from '../../kit/navigation/page-navigation.directive';

interface SubscribeData {
  readonly productPlans: readonly ProductPlan[];
  readonly product: Product;
}

/** The plans by which a product comes again and again. Each leads to its checkout. */
@Component({
  selector: 'qz-subscribe-modal',
  imports: [PageNavigationDirective],
  template: `<h2 class="qz-primary-alt-color">Subscribe &amp; Save</h2>
    @for (plan of plans; track plan.planId) {
      <a
        qzPageNavigation="CHECKOUT"
        data-hook="product-plan-offer"
        [qzPageNavigationParams]="{ checkoutProperties: plan.redirectionParams }"
      >
        <span>
          <b>{{ plan.discount }} OFF</b>
          <span class="qz-terms"
            >Refills delivered on a <b>{{ plan.frequency }}</b> basis | Until Cancelled</span
          >
        </span>
        <span class="qz-saving">-{{ plan.price }} per item</span>
      </a>
    }
    <button type="button" class="qz-button-outline" (click)="dialog.close()">Close</button>`,
  styleUrl: './subscribe-modal.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SubscribeModalComponent {
  protected readonly dialog = inject<DialogRef<void>>(DialogRef);
  /**
   * The type argument is a promise by the opener: nothing checks at run time that the data has
   * this shape.
   */
  private readonly data = inject<SubscribeData>(DIALOG_DATA);

  /**
   * Reads `data` while the fields are set up, so it must stay below it. `price` is the saving, not
   * what the plan costs: 40 with a discount of 15 gives 40 * 15 / 100 = 6. A product without a
   * price saves 0.
   */
  protected readonly plans = this.data.productPlans.map(({ id, subscriber_discount_amount, cycle_friendly_name }) => ({
    planId: id,
    discount: `${subscriber_discount_amount}%`,
    frequency: cycle_friendly_name,
    price: formatMoney(((this.data.product.price ?? 0) * Number(subscriber_discount_amount)) / 100),
    redirectionParams: {
      'wine-club-id': id,
      'wine-club-product-option-id': this.data.product.currentOptionId,
    },
  }));
}
