import { soldBy } from '../records/product-search';
import { findProduct } from '../records/products';
import { forVisitor } from '../routes/visitor-products';
import { liveElement, loadingPlace } from './elements';
import { html } from './html';
import type { Page, PageRoute, Visit } from './page';

/** The page of one product, by its path or by the key `product-id` of the address. */
export const productPage = (visit: Visit): Page => {
  const product = findProduct(visit.params['productId'] ?? visit.query.get('product-id') ?? '');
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
    description: sold.description.replace(/<[^>]*>/g, ''),
    main: liveElement(
      'product.page',
      { product: forVisitor({ session: visit.session, data: {} }, sold), optionId: visit.query.get('option-id') },
      html`<h1 class="store-heading">${sold.name}</h1>
        ${loadingPlace('Loading…')}`,
    ),
  };
};

export const productPages: readonly PageRoute[] = [
  { paths: ['/shop/product/:slug/:productId', '/product/:slug/:productId'], page: productPage },
];
