import { Injectable, computed, inject, signal } from '@angular/core';
import { SellerConfig } from '../../core/configuration/seller-config';
import { CustomerManager } from '../../core/customer/customer-manager';
import { MessageService } from '../../kit/messages/message.service';
import { APPLE_PAY, ApplePayNativeService, PaymentMethodsService } from '../../payments';
import { errorText } from '../../shared/error-text';
import type { PaymentMethod } from '../../shared/payment-method';

/** With what the customer wants to pay: a stored means of payment, or Apple Pay, which has yet to give a payment. */
export interface CardChoice {
  readonly type: 'token' | 'nonce';
  readonly val: string;
  readonly nonce?: string;
  readonly last_4?: PaymentMethod['last4'];
}

/** The dialogs in which the customer chooses and manages his means of payment, and what he chose. */
@Injectable({ providedIn: 'root' })
export class PaymentChoice {
  private readonly applePay = inject(ApplePayNativeService);
  private readonly customers = inject(CustomerManager);
  private readonly methods = inject(PaymentMethodsService);
  private readonly config = inject(SellerConfig);
  private readonly messages = inject(MessageService);

  private readonly chosen = signal<PaymentMethod['identifier']>(undefined);
  private readonly phoneWallet = computed(() => this.applePay.placeholderFor(this.customers.getCustomer()));
  private readonly chosenMethod = computed(() =>
    [...(this.customers.getCustomer().creditCards ?? []), this.phoneWallet()].find(
      (method) => method?.identifier && method.identifier === this.chosen(),
    ),
  );

  /** Nothing once the card was removed, or somebody else is signed in. */
  readonly cardChoice = computed<CardChoice | undefined>(() => {
    const method = this.chosenMethod();
    if (method?.token) return { type: 'token', val: method.token, last_4: method.last4 };
    return method?.isApplePay ? { type: 'nonce', val: APPLE_PAY, nonce: APPLE_PAY, last_4: 'Apple Pay' } : undefined;
  });

  async openPaymentMethodSelectionModal(): Promise<void> {
    const entity = this.config.actualEntity;
    try {
      const method = await this.methods.openPaymentMethodSelectionModal({
        sender: this.customers.getCustomer(),
        receiver: { id: entity?.id, node_type: entity?.type },
        paymentMethod: this.chosenMethod() ?? this.customers.getCustomer().defaultPaymentMethod,
        // The wallets of browsers don't open in the phone app.
        useWalletPayments: false,
        phoneWallet: this.phoneWallet(),
      });
      if (method) this.choose(method);
    } catch (failure) {
      this.messages.Error(errorText(failure));
    }
  }

  openPaymentMethodManagementModal(): Promise<void> {
    return this.methods.openPaymentMethodsManagementModal({ sender: this.customers.getCustomer() });
  }

  private choose({ identifier }: PaymentMethod): void {
    this.chosen.set(identifier);
    this.customers.updateCustomer();
  }
}
