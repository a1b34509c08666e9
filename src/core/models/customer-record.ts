import type { PaymentMethod } from '../../shared/payment-method';
import { Address } from './address';
import type { Identifier } from './product-record';

/** The store that a business user belongs to or acts for. */
export interface CustomerMerchant {
  readonly id?: Identifier;
  readonly name?: string;
  readonly address?: unknown;
  readonly license_number?: string;
  readonly phone_number?: string;
  readonly dba_name?: string;
  readonly license_expiration_date?: string;
  readonly premise_type?: string;
  readonly type?: string;
  /** Set once the store is remembered for this user. */
  readonly user_id?: Identifier;
  readonly entity_type?: string;
}

/** What a record says of a person; whatever the source lacks is absent. */
export interface PersonFields {
  readonly id?: Identifier;
  readonly name?: string;
  readonly email?: string;
  readonly phone_number?: string;
  readonly image?: string;
  readonly address?: Address;
  readonly default_address?: Address;
  readonly billing_address?: Address;
  readonly date_of_birth?: string;
  /** Whether he agreed to offers by text message. */
  readonly sms_marketing?: boolean;
  readonly confirmed_at?: string;
  readonly role?: unknown;
  readonly client_token?: string;
}

/** What changes while a person uses the page. */
export interface LivePersonFields {
  addresses: Address[];
  billingAddresses: Address[];
  /** As the source has them: `CustomerManager` makes models of plain ones. Absent when they could not be loaded. */
  creditCards?: PaymentMethod[];
  merchant?: CustomerMerchant;
  isReady: boolean;

  /** What the store owes the consumer; absent until it has been asked for. */
  storeCredits?: number;
  paymentCredits?: number;
  overallCredits?: number;
  creditsHistory?: unknown;
  referralProgram?: unknown;
}

export type CustomerFields = PersonFields & Readonly<Partial<LivePersonFields>>;

/** A record of the server or of the older screens. Its shape depends on who sent it and on the kind of user. */
export type CustomerSource = Readonly<Record<string, unknown>>;

const MERCHANT_KEYS = [
  'id',
  'name',
  'address',
  'license_number',
  'phone_number',
  'dba_name',
  'license_expiration_date',
  'premise_type',
] as const;

/** The member as a record, when it is one that says something. */
function inner(record: CustomerSource | undefined, key: string): CustomerSource | undefined {
  const value = record?.[key];
  return typeof value === 'object' && value && Object.keys(value).length ? (value as CustomerSource) : undefined;
}

export const toAddresses = (list: unknown): Address[] =>
  Array.isArray(list) ? list.map((address: object) => new Address(address)) : [];

/** The older screens hold an empty record where there is no address. */
function addressIn(record: CustomerSource, key: string): Address | undefined {
  const address = inner(record, key);
  return address && new Address(address);
}

function readMerchant(outer: CustomerSource, user: CustomerSource): CustomerMerchant | undefined {
  const own = inner(user, 'merchant');
  const store = inner(own, 'merchant') ?? inner(outer, 'merchant') ?? own;
  return store && { ...Object.fromEntries(MERCHANT_KEYS.map((key) => [key, store[key]])), type: 'merchant' };
}

function readId(outer: CustomerSource, record: CustomerSource): unknown {
  if (!outer['vornNetCustomer']) return record['id'];
  // The older screens' own id is another one; a business user has his in the record that came from the server.
  return outer['customer_id'] ?? (record === outer ? undefined : record['id']);
}

/** The part of a record that describes the person. */
function personIn(outer: CustomerSource): CustomerSource {
  const account = inner(outer, 'customer_user');
  if (account) return inner(account, 'customer_info') ?? account;
  return inner(outer, 'rawEntity') ?? inner(outer, 'merchant_app_user') ?? outer;
}

/** What one can take back. */
const ERASABLE: readonly string[] = [
  'date_of_birth',
  'phone_number',
  'sms_marketing',
] satisfies (keyof CustomerFields)[];

/** What a record says of a person, also that he has taken something back: a deleted birthday must not return. */
export function detailsIn(source: CustomerSource): Partial<CustomerFields> {
  const person = personIn(source);
  const isSaid = (key: string, value: unknown) => value !== undefined || (ERASABLE.includes(key) && key in person);
  return Object.fromEntries(Object.entries(readCustomer(source)).filter(([key, value]) => isSaid(key, value)));
}

/** Reads a person from any record that describes one: consumer, business user, sales representative, older customer. */
export function readCustomer(outer: CustomerSource): CustomerFields {
  const user = inner(outer, 'rawEntity') ?? inner(outer, 'merchant_app_user') ?? outer;
  const record = personIn(outer);

  const text = (key: string) => (record[key] ?? undefined) as string | undefined;
  // Some calls send the address book under the name of the single address.
  const book = Array.isArray(record['address']) ? toAddresses(record['address']) : undefined;
  const addresses = record['addresses'] ?? record['allAddresses'];
  const bills = record['billingAddresses'] ?? record['billing_addresses'];
  const cards = record['creditCards'] ?? outer['creditCards'];
  const names = [text('first_name'), text('last_name')].filter(Boolean).join(' ');

  return {
    id: (readId(outer, record) ?? undefined) as Identifier | undefined,
    name: text('first_name') ? names : text('name'),
    email: text('email'),
    phone_number: text('phone_number') || text('phone'),
    image: text('image'),
    address: book ? book[0] : addressIn(record, 'address'),
    default_address: addressIn(record, 'default_address') ?? book?.[0],
    billing_address: addressIn(record, 'billing_address'),
    addresses: addresses ? toAddresses(addresses) : undefined,
    billingAddresses: bills ? toAddresses(bills) : undefined,
    date_of_birth: text('date_of_birth'),
    sms_marketing: record['sms_marketing'] === true || undefined,
    confirmed_at: text('confirmed_at'),
    role: record['role'] ?? undefined,
    creditCards: Array.isArray(cards) ? cards : undefined,
    client_token: text('client_token'),
    merchant: readMerchant(outer, user),
    isReady: outer['isReady'] === true ? true : undefined,
  };
}
