/*
 * Gathers the calls, pages and style sheets of the product area into one record; the styles of the
 * live product page come after the plain ones.
 */
import type { Area } from '../areas';
import { LIVE_PAGE_STYLES } from './plain-product-page';
import { priceRuleCalls } from './price-rule-calls';
import { productCalls } from './product-calls';
import { productListCalls } from './product-list-calls';
import { productPages } from './product-pages';
import { reviewCalls } from './review-calls';

export const products: Area = {
  calls: [productCalls, priceRuleCalls, productListCalls, reviewCalls],
  pages: productPages,
  styles: ['server/products/plain-products.css', 'server/products/plain-product-page.css', ...LIVE_PAGE_STYLES],
};
