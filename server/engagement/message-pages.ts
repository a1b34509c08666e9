/*
 * Serves /notifications, with the live message list for a visitor whom buyerOf recognizes and a
 * link to /login for others; buyerOf takes a call, hence the empty data.
 */
import { buyerOf } from '../accounts/who';
import { liveElement } from '../pages/elements';
import { heading, html } from '../pages/html';
import type { PageRoute } from '../pages/page';

export const messagePages: readonly PageRoute[] = [
  {
    paths: ['/notifications'],
    page: ({ session }) => ({
      title: 'Messages for you',
      main: html`${heading('Messages for you')}
      ${
        buyerOf({ session, data: {} })
          ? liveElement('qz-notifications')
          : html`<p>Sign in to read what we have written to you.</p>
              <p><a class="store-button" href="/login">Sign in</a></p>`
      }`,
    }),
  },
];
