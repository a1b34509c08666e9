import { liveElement } from '../pages/elements';
import { html, type Html } from '../pages/html';
import { MAIN_SITE } from '../sites/configuration';
import { POURED, shopTag } from './page';

const STORE = MAIN_SITE.storeIds[0]!;

/** Its products open in a panel. */
const SHELF = { webId: MAIN_SITE.webId, containerId: 'row-wine', enableInlineContainers: true, openProductPopup: true };

const bottle = (productId: string) => liveElement('product', { productId, merchantId: STORE });

const PARTS: Readonly<Record<string, readonly [title: string, part: (shop: string) => Html]>> = {
  shelf: [
    'For the table',
    () =>
      html`<div class="row">${POURED.map((id) => html`<div>${bottle(id)}</div>`)}</div>
        <section data-deployer="Containers" data-config="${JSON.stringify(SHELF)}"></section>
        <script src="/cellar.js"></script>`,
  ],
  cart: ['Your basket', () => liveElement('cart-page', { merchantId: STORE })],
  checkout: ['Pay', () => liveElement('checkout', { merchantId: STORE })],
  stores: [
    'Where we buy',
    (shop) =>
      html`<p id="chosen-store" role="status"></p>
        <div
          id="stores"
          class="stores"
          data-shop="${shop}"
          data-sells="yes"
          data-question="${JSON.stringify({
            offer_type: 'merchants',
            query_params: {},
            merchant_ids: MAIN_SITE.storeIds,
          })}"
        ></div>
        <script src="/stores.js"></script>`,
  ],
};

/**
 * A supper club's site in a dark theme over a style kit. It says how every heading, link, list and button looks, and
 * has a rule for each plain class name: none of them may reach what the shop shows here.
 */
export const kitPage = (shop: string, asked: string): string => {
  const shown = Object.hasOwn(PARTS, asked) ? asked : 'shelf';
  const [title, part] = PARTS[shown]!;
  return html`<!doctype html>
    <html lang="en">
      <head>
        <meta charset="utf-8" />
        <meta name="viewport" content="width=device-width, initial-scale=1" />
        <title>${title} · The Long Table</title>
        <link rel="icon" href="data:," />
        <link rel="stylesheet" href="/kit.css" />
        ${shopTag(shop, MAIN_SITE.webId)}
      </head>
      <body>
        <header class="container">
          <a class="title" href="/long-table">The Long Table</a>
          ${liveElement('profile-icon')} ${liveElement('cart-icon', {}, html`<a href="${shop}/cart">Cart</a>`)}
        </header>
        <main class="container">
          <nav aria-label="Site">
            <ul class="tabs">
              ${Object.entries(PARTS).map(
                ([name, [words]]) =>
                  html`<li>
                    <a href="/long-table?see=${name}" ${name === shown ? html`aria-current="page"` : ''}>${words}</a>
                  </li>`,
              )}
            </ul>
          </nav>
          <h1>${title}</h1>
          <p>Twelve chairs, one pot, every second Friday. Bring a bottle, or have it brought.</p>
          ${part(shop)}
        </main>
      </body>
    </html>`.text;
};
