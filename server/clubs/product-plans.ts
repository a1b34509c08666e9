import type { ProductPlan } from '../../src/core/rest/answers';

const plan = (id: string, discount: number, cycle: string, name: string): ProductPlan => ({
  id,
  name,
  cycle,
  cycle_friendly_name: name,
  subscriber_discount_amount: discount,
});

export const PRODUCT_PLANS: readonly ProductPlan[] = [
  plan('1601', 15, 'month', 'Monthly'),
  plan('1602', 10, 'quarter', 'Quarterly'),
];

/** The house wines come on subscription, and of the Ximorra only the youngest vintage. */
export const hasPlans = (optionId: string): boolean => /^(6101|6102|6103)1/.test(optionId);
