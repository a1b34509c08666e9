/*
 * Registers the calls by which a business manages the people who buy for it. Each user is kept in
 * two places: an account with name, address and number, and a team member with role, channels and
 * state of sign-up; teamOf joins the two for a request. Reading needs requireOwnBusiness, changing
 * needs requireAdmin, and both run before a colleague is looked up. Changes to an existing member
 * go through change, which makes sure that an administrator remains.
 */
import type * as Answers from '../../src/core/rest/answers';
import { findRecords, holds, type SearchTerms } from '../billing/record-search';
import { nextNumber } from '../per-visit';
import type { ApiCall, ApiRoutes } from '../rest/api';
import { refuse, ResultCode } from '../rest/envelope';
import { flagOf, pageOf, recordOf, textOf, textsOf } from '../rest/request-data';
import { keptAccounts, type Account } from './accounts';
import { changePerson, detailsIn, nameOf, personRecord } from './person-details';
import { ADMIN, keptTeams, ROLES, teamAccount, type Member } from './teams';
import { tradeCustomer } from './user-records';
import { replaceAccount, requireBusinessUser } from './who';

/**
 * Joined anew for each request and not stored in this form; the team itself keeps only members,
 * which point to accounts by userId.
 */
interface Colleague extends Member {
  readonly account: Account;
}

/**
 * Relies on a kept account for each member. That is why deleting a user marks the member and
 * empties parts of the account, but removes neither. Deleted and blocked members are included
 * here; colleagueIn sorts them out.
 */
const teamOf = (call: ApiCall): readonly Colleague[] =>
  (keptTeams(call.session).get(call.entity.id) ?? []).map((member) => ({
    ...member,
    account: keptAccounts(call.session).get(member.userId)!,
  }));

/** Nobody sees the people of a business that is not his. */
const requireOwnBusiness = (call: ApiCall): Account => {
  // The business in the path has to be among those of the signed-in user, so a user of several
  // businesses can look at each of them.
  const user = requireBusinessUser(call);
  return user.merchantIds.includes(call.entity.id)
    ? user
    : refuse('You may not act for this business.', ResultCode.authorizationError);
};

const isAtWork = ({ blocked, deleted }: Member): boolean => !blocked && !deleted;

/**
 * Takes the role from the team of this business, not from the account, so an administrator of one
 * business has no such rights in another. Roles are compared as objects: a copy of ADMIN with the
 * same id would not pass.
 */
const requireAdmin = (call: ApiCall): void => {
  const user = requireOwnBusiness(call);
  const own = teamOf(call).find(({ userId }) => userId === user.id);
  if (own?.role !== ADMIN) {
    refuse('Only an administrator of your business may change its users.', ResultCode.authorizationError);
  }
};

/**
 * Somebody blocked or deleted is treated like an unknown id, so the calls for single users can't
 * reach him, though the list still can.
 */
const colleagueIn = (call: ApiCall): Colleague =>
  teamOf(call).find((member) => member.userId === call.params['userId'] && isAtWork(member)) ??
  refuse('There is no such user in your business.', ResultCode.notFound);

/**
 * Builds the new team first and stores it only if a confirmed administrator is still at work.
 * Taking the role from the only one is refused, and the old team stays as it was.
 */
const change = (call: ApiCall, { userId }: Member, changes: Partial<Member>): void => {
  const team = keptTeams(call.session).get(call.entity.id) ?? [];
  const changed = team.map((member) => (member.userId === userId ? { ...member, ...changes } : member));
  // An administrator who has not even confirmed his address can't help anybody.
  if (!changed.some((member) => member.role === ADMIN && member.confirmed_at && isAtWork(member))) {
    refuse('Your business needs an administrator. Make somebody else one first.', ResultCode.invalidTransition);
  }
  keptTeams(call.session).set(call.entity.id, changed);
};

/**
 * The dates of confirmation and last sign-in are the member's, not the account's.
 */
const rowOf = ({ account, role, signInCount, ...member }: Colleague): Answers.ListedUser => ({
  id: account.id,
  image: account.image,
  user_name: nameOf(account),
  user_email: account.email,
  user_phone: account.phone_number,
  user_role_name: role.name,
  confirmation_sent_at: member.confirmation_sent_at,
  confirmed_at: member.confirmed_at,
  last_sign_in_at: member.last_sign_in_at,
  entity_metadata: { user_sign_in_count: signInCount },
});

/**
 * The user_* predicates look into the account or the role, while the last two look at the member's
 * own state.
 */
const USERS: SearchTerms<Colleague> = {
  name: 'Users',
  predicates: {
    user_email_cont: ({ account }, text) => holds(account.email, text),
    user_name_cont: ({ account }, text) => holds(nameOf(account), text),
    user_phone_cont: ({ account }, text) => holds(account.phone_number, text),
    user_role_name_cont: ({ role }, text) => holds(role.name, text),
    // Members without the flag count as not blocked, so asking for false finds them as well. The
    // same goes for deleted.
    blocked_eq: ({ blocked = false }, flag) => blocked === flagOf(flag),
    deleted_eq: ({ deleted = false }, flag) => deleted === flagOf(flag),
  },
  sortKeys: {
    'metadata.user_name': ({ account }) => nameOf(account),
    'metadata.user_email': ({ account }) => account.email,
    'metadata.user_phone': ({ account }) => account.phone_number,
    'metadata.user_role': ({ role }) => role.name,
  },
};

const wholesaleUsers = (call: ApiCall): Answers.UserList => {
  requireOwnBusiness(call);
  const found = findRecords(teamOf(call), call.data, call.data['order'], USERS);
  // user_count tells how many match in all, before the page is cut out.
  return { user_count: found.length, users: pageOf(found, call.data, 10).map(rowOf) };
};

/** A colleague's details and how far his sign-up has come, without his rights. */
const singleUser = (call: ApiCall): Answers.SingleUser => {
  requireOwnBusiness(call);
  const colleague = colleagueIn(call);
  // The record carries the name twice: as user_name from the row and as name from personRecord.
  return { ...rowOf(colleague), ...personRecord(colleague.account) };
};

const fullRecord = (call: ApiCall, { account, role, ...member }: Colleague): Answers.BusinessUser => ({
  id: account.id,
  name: nameOf(account),
  email: account.email,
  phone: account.phone_number,
  last_sign_in_at: member.last_sign_in_at,
  user_permissions_role: role,
  entity_metadata: { notification_settings: { promotional_channels: member.channels } },
  merchant: tradeCustomer(account, call.entity.id),
});

/**
 * Returns the very object from ROLES, which the comparison with ADMIN depends on. An unknown id is
 * refused.
 */
const roleNamed = (id: unknown) =>
  ROLES.find((role) => role.id === textOf(id)) ?? refuse('Please choose a role.', ResultCode.invalidParameter);

/**
 * Role and details are checked before a number is drawn or anything is stored, so a refused
 * request leaves no half-made user behind.
 */
const addUser = (call: ApiCall): Answers.BusinessUser => {
  requireAdmin(call);
  const sent = recordOf(call.data['entity_params']);
  const role = roleNamed(sent['user_permissions_role_id']);
  const details = detailsIn(call, sent);
  const id = nextNumber(call.session);
  // The account is stored before the member, because teamOf expects to find one for each member.
  const account = replaceAccount(call.session, teamAccount(call.entity.id, { id, ...details }));
  // There is no confirmed_at yet, so a new administrator does not count as the one that change
  // insists on.
  const member = { userId: id, role, confirmation_sent_at: new Date().toISOString() };
  const teams = keptTeams(call.session);
  teams.set(call.entity.id, [...(teams.get(call.entity.id) ?? []), member]);
  return fullRecord(call, { ...member, account });
};

/** Rights have a call of their own. */
const changeDetails = (call: ApiCall): Answers.CustomerSource => {
  requireAdmin(call);
  changePerson(call, colleagueIn(call).account);
  return {};
};

const changeRole = (call: ApiCall): Answers.Done => {
  requireAdmin(call);
  // A member has one role, so only the first id in the list is used.
  change(call, colleagueIn(call), { role: roleNamed(textsOf(call.data['role_ids'])[0]) });
  return {};
};

const changeChannels = (call: ApiCall): Answers.Done => {
  requireAdmin(call);
  const channels = textsOf(recordOf(call.data['notification_settings'])['promotional_channels']);
  // The channels sent replace the old ones as a whole.
  change(call, colleagueIn(call), { channels });
  return {};
};

const deleteUser = (call: ApiCall): Answers.Done => {
  requireAdmin(call);
  const colleague = colleagueIn(call);
  // Comes before the account is touched: if this is the last administrator, change refuses and his
  // address and businesses stay.
  change(call, colleague, { deleted: true });
  const { account } = colleague;
  // Somebody who works for "a" and "b" and is deleted from "a" keeps his address and "b". Somebody
  // who had only "a" ends with no business and an empty address.
  const merchantIds = account.merchantIds.filter((id) => id !== call.entity.id);
  // Nobody uses his address any more, so that he can be invited anew.
  const email = merchantIds.length ? account.email : '';
  // actingFor is cleared because signIn prefers it to the first of merchantIds and would otherwise
  // go on using the cart of a business he may have left.
  replaceAccount(call.session, { ...account, email, merchantIds, actingFor: undefined });
  return {};
};

/** The people who buy for a business, and what each of them may do. */
export const teamCalls = (api: ApiRoutes): void => {
  api.get<Answers.UserList>('merchants/:entityId/my_wholesale_users', wholesaleUsers);
  api.get<readonly Answers.Role[]>('merchants/:entityId/users/roles', (call) => {
    requireOwnBusiness(call);
    return ROLES;
  });
  api.get<Answers.SingleUser>('merchants/:entityId/users/:userId', singleUser);
  api.post<Answers.BusinessUser>('merchants/:entityId/users', addUser);
  api.put<Answers.CustomerSource>('merchants/:entityId/users/:userId', changeDetails);
  api.put<Answers.Done>('merchants/:entityId/users/:userId/update_role', changeRole);
  api.delete<Answers.Done>('merchants/:entityId/users/:userId', deleteUser);

  // A second path to the same users. It answers with the full record, including the role, which
  // the plain users path gives only by name.
  const userPath = 'merchants/:entityId/entities/merchant_app_users/:userId';
  api.get<Answers.BusinessUser>(userPath, (call) => {
    requireOwnBusiness(call);
    return fullRecord(call, colleagueIn(call));
  });
  api.patch<Answers.Done>(`${userPath}/metadata`, changeChannels);
};
