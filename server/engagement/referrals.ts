import type * as Answers from '../../src/core/rest/answers';
import { liveElement } from '../pages/elements';
import { heading, html, rawHtml } from '../pages/html';
import type { PageRoute } from '../pages/page';
import { findStore } from '../stores/stores';

/** The code that a customer gives to friends. */
export const referralCouponOf = ({ first_name: name }: { readonly first_name: string }): Answers.ReferralCoupon => ({
  coupon_name: `${name.toUpperCase()}-5`,
  invite_message: `I buy my wine at Pellworth Cellars. With the code ${name.toUpperCase()}-5 you get 5% off your first order.`,
});

export const referralPages: readonly PageRoute[] = [
  {
    paths: ['/invite-friends'],
    page: ({ storeId }) => {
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
                  ${rawHtml(programme.message)}`,
              )
            : html`<p>This store has no programme for friends.</p>`
        }`,
      };
    },
  },
];
