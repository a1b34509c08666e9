/*
 * Builds the account pages as plain HTML under live elements, and handles the two forms that those
 * pages post. Signing in goes in a circle: the form carries the checkout's path in a hidden field,
 * and the `/login` action checks the password, then answers with that path, with the profile, or
 * with the form again and its error. Who is signed in stands in the session, so `/login` shows the
 * profile instead of the form to somebody who already is.
 */
import { textOf } from '../rest/request-data';
import { findAccount, passwordFits, signIn, signOutEverybody } from './sign-in';
import { keptAccounts, sentCodes } from './accounts';
import { confirmMember } from './teams';
import { businessUserOf, consumerOf, replaceAccount } from './who';
import { liveElement } from '../pages/elements';
import { heading, html, type Html } from '../pages/html';
import type { PageAction, PageRoute, Visit } from '../pages/page';

/** The checkout from which somebody came to sign in, and to which he goes on. */
const checkoutBefore = ({ request }: Visit): string => {
  // `new URL` throws on a missing or broken referer, so a fixed address on another host takes its
  // place and comes out as the empty string.
  const before = request.get('referer') ?? '';
  const { host, pathname, search } = new URL(URL.canParse(before) ? before : 'http://elsewhere.example');
  // Path and query are kept without the host: `/checkout?step=2` comes back whole,
  // `/checkout/done` gives nothing.
  return host === request.get('host') && /^\/checkout\/?$/.test(pathname) ? pathname + search : '';
};

const signInForm = (visit: Visit): Html =>
  html`<form class="plain-form" method="post" action="/login">
    <input type="hidden" name="next" value="${checkoutBefore(visit)}" />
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
 * Whoever is signed in both as a consumer and for a business is shown as the consumer.
 */
const accountOf = ({ session }: Visit) => consumerOf(session) ?? businessUserOf({ session, data: {} });

const plainProfile = (visit: Visit): Html => {
  const account = accountOf(visit);
  if (!account) return html`<p><a class="store-button" href="/login">Sign in</a></p>`;
  return html`<p>You are signed in as ${account.first_name} ${account.last_name}, ${account.email}.</p>
    ${
      account.kind !== 'consumer' &&
      html`<p><a class="store-button" href="/invoices?site=trade&Status=Open">Your invoices</a></p>`
    }
    <form method="post" action="/logout"><button class="store-button">Sign out</button></form>`;
};

/** Everything about the visitor's account: each a live element, over a plain page that works too. */
export const accountPages: readonly PageRoute[] = [
  {
    paths: ['/profile'],
    page: (visit) => ({
      title: 'Your account',
      main: liveElement('profile-page', {}, html`${heading('Your account')} ${plainProfile(visit)}`),
    }),
  },
  {
    paths: ['/login'],
    page: (visit) => ({
      title: 'Sign in',
      // The element brings a heading of its own.
      main: liveElement(
        'login-page',
        {},
        html`${heading('Your account')} ${accountOf(visit) ? plainProfile(visit) : signInForm(visit)}`,
      ),
    }),
  },
  {
    paths: ['/confirm-email'],
    // The token leads to an account id and that to the account. It stays in `sentCodes`, so the
    // link can be opened again.
    page: ({ session, query }) => {
      const user = keptAccounts(session).get(sentCodes(session).get(query.get('token') ?? '') ?? '');
      // One time for both records, so that the account and the team agree on it.
      const confirmed_at = new Date().toISOString();
      if (user) {
        replaceAccount(session, { ...user, confirmed_at });
        confirmMember(session, user.id, confirmed_at);
      }
      return {
        title: 'Your email address',
        main: html`${heading(user ? 'Thank you, your email address is confirmed' : 'This link is no longer valid')}
          <p><a class="store-button" href="/login">Sign in</a></p>`,
      };
    },
  },
  {
    paths: ['/reset-password'],
    page: ({ query }) => ({
      title: 'New password',
      main: liveElement('reset-password-page', {
        token: query.get('reset_password_token'),
        user_type: query.get('user_type'),
      }),
    }),
  },
];

/** What the plain forms send. Each answers with the address to go on to. */
export const accountActions: readonly PageAction[] = [
  {
    path: '/login',
    act: ({ session, platform }, data) => {
      const kinds = ['consumer', 'storeUser', 'distributorUser'] as const;
      // The first kind in this order that knows the email wins, and the password is checked
      // against that account alone.
      const account = kinds.map((kind) => findAccount(session, kind, data['email'])).find(Boolean);
      if (!account || !passwordFits(platform.settings, account, textOf(data['password']))) return '/login?failed';
      signIn(session, account);
      const next = textOf(data['next']);
      // The field comes back from the browser, so its form is checked again: `/checkout?step=2`
      // passes, while a full address or `/checkout/done` ends at the profile.
      return /^\/checkout\/?(\?|$)/.test(next) ? next : '/profile';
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
