import { assetAddress } from './assets';
import { base64 } from './base64';
import { PAYMENT_KINDS, type PaymentKind, paymentKind } from './payment-kind';
import {
  type CardRecord,
  type PaymentMethodFields,
  type PaymentMethodRecord,
  readPaymentMethod,
} from './payment-method-record';
import { recordModel } from './record-model';

export type { CardRecord, PaymentMethodRecord, VerificationData } from './payment-method-record';

const BRANDS: Readonly<Record<string, string>> = { mc: 'Mastercard', amex: 'American Express', visa: 'Visa' };

/**
 * A stored or new means of payment, in one shape whatever the gateway and whichever API sent it. A copy that travelled
 * between windows can be made whole again.
 */
export class PaymentMethod extends recordModel<PaymentMethodFields>() {
  static readonly WALLET_GATEWAYS: readonly string[] = ['adyen', 'braintree'];
  static readonly CREDIT_CARD_NONCE_GATEWAYS: readonly string[] = ['adyen'];

  constructor(record: PaymentMethodRecord | CardRecord | PaymentMethodFields) {
    super(readPaymentMethod(record));
  }

  /** The new card of a guest: it is charged once and stored nowhere. */
  static createCreditCardNonce(gateway: string, nonce: { readonly brand?: string }): PaymentMethod {
    if (!this.CREDIT_CARD_NONCE_GATEWAYS.includes(gateway)) {
      throw new Error(`Invalid credit card nonce gateway: ${gateway}`);
    }
    const payload = base64(JSON.stringify({ type: 'credit_card', raw_payload: nonce, gateway_payload: nonce }));
    const { brand = 'Card' } = nonce;
    return new PaymentMethod({
      info: {
        card_type: (brand && BRANDS[brand]) ?? brand,
        expiration_year: '',
        expiration_month: '',
        last_4: '****',
        default: false,
      },
      is_default_payment_method: false,
      is_new_payment_method: true,
      can_mark_as_default_payment_method: false,
      payment_gateway: 'adyen',
      payment_method_nonce: `adyen_credit_card_guest-checkout-payment-sender-id_${payload}`,
    });
  }

  static createGooglePay(customer: { readonly id?: unknown }, gateway: string, nonce: string): PaymentMethod {
    return this.createWallet('google', 'GooglePay', customer, gateway, nonce);
  }

  static createApplePay(customer: { readonly id?: unknown }, gateway: string, nonce: string): PaymentMethod {
    return this.createWallet('apple', 'ApplePay', customer, gateway, nonce);
  }

  private static createWallet(
    wallet: 'google' | 'apple',
    cardType: string,
    customer: { readonly id?: unknown },
    gateway: string,
    nonce: string,
  ): PaymentMethod {
    if (!this.WALLET_GATEWAYS.includes(gateway)) throw new Error(`Invalid ${wallet} pay gateway: ${gateway}`);
    return new PaymentMethod({
      info: {
        card_type: cardType,
        image_url: assetAddress(`images/${wallet}pay.png`),
        expiration_year: '',
        expiration_month: '',
        last_4: '',
        default: false,
      },
      is_default_payment_method: false,
      can_mark_as_default_payment_method: false,
      payment_gateway: gateway,
      payment_method_nonce: `${gateway}_${wallet}_pay_${customer.id}_${nonce}`,
    });
  }

  get kind(): PaymentKind {
    return paymentKind(this.paymentGateway, this.cardType);
  }

  get isCreditCard(): boolean {
    return this.kind === 'card';
  }

  get isOutOfBand(): boolean {
    return this.kind === 'invoice';
  }

  get isGooglePay(): boolean {
    return this.kind === 'googlePay';
  }

  get isApplePay(): boolean {
    return this.kind === 'applePay';
  }

  get isDigitalWallet(): boolean {
    return Boolean(PAYMENT_KINDS[this.kind].isWallet);
  }

  get isAch(): boolean {
    return this.kind === 'bankAccount';
  }

  get isBraintreeAch(): boolean {
    return this.kind === 'olderBankAccount';
  }

  get isPaymentCredit(): boolean {
    return this.kind === 'giftBalance';
  }

  get deleteable(): boolean {
    return Boolean(PAYMENT_KINDS[this.kind].isDeletable);
  }

  /** Of one that no number tells from others. */
  get ownName(): string | undefined {
    return PAYMENT_KINDS[this.kind].ownName;
  }

  /** What its owner calls it. */
  get typeName(): string {
    return this.cardType === 'ach' ? 'ACH Direct Debit' : this.cardType;
  }

  canSetAsDefault(): boolean {
    return this.isCreditCard && this.paymentGateway === 'braintree';
  }

  get isNotAndCanMarkAsDefault(): boolean {
    return !this.isDefault && Boolean(this.canMarkAsDefault);
  }

  get friendlyInfo(): string | undefined {
    return this.isOutOfBand ? 'Invoice Requested' : undefined;
  }

  get hasImage(): boolean {
    return this.imageUrl != null;
  }

  get hasVerificationData(): boolean {
    return Object.keys(this.verificationData ?? {}).length > 0;
  }

  get verificationStatus(): string | undefined {
    return this.verificationData?.verification_status;
  }

  get isVerified(): boolean {
    return this.verificationStatus === 'verified';
  }

  get isPendingVerification(): boolean {
    return this.verificationStatus === 'pending';
  }

  get isVerificationDeclined(): boolean {
    return this.verificationStatus === 'declined';
  }

  get isVerificationAuthorized(): boolean {
    return this.verificationStatus === 'authorized';
  }

  get identifier(): string | null | undefined {
    return this.token || this.nonce;
  }

  isSame(other: { readonly identifier?: unknown } | null | undefined): boolean {
    return String(this.identifier ?? '') === String(other?.identifier ?? '');
  }

  formattedNumber(full = true): string {
    return this.ownName ?? `${full ? '**** **** **** ' : '**** '}${this.last_4 || 'Deleted'}`;
  }

  get hasExpirationData(): boolean {
    return !this.ownName && !this.isAch && Boolean(this.expirationMonth);
  }

  get formattedExp(): string {
    if (this.isAch) return [this.routingNumber, this.bankName].filter(Boolean).join(' / ');
    if (this.isPaymentCredit) return `$${this.currentBalance}`;
    if (!this.hasExpirationData) return '';
    return `${`0${this.expirationMonth}`.slice(-2)}/${String(this.expirationYear ?? '').slice(2)}`;
  }
}
