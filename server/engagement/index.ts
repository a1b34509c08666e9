import type { Area } from '../areas';
import { dealCalls, dealPages } from './deals';
import { messagePages } from './message-pages';
import { messageCalls } from './messages';
import { outagePages } from './outage-pages';
import { policyCalls, policyPages } from './policies';
import { popupCalls } from './popup-calls';
import { popupPages } from './popup-pages';
import { referralPages } from './referrals';
import { signUpCalls } from './sign-up-calls';
import { writtenPagePages } from './written-page-pages';

/** How a store speaks with its shoppers, apart from what it sells. */
export const engagement: Area = {
  calls: [popupCalls, signUpCalls, dealCalls, messageCalls, policyCalls],
  pages: [
    ...popupPages,
    ...writtenPagePages,
    ...dealPages,
    ...messagePages,
    ...referralPages,
    ...policyPages,
    ...outagePages,
  ],
  styles: ['news', 'newsletter', 'popups'].map((name) => `server/engagement/${name}.css`),
};
