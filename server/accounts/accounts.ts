import { perVisit } from '../per-visit';
import { findPlace } from '../stores/places';
import { yearIn } from '../stores/store-days';
import { addressOf, TRADE_CUSTOMERS, type StoreAddress } from '../stores/stores';
import { TEAM_ACCOUNTS } from './teams';
import type { SuppliedStore } from '../stores/supplied-stores';

export interface SavedAddress extends StoreAddress {
  readonly id: string;
  readonly title: string;
  readonly recipient_name: string;
  readonly delivery_note: string;
  readonly default: boolean;
  readonly default_billing_address: boolean;
}

/** Nothing is brought there: nobody has to know where it lies. */
export type BillingAddress = Omit<SavedAddress, 'location'>;

export interface PaymentMethodRecord {
  readonly id: string;
  readonly payment_method_token: string;
  readonly payment_gateway: string;
  readonly created_at: string;
  readonly updated_at: string;
  readonly is_new_payment_method: boolean;
  readonly is_default_payment_method: boolean;
  readonly is_expired_payment_method: boolean;
  readonly can_mark_as_default_payment_method: boolean;
  readonly verification_data?: {
    readonly verification_status: string;
    readonly transaction_id?: string;
    readonly state_details?: { readonly timestamp: string; readonly latest_decline_reason?: string };
  };
  readonly info: Readonly<Record<string, unknown>>;
}

/** A person with an account. Changed records replace the old ones; none is changed in place. */
export interface Account {
  readonly id: string;
  readonly kind: 'consumer' | 'storeUser' | 'distributorUser';
  readonly first_name: string;
  readonly last_name: string;
  readonly email: string;
  readonly phone_number: string;
  readonly date_of_birth: string | null;
  /** Empty until he has followed the link in his first e-mail. */
  readonly confirmed_at: string;
  readonly role: string | null;
  readonly image: string | null;
  /** Own password of an account that was made or changed here; sample accounts use the one of the settings. */
  readonly password?: string;
  /** An account that was not made on the site: its customer may not know it, or has never chosen a password. */
  readonly madeAt?: 'another store' | 'the till';
  readonly addresses: readonly SavedAddress[];
  readonly billingAddresses: readonly BillingAddress[];
  readonly paymentMethods: readonly PaymentMethodRecord[];
  /** Businesses that a business user may act for; the first is the one they start with. */
  readonly merchantIds: readonly string[];
  readonly actingFor?: string;
  /** The business for which somebody has signed up here. */
  readonly ownStore?: SuppliedStore;
  /** What each store owes him. */
  readonly storeCredits: Readonly<Record<string, number>>;
  readonly notifications: Readonly<Record<string, unknown>>;
}

const savedAddress = (
  id: string,
  title: string,
  recipient: string,
  address: StoreAddress,
  more: Partial<SavedAddress> = {},
): SavedAddress => ({
  ...address,
  id,
  title,
  recipient_name: recipient,
  delivery_note: '',
  default: false,
  default_billing_address: false,
  ...more,
});

const card = (id: string, type: string, last4: string, year: string, more: Partial<PaymentMethodRecord> = {}) => ({
  id,
  payment_method_token: `card-${id}`,
  payment_gateway: 'braintree',
  created_at: '2026-03-02T12:00:00Z',
  updated_at: '2026-03-02T12:00:00Z',
  is_new_payment_method: false,
  is_default_payment_method: false,
  is_expired_payment_method: false,
  can_mark_as_default_payment_method: true,
  info: {
    card_type: type,
    cardholder_name: 'Nora Ashdown',
    expiration_month: '7',
    expiration_year: year,
    last_4: last4,
  },
  ...more,
});

const bankAccount = (id: string, bank: string, status: string): PaymentMethodRecord => ({
  ...card(id, 'ACH Direct Debit', '6789', ''),
  payment_method_token: `bank-${id}`,
  payment_gateway: 'adyen',
  can_mark_as_default_payment_method: false,
  verification_data: { verification_status: status, transaction_id: `charge-${id}` },
  info: {
    card_type: 'ach',
    cardholder_name: 'The Lantern Room',
    last_4: '6789',
    routing_number: '021000021',
    bank_name: bank,
  },
});

const person = {
  confirmed_at: '2025-05-01T09:00:00Z',
  date_of_birth: '1988-04-12',
  role: null,
  image: null,
  addresses: [],
  billingAddresses: [],
  paymentMethods: [],
  merchantIds: [],
  storeCredits: {},
  notifications: { promotional_channels: ['email'], topics: ['new-arrivals'] },
} as const;

const placeAt = (street: string): StoreAddress => findPlace(street)!;

const { location: _, ...BOOKKEEPER } = savedAddress(
  '851',
  'Bookkeeper',
  'Ashdown & Co.',
  addressOf('PO Box 118', '10987', 0, 0),
);

/** People who can sign in from the start. All of them use the password of the settings. */
export const SAMPLE_ACCOUNTS: readonly Account[] = [
  {
    ...person,
    id: '9101',
    kind: 'consumer',
    first_name: 'Nora',
    last_name: 'Ashdown',
    email: 'nora@pellworth.example',
    phone_number: '+19145550111',
    storeCredits: { '4101': 12.5, '4102': 8, '4103': 3.25 },
    addresses: [
      savedAddress('801', 'Home', 'Nora Ashdown', addressOf('27 Lighthouse Lane', '10987', -73.8741, 41.0412), {
        apt: '2B',
        delivery_note: 'The bell is broken, please knock.',
        default: true,
        default_billing_address: true,
      }),
      savedAddress('802', 'Work', 'Nora Ashdown', addressOf('90 Foundry Street', '10988', -73.8544, 41.0461)),
      // Too far for the stores' own drivers.
      savedAddress('803', '', 'Lou Ashdown', placeAt('8 Far Shore Drive')),
      // Where nobody may send wine.
      savedAddress('804', 'My <b>sister</b>', 'Ida Ashdown', placeAt('44 Salt Flat Road')),
    ],
    billingAddresses: [BOOKKEEPER],
    paymentMethods: [
      card('701', 'Visa', '4242', yearIn(2), { is_default_payment_method: true }),
      card('702', 'Mastercard', '0054', yearIn(-1), { is_expired_payment_method: true }),
    ],
  },
  {
    ...person,
    id: '9102',
    kind: 'consumer',
    first_name: 'Sam',
    last_name: '',
    email: 'sam@pellworth.example',
    phone_number: '+19145550112',
  },
  {
    ...person,
    id: '9103',
    kind: 'consumer',
    first_name: 'Priya',
    last_name: 'Raman',
    email: 'priya@pellworth.example',
    phone_number: '+19145550113',
    addresses: [
      savedAddress('811', 'Home', 'Priya Raman', addressOf('12 Weir Street', '10988', -73.8509, 41.0502), {
        default: true,
      }),
    ],
  },
  {
    ...person,
    id: '9104',
    kind: 'consumer',
    first_name: 'Wren',
    last_name: 'Calloway',
    email: '',
    phone_number: '+19145550114',
  },
  {
    ...person,
    id: '9105',
    kind: 'consumer',
    first_name: 'Marlo',
    last_name: 'Tate',
    email: 'marlo@pellworth.example',
    phone_number: '+19145550115',
    madeAt: 'the till',
  },
  {
    ...person,
    id: '9106',
    kind: 'consumer',
    first_name: 'Otis',
    last_name: 'Reyne',
    email: 'otis@pellworth.example',
    phone_number: '+19145550116',
    madeAt: 'another store',
  },
  {
    ...person,
    id: '9107',
    kind: 'consumer',
    first_name: 'Greta',
    last_name: 'Sorrel',
    email: 'greta@pellworth.example',
    phone_number: '+19145550117',
    notifications: { promotional_channels: ['email', 'sms'], topics: ['offers'] },
    date_of_birth: null,
    // She has moved, her card has run out, and nobody has asked for her birthday. What she uses now is there, too.
    addresses: [
      savedAddress('861', 'Parents', 'Greta Sorrel', placeAt('8 Far Shore Drive'), { default: true }),
      savedAddress('862', 'Home', 'Greta Sorrel', addressOf('61 Lighthouse Lane', '10987', -73.8738, 41.0415)),
    ],
    paymentMethods: [
      card('721', 'Visa', '1117', yearIn(-1), { is_default_payment_method: true, is_expired_payment_method: true }),
      card('722', 'Mastercard', '4444', yearIn(2)),
    ],
  },
  {
    ...person,
    id: '9201',
    kind: 'storeUser',
    first_name: 'Theo',
    last_name: 'Brandt',
    email: 'theo@lanternroom.example',
    phone_number: '+19145550121',
    role: 'owner',
    merchantIds: TRADE_CUSTOMERS.map((customer) => customer.id),
    paymentMethods: [
      card('711', 'Visa', '1881', yearIn(1), { payment_gateway: 'adyen', is_default_payment_method: true }),
      // Its bank turns every payment down.
      card('714', 'Mastercard', '9995', yearIn(1), { payment_gateway: 'adyen' }),
      bankAccount('712', 'Ellery Savings', 'verified'),
      bankAccount('713', 'Foundry Credit Union', 'pending'),
    ],
  },
  {
    ...person,
    id: '9230',
    kind: 'storeUser',
    first_name: 'Rosa',
    last_name: 'Lindqvist',
    email: 'rosa@bentoar.example',
    phone_number: '+19145550141',
    role: 'owner',
    // The distributor doesn't know yet that she orders for it.
    merchantIds: ['5203'],
  },
  {
    ...person,
    id: '9301',
    kind: 'distributorUser',
    first_name: 'Imani',
    last_name: 'Okoro',
    email: 'imani@northgate.example',
    phone_number: '+19145550131',
    role: 'sales_rep',
    merchantIds: TRADE_CUSTOMERS.map((customer) => customer.id),
  },
  {
    ...person,
    id: '9302',
    kind: 'distributorUser',
    first_name: 'Vera',
    last_name: 'Holm',
    email: 'vera@northgate.example',
    phone_number: '+19145550136',
    role: 'admin',
    merchantIds: TRADE_CUSTOMERS.map((customer) => customer.id),
  },
];

export const keptAccounts = perVisit(
  () => new Map([...SAMPLE_ACCOUNTS, ...TEAM_ACCOUNTS].map((account) => [account.id, account] as const)),
);

/** One-time codes and tokens that were sent, by what they prove: a phone number, an address, a guest. */
export const sentCodes = perVisit(() => new Map<string, string>());
