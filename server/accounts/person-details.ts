/*
 * Checks and stores the name, address and phone number of users whom somebody else looks after,
 * and turns an account into the record shown to that person. detailsIn only checks and returns;
 * changePerson first fills the gaps in a request with the present values, then runs the same check
 * and stores the result.
 */
import { refuse, ResultCode } from '../rest/envelope';
import { recordOf, textOf, type RequestData } from '../rest/request-data';
import type { ApiCall } from '../rest/api';
import type { Account } from './accounts';
import { findAccount } from './sign-in';
import { namesIn } from './user-records';
import { replaceAccount } from './who';

/**
 * Trimming keeps a missing first or last name from leaving a stray space; with both missing the
 * result is empty.
 */
export const nameOf = ({ first_name, last_name }: Account): string => `${first_name} ${last_name}`.trim();

/** Name, address and number, as far as they make sense and belong to nobody else. */
export const detailsIn = (call: ApiCall, sent: RequestData, own?: Account) => {
  const [name, email] = [textOf(sent['name']).trim(), textOf(sent['email']).trim()];
  if (!name) refuse('A user needs a name.', ResultCode.missingParameter);
  if (!/^\S+@\S+$/.test(email)) refuse('A user needs an email address.', ResultCode.invalidParameter);
  // Only accounts of the same kind are compared, or store users when a new person is added, so a
  // shopper may have the same address.
  const owner = findAccount(call.session, own?.kind ?? 'storeUser', email);
  // A person may keep his own address. Without own, as for a new user, any owner leads to the
  // refusal.
  if (owner && owner.id !== own?.id) {
    refuse(`${email} already belongs to another account.`, ResultCode.invalidParameter);
  }
  return { name, email, phone_number: textOf(sent['phone_number'] ?? sent['phone']) };
};

/** Whatever the request does not speak of stays. */
export const changePerson = (call: ApiCall, account: Account): Account => {
  const sent = recordOf(call.data['entity_params']);
  // The old number stands under phone, which detailsIn reads only when phone_number is missing, so
  // a new number wins under either key.
  const known = { name: nameOf(account), email: account.email, phone: account.phone_number };
  const { name, ...details } = detailsIn(call, { ...known, ...sent }, account);
  // What counts is whether the key is there: an empty value clears the date to null, a missing key
  // keeps it.
  const date_of_birth = 'date_of_birth' in sent ? textOf(sent['date_of_birth']) || null : account.date_of_birth;
  return replaceAccount(call.session, { ...account, ...details, ...namesIn({ name }), date_of_birth });
};

/** One user as those see him who may look after him. */
export const personRecord = (account: Account) => {
  const { id, image, email, phone_number, date_of_birth } = account;
  return { id, image, name: nameOf(account), email, phone_number, date_of_birth };
};
