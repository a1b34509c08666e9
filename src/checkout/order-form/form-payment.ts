/*
 * Turns the payment method chosen in the form into the one that the order is sent with. FormOrder
 * awaits settle before it sends anything, so a throw here means that no order is made.
 */
import { Injectable, inject } from '@angular/core';
import { ApplePayNativeService } from '../../payments';
import type { PaymentMethod } from '../../shared/payment-method';
import { CheckoutTotal } from '../framework/checkout-total';
import { SHEET_CLOSED } from '../framework/order-placing';
import { OrderForm } from './order-form';

/** What the order is paid with. For Apple Pay, the phone asks the customer first, each time. */
@Injectable()
export class FormPayment {
  private readonly applePay = inject(ApplePayNativeService);
  private readonly form = inject(OrderForm);
  private readonly total = inject(CheckoutTotal);

  async settle(): Promise<PaymentMethod | undefined> {
    const method = this.form.payment();
    const customer = this.form.customer();
    // Whatever needs no sheet is given back as it is, also undefined when nothing is chosen.
    if (!method?.isApplePay || !this.applePay.placeholderFor(customer)) return method;
    return this.total.agreedBy(async (total) => {
      const nonce = await this.applePay.nativeAppleFlow(customer, total);
      // Without a nonce it ends here, before anything is tokenized.
      if (nonce === undefined) throw SHEET_CLOSED;
      return this.applePay.tokenizeApplePay(customer, nonce, this.form.merchant());
    });
  }
}
