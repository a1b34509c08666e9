import {
  ChangeDetectionStrategy,
  Component,
  Injector,
  afterNextRender,
  computed,
  inject,
  input,
  output,
} from '@angular/core';
import { SellerConfig } from '../../core/configuration/seller-config';
import { SafeHtmlDirective } from '../../kit/html/safe-html.directive';
import { PriceDescriptorsComponent } from '../../kit/price-lines/price-descriptors.component';
import { wordsOf } from '../../kit/steps/rich-text';
import { ShownSteps } from '../../kit/steps/shown-steps';
import type { PaymentMethod } from '../../shared/payment-method';
import type { PurchaseKind } from '../../shared/purchase-kinds';
import { CheckoutMessages } from '../framework/checkout-messages';
import type { CheckoutStrategy } from '../framework/checkout-strategy';
import { CheckoutTotal } from '../framework/checkout-total';
import { OrderPlacing } from '../framework/order-placing';
import { StepPosition } from '../framework/step-position';
import { CheckoutButtonComponent } from './checkout-button.component';
import { OrderInDoubtComponent } from './order-in-doubt.component';
import { SummaryActionsComponent } from './summary-actions.component';
import { TermsCcAuthorizedContainerComponent } from './terms-cc-authorized-container.component';

/** What the purchase costs, and the button that places it. */
@Component({
  selector: 'qz-pay-panel',
  imports: [
    CheckoutButtonComponent,
    OrderInDoubtComponent,
    PriceDescriptorsComponent,
    SafeHtmlDirective,
    SummaryActionsComponent,
    TermsCcAuthorizedContainerComponent,
  ],
  templateUrl: './pay-panel.component.html',
  styleUrls: ['../../kit/forms/link-button.css', './pay-panel.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PayPanelComponent {
  readonly strategy = input.required<CheckoutStrategy>();
  readonly context = input<PurchaseKind>();
  /** Whether it is known who buys. */
  readonly mayOrder = input(false);
  readonly canPlaceOrder = input(false);
  /** The step, by its `value`, without which no order can be placed. */
  readonly missingStep = input<string>();
  readonly order = output<void>();

  protected readonly total = inject(CheckoutTotal);
  private readonly injector = inject(Injector);
  private readonly position = inject(StepPosition);
  private readonly shownSteps = inject(ShownSteps);
  protected readonly messages = inject(CheckoutMessages);
  protected readonly placing = inject(OrderPlacing);

  /** A business storefront: nobody is charged before the goods are there. */
  protected readonly isTrade = inject(SellerConfig).portfolioMode;
  protected readonly words = computed(() => this.strategy().words?.() ?? {});

  /** The step that keeps the order from being placed, or for which the store has turned it down, and what it asks for. */
  protected readonly hint = computed(() => {
    const missing = this.missingStep();
    if (missing) return { step: missing, words: wordsOf(this.shownSteps.find(missing)?.title?.() ?? []) };
    const [step, error] = [this.messages.faultyStep(), this.messages.orderError()];
    return step && error && !this.total.error() ? { step, words: error.message } : undefined;
  });
  protected readonly buttonText = computed(() => {
    if (this.placing.state() === 'unknown') return 'Look again';
    const method = this.strategy().status().checkoutData.credit_card as Partial<PaymentMethod> | undefined;
    if (method?.isDigitalWallet) return `Pay With ${method.ownName}`;
    return this.words().button ?? 'Pay';
  });

  /** Leads to what is missing or wrong. On a phone that lies far above. */
  protected open(step: string): void {
    const component = this.shownSteps.find(step);
    if (component?.openDialog) {
      component.openDialog();
      return;
    }
    component?.reflectCheckoutError?.();
    this.position.open(step);
    afterNextRender(() => this.focusOn(step), { injector: this.injector });
  }

  private focusOn(step: string): void {
    const panel = document.querySelector(`[data-hook="checkout-expansion-panel-${CSS.escape(step)}"]`);
    // A guest's steps have no header to work with.
    const places = ['[aria-invalid=true]', 'h3 button:enabled', 'input', 'button:enabled'];
    const found = places.flatMap((place) => [...(panel?.querySelectorAll<HTMLElement>(place) ?? [])]);
    found.find((control) => control.getClientRects().length > 0)?.focus();
  }
}
