import { PaymentMethod } from '../../../shared/payment-method';
import type { Address, CustomerUser, Identifier, MerchantAppUser } from '../records';

/** The card that pays for the current checkout: a stored one by its token, or a new one by its nonce. */
export interface CardChoice {
  type: string | null;
  val: string | null;
  last_4: string | number | null;
  remember: boolean | null;
  token?: string;
  nonce?: string;
}

export type EntityType = 'customer' | 'retailer' | 'distributor';

/**
 * A customer's data as plain fields. Their names and order are what other frames receive when the customer changes, so
 * they stay as they are.
 */
export class CustomerRecord {
  name: string | null = null;
  /** The login account. The person behind it is `customer_id`. */
  id: Identifier | null = null;
  image: string | null = null;
  default_address: Address = {};
  billing_address: Address = {};
  deliveryAddresses: Address[] = [];
  /** Delivery addresses, then billing addresses. */
  allAddresses: Address[] = [];
  billingAddresses: Address[] = [];
  creditCards: PaymentMethod[] = [];
  email: string | null = null;
  phone_number: string | null = null;
  date_of_birth: string | null = null;
  customer_id: Identifier | null = null;
  /** The ways by which the customer is signed in; ways not named here are added when they are used. */
  loggedIn: Record<string, boolean> = { user: false, facebook: false, google: false };
  /** Authorises the card processor's fields. */
  client_token: string | null = null;
  cardChoice: CardChoice = { type: null, val: null, last_4: null, remember: null };
  error: unknown = null;
  /** What the current store owes the customer. */
  storeCredits: unknown = null;
  /** The coupon that the customer may hand on. */
  referralProgram: unknown = null;
  entityType: EntityType = 'customer';
  /** What a business user was made from. */
  rawEntity: object = {};
  readonly vornNetCustomer = true;
  /** Only business users who signed in have the last two. */
  declare type?: string;
  declare merchant?: MerchantAppUser['merchant'];

  isLoggedIn(): boolean {
    return Object.values(this.loggedIn).some(Boolean);
  }

  isLoggedInWith(): string {
    return Object.keys(this.loggedIn).find((route) => this.loggedIn[route]) ?? 'none';
  }

  /** Takes over what the server says. Without a card list the cards stay. */
  setUserInClient(record: CustomerUser | null | undefined, cards?: PaymentMethod[]): void {
    if (!record) return;
    this.id = record.id;
    this.email = record.email;
    const info = record.customer_info;
    if (info) {
      this.image = info.image ?? null;
      this.name = info.name ?? null;
      this.phone_number = info.phone_number ?? null;
      this.date_of_birth = info.date_of_birth ?? null;
      this.default_address = info.default_address ?? {};
      this.billing_address = info.billing_address ?? {};
      this.customer_id = info.id ?? null;
      this.deliveryAddresses = [...(info.addresses ?? [])];
      this.billingAddresses = [...(info.billing_addresses ?? [])];
      this.joinAddresses();
    }
    if (cards) this.creditCards = cards;
    this.error = null;
  }

  setAddress(address: Address | undefined, field: 'default_address' | 'billing_address'): void {
    const { street, ...placed } = address ?? {};
    if (street !== undefined) placed.street_address ||= street;
    this[field] = placed;
  }

  protected takeDeliveryAddresses(addresses: Address[]): void {
    this.deliveryAddresses = addresses;
    this.setAddress(
      addresses.find((address) => address.default === true),
      'default_address',
    );
    this.setAddress(
      addresses.find((address) => address.default_billing_address === true),
      'billing_address',
    );
    this.joinAddresses();
  }

  protected takeBillingAddresses(addresses: Address[]): void {
    this.billingAddresses = addresses;
    this.setAddress(
      addresses.find((address) => address.default === true),
      'billing_address',
    );
    this.joinAddresses();
  }

  private joinAddresses(): void {
    this.allAddresses = [...this.deliveryAddresses, ...this.billingAddresses];
  }
}
