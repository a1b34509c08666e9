import { Injectable, inject } from '@angular/core';
import { Refusal } from '../../../core/rest/request-outcome';
import type { CheckoutData } from '../../../kit/steps/checkout-status';
import { ShownSteps } from '../../../kit/steps/shown-steps';
import { WalletPaymentsService } from '../../../payments';
import { PaymentMethod } from '../../../shared/payment-method';
import { CheckoutTotal } from '../../framework/checkout-total';
import { CheckoutVisit } from '../../framework/checkout-visit';
import { GuestPaymentMethodStepComponent } from '../../steps/payment-method/guest-payment-method-step.component';
import { isNewCard } from '../../steps/payment-method/offered-payments';
import { ProductOrder } from './product-order';

/** Turns what stands for a means of payment into one that can be charged: just before the order, and once. */
@Injectable()
export class ProductPayment {
  private readonly order = inject(ProductOrder);
  private readonly total = inject(CheckoutTotal);
  private readonly visit = inject(CheckoutVisit);
  private readonly shownSteps = inject(ShownSteps);
  private readonly wallets = inject(WalletPaymentsService);

  /** Must be called in the shopper's click: a wallet opens a window. Fails with a sentence. */
  async settle(): Promise<CheckoutData['credit_card']> {
    const method = this.order.data().credit_card;
    if (!(method instanceof PaymentMethod)) return method;
    if (method.isDigitalWallet) return this.payByWallet(method);
    // The cart may change while the card is read.
    return isNewCard(method) ? this.total.agreedBy(() => this.readNewCard()) : method;
  }

  private async payByWallet({ isGooglePay }: PaymentMethod): Promise<PaymentMethod> {
    return this.total.agreedBy(() =>
      this.wallets.initiateWalletPayment(
        this.total.priceLines(),
        this.visit.customer(),
        isGooglePay ? 'google_pay' : 'apple_pay',
        this.order.data().guestCustomerDetails?.guestCustomerToken,
      ),
    );
  }

  private async readNewCard(): Promise<PaymentMethod> {
    const step = this.shownSteps.find('credit_card');
    const card = step instanceof GuestPaymentMethodStepComponent && (await step.retrieveCurrentPaymentMethod());
    if (!card) throw new Refusal('Please enter the payment method details');
    return card;
  }
}
