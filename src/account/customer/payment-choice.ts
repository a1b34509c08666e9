import { Injectable, computed, inject, signal } from '@angular/core';
import { CustomerManager } from '../../core/customer/customer-manager';
import { ToastService } from '../../core/toasts/toast.service';
import { PaymentMethodsService } from '../../payments';
import { errorText } from '../../shared/error-text';
import type { PaymentMethod } from '../../shared/payment-method';
import { CustomerOfPage } from './customer-session';

/** With which stored means of payment the customer wants to pay. */
export interface CardChoice {
  readonly type: 'token';
  readonly val: string;
  readonly last_4?: PaymentMethod['last4'];
}

/** The dialogs in which the customer chooses and manages his means of payment, and what he chose. */
@Injectable({ providedIn: 'root' })
export class PaymentChoice {
  private readonly customers = inject(CustomerManager);
  private readonly methods = inject(PaymentMethodsService);
  private readonly page = inject(CustomerOfPage);
  private readonly toasts = inject(ToastService);

  private readonly chosen = signal<PaymentMethod['token']>(undefined);
  private readonly chosenMethod = computed(() =>
    this.customers.getCustomer().creditCards?.find(({ token }) => token && token === this.chosen()),
  );

  /** Nothing once the card was removed, or somebody else is signed in. */
  readonly cardChoice = computed<CardChoice | undefined>(() => {
    const method = this.chosenMethod();
    return method?.token ? { type: 'token', val: method.token, last_4: method.last4 } : undefined;
  });

  async openPaymentMethodSelectionModal(): Promise<void> {
    try {
      const method = await this.methods.openPaymentMethodSelectionModalExternal({
        sender: this.customers.getCustomer(),
        receiver: this.page.getCurrentMerchant(),
        paymentMethod: this.chosenMethod() ?? this.customers.getCustomer().defaultPaymentMethod,
      });
      if (method) this.choose(method);
    } catch (failure) {
      this.toasts.error(errorText(failure));
    }
  }

  openPaymentMethodManagementModal(): Promise<void> {
    return this.methods.openPaymentMethodsManagementModal({ sender: this.customers.getCustomer() });
  }

  private choose({ token }: PaymentMethod): void {
    this.chosen.set(token);
    this.customers.updateCustomer();
  }
}
