import { liveElement } from '../pages/elements';
import { heading, html } from '../pages/html';
import type { PageRoute } from '../pages/page';
import { PRODUCT_GROUPS } from '../products/groups-and-brands';

export const contentPages: readonly PageRoute[] = [
  {
    paths: ['/selections'],
    page: () => ({
      title: 'Our selections',
      main: html`${heading('Our selections')} ${liveElement('containers-feed')}
        <noscript>
          <ul>
            ${PRODUCT_GROUPS.map(({ group_name, group_name_slug }) => html`<li><a href="/shop/product-groups/${group_name_slug}">${group_name}</a></li>`)}
          </ul>
        </noscript>`,
    }),
  },
];
