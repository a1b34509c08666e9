import type { Area } from '../areas';
import { billingCalls } from './billing-calls';
import { billingPages } from './billing-pages';

export const billing: Area = {
  calls: [billingCalls],
  pages: billingPages,
  styles: ['server/billing/billing.css'],
};
