/*
 * Draws the "Where to buy" page, whose whole state sits in two query values, a chain and a
 * product. The links rebuild the address with one value changed and the other kept, so a reader
 * can switch chains without losing the bottle. From the same two values comes a question for the
 * shop's store locator, which travels as JSON in a data attribute and is read by stores.js once
 * the widget is ready.
 */
import { findProduct } from '../products/shelf';
import { html } from '../pages/html';
import { MAIN_SITE } from '../sites/configuration';
import { LARGE_CHAIN, LARGE_CHAIN_STORES } from '../stores/large-chain';
import { CHAIN, STORES } from '../stores/stores';
import { POURED, shopTag } from './page';

/** Which stores the locator shows: some by their ids, or those that have a product. */
const questionOf = (product: string, chain: string) => {
  // Any value other than the large chain's id counts as CHAIN, which matches the fallback for the
  // highlighted link in storesPage. The two must agree, or the page would mark one chain and list
  // another's stores.
  const isLarge = chain === LARGE_CHAIN.id;
  if (findProduct(product)) {
    const entity_id = isLarge ? LARGE_CHAIN.id : CHAIN.id;
    return { offer_type: 'supply_chain', query_params: { entity_id, products_params: { ids: [product] } } };
  }
  // Without a known product the question names the stores outright, so an unknown product id also
  // leads to the chain's full list instead of an error.
  const stores = isLarge ? LARGE_CHAIN_STORES : STORES;
  return { offer_type: 'merchants', query_params: {}, merchant_ids: stores.map(({ id }) => id) };
};

/** Where one gets the bottles that the cook writes about. The shop's store locator stands in the page. */
export const storesPage = (shop: string, product = '', chain = ''): string => {
  const chains = [CHAIN, LARGE_CHAIN];
  // A missing or unknown chain in the address falls back to CHAIN.
  const shown = chains.find(({ id }) => id === chain) ?? CHAIN;
  const link = (chainId: string, productId: string) =>
    `/stores?${new URLSearchParams({ chain: chainId, product: productId })}`;
  // Only CHAIN gets a filled data-sells. For the large chain stores.js skips the store choice and
  // checkout handlers and opens bottles through the site's own elements.
  return html`<!doctype html>
    <html lang="en">
      <head>
        <meta charset="utf-8" />
        <meta name="viewport" content="width=device-width, initial-scale=1" />
        <title>Where to buy · The Tidewater Table</title>
        <link rel="icon" href="data:," />
        <link rel="stylesheet" href="/site.css" />
        ${shopTag(shop, MAIN_SITE.webId)}
      </head>
      <body>
        <header><a class="name" href="/">The Tidewater Table</a></header>
        <main class="wide">
          <article>
            <h1>Where to buy</h1>
            <nav aria-label="Shops" class="choices">
              ${chains.map(
                ({ id, name }) =>
                  html`<a href="${link(id, product)}" ${id === shown.id ? html`aria-current="page"` : ''}>${name}</a>`,
              )}
            </nav>
            <nav aria-label="Bottles" class="choices">
              <a href="${link(shown.id, '')}" ${product ? '' : html`aria-current="page"`}>All shops</a>
              ${POURED.flatMap((id) => findProduct(id) ?? []).map(
                ({ id, name }) =>
                  html`<a href="${link(shown.id, id)}" ${id === product ? html`aria-current="page"` : ''}>${name}</a>`,
              )}
            </nav>
            <p id="chosen-store" role="status"></p>
            <div
              id="stores"
              class="stores"
              data-shop="${shop}"
              data-sells="${shown === CHAIN ? 'yes' : ''}"
              data-question="${JSON.stringify(questionOf(product, chain))}"
            ></div>
          </article>
        </main>
        <script src="/stores.js"></script>
      </body>
    </html>`.text;
};
