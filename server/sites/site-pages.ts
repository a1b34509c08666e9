/*
 * Holds the pages that lie outside any store: the list of sample sites, a farewell to the
 * under-aged, and the legal texts. The list is drawn from SITES, and its links switch the site by
 * a key in the query of the home page. Only that list depends on the visit; the others show the
 * same to everybody.
 */
import { heading, html } from '../pages/html';
import type { PageRoute } from '../pages/page';
import { SITES } from './configuration';

/**
 * Gives the small print one shape, so a further legal text needs only a path, a title and one
 * paragraph.
 */
const legalPage = (path: string, title: string, text: string): PageRoute => ({
  paths: [path],
  page: () => ({
    title,
    main: html`<h1 class="store-heading">${title}</h1>
      <p class="store-prose">${text}</p>`,
  }),
});

/** What belongs to no store: the other sample sites and the small print. */
export const sitePages: readonly PageRoute[] = [
  {
    paths: ['/sites'],
    // The current site is found by identity, not by its key. The session must therefore hold the
    // very object from SITES; with a copy, no card would say "You are here", and each would offer
    // its link.
    page: (visit) => ({
      title: 'Sample sites',
      main: html`<h1 class="store-heading">Sample sites</h1>
        <p class="store-prose">The same platform serves many stores. Each of these shows another configuration.</p>
        <ul class="store-cards">
          ${SITES.map(
            (site) =>
              html`<li class="store-card">
                <h2>${site.name}</h2>
                <p>${site.shows}</p>
                ${site === visit.session.site ? html`<p class="store-chosen">You are here</p>` : html`<a class="store-button" href="/?site=${site.key}">Open<span class="store-hidden"> ${site.shows}</span></a>`}
              </li>`,
          )}
        </ul>
        <p><a href="/phone/">The phone app</a></p>
        <p><a href="/forms">Forms that the store has defined</a></p>
        <p><a href="/popups">Popups to try</a></p>
        <p><a href="/elements">Elements that no other page shows</a></p>
        <p><a href="/trouble">A bad line, and a platform that says no</a></p>`,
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
  legalPage(
    '/terms',
    'Terms',
    'You must be 21 or older to order. We check your identification at the door and at the counter. Prices include no tax; we add it at checkout.',
  ),
  legalPage(
    '/privacy',
    'Privacy',
    'This sample store keeps what you type in the memory of the computer that runs it, and forgets it when it stops.',
  ),
];
