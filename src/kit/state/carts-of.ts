import type { CompressedCarts } from '../../core/models/cart-record';
import { Carts } from '../../core/models/carts';

const known = new WeakMap<CompressedCarts, Carts>();

/** The carts as models. A page may show dozens of products that are in the cart, and all of them ask at each change. */
export function cartsOf(content: CompressedCarts): Carts {
  let carts = known.get(content);
  if (!carts) known.set(content, (carts = new Carts(content)));
  return carts;
}
