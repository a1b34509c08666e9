import { InjectionToken, inject } from '@angular/core';
import { later } from '../state/later';
import { type Members, membersOf } from '../state/members-of';
import { accountCalls } from './calls/account-calls';
import { catalogueCalls } from './calls/catalogue-calls';
import { marketplaceOwnerParams } from './calls/marketplace-owner';
import { PaymentMethodCalls, distributorPaymentMethodCalls, paymentMethodCalls } from './calls/payment-method-calls';
import { sessionCalls, startCalls } from './calls/start-calls';
import { RequestRoad } from './request-road';

/** The calls with which pages start. All others load with the first of them. */
function namedCalls(road: RequestRoad) {
  const catalogue = catalogueCalls(road);
  const start = startCalls(road);
  const others = later(async () => (await import('./calls/later-calls')).laterCalls(road));
  const atStart = {
    CustomerUser: membersOf(sessionCalls(road), others.CustomerUser),
    DistributorPaymentMethods: distributorPaymentMethodCalls(road),
    ...accountCalls(road),
    ...catalogue,
    ...start,
    products: membersOf(catalogue.products, others.products),
    merchants: { ...start.merchants, getMerchantMessages: others.getMerchantMessages },
  };
  return membersOf(atStart, others);
}

type NamedCalls = ReturnType<typeof namedCalls>;

/** The calls for users of every kind. A caller uses only those that the kind of the current session offers. */
export type CustomerCalls = NamedCalls['CustomerUser'] & NamedCalls['MerchantUser'] & NamedCalls['DistributorUser'];

/** The calls for whoever is signed in now. */
class CallsOfSession {
  constructor(
    private readonly road: RequestRoad,
    private readonly calls: NamedCalls,
  ) {}

  get Customer(): CustomerCalls {
    const { CustomerUser, DistributorUser, MerchantUser } = this.calls;
    if (!this.road.portfolioMode) return CustomerUser as CustomerCalls;
    return (this.isDistributorSession ? DistributorUser : MerchantUser) as CustomerCalls;
  }

  get PaymentMethods(): PaymentMethodCalls {
    if (!this.road.portfolioMode) return this.makePaymentMethodsAPI('customers');
    if (this.isDistributorSession) return this.calls.DistributorPaymentMethods as PaymentMethodCalls;
    return this.makePaymentMethodsAPI('merchants');
  }

  makePaymentMethodsAPI(kind: 'customers' | 'merchants'): PaymentMethodCalls {
    return paymentMethodCalls(this.road, kind);
  }

  get marketplaceOwnerParams() {
    return marketplaceOwnerParams(this.road);
  }

  private get isDistributorSession(): boolean {
    return this.road.actorScope === 'distributor_user';
  }
}

export interface VornNetService extends Members<RequestRoad>, Members<CallsOfSession>, NamedCalls {}

/** The platform's server, as every element and service reaches it: any request, and the calls it knows by name. */
export const VornNetService = new InjectionToken<VornNetService>('VornNetService', {
  factory: () => {
    const road = inject(RequestRoad);
    const calls = namedCalls(road);
    return membersOf(new CallsOfSession(road, calls), road, calls);
  },
});
