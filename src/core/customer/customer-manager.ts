import { InjectionToken, Injector, inject } from '@angular/core';
import { LATER, type Later, later } from '../state/later';
import { type Members, membersOf } from '../state/members-of';
import type { CustomerAccount } from './customer-account';
import { CustomerDetails } from './customer-details';
import { CustomerSession } from './customer-session';
import { GoogleOneTapAuthService } from './google-one-tap-auth.service';

export type { CustomerCallback, EntityUserType } from './customer-session';

type AccountCalls = Members<CustomerAccount>;

export interface CustomerManager extends Members<CustomerSession>, Members<CustomerDetails>, Later<AccountCalls> {}

function customerManager(): CustomerManager {
  const injector = inject(Injector);
  const session = inject(CustomerSession);
  const oneTapSignIn = inject(GoogleOneTapAuthService);
  const account = later<AccountCalls>(
    {
      signIn: LATER,
      facebookSignIn: LATER,
      googleSignIn: LATER,
      googleNonJwtSignIn: LATER,
      appleSignIn: LATER,
      tokenLogIn: LATER,
      oneTimePasswordVerify: LATER,
      signUp: LATER,
      tokenSignUp: LATER,
      updateDetails: LATER,
      updateSingleUserDetails: LATER,
      addAddress: LATER,
      setDefaultAddress: LATER,
      setDefaultBillingAddress: LATER,
      deleteAddress: LATER,
      setDefaultPaymentMethod: LATER,
      deletePaymentMethod: LATER,
      addPaymentMethod: LATER,
    },
    () => import('./customer-account').then((module) => injector.get(module.CustomerAccount)),
  );
  const manager = membersOf(session, inject(CustomerDetails), account);
  session.onNobody = () => oneTapSignIn.init(manager);
  return manager;
}

/** The page's customer: who he is, and what he does with his account. */
export const CustomerManager = new InjectionToken<CustomerManager>('CustomerManager', { factory: customerManager });
