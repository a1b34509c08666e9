/*
 * Builds the page for a product that is offered by other stores. The live element receives the ids
 * of store and product, together with plain markup that already shows picture, name and
 * description. The list of offers is empty in that markup; in its place a noscript block links to
 * the first three merchants. Those links consist of a query alone, so they stay on the same path
 * and change only the store.
 */
import { liveElement } from '../pages/elements';
import { html } from '../pages/html';
import type { Page, Visit } from '../pages/page';
import { plainText } from './plain-product-page';
import type { ProductRecord } from './shelf';

/** The page of a product that other stores bring. Without scripts it leads to those that have it. */
export const offersPage = (visit: Visit, product: ProductRecord): Page => {
  const { name, description, images, merchants } = product;
  // Images and their primary entry may both be missing; then there is no address and no img
  // element is written.
  const picture = (images as { primary?: Readonly<Record<string, string>> } | undefined)?.primary?.['medium'];
  return {
    title: name,
    description: plainText(description),
    main: liveElement(
      'product-offers-wrapper',
      { entityId: visit.storeId, productId: product.id },
      html`<article class="qz-product-offers-wrapper">
        <div class="qz-sides">
          <div class="qz-pictures">
            <div class="qz-large qz-product-page-picture">
              ${picture && html`<img src="${picture}" alt="${name}" />`}
            </div>
          </div>
          <div class="qz-right-side">
            <nav class="qz-trail" aria-label="Breadcrumbs"><a href="/shop">All Products</a>&nbsp;›&nbsp;${name}</nav>
            <h1 class="qz-name">${name}</h1>
            <div class="qz-product-description"><div class="qz-text">${plainText(description)}</div></div>
            <div class="qz-offers"></div>
            <noscript>
              <p>Go where they have it:</p>
              <ul>
                ${merchants.slice(0, 3).map((store) => html`<li><a href="?store=${store.merchant_id}">${store.merchant_name}</a></li>`)}
              </ul>
            </noscript>
          </div>
        </div>
      </article>`,
    ),
  };
};
