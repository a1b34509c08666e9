/*
 * Keeps a shopper's credit at each store together with a log of its changes during the visit.
 * changeCredit writes the balance and the log entry in one go, and creditHistoryOf compares the
 * two to find what was there before. A balance changed in another way would therefore show up as
 * part of the opening credit.
 */
import type { StoreCreditsHistory } from '../../src/core/rest/answers';
import { toCents } from '../carts/open-carts';
import { perVisit } from '../per-visit';
import type { Session } from '../sessions';
import { termsOf } from '../stores/store-terms';
import type { Account } from './accounts';
import { replaceAccount } from './who';

/** Some stores count in points, and write what can be spent so; the whole value and the history stay money. */
export const countedBy = (storeId: string, amount: number): number => {
  // At a factor of 100, an amount of 12.5 becomes 1250 points; without a factor one point equals
  // one unit of money.
  const { store_credit_points_mode: isInPoints, store_credit_points_factor: factor } = termsOf(storeId).loyaltyProgram;
  return isInPoints ? toCents(amount * (factor ?? 1)) : amount;
};

type Entry = StoreCreditsHistory['histories'][number];

/** What came in and went out during the visit, by account and store, the latest first. */
const entries = perVisit(() => new Map<string, readonly Entry[]>());
const keyOf = ({ id }: Account, storeId: string): string => `${id} at ${storeId}`;

/**
 * Returns the account with the new balance. Callers have to go on with that one, since the object
 * passed in still holds the old balance.
 */
export const changeCredit = (
  session: Session,
  account: Account,
  storeId: string,
  by: number,
  message: string,
): Account => {
  // A change of zero leaves no entry in the history and gives back the same account.
  if (!by) return account;
  const key = keyOf(account, storeId);
  // Rounded so that sums of fractions don't drift: 0.1 and 0.2 make 0.3.
  const value = toCents((account.storeCredits[storeId] ?? 0) + by);
  const entry = { value_diff: by, value, message, created_at: new Date().toISOString() };
  entries(session).set(key, [entry, ...(entries(session).get(key) ?? [])]);
  return replaceAccount(session, { ...account, storeCredits: { ...account.storeCredits, [storeId]: value } });
};

export const creditHistoryOf = (session: Session, account: Account, storeId: string): StoreCreditsHistory => {
  const own = entries(session).get(keyOf(account, storeId)) ?? [];
  // Takes the visit's changes back off the present balance: with 20 now and entries of -5 and +10,
  // the shopper began with 20 + 5 - 10 = 15.
  const value = toCents(own.reduce((sum, { value_diff: by }) => sum - by, account.storeCredits[storeId] ?? 0));
  const first = { value_diff: value, value, message: 'Thank you for bringing a friend' };
  // The opening credit goes last because it is the oldest, and is left out when there was none.
  return { histories: value > 0 ? [...own, { ...first, created_at: '2026-10-12T10:00:00Z' }] : own };
};
