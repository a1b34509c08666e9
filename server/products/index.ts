import type { Area } from '../areas';
import { productCalls } from './product-calls';
import { productListCalls } from './product-list-calls';
import { productPages } from './product-pages';
import { reviewCalls } from './review-calls';

export const products: Area = {
  calls: [productCalls, productListCalls, reviewCalls],
  pages: productPages,
  styles: ['server/products/plain-products.css'],
};
