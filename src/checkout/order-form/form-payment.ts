import { Injectable, inject } from '@angular/core';
import { Refusal } from '../../core/rest/request-outcome';
import { ApplePayNativeService } from '../../payments';
import type { PaymentMethod } from '../../shared/payment-method';
import { CheckoutTotal } from '../framework/checkout-total';
import { OrderForm } from './order-form';

/** The customer closed the phone's sheet: nothing is ordered, and nobody has to tell him. */
export const SHEET_CLOSED = new Refusal('The payment sheet was closed');

/** What the order is paid with. For Apple Pay, the phone asks the customer first, each time. */
@Injectable()
export class FormPayment {
  private readonly applePay = inject(ApplePayNativeService);
  private readonly form = inject(OrderForm);
  private readonly total = inject(CheckoutTotal);

  async settle(): Promise<PaymentMethod | undefined> {
    const method = this.form.payment();
    const customer = this.form.customer();
    if (!method?.isApplePay || !this.applePay.placeholderFor(customer)) return method;
    return this.total.agreedBy(async (total) => {
      const nonce = await this.applePay.nativeAppleFlow(customer, total);
      if (nonce === undefined) throw SHEET_CLOSED;
      return this.applePay.tokenizeApplePay(customer, nonce, this.form.merchant());
    });
  }
}
