/*
 * Offers the page for corporate gifts, or a missing page on trade sites. The ordering itself
 * happens in a live element tied to the visitor's store, with a hint about phone orders as its
 * plain content.
 */
import { liveElement } from '../pages/elements';
import { heading, html } from '../pages/html';
import { missingPage, type PageRoute } from '../pages/page';
import { isTrade } from '../sites/configuration';

export const corporateOrderPages: readonly PageRoute[] = [
  {
    paths: ['/corporate-gifts'],
    // The session's site decides anew for each request, so one route serves both kinds of site.
    page: ({ storeId, session }) =>
      isTrade(session.site)
        ? missingPage('We supply bars and shops, who bring their gifts themselves', 'See all products', '/shop')
        : {
            title: 'Gifts for many people',
            main: html`${heading('Gifts for many people')}
              <p>Choose once, and we bring it to your whole team, each with a note of yours.</p>
              ${liveElement(
                'corporate-orders',
                { merchantId: storeId, containerId: 'corporate-gifts' },
                html`<p>We also take such orders by phone: see <a href="/store-info">how to reach us</a>.</p>`,
              )}`,
          },
  },
];
