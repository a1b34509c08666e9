import { assetAddress } from './assets';

type Text = string | null;

/** A means of payment as the payments API sends it. */
export interface PaymentMethodRecord {
  readonly id?: string | number;
  readonly created_at?: string;
  readonly updated_at?: string;
  readonly payment_method_token?: Text;
  readonly payment_method_nonce?: Text;
  readonly payment_gateway?: string;
  readonly is_default_payment_method?: boolean;
  readonly is_expired_payment_method?: boolean;
  readonly can_mark_as_default_payment_method?: boolean;
  readonly is_new_payment_method?: boolean;
  readonly verification_data?: VerificationData | null;
  readonly info: {
    readonly card_type?: Text;
    readonly cardholder_name?: Text;
    readonly expiration_month?: string | number | null;
    readonly expiration_year?: string | number | null;
    readonly image_url?: Text;
    readonly last_4?: string | number | null;
    readonly routing_number?: Text;
    readonly bank_name?: Text;
    readonly meta_data?: { readonly current_balance?: number } | null;
    readonly default?: boolean;
  };
}

/** A card as the customer API sends it. */
export interface CardRecord {
  readonly token?: Text;
  readonly card_type?: Text;
  readonly default?: boolean;
  readonly expiration_month?: string | number | null;
  readonly expiration_year?: string | number | null;
  readonly image_url?: Text;
  /** The last four digits; "oobp" marks the wish to be invoiced. */
  readonly last_4?: string | number | null;
}

export interface VerificationData {
  readonly verification_status?: 'verified' | 'pending' | 'declined' | 'authorized' | (string & {});
  readonly [key: string]: unknown;
}

const BRANDS: Readonly<Record<string, string>> = { mc: 'Mastercard', amex: 'American Express', visa: 'Visa' };

/** Base64 of any text. The browser's own function takes single bytes only and refuses most names. */
function base64(text: string): string {
  return btoa(Array.from(new TextEncoder().encode(text), (byte) => String.fromCharCode(byte)).join(''));
}

/**
 * A stored or new means of payment, in one shape whatever the gateway and whichever API sent it.
 *
 * Several fields are held twice, under the name that the newer screens read and under the server's own name that the
 * older ones read. They are plain fields, so that a copy that travelled between windows can be made whole again.
 */
export class PaymentMethod {
  static readonly WALLET_GATEWAYS: readonly string[] = ['adyen', 'braintree'];
  static readonly CREDIT_CARD_NONCE_GATEWAYS: readonly string[] = ['adyen'];

  readonly isPaymentMethod = true;
  declare id?: string | number;
  declare createdAt?: string;
  declare updatedAt?: string;
  declare token?: Text;
  declare nonce?: Text;
  declare cardType: string;
  declare card_type: string;
  declare cardholderName?: Text;
  declare cardholder_name?: Text;
  declare expirationMonth?: string | number | null;
  declare expiration_month?: string | number | null;
  declare expirationYear?: string | number | null;
  declare expiration_year?: string | number | null;
  declare imageUrl?: Text;
  declare image_url?: Text;
  declare last4?: string | number | null;
  declare last_4?: string | number | null;
  declare currentBalance?: number | null;
  declare paymentGateway?: string;
  declare verificationData?: VerificationData | null;
  declare isDefault?: boolean;
  declare default?: boolean;
  declare isExpired?: boolean;
  declare canMarkAsDefault?: boolean;
  declare isNewPaymentMethod?: boolean;
  declare routingNumber?: Text;
  declare bankName?: Text;

  constructor(record: PaymentMethodRecord | CardRecord | PaymentMethod) {
    if ('isPaymentMethod' in record && record.isPaymentMethod) Object.assign(this, record);
    else if ('info' in record && record.info) this.readMethod(record);
    else this.readCard(record as CardRecord);
  }

  /** The new card of a guest: it is charged once and stored nowhere. */
  static createCreditCardNonce(gateway: string, nonce: { readonly brand?: string }): PaymentMethod {
    if (!this.CREDIT_CARD_NONCE_GATEWAYS.includes(gateway)) {
      throw new Error(`Invalid credit card nonce gateway: ${gateway}`);
    }
    const payload = base64(JSON.stringify({ type: 'credit_card', raw_payload: nonce, gateway_payload: nonce }));
    const { brand } = nonce;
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

  get isCreditCard(): boolean {
    const takesCards = ['braintree', 'adyen', 'stripe'].includes(this.paymentGateway ?? '');
    return takesCards && !this.isDigitalWallet && !this.isAch;
  }

  get isOutOfBand(): boolean {
    return this.paymentGateway === 'out_of_band' && this.cardType === 'OutOfBand';
  }

  get isGooglePay(): boolean {
    return this.cardType === 'GooglePay';
  }

  get isApplePay(): boolean {
    return this.cardType === 'ApplePay';
  }

  get isDigitalWallet(): boolean {
    return this.isApplePay || this.isGooglePay;
  }

  get isAch(): boolean {
    return this.paymentGateway === 'adyen' && ['ach', 'ACH Direct Debit'].includes(this.cardType);
  }

  get isBraintreeAch(): boolean {
    return this.paymentGateway === 'braintree_ach';
  }

  get deleteable(): boolean {
    return this.isAch || this.isBraintreeAch || this.isCreditCard;
  }

  get isPaymentCredit(): boolean {
    return this.paymentGateway === 'payment_credit' && this.cardType === 'PaymentCredit';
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
    if (this.isGooglePay) return 'Google Pay';
    if (this.isApplePay) return 'Apple Pay';
    if (this.isOutOfBand) return 'Request an Invoice';
    if (this.isPaymentCredit) return 'eGift Card Balance';
    return `${full ? '**** **** **** ' : '**** '}${this.last_4 || 'Deleted'}`;
  }

  get hasExpirationData(): boolean {
    return !this.isOutOfBand && !this.isDigitalWallet && !this.isAch && Boolean(this.expirationMonth);
  }

  get formattedExp(): string {
    if (this.isAch) return [this.routingNumber, this.bankName].filter(Boolean).join(' / ');
    if (this.isPaymentCredit) return `$${this.currentBalance}`;
    if (!this.hasExpirationData) return '';
    return `${`0${this.expirationMonth}`.slice(-2)}/${String(this.expirationYear ?? '').slice(2)}`;
  }

  private readMethod(record: PaymentMethodRecord): void {
    const { info } = record;
    this.readShown(info);
    this.id = record.id;
    this.createdAt = record.created_at;
    this.updatedAt = record.updated_at;
    this.token = record.payment_method_token;
    this.nonce = record.payment_method_nonce;
    this.paymentGateway = record.payment_gateway;
    this.isDefault = this.default = record.is_default_payment_method;
    this.isExpired = record.is_expired_payment_method;
    this.canMarkAsDefault = record.can_mark_as_default_payment_method;
    this.isNewPaymentMethod = record.is_new_payment_method;
    this.verificationData = record.verification_data;
    this.cardholderName = this.cardholder_name = info.cardholder_name;
    this.routingNumber = info.routing_number;
    this.bankName = info.bank_name;
    this.currentBalance = info.meta_data?.current_balance;
  }

  private readCard(card: CardRecord): void {
    this.readShown(card);
    this.token = card.token;
    this.paymentGateway = card.last_4 === 'oobp' ? 'out_of_band' : 'braintree';
    this.isDefault = this.default = card.default;
    this.canMarkAsDefault = true;
    this.currentBalance = null;
  }

  private readShown(card: CardRecord): void {
    this.cardType = this.card_type = card.card_type || 'Deleted';
    this.expirationMonth = this.expiration_month = card.expiration_month;
    this.expirationYear = this.expiration_year = card.expiration_year;
    this.imageUrl = this.image_url = card.image_url;
    this.last4 = this.last_4 = card.last_4;
  }
}
