import type { ConfigReader } from '../../core/configuration/config-reader';
import type { Cart } from '../../core/models/cart';
import { sameId } from '../../core/models/same-id';

/** Businesses find their carts by name of the kind; everybody else sees those of the current store first. */
export function inDisplayOrder(
  carts: readonly Cart[],
  { portfolioMode, merchantId }: Pick<ConfigReader, 'portfolioMode' | 'merchantId'>,
): Cart[] {
  if (portfolioMode) {
    return carts.toSorted((one, other) => String(one.cart_type).localeCompare(String(other.cart_type)));
  }
  const isHere = (cart: Cart) => sameId(cart.payment_receiver?.node_id, merchantId);
  return [...carts.filter(isHere), ...carts.filter((cart) => !isHere(cart))];
}
