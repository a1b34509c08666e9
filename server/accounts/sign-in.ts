import type { PlatformSettings } from '../settings';
import { keptAccounts, type Account } from './accounts';
import { mergeGuestCarts } from '../carts/open-carts';
import { textOf } from '../rest/request-data';
import type { Session } from '../sessions';

export const findAccount = (session: Session, kind: Account['kind'], email: unknown): Account | undefined =>
  [...keptAccounts(session).values()].find(
    (account) => account.kind === kind && account.email.toLowerCase() === textOf(email).trim().toLowerCase(),
  );

export const hasNoPassword = ({ madeAt, password }: Account): boolean =>
  madeAt === 'the till' && password === undefined;

/** Accounts without a password of their own take that of the settings. */
export const passwordFits = (settings: PlatformSettings, account: Account, password: unknown): boolean =>
  !hasNoPassword(account) && textOf(password) === (account.password ?? settings.samplePassword);

/** From here on the browser belongs to this person. His cart from before comes along, or that of his bar. */
export const signIn = (session: Session, account: Account): void => {
  if (account.kind === 'consumer') mergeGuestCarts(session, `consumer:${account.id}`);
  if (account.kind === 'storeUser') mergeGuestCarts(session, `business:${account.actingFor ?? account.merchantIds[0]}`);
  session.signedIn[account.kind] = account.id;
};

export const signOutEverybody = (session: Session): void => {
  delete session.signedIn.consumer;
  delete session.signedIn.storeUser;
  delete session.signedIn.distributorUser;
};
