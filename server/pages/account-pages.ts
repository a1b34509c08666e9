import { elementPage } from './elements';
import { html } from './html';
import type { PageRoute } from './page';

const KINDS_OF_CHECKOUT: Readonly<Record<string, string>> = {
  'event-id': 'events',
  'wine-club-id': 'wine-club',
};

/** Cart, checkout and everything about the visitor's account. Each is one live element. */
export const accountPages: readonly PageRoute[] = [
  {
    paths: ['/cart'],
    page: (visit) => ({
      title: 'Your cart',
      main: elementPage('Your cart', 'cart-page', { merchantId: visit.storeId }, 'Loading your cart…'),
    }),
  },
  {
    paths: ['/checkout'],
    page: (visit) => {
      const [key, context] = Object.entries(KINDS_OF_CHECKOUT).find(([name]) => visit.query.has(name)) ?? [];
      return {
        title: 'Checkout',
        main: elementPage(
          'Checkout',
          'checkout',
          {
            merchantId: visit.storeId,
            context: context ?? visit.query.get('checkoutType') ?? 'products',
            contextId: key && visit.query.get(key),
            cartId: visit.query.get('cart-id'),
          },
          'Getting your order ready…',
        ),
      };
    },
  },
  {
    paths: ['/profile'],
    page: () => ({
      title: 'Your account',
      main: elementPage('Your account', 'profile-page', {}, 'Loading your account…'),
    }),
  },
  {
    paths: ['/login'],
    page: () => ({
      title: 'Sign in',
      main: elementPage('Sign in', 'login-page', {}, 'One moment…'),
    }),
  },
  {
    paths: ['/reset-password'],
    page: () => ({ title: 'New password', main: elementPage('Choose a new password', 'reset-password-page') }),
  },
  {
    paths: ['/under-age-drinking'],
    page: () => ({
      title: 'See you later',
      main: html`<h1 class="store-heading">See you when you are 21</h1>
        <p>We sell alcohol, so this shop is for adults. We would love to meet you then.</p>`,
    }),
  },
];
