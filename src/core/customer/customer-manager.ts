/*
 * Joins session, details and account calls into one injectable object, so that callers need not
 * know which part does what. The account part comes by a dynamic import and is reached through
 * `later`, apart from the other two.
 */
import { InjectionToken, Injector, inject } from '@angular/core';
import { type Later, later } from '../state/later';
import { type Members, membersOf } from '../state/members-of';
import type { CustomerAccount } from './customer-account';
import { CustomerDetails } from './customer-details';
import type { LostAnswers } from './lost-answers';
import { CustomerSession } from './customer-session';

export type { CustomerCallback, EntityUserType } from './customer-session';

type AccountCalls = Omit<Members<CustomerAccount>, 'sendOrFind'>;

export interface CustomerManager
  extends Members<CustomerSession>, Members<CustomerDetails>, Later<AccountCalls>, Members<LostAnswers> {}

function customerManager(): CustomerManager {
  // Kept because `inject` no longer works after the `await` below, when the account class is
  // finally looked up.
  const injector = inject(Injector);
  const session = inject(CustomerSession);
  const account = later<AccountCalls>(async () => injector.get((await import('./customer-account')).CustomerAccount));
  return membersOf(session, inject(CustomerDetails), account) as CustomerManager;
}

/** The page's customer: who he is, and what he does with his account. */
export const CustomerManager = new InjectionToken<CustomerManager>('CustomerManager', { factory: customerManager });
