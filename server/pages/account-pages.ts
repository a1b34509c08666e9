/*
 * Describes the cart, checkout and account pages, and handles the sign-in and sign-out forms that
 * work without scripts. Each live page wraps its plain version in liveElement, so the server's
 * markup shows until the client takes over. The plain forms post to the actions at the end, which
 * change the session and name the next address. A failed sign-in travels back as a key in that
 * address, where the form reads it to show its message.
 */
import { findStore } from '../records/stores';
import { textOf } from '../request-data';
import { findAccount, passwordFits, signIn, signOutEverybody } from '../sign-in';
import { businessUserOf, consumerOf } from '../who';
import { liveElement } from './elements';
import { html, type Html } from './html';
import type { PageAction, PageRoute, Visit } from './page';
import { plainCart } from './plain-cart';

/** Keys of the address that say what is being bought, beside a cart. */
const KINDS_OF_CHECKOUT: Readonly<Record<string, string>> = {
  'event-id': 'events',
  'wine-club-id': 'wine-club',
};

const heading = (text: string): Html => html`<h1 class="store-heading">${text}</h1>`;

const signInForm = (visit: Visit): Html =>
  html`<form class="plain-form" method="post" action="/login">
    ${
      visit.query.has('failed')
        ? html`<p class="plain-form-error" role="alert">The email address or the password is not correct.</p>`
        : ''
    }
    <label>Email<input type="email" name="email" autocomplete="username" required /></label>
    <label>Password<input type="password" name="password" autocomplete="current-password" required /></label>
    <button class="store-button">Sign in</button>
  </form>`;

/**
 * A shopper's account wins over a business user's when the session holds both.
 */
const accountOf = ({ session }: Visit) => consumerOf(session) ?? businessUserOf({ session, data: {} });

const plainProfile = (visit: Visit): Html => {
  const account = accountOf(visit);
  // The profile and login pages both use this, so a signed-in visitor sees the account at /login
  // and a stranger gets the form at /profile.
  if (!account) return signInForm(visit);
  return html`<p>You are signed in as ${account.first_name} ${account.last_name}, ${account.email}.</p>
    <form method="post" action="/logout"><button class="store-button">Sign out</button></form>`;
};

/** Cart, checkout and everything about the visitor's account: each a live element, over a plain page that works too. */
export const accountPages: readonly PageRoute[] = [
  {
    paths: ['/cart'],
    page: (visit) => ({
      title: 'Your cart',
      main: liveElement('cart-page', { merchantId: visit.storeId }, html`${heading('Your cart')} ${plainCart(visit)}`),
    }),
  },
  {
    paths: ['/checkout'],
    page: (visit) => {
      // The first key present in the address wins, in the order of KINDS_OF_CHECKOUT. With
      // ?event-id=12 the context is events and the contextId 12. With neither key both names are
      // undefined: the context falls back to checkoutType, then to products, and liveElement
      // leaves the contextId out.
      const [key, context] = Object.entries(KINDS_OF_CHECKOUT).find(([name]) => visit.query.has(name)) ?? [];
      const inputs = {
        merchantId: visit.storeId,
        context: context ?? visit.query.get('checkoutType') ?? 'products',
        contextId: key && visit.query.get(key),
        cartId: visit.query.get('cart-id'),
      };
      const store = findStore(visit.storeId);
      return {
        title: 'Checkout',
        main: html`${heading('Checkout')}
        ${liveElement(
          'checkout',
          inputs,
          html`${plainCart(visit)}
            <p>
              To order by phone, call ${store?.nickname}:
              <a href="tel:${store?.phone_number}">${store?.phone_number}</a>
            </p>`,
        )}`,
      };
    },
  },
  {
    paths: ['/profile'],
    page: (visit) => ({
      title: 'Your account',
      main: html`${heading('Your account')} ${liveElement('profile-page', {}, plainProfile(visit))}`,
    }),
  },
  {
    paths: ['/login'],
    page: (visit) => ({
      title: 'Sign in',
      main: html`${heading('Sign in')} ${liveElement('login-page', {}, plainProfile(visit))}`,
    }),
  },
  {
    paths: ['/reset-password'],
    page: () => ({
      title: 'New password',
      main: html`${heading('Choose a new password')} ${liveElement('reset-password-page')}`,
    }),
  },
  {
    paths: ['/under-age-drinking'],
    page: () => ({
      title: 'See you later',
      main: html`${heading('See you when you are 21')}
        <p>We sell alcohol, so this shop is for adults. We would love to meet you then.</p>`,
    }),
  },
];

/** What the plain forms send. Each answers with the address to go on to. */
export const accountActions: readonly PageAction[] = [
  {
    path: '/login',
    act: ({ session, platform }, data) => {
      const kinds = ['consumer', 'storeUser', 'distributorUser'] as const;
      // One email may belong to several kinds of account. The order of kinds decides: consumer
      // first, then store user, then distributor user.
      const account = kinds.map((kind) => findAccount(session, kind, data['email'])).find(Boolean);
      // An unknown email and a wrong password lead to the same address, so the message doesn't
      // tell which of them was wrong.
      if (!account || !passwordFits(platform.settings, account, textOf(data['password']))) return '/login?failed';
      signIn(session, account);
      return '/profile';
    },
  },
  {
    path: '/logout',
    act: ({ session }) => {
      signOutEverybody(session);
      return '/';
    },
  },
];
