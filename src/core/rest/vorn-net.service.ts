import { Injectable } from '@angular/core';
import { accountCalls } from './calls/account-calls';
import { catalogueCalls } from './calls/catalogue-calls';
import { marketplaceOwnerParams } from './calls/marketplace-owner';
import { PaymentMethodCalls, distributorPaymentMethodCalls, paymentMethodCalls } from './calls/payment-method-calls';
import { sessionCalls, startCalls } from './calls/start-calls';
import { offerLaterCalls } from './late-calls';
import { RequestRoad } from './request-road';

function namedCalls(road: RequestRoad) {
  const account = accountCalls(road);
  const start = startCalls(road);
  const later = offerLaterCalls(road);
  return {
    ...later,
    CustomerUser: { ...later.CustomerUser, ...sessionCalls(road) },
    DistributorPaymentMethods: distributorPaymentMethodCalls(road),
    ...account,
    ...catalogueCalls(road),
    ...start,
    merchants: { ...start.merchants, getMerchantMessages: account.getMerchantMessages },
  };
}

type NamedCalls = ReturnType<typeof namedCalls>;

/** The calls for users of every kind. A caller uses only those that the kind of the current session offers. */
export type CustomerCalls = NamedCalls['CustomerUser'] & NamedCalls['MerchantUser'] & NamedCalls['DistributorUser'];

class RoadWithCalls extends RequestRoad {
  constructor() {
    super();
    Object.assign(this, namedCalls(this));
  }
}

const NamedCallsRoad = RoadWithCalls as new () => RequestRoad & NamedCalls;

/** The platform's server, as every element and service reaches it: any request, and the calls it knows by name. */
@Injectable({ providedIn: 'root' })
export class VornNetService extends NamedCallsRoad {
  /** The calls for the users of the current session's kind. */
  get Customer(): CustomerCalls {
    if (!this.portfolioMode) return this.CustomerUser as CustomerCalls;
    return (this.isDistributorSession ? this.DistributorUser : this.MerchantUser) as CustomerCalls;
  }

  get PaymentMethods(): PaymentMethodCalls {
    if (!this.portfolioMode) return this.makePaymentMethodsAPI('customers');
    if (this.isDistributorSession) return this.DistributorPaymentMethods as PaymentMethodCalls;
    return this.makePaymentMethodsAPI('merchants');
  }

  makePaymentMethodsAPI(kind: 'customers' | 'merchants'): PaymentMethodCalls {
    return paymentMethodCalls(this, kind);
  }

  get marketplaceOwnerParams() {
    return marketplaceOwnerParams(this);
  }

  private get isDistributorSession(): boolean {
    return this.actorScope === 'distributor_user';
  }
}
