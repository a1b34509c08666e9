/*
 * Shows the chosen means of payment as a title and lets the customer change it in a dialog. The
 * template is empty, so title and openDialog are all there is to the step. openDialog runs choose,
 * which either reloads stored methods that are missing or opens the dialog, then passes the result
 * to creditCardAdded. The title changes when checkoutStatus holds the new method.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';
import { SellerConfig } from '../../../core/configuration/seller-config';
import { ToastService } from '../../../core/toasts/toast.service';
import { formatMoney } from '../../../kit/display/money.pipe';
import type { CheckoutStepComponent } from '../../../kit/steps/checkout-step';
import type { CheckoutStatus } from '../../../kit/steps/checkout-status';
import { richText } from '../../../kit/steps/rich-text';
import { PaymentMethodsService, StoredMethodsService } from '../../../payments';
import { PaymentMethod } from '../../../shared/payment-method';
import { chosenPayment, offeredPayments } from './offered-payments';

/** How a signed-in customer pays. He chooses in a dialog, where he can also add a new card. */
@Component({ selector: 'qz-payment-method', template: '', changeDetection: ChangeDetectionStrategy.OnPush })
export class PaymentMethodStepComponent implements CheckoutStepComponent {
  readonly checkoutStatus = input.required<CheckoutStatus>();
  readonly creditCardAdded = input<(method: PaymentMethod) => void>();
  readonly allowWalletPayments = input(false);
  readonly onlyCreditCards = input(false);
  /** Whether the purchase can also be billed. */
  readonly isOptional = input(false);

  private readonly config = inject(SellerConfig);
  private readonly payments = inject(PaymentMethodsService);
  private readonly stored = inject(StoredMethodsService);
  private readonly toasts = inject(ToastService);

  private readonly methods = computed(() => {
    const usable = offeredPayments(this.checkoutStatus().customer, this.config, this.allowWalletPayments());
    return this.onlyCreditCards() ? usable.filter(({ isCreditCard }) => isCreditCard) : usable;
  });
  private readonly selected = computed(() => chosenPayment(this.checkoutStatus()));

  /**
   * Wider than selected, which accepts only a PaymentMethod. Any other defined value, such as
   * null, counts as a value without a method, and the title then says that no payment is required.
   */
  readonly hasValue = computed(() => this.checkoutStatus().checkoutData.credit_card !== undefined);
  readonly canCheckout = computed(() => this.hasValue() || this.isOptional());
  /**
   * The order of the checks matters. Missing stored methods are reported before methods is looked
   * at, as an empty list would otherwise ask the customer to add a method he may already have.
   */
  readonly title = computed(() => {
    const method = this.selected();
    if (!method && this.hasValue()) return richText`FREE RSVP - payment is not required`;
    if (!method && this.stored.areMissing())
      return richText`Your payment methods could not be loaded. <b>Try again</b>`;
    if (!method && this.config.paymentMethodsConfig.paysElsewhere) return richText`Payment: <b>as agreed</b>`;
    if (!method)
      return this.methods().length ? richText`Choose <b>payment method</b>` : richText`Add <b>payment method</b>`;
    // The loose comparison leaves out null and undefined but keeps a balance of 0, which is shown
    // as an amount.
    const balance = method.currentBalance == null ? '' : ` (${formatMoney(method.currentBalance)})`;
    if (method.isPaymentCredit) return richText`Payment: <b>Use my eGift Card${balance}</b>`;
    if (method.ownName) return richText`Payment: <b>${method.ownName}</b>`;
    const picture = method.imageUrl ? { picture: method.imageUrl, className: 'payment-method-image' } : undefined;
    return richText`Payment: ${picture}<b>${method.typeName} ${method.formattedNumber(false)}</b>`;
  });

  readonly isAsking = signal(false);

  openDialog(): void {
    // Ignores further calls while a dialog or a reload is still running.
    if (this.isAsking()) return;
    this.isAsking.set(true);
    // Runs after success and failure alike; otherwise one failed attempt would block the step for
    // good.
    void this.choose().finally(() => this.isAsking.set(false));
  }

  private async choose(): Promise<void> {
    const { customer, checkoutData } = this.checkoutStatus();
    // A new card has to be one that the seller can charge.
    const { id, type } = this.config.actualEntity ?? {};
    try {
      if (this.stored.areMissing()) {
        // Only loads. The dialog doesn't follow by itself, so the customer has to open the step
        // again.
        await this.stored.load();
        return;
      }
      const method = await this.payments.openPaymentMethodSelectionModal({
        sender: customer,
        receiver: { id, node_type: type },
        address: checkoutData.address ?? checkoutData.billingAddress,
        paymentMethod: this.selected(),
        useWalletPayments: this.allowWalletPayments(),
      });
      // Without a result from the dialog the earlier choice stays in force.
      if (method) this.creditCardAdded()?.(method);
    } catch {
      // Reached by a failed reload as well as by a failing dialog.
      this.toasts.error('Your payment methods could not be loaded. Please try again.');
    }
  }
}
