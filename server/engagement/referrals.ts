/*
 * Builds the coupon that a customer passes on, and the page that presents the store's programme
 * for friends. Both start from the store's referral_program and cope with a store that has none:
 * the coupon is then null, and the page says so in a sentence.
 */
import type * as Answers from '../../src/core/rest/answers';
import { liveElement } from '../pages/elements';
import { heading, html, rawHtml } from '../pages/html';
import type { PageRoute } from '../pages/page';
import { findStore, type StoreRecord } from '../stores/stores';

/** The code that a customer gives to friends. */
export const referralCouponOf = (
  { first_name }: { readonly first_name: string },
  { name, referral_program: programme }: StoreRecord,
): Answers.ReferralCoupon | null => {
  if (!programme) return null;
  const { amount, percentage } = programme;
  // An amount goes before a percentage. For Ann, an amount of 10 gives ANN-10 and a gift of $10;
  // with no amount and a percentage of 15 it is ANN-15 and 15%.
  const coupon_name = `${first_name.toUpperCase()}-${amount ?? percentage}`;
  const gift = amount ? `$${amount}` : `${percentage}%`;
  return {
    coupon_name,
    invite_message: `I buy my wine at ${name}. With the code ${coupon_name} you get ${gift} off your first order.`,
  };
};

export const referralPages: readonly PageRoute[] = [
  {
    paths: ['/invite-friends'],
    page: ({ storeId }) => {
      // An unknown store ends up like one without a programme.
      const programme = findStore(storeId)?.referral_program;
      return {
        title: 'Invite friends',
        main: html`${heading('Invite friends')}
        ${
          programme
            ? liveElement(
                'mobile-referral-page',
                {},
                html`<h2>${programme.title}</h2>
                  ${rawHtml(programme.message ?? '')}`,
              )
            : html`<p>This store has no programme for friends.</p>`
        }`,
      };
    },
  },
];
