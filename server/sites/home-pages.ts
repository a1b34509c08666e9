import { searchProducts } from '../search/product-search';
import { findStore } from '../stores/stores';
import { listReader } from '../products/visitor-products';
import { liveElement } from '../pages/elements';
import { html, type Html } from '../pages/html';
import type { PageRoute, Visit } from '../pages/page';
import { plainCard } from '../products/plain-products';

const SHELVES = [
  ['Wine', '/shop?category=wine', '6101'],
  ['Spirits', '/shop?category=spirits', '6211'],
  ['Beer & Cider', '/shop?basic-category=Beer%20%26%20Cider', '6304'],
  ['Gifts', '/shop?category=gifts', '6402'],
] as const;

/** Bottles that this week's window shows. */
const IN_THE_WINDOW = ['6102', '6211', '6131', '6202', '6304'];

const home = (visit: Visit): Html => {
  const store = findStore(visit.storeId);
  const [headline, text] = visit.session.site.welcome;
  const visitor = { session: visit.session, data: {} };
  const products = searchProducts({ merchant_id: visit.storeId }, listReader(visitor));
  const chosen = products.filter((product) => IN_THE_WINDOW.includes(product.id));
  const shown = chosen.length > 0 ? chosen : products.slice(0, 5);
  return html`
    <section class="home-opening">
      <div class="home-opening-text">
        <h1>${headline}</h1>
        <p>${text}</p>
        <p class="home-actions">
          <a class="store-button store-button-light" href="/shop">See what’s on the shelf</a>
          <a class="store-quiet-link" href="/stores">Hours and directions</a>
        </p>
      </div>
      <div class="home-bottles" aria-hidden="true">
        ${shown.slice(0, 3).map((product) => html`<img src="/pictures/large/${product.id}.svg" alt="" width="240" height="320" />`)}
      </div>
    </section>
    <nav class="home-shelves" aria-label="Shelves">
      ${SHELVES.map(
        ([name, address, productId]) =>
          html`<a href="${address}"
            ><img src="/pictures/small/${productId}.svg" alt="" width="60" height="80" loading="lazy" /><span
              >${name}</span
            ></a
          >`,
      )}
    </nav>
    <section class="home-window" aria-labelledby="home-window">
      <div class="home-section-head">
        <h2 id="home-window">In the window this week</h2>
        <a href="/shop">All products</a>
      </div>
      <ul class="home-row">
        ${shown.map(
          (product) =>
            html`<li>
              ${liveElement('product', { productId: product.id, merchantId: visit.storeId }, plainCard(product))}
            </li>`,
        )}
      </ul>
    </section>
    <section class="home-promises" aria-label="How we work">
      <div>
        <h2>Ask us anything</h2>
        <p>Every bottle here was tasted by someone you can call: ${store?.phone_number}.</p>
      </div>
      <div>
        <h2>Home in an hour</h2>
        <p>We deliver within eight miles, every day from noon to eight.</p>
      </div>
      <div>
        <h2>Don’t like it?</h2>
        <p>Bring the bottle back, even open. We’ll find you another one.</p>
      </div>
    </section>
  `;
};

export const homePages: readonly PageRoute[] = [
  { paths: ['/'], page: (visit) => ({ title: visit.session.site.name, width: 'wide', main: home(visit) }) },
];
