/*
 * Carries a billing address from the store's record into the form's own shape, and from there to
 * the names a processor uses. Gaps in a record's visible fields become empty text on the way in,
 * so boxes and checks need not deal with null. On the way out a table per gateway renames the
 * keys. Nothing here keeps state.
 */
import { Address, type AddressRecord } from '../../core/models/address';

export interface BillingFormAddress {
  readonly streetAddress: string;
  readonly apt: string;
  readonly city: string;
  readonly state: string;
  readonly postalCode: string;
  /** There is no field for it: it comes with the address that the form starts from. */
  readonly countryCode?: string;
}

type Key = keyof BillingFormAddress;

/** An address as the selected payment processor expects it, and what is missing in it. */
export interface BillingAddressUpdate {
  /**
   * These are the form's names, such as state, even when the address beside them uses the
   * processor's, such as region.
   */
  readonly invalidFieldKeys: readonly string[];
  readonly billingAddress: Readonly<Record<string, unknown>>;
}

const EMPTY: BillingFormAddress = { streetAddress: '', apt: '', city: '', state: '', postalCode: '', countryCode: '' };
const REQUIRED = ['streetAddress', 'state', 'city', 'postalCode'] as const satisfies readonly Key[];

const NAMES: Readonly<Record<string, Readonly<Record<Key, string>>>> = {
  adyen: {
    streetAddress: 'street',
    apt: 'houseNumberOrName',
    city: 'city',
    state: 'stateOrProvince',
    postalCode: 'postalCode',
    countryCode: 'country',
  },
  braintree: {
    streetAddress: 'streetAddress',
    apt: 'extendedAddress',
    city: 'locality',
    state: 'region',
    postalCode: 'postalCode',
    countryCode: 'countryCodeAlpha2',
  },
};

export function formAddress(initial: AddressRecord | null | undefined): BillingFormAddress {
  if (!initial || !Object.keys(initial).length) return EMPTY;
  return {
    streetAddress: initial.street_address ?? '',
    apt: initial.apt ?? '',
    city: initial.city ?? '',
    state: initial.state ?? '',
    postalCode: initial.zipcode ?? '',
    countryCode: initial.country_code ?? undefined,
  };
}

export const missingKeys = (address: BillingFormAddress): readonly Key[] =>
  REQUIRED.filter((key) => (key === 'streetAddress' ? !Address.hasStreet(address[key]) : address[key] === ''));

/** The processors know the fields under other names, and take no empty ones. */
export function shapedFor(gateway: string, address: BillingFormAddress): BillingAddressUpdate['billingAddress'] {
  // The own-key check keeps a name like constructor from finding something inherited. A gateway
  // that is not in the table gets a copy under the form's names, empty fields included.
  const names = Object.hasOwn(NAMES, gateway) ? NAMES[gateway] : undefined;
  if (!names) return { ...address };
  const isAdyen = gateway === 'adyen';
  const values: BillingFormAddress = isAdyen ? { ...address, countryCode: address.countryCode ?? 'ZZ' } : address;
  const always: readonly Key[] = isAdyen ? ['postalCode', 'countryCode'] : ['postalCode'];
  // For braintree, the city Sutbury comes out as locality, and an empty apt is dropped. The keys
  // in always stay even when empty.
  return Object.fromEntries(
    (Object.keys(names) as Key[])
      .filter((key) => values[key] || always.includes(key))
      .map((key) => [names[key], values[key]]),
  );
}
