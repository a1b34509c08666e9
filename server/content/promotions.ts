/*
 * Lists the coupons on offer; one helper writes each code into the coupon, its badge and its
 * action, so the three can't differ, and adds the discount itself last.
 */
import type * as Answers from '../../src/core/rest/answers';

const promotion = (id: string, title: string, subtitle: string, code: string, offer: object) => ({
  id,
  title,
  subtitle,
  coupon_code: code,
  theme_params: { badge: code, button_label: 'Use this code' },
  action: { type: 'useCoupon', params: { coupon_name: code } },
  ...offer,
});

export const PROMOTIONS: readonly Answers.DealRecord[] = [
  promotion('1', '10% off from $50', 'For everything that goes into one delivery.', 'HARBOR10', { percentage: 10 }),
  promotion('2', '5% off your first order', 'Welcome! The first round is a little on us.', 'WELCOME5', {
    percentage: 5,
  }),
];
