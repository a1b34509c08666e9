import type * as Answers from '../../src/core/rest/answers';
import { findRecords, holds, type SearchTerms } from '../billing/record-search';
import { nextNumber } from '../per-visit';
import type { ApiCall, ApiRoutes } from '../rest/api';
import { refuse, ResultCode } from '../rest/envelope';
import { flagOf, pageOf, recordOf, textOf, textsOf, type RequestData } from '../rest/request-data';
import { keptAccounts, type Account } from './accounts';
import { findAccount } from './sign-in';
import { ADMIN, keptTeams, ROLES, teamAccount, type Member } from './teams';
import { tradeCustomer } from './user-records';
import { replaceAccount, requireBusinessUser } from './who';

interface Colleague extends Member {
  readonly account: Account;
}

const nameOf = ({ first_name, last_name }: Account): string => `${first_name} ${last_name}`.trim();

const teamOf = (call: ApiCall): readonly Colleague[] =>
  (keptTeams(call.session).get(call.entity.id) ?? []).map((member) => ({
    ...member,
    account: keptAccounts(call.session).get(member.userId)!,
  }));

/** Nobody sees the people of a business that is not his. */
const requireOwnBusiness = (call: ApiCall): Account => {
  const user = requireBusinessUser(call);
  return user.merchantIds.includes(call.entity.id)
    ? user
    : refuse('You may not act for this business.', ResultCode.authorizationError);
};

const isAtWork = ({ blocked, deleted }: Member): boolean => !blocked && !deleted;

const requireAdmin = (call: ApiCall): void => {
  const user = requireOwnBusiness(call);
  const own = teamOf(call).find(({ userId }) => userId === user.id);
  if (own?.role !== ADMIN) {
    refuse('Only an administrator of your business may change its users.', ResultCode.authorizationError);
  }
};

const colleagueIn = (call: ApiCall): Colleague =>
  teamOf(call).find((member) => member.userId === call.params['userId'] && isAtWork(member)) ??
  refuse('There is no such user in your business.', ResultCode.notFound);

const change = (call: ApiCall, { userId }: Member, changes: Partial<Member>): void => {
  const team = keptTeams(call.session).get(call.entity.id) ?? [];
  const changed = team.map((member) => (member.userId === userId ? { ...member, ...changes } : member));
  // Who has not even confirmed his address can't help anybody.
  if (!changed.some((member) => member.role === ADMIN && member.confirmed_at && isAtWork(member))) {
    refuse('Your business needs an administrator. Make somebody else one first.', ResultCode.invalidTransition);
  }
  keptTeams(call.session).set(call.entity.id, changed);
};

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

const USERS: SearchTerms<Colleague> = {
  name: 'Users',
  predicates: {
    user_email_cont: ({ account }, text) => holds(account.email, text),
    user_name_cont: ({ account }, text) => holds(nameOf(account), text),
    user_phone_cont: ({ account }, text) => holds(account.phone_number, text),
    user_role_name_cont: ({ role }, text) => holds(role.name, text),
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
  return { user_count: found.length, users: pageOf(found, call.data, 10).map(rowOf) };
};

const REPRESENTATIVES: SearchTerms<Account> = {
  name: 'Representatives',
  predicates: {
    email_cont: ({ email }, text) => holds(email, text),
    name_cont: (account, text) => holds(nameOf(account), text),
    phone_number_cont: ({ phone_number }, text) => holds(phone_number, text),
  },
  sortKeys: {},
};

/** The distributor's own people, for those who belong to them. */
const representatives = (call: ApiCall): Answers.UserList => {
  if (requireBusinessUser(call).kind !== 'distributorUser') {
    refuse('You do not work for this distributor.', ResultCode.authorizationError);
  }
  const all = [...keptAccounts(call.session).values()].filter(({ kind }) => kind === 'distributorUser');
  const found = findRecords(all, call.data, '', REPRESENTATIVES);
  const users = pageOf(found, call.data, 10).map((account) => {
    const { id, image, email, phone_number, role, confirmed_at } = account;
    return { id, image, name: nameOf(account), email, phone_number, role, confirmed_at };
  });
  return { user_count: found.length, users };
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

const roleNamed = (id: unknown) =>
  ROLES.find((role) => role.id === textOf(id)) ?? refuse('Please choose a role.', ResultCode.invalidParameter);

/** Name, address and number, as far as they make sense and belong to nobody else. */
const detailsIn = (call: ApiCall, sent: RequestData, phone: unknown, own?: Account) => {
  const [name, email] = [textOf(sent['name']).trim(), textOf(sent['email']).trim()];
  if (!name) refuse('A user needs a name.', ResultCode.missingParameter);
  if (!/^\S+@\S+$/.test(email)) refuse('A user needs an email address.', ResultCode.invalidParameter);
  const owner = findAccount(call.session, 'storeUser', email);
  if (owner && owner.id !== own?.id) {
    refuse(`${email} already belongs to another account.`, ResultCode.invalidParameter);
  }
  return { name, email, phone_number: textOf(phone) };
};

const addUser = (call: ApiCall): Answers.BusinessUser => {
  requireAdmin(call);
  const sent = recordOf(call.data['entity_params']);
  const role = roleNamed(sent['user_permissions_role_id']);
  const details = detailsIn(call, sent, sent['phone_number']);
  const id = nextNumber(call.session);
  const account = replaceAccount(call.session, teamAccount(call.entity.id, { id, ...details }));
  const member = { userId: id, role, confirmation_sent_at: new Date().toISOString() };
  const teams = keptTeams(call.session);
  teams.set(call.entity.id, [...(teams.get(call.entity.id) ?? []), member]);
  return fullRecord(call, { ...member, account });
};

/** Rights have a call of their own. */
const changeDetails = (call: ApiCall): Answers.CustomerSource => {
  requireAdmin(call);
  const { account } = colleagueIn(call);
  const sent = recordOf(call.data['entity_params']);
  const { name, ...details } = detailsIn(call, sent, sent['phone'], account);
  const [first_name = '', ...others] = name.split(' ');
  replaceAccount(call.session, { ...account, ...details, first_name, last_name: others.join(' ') });
  return {};
};

const changeRole = (call: ApiCall): Answers.Done => {
  requireAdmin(call);
  change(call, colleagueIn(call), { role: roleNamed(textsOf(call.data['role_ids'])[0]) });
  return {};
};

const changeChannels = (call: ApiCall): Answers.Done => {
  requireAdmin(call);
  const channels = textsOf(recordOf(call.data['notification_settings'])['promotional_channels']);
  change(call, colleagueIn(call), { channels });
  return {};
};

const deleteUser = (call: ApiCall): Answers.Done => {
  requireAdmin(call);
  const colleague = colleagueIn(call);
  change(call, colleague, { deleted: true });
  const { account } = colleague;
  const merchantIds = account.merchantIds.filter((id) => id !== call.entity.id);
  // Nobody uses his address any more, so that he can be invited anew.
  const email = merchantIds.length ? account.email : '';
  replaceAccount(call.session, { ...account, email, merchantIds, actingFor: undefined });
  return {};
};

/** Who buys for a business, and what each of them may do. */
export const teamCalls = (api: ApiRoutes): void => {
  api.get<Answers.UserList>('merchants/:entityId/my_wholesale_users', wholesaleUsers);
  api.get<Answers.UserList>('distributors/:entityId/users', representatives);
  api.get<readonly Answers.Role[]>('merchants/:entityId/users/roles', (call) => {
    requireOwnBusiness(call);
    return ROLES;
  });
  api.post<Answers.BusinessUser>('merchants/:entityId/users', addUser);
  api.put<Answers.CustomerSource>('merchants/:entityId/users/:userId', changeDetails);
  api.put<Answers.Done>('merchants/:entityId/users/:userId/update_role', changeRole);
  api.delete<Answers.Done>('merchants/:entityId/users/:userId', deleteUser);

  const userPath = 'merchants/:entityId/entities/merchant_app_users/:userId';
  api.get<Answers.BusinessUser>(userPath, (call) => {
    requireOwnBusiness(call);
    return fullRecord(call, colleagueIn(call));
  });
  api.patch<Answers.Done>(`${userPath}/metadata`, changeChannels);
};
