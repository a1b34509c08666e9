/*
 * Lists, shows and changes the distributor's own users. Each route calls requireRepresentative
 * before it looks up anybody else, and a change also needs the admin role. Single users are found
 * in the same filtered list that the overview page is made from, so the id of a shopper or store
 * user leads to "not found" rather than to his account.
 */
import type * as Answers from '../../src/core/rest/answers';
import { findRecords, holds, type SearchTerms } from '../billing/record-search';
import type { ApiCall, ApiRoutes } from '../rest/api';
import { refuse, ResultCode } from '../rest/envelope';
import { pageOf } from '../rest/request-data';
import { DISTRIBUTOR } from '../stores/stores';
import { keptAccounts, type Account } from './accounts';
import { changePerson, nameOf, personRecord } from './person-details';
import { requireBusinessUser } from './who';

/**
 * Each predicate is named after the request field that carries its search text. There are no sort
 * keys, in line with the empty order passed to findRecords below.
 */
const REPRESENTATIVES: SearchTerms<Account> = {
  name: 'Representatives',
  predicates: {
    email_cont: ({ email }, text) => holds(email, text),
    name_cont: (account, text) => holds(nameOf(account), text),
    phone_number_cont: ({ phone_number }, text) => holds(phone_number, text),
  },
  sortKeys: {},
};

/**
 * Two things have to hold: the signed-in user is of the distributor's kind, and the path names
 * this one distributor. A store user fails the first, a wrong entity in the path the second.
 */
const requireRepresentative = (call: ApiCall): Account => {
  const user = requireBusinessUser(call);
  return user.kind === 'distributorUser' && call.entity.id === DISTRIBUTOR.id
    ? user
    : refuse('You do not work for this distributor.', ResultCode.authorizationError);
};

/**
 * Kind alone is enough here, without comparing ids, because requireRepresentative has already tied
 * the call to the single distributor.
 */
const representativesOf = (call: ApiCall): readonly Account[] =>
  [...keptAccounts(call.session).values()].filter(({ kind }) => kind === 'distributorUser');

const representativeIn = (call: ApiCall): Account =>
  representativesOf(call).find(({ id }) => id === call.params['userId']) ??
  refuse('There is no such user at your distributor.', ResultCode.notFound);

/**
 * The last sign-in and signed_in_to_target are fixed values, the same for each user; role and
 * confirmation come from the account.
 */
const recordOf = (account: Account): Answers.SingleUser => ({
  ...personRecord(account),
  role: account.role,
  confirmed_at: account.confirmed_at,
  last_sign_in_at: '2026-12-30T09:12:00Z',
  signed_in_to_target: true,
});

/** The distributor's own people, for those who belong to them. */
export const representativeCalls = (api: ApiRoutes): void => {
  api.get<Answers.UserList>('distributors/:entityId/users', (call) => {
    requireRepresentative(call);
    // The count is taken before the page is cut out, so user_count covers all matches and not just
    // the rows returned.
    const found = findRecords(representativesOf(call), call.data, '', REPRESENTATIVES);
    return { user_count: found.length, users: pageOf(found, call.data, 10).map(recordOf) };
  });
  api.get<Answers.SingleUser>('distributors/:entityId/users/:userId', (call) => {
    requireRepresentative(call);
    return recordOf(representativeIn(call));
  });
  api.put<Answers.CustomerSource>('distributors/:entityId/users/:userId', (call) => {
    // The role is that of the person asking, not of the user to be changed. Reading is open to the
    // distributor's other users too.
    if (requireRepresentative(call).role !== 'admin') {
      refuse('Only an administrator of the distributor may change its users.', ResultCode.authorizationError);
    }
    return { ...recordOf(changePerson(call, representativeIn(call))) };
  });
};
