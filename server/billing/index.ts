/*
 * Bundles the API calls, the pages and the stylesheet of billing into one area for the server.
 */
import type { Area } from '../areas';
import { autoPayCalls } from './auto-pay-calls';
import { billingCalls } from './billing-calls';
import { billingPages } from './billing-pages';
import { chargeCalls } from './charge-calls';

export const billing: Area = {
  calls: [billingCalls, chargeCalls, autoPayCalls],
  pages: billingPages,
  styles: ['server/billing/billing.css'],
};
