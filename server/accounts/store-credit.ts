import type { StoreCreditsHistory } from '../../src/core/rest/answers';
import { toCents } from '../carts/open-carts';
import { perVisit } from '../per-visit';
import type { Session } from '../sessions';
import type { Account } from './accounts';
import { replaceAccount } from './who';

type Entry = StoreCreditsHistory['histories'][number];

/** What came in and went out during the visit, by account, the latest first. */
const entries = perVisit(() => new Map<string, readonly Entry[]>());

export const changeCredit = (session: Session, account: Account, by: number, message: string): Account => {
  if (!by) return account;
  const value = toCents(account.storeCredit + by);
  const entry = { value_diff: by, value, message, created_at: new Date().toISOString() };
  entries(session).set(account.id, [entry, ...(entries(session).get(account.id) ?? [])]);
  return replaceAccount(session, { ...account, storeCredit: value });
};

export const creditHistoryOf = (session: Session, { id, storeCredit }: Account): StoreCreditsHistory => {
  const own = entries(session).get(id) ?? [];
  const value = toCents(own.reduce((sum, { value_diff: by }) => sum - by, storeCredit));
  const first = { value_diff: value, value, message: 'Thank you for bringing a friend' };
  return { histories: value > 0 ? [...own, { ...first, created_at: '2026-10-12T10:00:00Z' }] : own };
};
