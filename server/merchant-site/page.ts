/*
 * Builds the HTML of a cook's site that embeds the shop, each page as one finished string. The
 * recipe page resolves a fixed list of bottles to products, draws a plain link card for each, and
 * hands that card to a live element as its content. The shop's origin comes in as a parameter and
 * prefixes the links, pictures and script that belong to the shop, while the site's own paths stay
 * relative. The script tag and the bottle list are exported because sibling pages use them too;
 * the returns page takes neither and loads no shop script.
 */
import { MAIN_SITE } from '../sites/configuration';
import { findProduct, type ProductRecord } from '../products/shelf';
import { liveElement } from '../pages/elements';
import { html, type Html } from '../pages/html';

/**
 * The search box and the bottle cards are tied to this one store, the first in the site's list.
 * The "Find a store" button further down offers the whole list instead. The exclamation mark only
 * quiets the type checker, so the site must have at least one store.
 */
const STORE = MAIN_SITE.storeIds[0]!;
/**
 * Product ids in the order in which the bottles appear, here and as links on the "Where to buy"
 * page. A change shows on both pages.
 */
export const POURED = ['6112', '6111', '6133'];

/** Works before, and without, any script of the shop. */
const card = (shop: string, product: ProductRecord): Html => html`
  <a href="${shop}/shop${product.product_url_path}">
    <img src="${shop}/pictures/medium/${product.id}.svg" alt="" width="150" height="200" loading="lazy" />
    ${product.name}
  </a>
`;

/** All that the shop needs of a page. */
export const shopTag = (shop: string, webId: string): Html =>
  html`<script src="${shop}/ostrel-widget-bundle.min.js" data-web-id="${webId}"></script>`;

/** A cook's notebook on a web site of its own, which sells what it writes about. */
export const merchantPage = (shop: string): string => {
  // An id that findProduct doesn't know becomes an empty list, which flatMap drops. If 6111 left
  // the shelf, the page would show two bottles, 6112 and 6133, without a gap.
  const poured = POURED.flatMap((id) => findProduct(id) ?? []);
  // The page and stores.js depend on each other through the "Find a store" button. It starts
  // hidden, since it can do nothing until the shop's widget is ready; stores.js then shows it. The
  // script parses data-question as JSON and spreads it into the locator's parameters, and
  // data-sells makes it handle the choice of a store and the checkout. It also looks up
  // find-a-store and chosen-store by id, so renaming either here breaks it there.
  return html`<!doctype html>
    <html lang="en">
      <head>
        <meta charset="utf-8" />
        <meta name="viewport" content="width=device-width, initial-scale=1" />
        <title>Mussels for a cold evening · The Tidewater Table</title>
        <link rel="icon" href="data:," />
        <link rel="stylesheet" href="/site.css" />
        ${shopTag(shop, MAIN_SITE.webId)}
      </head>
      <body>
        <header>
          <a class="name" href="/">The Tidewater Table</a>
          <div class="search">${liveElement('search-box', { merchantId: STORE })}</div>
          ${liveElement('cart-icon', {}, html`<a href="${shop}/cart">Cart</a>`)}
        </header>
        <main>
          <article>
            <p class="date">December 29</p>
            <h1>Mussels for a cold evening</h1>
            <p>
              Buy them the day you eat them, and buy more than you think: two pounds feed two people who aren’t talking.
              Throw out any that stay open when you tap them.
            </p>
            <p>
              Soften three shallots in a lot of butter. Pour in a glass of the wine you’re about to drink, let it boil
              for a minute, then add the mussels and put the lid on. Four minutes. Shake the pot once, as if you were
              annoyed with it.
            </p>
            <h2>What to pour</h2>
            <p>Something sharp and cold. These come from the shop around the corner, and they’ll bring them over.</p>
            <ul class="bottles">
              ${poured.map(
                (product) =>
                  html`<li>
                    ${liveElement('product', { productId: product.id, merchantId: STORE }, card(shop, product))}
                  </li>`,
              )}
            </ul>
            <p class="choices">
              <a href="/stores">Where to buy them</a>
              <a href="/cellar">What else they have</a>
              <a href="/your-shop">Which of their shops is yours</a>
              <button
                type="button"
                id="find-a-store"
                hidden
                data-shop="${shop}"
                data-sells="yes"
                data-question="${JSON.stringify({
                  offer_type: 'merchants',
                  query_params: {},
                  merchant_ids: MAIN_SITE.storeIds,
                })}"
              >
                Find a store
              </button>
              <span id="chosen-store" role="status"></span>
            </p>
            <p>Bread is not optional. Neither is the second bottle, though you may save it for Friday.</p>
          </article>
          <aside aria-label="Earlier notes">
            <h2>Earlier</h2>
            <ul>
              <li>A pie that forgives you</li>
              <li>Leeks, and how long is too long</li>
              <li>The only salad I make in winter</li>
            </ul>
            <p>Next door: <a href="/lantern">The Lantern Room</a> and <a href="/long-table">The Long Table</a></p>
          </aside>
        </main>
        <footer>Written in a small kitchen. This is a sample site: nothing is sold here.</footer>
        <script src="/stores.js"></script>
      </body>
    </html>`.text;
};

/** A policy that the merchant keeps on his own site. */
export const returnsPage = (): string =>
  html`<!doctype html>
    <html lang="en">
      <head>
        <meta charset="utf-8" />
        <meta name="viewport" content="width=device-width, initial-scale=1" />
        <title>Returns · The Tidewater Table</title>
        <link rel="icon" href="data:," />
        <link rel="stylesheet" href="/site.css" />
      </head>
      <body>
        <header><a class="name" href="/">The Tidewater Table</a></header>
        <main>
          <article>
            <h1>Returns</h1>
            <p>Bring the bottle and the receipt to the shop, or leave both with whoever brings your next order.</p>
            <p>The money is back on your card within a week.</p>
          </article>
        </main>
      </body>
    </html>`.text;
