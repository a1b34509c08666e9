import { Injectable, inject } from '@angular/core';
import { CustomerManager } from '../../core/customer/customer-manager';
import type { PaymentMethod } from '../../shared/payment-method';

const stateOf = ({ verificationData }: PaymentMethod): string =>
  [
    verificationData?.verification_status,
    verificationData?.transaction_id,
    verificationData?.state_details?.timestamp,
  ].join();

/**
 * Proves that a bank account is the customer's own. The store keeps how far that has come, which tells what was done when
 * an answer gets lost, or in another window.
 */
@Injectable({ providedIn: 'root' })
export class BankVerification {
  private readonly customers = inject(CustomerManager);

  /** Has the store begin a check of its own. Each one can cost the customer a charge, and only the last one counts. */
  async begin(account: PaymentMethod, request: () => PromiseLike<unknown>): Promise<void> {
    const hasBegun = async () => stateOf(await this.load(account)) !== stateOf(account);
    if (await hasBegun()) return;
    await this.customers.sendOrFind(`check of ${account.token} ${stateOf(account)}`, request, hasBegun);
  }

  /** Answers the store's check. One that was passed already is refused. */
  async pass(account: PaymentMethod, answer: () => PromiseLike<unknown>): Promise<void> {
    try {
      await answer();
    } catch (failure) {
      const now = await this.load(account).catch(() => account);
      if (!now.isVerified) throw failure;
    }
  }

  private async load(account: PaymentMethod): Promise<PaymentMethod> {
    const methods = await this.customers.listPaymentMethods();
    return methods.find(({ token }) => token === account.token) ?? account;
  }
}
