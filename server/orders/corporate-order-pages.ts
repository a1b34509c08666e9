import { liveElement } from '../pages/elements';
import { heading, html } from '../pages/html';
import type { PageRoute } from '../pages/page';

export const corporateOrderPages: readonly PageRoute[] = [
  {
    paths: ['/corporate-gifts'],
    page: ({ storeId }) => ({
      title: 'Gifts for many people',
      main: html`${heading('Gifts for many people')}
        <p>Choose once, and we bring it to your whole team, each with a note of yours.</p>
        ${liveElement(
          'corporate-orders',
          { merchantId: storeId, containerId: 'corporate-gifts' },
          html`<p>We also take such orders by phone: see <a href="/store-info">how to reach us</a>.</p>`,
        )}`,
    }),
  },
];
