/*
 * Keeps the two address books of a consumer, one for goods and one for bills, behind the same
 * three handlers. Each handler builds a new account with the changed list and hands it to `save`,
 * which settles the defaults, replaces the record and answers with the whole list. Changing and
 * removing go through `find` first, which ties the address to whoever is signed in. Only addresses
 * for goods get a location.
 */
import type * as Answers from '../../src/core/rest/answers';
import { nextNumber } from '../per-visit';
import type { ApiCall, ApiRoutes } from '../rest/api';
import { refuse, ResultCode } from '../rest/envelope';
import { flagOf, recordOf, textOf, type RequestData } from '../rest/request-data';
import { findPlace } from '../stores/places';
import { pointIn } from '../stores/point-in';
import { keptAccounts, type Account, type BillingAddress, type SavedAddress } from './accounts';
import { replaceAccount, requireConsumer } from './who';

/** Goods and bills have a list each, and an address is known in its own list only. */
type List = 'addresses' | 'billingAddresses';

/**
 * What a caller may set as text. `id`, `full_address` and the location are missing on purpose of
 * the merge: they are worked out here, and the default flags are read apart.
 */
const TEXTS = [
  'street_address',
  'apt',
  'city',
  'state',
  'zipcode',
  'title',
  'recipient_name',
  'delivery_note',
  'country_code',
] as const;

/**
 * Keys that weren't sent are left out rather than set to `undefined`, because the result is spread
 * over an older address and would wipe its values.
 */
const textsIn = (sent: RequestData): Partial<BillingAddress> =>
  Object.fromEntries(TEXTS.filter((key) => sent[key] !== undefined).map((key) => [key, textOf(sent[key])]));

const EMPTY: BillingAddress = {
  id: '',
  title: '',
  recipient_name: '',
  delivery_note: '',
  street_address: '',
  apt: '',
  city: '',
  state: '',
  zipcode: '',
  country_code: 'US',
  full_address: '',
  default: false,
  default_billing_address: false,
};

/**
 * Longitude before latitude, as in a GeoJSON point.
 */
const TOWN = [-73.8712, 41.0391] as const;

/**
 * Names the first gap, then writes `full_address` anew so that it can't lag behind its parts.
 * Without an `apt`, `12 Weir Street`, `Ellery`, `NY` and `10988` become `12 Weir Street, Ellery,
 * NY 10988`.
 */
const requireWhole = (address: BillingAddress): BillingAddress => {
  const missing = (['street_address', 'city', 'state', 'zipcode'] as const).find((key) => !address[key]);
  if (missing) refuse(`The address has no ${missing.replace('_', ' ')}.`, ResultCode.missingParameter);
  const { street_address, apt, city, state, zipcode } = address;
  return { ...address, full_address: [street_address, apt, city, `${state} ${zipcode}`].filter(Boolean).join(', ') };
};

/** Where goods have to go. An address that says nothing of it is looked up anew, since it may be another one now. */
const placed = (address: BillingAddress, sent: RequestData): SavedAddress => {
  // A point that was sent goes before the known place of the street; a street that nobody knows
  // ends up in the town.
  const coordinates = pointIn(sent) ?? findPlace(address.street_address)?.location.coordinates ?? TOWN;
  return { ...address, location: { type: 'Point', coordinates } };
};

/** Goods go to one address by default, and all bills to one of either list. */
const withOneDefault = (account: Account, list: List, id: string): Account => {
  // Expects the account with its list already changed. After a removal nothing is found here, and
  // the remaining flags stay as they are.
  const changed = account[list].find((address) => address.id === id);
  // The same wish has two names: a billing address takes the bills by `default`, an address for
  // goods by `default_billing_address`. Making `851` the default for bills therefore clears that
  // flag on all addresses for goods, but leaves their own `default`.
  const getsBills = list === 'addresses' ? changed?.default_billing_address : changed?.default;
  return {
    ...account,
    addresses: account.addresses.map((address) => ({
      ...address,
      default: list === 'addresses' && changed?.default ? address === changed : address.default,
      default_billing_address: getsBills ? address === changed : address.default_billing_address,
    })),
    billingAddresses: account.billingAddresses.map((address) => ({
      ...address,
      default: getsBills ? address === changed : address.default,
    })),
  };
};

const save = (call: ApiCall, list: List, account: Account, changedId: string) => ({
  addresses: replaceAccount(call.session, withOneDefault(account, list, changedId))[list],
});

const find = (call: ApiCall, list: List): { account: Account; id: string; known: BillingAddress } => {
  const account = requireConsumer(call);
  const id = call.params['addressId'] ?? '';
  const known = account[list].find((address) => address.id === id);
  if (known) return { account, id, known };
  // Other accounts are searched just to tell a foreign address from one that is gone. An id from
  // the consumer's other list counts as gone.
  const others = [...keptAccounts(call.session).values()].filter((other) => other.id !== account.id);
  return others.some((other) => other[list].some((address) => address.id === id))
    ? refuse('This address belongs to somebody else.', ResultCode.authorizationError)
    : refuse('This address is gone.', ResultCode.notFound);
};

const add = (list: List) => (call: ApiCall) => {
  const account = requireConsumer(call);
  const id = nextNumber(call.session);
  const sent = recordOf(call.data['address']);
  // A new address comes nested under `address` with its `default` flag beside it, whereas `change`
  // reads everything from the top level.
  const whole = requireWhole({ ...EMPTY, ...textsIn(sent), id, default: flagOf(call.data['default']) });
  const address = list === 'addresses' ? placed(whole, sent) : whole;
  const book = save(call, list, { ...account, [list]: [...account[list], address] }, id);
  return { ...book, new_address: address };
};

const change = (list: List) => (call: ApiCall) => {
  const { account, id, known } = find(call, list);
  // Flags can be switched on here, not off: a default ends when another address takes it over.
  const whole = requireWhole({
    ...known,
    ...textsIn(call.data),
    ...(flagOf(call.data['default']) ? { default: true } : {}),
    ...(flagOf(call.data['default_billing_address']) ? { default_billing_address: true } : {}),
  });
  // A new title or note must not move the address. Its old location then comes along in the spread
  // of `known`, though the type of `whole` doesn't show it.
  const hasMoved = pointIn(call.data) !== undefined || call.data['street_address'] !== undefined;
  const changed = list === 'addresses' && hasMoved ? placed(whole, call.data) : whole;
  return save(
    call,
    list,
    { ...account, [list]: account[list].map((address) => (address === known ? changed : address)) },
    id,
  );
};

const remove = (list: List) => (call: ApiCall) => {
  const { account, id, known } = find(call, list);
  return save(call, list, { ...account, [list]: account[list].filter((address) => address !== known) }, id);
};

export const addressCalls = (api: ApiRoutes): void => {
  for (const [path, list] of [
    ['address', 'addresses'],
    ['billing_address', 'billingAddresses'],
  ] as const) {
    api.post<Answers.AddressBook>(`users/customer/${path}`, add(list));
    api.post<Answers.AddressBook>(`users/customer/${path}/:addressId`, change(list));
    api.delete<Answers.AddressBook>(`users/customer/${path}/:addressId`, remove(list));
  }
};
