import { liveElement } from '../pages/elements';
import { html } from '../pages/html';
import type { Page, Visit } from '../pages/page';
import { plainText } from './plain-product-page';
import type { ProductRecord } from './shelf';

/** The page of a product that other stores bring: without scripts it says at least what it is and who has it. */
export const offersPage = (visit: Visit, product: ProductRecord): Page => {
  const picture = (product.images as { primary?: Readonly<Record<string, string>> } | undefined)?.primary?.['medium'];
  return {
    title: product.name,
    description: plainText(product.description),
    main: liveElement(
      'product-offers-wrapper',
      { entityId: visit.storeId, productId: product.id },
      html`<article class="plain-offers">
        <div class="picture">${picture && html`<img src="${picture}" alt="${product.name}" />`}</div>
        <div>
          <nav aria-label="Breadcrumbs"><a href="/shop">All Products</a>&nbsp;›&nbsp;<span>${product.name}</span></nav>
          <h1>${product.name}</h1>
          <p>${plainText(product.description)}</p>
          <ul>
            ${product.merchants.slice(0, 3).map(({ merchant_id, merchant_name }) => html`<li><a href="?store=${merchant_id}">${merchant_name}</a></li>`)}
          </ul>
        </div>
      </article>`,
    ),
  };
};
