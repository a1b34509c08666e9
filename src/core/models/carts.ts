import { configReader } from '../configuration/config-reader';
import { Cart, CompressedCarts } from './cart';
import { cartKeyOf } from './cart-key';
import { Identifier, Product, ProductRecord } from './product';
import { sameId } from './same-id';

type Sum = 'sub_total' | 'estimated_subtotal' | 'original_subtotal';

/** A sum that lacks a part would be wrong, so it counts as not known. */
const total = (carts: readonly Cart[], field: Sum): number => {
  const sums = carts.map((cart) => cart[field]);
  return sums.some((sum) => sum == null) ? 0 : sums.reduce<number>((all, sum) => all + sum!, 0);
};

/** All open carts, and the answers of a cart over all of them. */
export class Carts extends Cart {
  readonly carts: Readonly<Record<string, Cart>>;

  constructor(compressed: CompressedCarts | null | undefined) {
    super(undefined, false);
    this.carts = Object.fromEntries(Object.entries(compressed ?? {}).map(([key, cart]) => [key, new Cart(cart)]));
    const carts = Object.values(this.carts);
    this.products = carts.flatMap(({ products }) => products);
    Object.assign(this, {
      sub_total: total(carts, 'sub_total'),
      estimated_subtotal: total(carts, 'estimated_subtotal'),
      original_subtotal: total(carts, 'original_subtotal'),
    });
  }

  getCart(product?: Product | ProductRecord): Cart | { readonly products: readonly Product[] } {
    const key = product && (product.cart_type ? String(product.cart_type) : cartKeyOf(product));
    return (key === undefined ? Object.values(this.carts)[0] : this.carts[key]) ?? { products: [] };
  }

  getCartFromType(key: Identifier): Cart | undefined {
    return this.carts[key];
  }

  getCartIdFromType(key: Identifier): Identifier | undefined {
    return this.getCartFromType(key)?.cart_id;
  }

  /** For scripts that know it so. To sell a cart, take `cartWithId`: an unknown number gives some other cart here. */
  getCartFromId(cartId: Identifier | null | undefined): Cart | undefined {
    return this.cartWithId(cartId) ?? Object.values(this.carts)[0];
  }

  cartWithId(cartId: Identifier | null | undefined): Cart | undefined {
    return Object.values(this.carts).find(({ cart_id }) => sameId(cart_id, cartId));
  }

  /** The cart of the store that the page shows. */
  get defaultCart(): Cart | undefined {
    const { merchantId } = configReader;
    return merchantId == null ? undefined : this.carts[merchantId];
  }

  override get cartId(): Identifier | undefined {
    return this.defaultCart?.cart_id;
  }

  get merchantIds(): string[] {
    return Object.keys(this.carts);
  }

  get cartsWithProducts(): Cart[] {
    return Object.values(this.carts).filter((cart) => cart.hasProducts());
  }

  cartsWithProductsCount(): number {
    return this.cartsWithProducts.length;
  }
}
