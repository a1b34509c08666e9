import { productKey } from '../../core/cart/contents/cart-lines';
import type { Product } from '../../core/models/product';

/** Tells the lines of all carts on screen apart, so that one whose quantity changes stays in place with its focus. */
export const lineKey = (product: Product): string => `${product.cartType}/${productKey(product)}`;
