import type { RequestRoad } from '../request-road';
import { billingCalls } from './billing-calls';
import { distributorUserCalls, merchantUserCalls } from './business-calls';
import { checkoutCalls } from './checkout-calls';
import { clubCalls } from './club-calls';
import { addressCalls, consumerCalls } from './consumer-calls';
import { contentCalls } from './content-calls';
import { orderCalls } from './order-calls';
import { productCalls } from './product-calls';
import { storeCalls } from './store-calls';
import { userCalls } from './user-calls';

/** The calls that most pages never make. Their code arrives with the first of them. */
export const laterCalls = (road: RequestRoad) => ({
  CustomerUser: consumerCalls(road),
  MerchantUser: merchantUserCalls(road),
  DistributorUser: distributorUserCalls(road),
  Addresses: addressCalls(road),
  ...userCalls(road),
  ...productCalls(road),
  ...contentCalls(road),
  ...storeCalls(road),
  ...checkoutCalls(road),
  ...orderCalls(road),
  ...billingCalls(road),
  ...clubCalls(road),
});
