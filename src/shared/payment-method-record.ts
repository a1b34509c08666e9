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
  /** The small charge whose amount the owner has to name. */
  readonly transaction_id?: string;
  readonly state_details?: { readonly timestamp?: string; readonly latest_decline_reason?: Text };
  readonly [key: string]: unknown;
}

/**
 * Several fields are held twice, under the name that the newer screens read and under the server's own name that the
 * older ones read.
 */
export interface PaymentMethodFields {
  readonly isPaymentMethod: true;
  readonly id?: string | number;
  readonly createdAt?: string;
  readonly updatedAt?: string;
  readonly token?: Text;
  readonly nonce?: Text;
  readonly cardType: string;
  readonly card_type: string;
  readonly cardholderName?: Text;
  readonly cardholder_name?: Text;
  readonly expirationMonth?: string | number | null;
  readonly expiration_month?: string | number | null;
  readonly expirationYear?: string | number | null;
  readonly expiration_year?: string | number | null;
  readonly imageUrl?: Text;
  readonly image_url?: Text;
  readonly last4?: string | number | null;
  readonly last_4?: string | number | null;
  readonly currentBalance?: number | null;
  readonly paymentGateway?: string;
  readonly verificationData?: VerificationData | null;
  isDefault?: boolean;
  default?: boolean;
  readonly isExpired?: boolean;
  readonly canMarkAsDefault?: boolean;
  readonly isNewPaymentMethod?: boolean;
  readonly routingNumber?: Text;
  readonly bankName?: Text;
}

const shownFields = (card: CardRecord) => {
  const cardType = card.card_type || 'Deleted';
  const { expiration_month, expiration_year, image_url, last_4 } = card;
  return {
    isPaymentMethod: true as const,
    cardType,
    card_type: cardType,
    expirationMonth: expiration_month,
    expiration_month,
    expirationYear: expiration_year,
    expiration_year,
    imageUrl: image_url,
    image_url,
    last4: last_4,
    last_4,
  };
};

const readMethod = ({ info, ...record }: PaymentMethodRecord): PaymentMethodFields => ({
  ...shownFields(info),
  id: record.id,
  createdAt: record.created_at,
  updatedAt: record.updated_at,
  token: record.payment_method_token,
  nonce: record.payment_method_nonce,
  paymentGateway: record.payment_gateway,
  isDefault: record.is_default_payment_method,
  default: record.is_default_payment_method,
  isExpired: record.is_expired_payment_method,
  canMarkAsDefault: record.can_mark_as_default_payment_method,
  isNewPaymentMethod: record.is_new_payment_method,
  verificationData: record.verification_data,
  cardholderName: info.cardholder_name,
  cardholder_name: info.cardholder_name,
  routingNumber: info.routing_number,
  bankName: info.bank_name,
  currentBalance: info.meta_data?.current_balance,
});

const readCard = (card: CardRecord): PaymentMethodFields => ({
  ...shownFields(card),
  token: card.token,
  paymentGateway: card.last_4 === 'oobp' ? 'out_of_band' : 'braintree',
  isDefault: card.default,
  default: card.default,
  canMarkAsDefault: true,
  currentBalance: null,
});

/** Reads a means of payment from the record of either API, or from a copy of one that was read before. */
export function readPaymentMethod(record: PaymentMethodRecord | CardRecord | PaymentMethodFields): PaymentMethodFields {
  if ('isPaymentMethod' in record && record.isPaymentMethod) return record;
  return 'info' in record && record.info ? readMethod(record) : readCard(record as CardRecord);
}
