import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { SafeHtmlDirective } from '../../kit/html/safe-html.directive';
import { PriceDescriptorsComponent } from '../../kit/price-lines/price-descriptors.component';
import type { CheckoutStrategy } from '../framework/checkout-strategy';
import { CheckoutTotal } from '../framework/checkout-total';
import { OrderPlacing } from '../framework/order-placing';
import { CheckoutButtonComponent } from './checkout-button.component';
import { SummaryActionsComponent } from './summary-actions.component';
import { TermsCcAuthorizedContainerComponent } from './terms-cc-authorized-container.component';

/** What the purchase costs, and the button that places it. */
@Component({
  selector: 'qz-pay-panel',
  imports: [
    CheckoutButtonComponent,
    PriceDescriptorsComponent,
    SafeHtmlDirective,
    SummaryActionsComponent,
    TermsCcAuthorizedContainerComponent,
  ],
  templateUrl: './pay-panel.component.html',
  styleUrl: './pay-panel.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PayPanelComponent {
  readonly strategy = input.required<CheckoutStrategy>();
  readonly context = input<string | null>();
  /** Whether it is known who buys. */
  readonly mayOrder = input(false);
  readonly order = output<void>();

  protected readonly total = inject(CheckoutTotal);
  protected readonly placing = inject(OrderPlacing);

  protected readonly canPlaceOrder = computed(
    () =>
      this.mayOrder() &&
      this.total.isSettled() &&
      Boolean(this.total.priceDescriptors()?.length) &&
      this.strategy().isComplete(),
  );
  protected readonly buttonText = computed(() => (this.placing.state() === 'unknown' ? 'Look again' : 'Pay'));
}
