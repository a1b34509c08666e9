import { referralCouponOf } from '../engagement/referrals';
import type * as Answers from '../../src/core/rest/answers';
import { refuse, ResultCode } from '../rest/envelope';
import { findPlace } from '../stores/places';
import { pointIn } from '../stores/point-in';
import { keptAccounts, savedAddress, type Account, type SavedAddress } from './accounts';
import { webConfiguration } from '../sites/configuration';
import { nextNumber } from '../per-visit';
import { customerRecord, namesIn } from './user-records';
import { flagOf, recordOf, textOf, textsOf, type RequestData } from '../rest/request-data';
import { replaceAccount, requireConsumer } from './who';
import type { ApiCall, ApiRoutes } from '../rest/api';

const EDITABLE = ['email', 'phone_number', 'date_of_birth', 'first_name', 'last_name'] as const;

const changesFrom = (data: RequestData): Partial<Account> => ({
  ...Object.fromEntries(EDITABLE.filter((key) => data[key] !== undefined).map((key) => [key, textOf(data[key])])),
  ...namesIn(data),
});

const ADDRESS_FIELDS = [
  'street_address',
  'apt',
  'city',
  'state',
  'zipcode',
  'title',
  'recipient_name',
  'delivery_note',
  'country_code',
  'full_address',
] as const;

const addressFields = (sent: RequestData): Partial<SavedAddress> => {
  const point = pointIn(sent) ?? findPlace(textOf(sent['street_address']))?.location.coordinates;
  return {
    ...Object.fromEntries(
      ADDRESS_FIELDS.filter((key) => sent[key] !== undefined).map((key) => [key, textOf(sent[key])]),
    ),
    ...(point && { location: { type: 'Point', coordinates: point } }),
  };
};

const requireWhole = (address: SavedAddress): SavedAddress => {
  const missing = (['street_address', 'city', 'state', 'zipcode'] as const).find((key) => !address[key]);
  if (missing) refuse(`The address has no ${missing.replace('_', ' ')}.`, ResultCode.missingParameter);
  const { street_address, apt, city, state, zipcode } = address;
  return { ...address, full_address: [street_address, apt, city, `${state} ${zipcode}`].filter(Boolean).join(', ') };
};

/** Saves the list with at most one default of each kind: the last one that was marked. */
const saveAddresses = (call: ApiCall, account: Account, addresses: readonly SavedAddress[], changedId?: string) => {
  const changed = addresses.find((address) => address.id === changedId);
  const saved = addresses.map((address) => ({
    ...address,
    default: changed?.default ? address === changed : address.default,
    default_billing_address: changed?.default_billing_address ? address === changed : address.default_billing_address,
  }));
  replaceAccount(call.session, { ...account, addresses: saved });
  return { addresses: saved };
};

const addAddress = (flag: 'default' | 'default_billing_address') => (call: ApiCall) => {
  const account = requireConsumer(call);
  const id = nextNumber(call.session);
  const empty = savedAddress(id, '', '', {
    street_address: '',
    apt: '',
    city: '',
    state: '',
    zipcode: '',
    country_code: 'US',
    full_address: '',
    location: { type: 'Point', coordinates: [-73.8712, 41.0391] },
  });
  const address = requireWhole({
    ...empty,
    ...addressFields(recordOf(call.data['address'])),
    [flag]: flagOf(call.data['default']),
  });
  return { ...saveAddresses(call, account, [...account.addresses, address], id), new_address: address };
};

const refuseAddress = (call: ApiCall, id: string): never =>
  [...keptAccounts(call.session).values()].some(({ addresses }) => addresses.some((address) => address.id === id))
    ? refuse('This address belongs to somebody else.', ResultCode.authorizationError)
    : refuse('This address is gone.', ResultCode.notFound);

const changeAddress = (call: ApiCall) => {
  const account = requireConsumer(call);
  const id = call.params['addressId'] ?? '';
  const known = account.addresses.find((address) => address.id === id) ?? refuseAddress(call, id);
  const changed = requireWhole({
    ...known,
    ...addressFields(call.data),
    ...(flagOf(call.data['default']) ? { default: true } : {}),
    ...(flagOf(call.data['default_billing_address']) ? { default_billing_address: true } : {}),
  });
  return saveAddresses(
    call,
    account,
    account.addresses.map((address) => (address === known ? changed : address)),
    id,
  );
};

const deleteAddress = (call: ApiCall) => {
  const account = requireConsumer(call);
  const id = call.params['addressId'] ?? '';
  const left = account.addresses.filter((address) => address.id !== id);
  if (left.length === account.addresses.length) refuseAddress(call, id);
  return saveAddresses(call, account, left);
};

const preferencesOf = (call: ApiCall, account: Account) => {
  const chosen = textsOf(account.notifications['topics']);
  const topics = webConfiguration(call.session.site).notification_preferences.available_topics;
  return {
    promotional_channels: textsOf(account.notifications['promotional_channels']),
    topics: topics.map((topic) => ({ ...topic, subscribed: chosen.includes(topic.tag) })),
  };
};

/** Topics come as tags, or as records that say whether each is wanted. */
const chosenTopics = (value: unknown): string[] =>
  (Array.isArray(value) ? value : Object.values(recordOf(value))).flatMap((topic: unknown) => {
    const { tag, subscribed } = recordOf(topic);
    return tag === undefined ? textOf(topic) : flagOf(subscribed) ? textOf(tag) : [];
  });

/** What a signed-in shopper keeps with us: details, addresses, wishes for messages, credit. */
export const customerDetailsCalls = (api: ApiRoutes): void => {
  api.post<Answers.Done>('users/customer', (call) =>
    customerRecord(replaceAccount(call.session, { ...requireConsumer(call), ...changesFrom(call.data) })),
  );

  api.post<Answers.AddressBook>('users/customer/address', addAddress('default'));
  api.post<unknown>('users/customer/billing_address', addAddress('default_billing_address'));
  for (const kind of ['address', 'billing_address']) {
    api.post<Answers.AddressBook>(`users/customer/${kind}/:addressId`, changeAddress);
    api.delete<Answers.AddressBook>(`users/customer/${kind}/:addressId`, deleteAddress);
  }

  api.get<Answers.NotificationPreferences>('users/customer/merchant/:merchantId/notification_preference', (call) =>
    preferencesOf(call, requireConsumer(call)),
  );
  api.post<Answers.Done>('users/customer/merchant/:merchantId/notification_preference', (call) => {
    const account = requireConsumer(call);
    const notifications = {
      ...account.notifications,
      promotional_channels: textsOf(call.data['promotional_channels']),
      ...(call.data['topics'] === undefined ? {} : { topics: chosenTopics(call.data['topics']) }),
    };
    return preferencesOf(call, replaceAccount(call.session, { ...account, notifications }));
  });

  api.get<Answers.StoreCreditsHistory>('users/customer/merchant/:merchantId/store_credit/histories', (call) => {
    const value = requireConsumer(call).storeCredit;
    const entry = {
      value_diff: value,
      value,
      message: 'Thank you for bringing a friend',
      created_at: '2026-10-12T10:00:00Z',
    };
    return { histories: value > 0 ? [entry] : [] };
  });
  api.get<Answers.MerchantRelatedInfo>('users/customer/merchant/:merchantId', (call) => {
    const account = requireConsumer(call);
    return {
      store_credits: account.storeCredit,
      payment_credits: 0,
      overall_credits: account.storeCredit,
      referral_coupon: referralCouponOf(account),
    };
  });
  // A phone app ties its customer to the store, for push messages.
  api.post<unknown>('users/customer/merchant/:merchantId', (call) => customerRecord(requireConsumer(call)));
};
