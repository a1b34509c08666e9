/*
 * Lets a visitor order faults for their own session and take them back. The page shows a form and
 * the troubles still to come; posting the form adds one to the session's list, and the second form
 * empties that list. The middleware that makes the trouble takes from the same list, so an entry
 * disappears from the page once its count is used up. Both actions lead back to the page.
 */
import { heading, html } from '../pages/html';
import type { PageAction, PageRoute } from '../pages/page';
import { numberOf, textOf } from '../rest/request-data';
import { keptTroubles, TROUBLES, type TroubleKind } from './troubles';

/**
 * Looks at own keys alone, so that inherited names such as "toString" do not pass as a kind.
 */
const isKind = (name: string): name is TroubleKind => Object.hasOwn(TROUBLES, name);

export const troublePages: readonly PageRoute[] = [
  {
    paths: ['/trouble'],
    page: ({ session }) => ({
      title: 'Make trouble',
      main: html`${heading('Make trouble')}
        <p class="store-prose">
          See what the shop makes of a bad line, and of a platform that says no. Only this browser notices.
        </p>
        <p>
          The phone app has pages for the worst of it: <a href="/trouble/system-down">the platform fails</a>,
          <a href="/trouble/offline">the phone has no network</a>.
        </p>
        <form class="plain-form" method="post" action="/trouble">
          <label>
            Call
            <input name="call" value="*/carts/*" required aria-describedby="call-help" />
            <small id="call-help"> <code>*</code> is any text. Another one: <code>post transactions</code> </small>
          </label>
          <label>
            What happens
            <select name="kind">
              ${Object.entries(TROUBLES).map(([kind, text]) => html`<option value="${kind}">${text}</option>`)}
            </select>
          </label>
          <label>Seconds to wait <input name="seconds" type="number" min="0" step="any" value="3" /></label>
          <label>Words of a refusal <input name="words" value="This is not possible today." /></label>
          <label>How many times <input name="times" type="number" min="1" value="1" /></label>
          <button class="store-button">Make trouble</button>
        </form>
        <ul>
          ${keptTroubles(session).map(
            ({ call, kind, times }) => html`<li><code>${call}</code>: ${TROUBLES[kind]} (${times} to come)</li>`,
          )}
        </ul>
        <form method="post" action="/trouble/end"><button class="store-button">All is well again</button></form>`,
    }),
  },
];

export const troubleActions: readonly PageAction[] = [
  {
    path: '/trouble',
    act: ({ session }, data) => {
      const kind = textOf(data['kind']);
      // An unknown kind adds nothing, and the visitor just sees the page again.
      if (isKind(kind)) {
        // Goes to the end of the list, so an earlier trouble that fits the same call hits first.
        // With 0 seconds the platform's usual delay applies.
        keptTroubles(session).push({
          call: textOf(data['call']).trim(),
          kind,
          seconds: numberOf(data['seconds']),
          words: textOf(data['words']),
          times: numberOf(data['times'], 1),
        });
      }
      return '/trouble';
    },
  },
  {
    path: '/trouble/end',
    act: ({ session }) => {
      // Empties the kept array itself, because a new array would not reach the session.
      keptTroubles(session).length = 0;
      return '/trouble';
    },
  },
];
