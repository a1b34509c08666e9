import { Injectable, inject } from '@angular/core';
import { SellerConfig } from '../core/configuration/seller-config';
import { CustomerManager } from '../core/customer/customer-manager';
import { DialogOpener, type DialogOptions } from '../core/dialogs/dialog-opener';
import type { AddressRecord } from '../core/models/address';
import type { CustomerModel } from '../core/models/customer';
import { loadPayments } from '../core/models/late-payments';
import type { Done } from '../core/rest/answers';
import { VornNetService } from '../core/rest/vorn-net.service';
import type { Outcome } from '../core/state/outcome';
import type { PaymentMethod } from '../shared/payment-method';
import type { CardReceiver } from './card/new-credit-card-form.component';
import { StoredMethodsService, newMethodIn } from './stored-methods.service';

/** The customer whose means of payment a dialog shows, or the record that older screens have of him. */
export type PaymentSender = Pick<
  CustomerModel,
  'usablePaymentMethods' | 'canVaultPaymentMethodsAtCheckout' | 'creditCards'
> & { readonly isGuestCustomerCheckout?: boolean };

export interface ManagementRequest {
  readonly sender: PaymentSender;
}

export interface NewMethodRequest extends ManagementRequest {
  /** The store, or other business, that is paid. */
  readonly receiver: CardReceiver;
  /** The billing address to start from. */
  readonly address?: AddressRecord | null;
}

export interface SelectionRequest extends NewMethodRequest {
  /** The method that is chosen when the dialog opens. */
  readonly paymentMethod?: PaymentMethod;
  readonly useWalletPayments?: boolean;
  /** Apple Pay of the phone itself, where it has it. */
  readonly phoneWallet?: PaymentMethod;
}

/** Opens the dialogs for means of payment, and tells which ones the customer has. */
@Injectable({ providedIn: 'root' })
export class PaymentMethodsService {
  private readonly dialogs = inject(DialogOpener);
  private readonly config = inject(SellerConfig);
  private readonly customers = inject(CustomerManager);
  private readonly vornNet = inject(VornNetService);
  private readonly stored = inject(StoredMethodsService);

  /** Also those that can't pay yet, since they have to be verified. */
  get allUseablePaymentMethods(): PaymentMethod[] {
    return this.usable(true);
  }

  get verifiedPaymentMethods(): PaymentMethod[] {
    return this.usable(false);
  }

  get hasPaymentMethods(): boolean {
    return this.allUseablePaymentMethods.length > 0;
  }

  get hasVerifiedPaymentMethods(): boolean {
    return this.verifiedPaymentMethods.length > 0;
  }

  get hasUnverifiedPaymentMethods(): boolean {
    return this.hasPaymentMethods && !this.hasVerifiedPaymentMethods;
  }

  async openPaymentMethodsManagementModal({ sender }: ManagementRequest): Promise<void> {
    await this.open(
      () =>
        import('./methods/payment-methods-management-modal.component').then(
          (m) => m.PaymentMethodsManagementModalComponent,
        ),
      { sender },
    );
  }

  /** All methods of the sender after one was added, or nothing when he changed his mind. */
  async openNewPaymentMethodModal({
    sender,
    receiver,
    address,
  }: NewMethodRequest): Promise<PaymentMethod[] | undefined> {
    const methods = await this.open<PaymentMethod[] | null>(
      () => import('./methods/new-payment-method-modal.component').then((m) => m.NewPaymentMethodModalComponent),
      { sender, receiver, address },
      { disableClose: true, closesOnBack: true },
    );
    if (!methods) return undefined;
    sender.creditCards = methods;
    return methods;
  }

  /** The method to pay with. A customer who has none yet, and may add one, is asked for it at once. */
  async openPaymentMethodSelectionModal(request: SelectionRequest): Promise<PaymentMethod | undefined> {
    const { sender, useWalletPayments = true, phoneWallet } = request;
    await Promise.all([loadPayments(), this.stored.load()]);
    const canAdd = sender.canVaultPaymentMethodsAtCheckout(this.config);
    if (canAdd && !phoneWallet && !sender.usablePaymentMethods(this.config, { useWalletPayments }).length) {
      const before = sender.creditCards;
      const methods = await this.openNewPaymentMethodModal(request);
      return methods && newMethodIn(methods, before);
    }
    return this.open<PaymentMethod>(
      () =>
        import('./methods/payment-methods-selector-modal.component').then(
          (m) => m.PaymentMethodsSelectorModalComponent,
        ),
      { ...request, useWalletPayments },
    );
  }

  openPaymentMethodsManagementModalExternal(request: ManagementRequest): Promise<void> {
    return this.openPaymentMethodsManagementModal(request);
  }

  openNewPaymentMethodModalExternal(request: NewMethodRequest): Promise<PaymentMethod[] | undefined> {
    return this.openNewPaymentMethodModal(request);
  }

  /** Offers no wallets: the older screens could not turn one into a payment. */
  openPaymentMethodSelectionModalExternal({
    sender,
    receiver,
    paymentMethod,
  }: SelectionRequest): Promise<PaymentMethod | undefined> {
    return this.openPaymentMethodSelectionModal({ sender, receiver, paymentMethod, useWalletPayments: false });
  }

  /** Has a small amount charged to a bank account, which its owner can then name. */
  sendMicroTransactions({ token }: PaymentMethod): Outcome<Done> {
    return this.vornNet.PaymentMethods.ownerVerification({
      payment_method_token: token,
      payment_receiver: this.config.actualEntityStr,
      verification_data: { type: 'transaction' },
    });
  }

  private usable(allowUnverified: boolean): PaymentMethod[] {
    const useWalletPayments = !this.config.portfolioMode;
    return this.customers.getCustomer().usablePaymentMethods(this.config, { useWalletPayments, allowUnverified });
  }

  private open<R>(
    load: Parameters<DialogOpener['open']>[0],
    data: SelectionRequest | NewMethodRequest | ManagementRequest,
    options: DialogOptions = {},
  ): Promise<R | undefined> {
    return this.dialogs.open<R>(load, { ...options, data, panelClass: 'payment-method-selection-modal' });
  }
}
