/*
 * Builds the page of one product. The product is looked up by its id and then narrowed to what a
 * store of the visitor's site sells. That result feeds the title, the data of the live element and
 * the plain article inside it. If either step finds nothing, the page is a 404 with a link to the
 * shop.
 */
import { firstOption, soldBy } from '../records/product-search';
import { findProduct, type ProductRecord } from '../records/products';
import { forVisitor } from '../routes/visitor-products';
import { liveElement } from './elements';
import { html, type Html } from './html';
import type { Page, PageRoute, Visit } from './page';
import { money } from './plain-products';

/**
 * Scripts go first, together with their content, because the second pattern takes away tags alone
 * and would leave the code standing as text. `<p>Dry <b>red</b></p>` becomes `Dry red`.
 */
const plainText = (description: string): string =>
  description.replace(/<script[\s\S]*?<\/script>/g, '').replace(/<[^>]*>/g, '');

const plainProduct = (product: ProductRecord): Html => {
  // A product without a first option counts as costing 0, and then the price line is left out.
  const price = firstOption(product)?.price ?? 0;
  return html`<article class="plain-product">
    <img src="/pictures/large/${product.id}.svg" alt="${product.name}" width="600" height="800" />
    <div>
      <h1 class="store-heading">${product.name}</h1>
      <p>${plainText(product.description)}</p>
      ${price > 0 ? html`<p class="plain-product-price">${money(price)}</p>` : ''}
    </div>
  </article>`;
};

/** The page of one product, by its path or by the key `product-id` of the address. */
export const productPage = (visit: Visit): Page => {
  const product = findProduct(visit.params['productId'] ?? visit.query.get('product-id') ?? '');
  // The store that the visitor looks at has precedence, and the site's stores are asked only when
  // it yields nothing.
  const sold = product && (soldBy(product, [visit.storeId]) ?? soldBy(product, visit.session.site.storeIds));
  if (!sold) {
    return {
      title: 'Not found',
      status: 404,
      main: liveElement(
        'product-not-found',
        {},
        html`<h1 class="store-heading">We don’t sell this bottle any more</h1>
          <p><a class="store-button" href="/shop">See what is on the shelf</a></p>`,
      ),
    };
  }
  return {
    title: sold.name,
    description: plainText(sold.description),
    main: liveElement(
      'product.page',
      { product: forVisitor({ session: visit.session, data: {} }, sold), optionId: visit.query.get('option-id') },
      plainProduct(sold),
    ),
  };
};

export const productPages: readonly PageRoute[] = [
  { paths: ['/shop/product/:slug/:productId', '/product/:slug/:productId'], page: productPage },
];
