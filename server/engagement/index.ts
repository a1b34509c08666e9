import type { Area } from '../areas';
import { popupCalls } from './popup-calls';
import { popupPages } from './popup-pages';
import { signUpCalls } from './sign-up-calls';
import { writtenPagePages } from './written-page-pages';

/** How a store speaks with its shoppers, apart from what it sells. */
export const engagement: Area = {
  calls: [popupCalls, signUpCalls],
  pages: [...popupPages, ...writtenPagePages],
  styles: ['server/engagement/popups.css'],
};
