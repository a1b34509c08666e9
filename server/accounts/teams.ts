import type { Role } from '../../src/core/rest/answers';
import { perVisit } from '../per-visit';
import type { Session } from '../sessions';
import type { Account } from './accounts';

/** The client offers the first four; the last one is given by the distributor alone. */
export const ROLES = [
  { id: '31', name: 'Admin' },
  { id: '32', name: 'Buyer' },
  { id: '33', name: 'Payer' },
  { id: '34', name: 'Manager' },
  { id: '35', name: 'Auditor' },
] as const satisfies readonly Role[];

export const ADMIN = ROLES[0];
const [, BUYER, PAYER, MANAGER, AUDITOR] = ROLES;

/** What somebody may do for a business, and how far he has come with his account there. */
export interface Member {
  readonly userId: string;
  readonly role: Role;
  readonly confirmation_sent_at?: string;
  readonly confirmed_at?: string;
  readonly last_sign_in_at?: string;
  /** To the distributor's shop. */
  readonly signInCount?: number;
  /** Nothing until somebody has chosen. */
  readonly channels?: readonly string[];
  readonly blocked?: boolean;
  readonly deleted?: boolean;
}

const INVITED = { confirmation_sent_at: '2026-12-21T15:04:00Z' };
const CONFIRMED = { ...INVITED, confirmed_at: '2026-12-22T08:30:00Z' };
const ELSEWHERE = { ...CONFIRMED, last_sign_in_at: '2026-12-23T17:45:00Z', signInCount: 0 };
const ACTIVE = { ...ELSEWHERE, signInCount: 14 };

type Person = readonly [
  id: string,
  name: string,
  phone_number: string,
  role: Role,
  more: Omit<Member, 'userId' | 'role'>,
];

/** The people of the Lantern Room beside its owner. */
const PEOPLE: readonly Person[] = [
  // May look, and not change anything.
  ['9202', 'Ines Calder', '+19145550122', BUYER, ACTIVE],
  ['9203', 'Rafe Linden', '+19145550123', MANAGER, { ...ELSEWHERE, channels: ['sms', 'email'] }],
  ['9204', 'Odile Marsh', '+19145550124', ADMIN, INVITED],
  ['9205', 'Kit Barrow', '+19145550125', PAYER, { ...CONFIRMED, channels: [] }],
  ['9206', 'Jory Pell', '', AUDITOR, {}],
  ['9207', 'Mina Thorne', '+19145550127', BUYER, { ...ACTIVE, blocked: true }],
  ['9208', 'Sol Averill', '+19145550128', ADMIN, { ...ACTIVE, deleted: true }],
  ['9209', 'Wilhelmina Featherstonehaugh-Okonkwo', '+19145550129', BUYER, ACTIVE],
  ['9210', 'Dara Quill', '+19145550130', BUYER, ACTIVE],
  ['9211', 'Emeka Stroud', '+19145550132', PAYER, ACTIVE],
  ['9212', 'Fay Lorne', '+19145550133', BUYER, CONFIRMED],
  ['9213', 'Gus Teller', '+19145550134', BUYER, INVITED],
  ['9214', 'Hana Brook', '+19145550135', MANAGER, ACTIVE],
];

export const teamAccount = (
  businessId: string,
  { id, name, ...more }: Pick<Account, 'id' | 'email' | 'phone_number'> & { name: string; confirmed_at?: string },
): Account => {
  const [first_name = '', ...others] = name.split(' ');
  return {
    id,
    kind: 'storeUser',
    first_name,
    last_name: others.join(' '),
    date_of_birth: null,
    confirmed_at: '',
    role: null,
    image: null,
    addresses: [],
    billingAddresses: [],
    paymentMethods: [],
    merchantIds: [businessId],
    storeCredits: {},
    notifications: {},
    ...more,
  };
};

const isIn = ({ blocked, deleted }: Pick<Member, 'blocked' | 'deleted'>): boolean => !blocked && !deleted;

/**
 * The people of the sample businesses sign in with the password of the settings, once they have confirmed their address.
 * A blocked one has no business left to act for.
 */
export const TEAM_ACCOUNTS: readonly Account[] = [
  ...PEOPLE.map(([id, name, phone_number, , more]) => {
    const email = `${name.split(' ')[0]!.toLowerCase()}@lanternroom.example`;
    const account = teamAccount('5201', { id, name, email, phone_number, confirmed_at: more.confirmed_at ?? '' });
    return isIn(more) ? account : { ...account, merchantIds: [] };
  }),
  teamAccount('5202', {
    id: '9220',
    name: 'Aldo Finch',
    email: 'aldo@juniperoak.example',
    phone_number: '+19145550140',
    confirmed_at: ACTIVE.confirmed_at,
  }),
];

/** The people of each business, by its id. */
export const keptTeams = perVisit(
  () =>
    new Map<string, readonly Member[]>([
      [
        '5201',
        [
          { userId: '9201', role: ADMIN, ...ACTIVE },
          ...PEOPLE.map(([userId, , , role, more]) => ({ userId, role, ...more })),
        ],
      ],
      [
        '5202',
        [
          { userId: '9201', role: ADMIN, ...ACTIVE },
          { userId: '9220', role: BUYER, ...ACTIVE },
        ],
      ],
    ]),
);

/** Somebody has followed the link in his first e-mail. */
export const confirmMember = (session: Session, userId: string, confirmed_at: string): void => {
  for (const [businessId, team] of keptTeams(session)) {
    const confirmed = team.map((member) => (member.userId === userId ? { ...member, confirmed_at } : member));
    keptTeams(session).set(businessId, confirmed);
  }
};
