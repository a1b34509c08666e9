import { productKey as lineKey } from '../../core/cart/cart-lines';
import type { Product } from '../../core/models/product';

/** Tells the lines on screen apart, so that one whose quantity changes stays in place with its focus. */
export const productKey = (product: Product): string => `${product.cart_type}/${lineKey(product)}`;
