import { Logger } from '../../shared/logger';
import { baseCartKey, cartKeyOf } from '../models/cart-key';
import type { CartLine, CartRecord, ServerCart, ServerCartItem } from '../models/cart-record';
import { feesOf } from '../models/chosen-modifiers';
import type {
  EveryChoice,
  ProductModifier,
  ProductOptionRecord,
  ProductRecord,
  StoredItemAction,
} from '../models/product';
import { sameId } from '../models/same-id';
import { productKey } from './cart-lines';

/** The modifiers of an item that its option still offers. */
function selectedModifiers(item: ServerCartItem, option: ProductOptionRecord): ProductModifier[] {
  try {
    return Object.values(item.product_modifiers ?? [])
      .map((modifier) => ({ ...modifier, id: String(modifier.key ?? modifier.id).split('_')[0]! }))
      .filter(({ id }) => option.product_modifiers?.some((offered) => sameId(offered.id, id)));
  } catch (failure) {
    Logger.error('Failed constructing product modifiers', failure);
    return [];
  }
}

/** The item's option as its store lists it. */
function optionOfItem({ option_id }: ServerCartItem, product: ProductRecord): ProductOptionRecord {
  const options = (product.merchants ?? []).flatMap(({ product_options }) => product_options ?? []);
  return options.find((option) => sameId(option.option_id, option_id)) ?? product.option ?? { option_id, quantity: 0 };
}

/** The line that an item of the server's cart becomes. */
export function lineFrom(
  item: ServerCartItem,
  product: ProductRecord,
  cart: Pick<ServerCart, 'id' | 'cart_type'>,
): CartLine {
  const listed = optionOfItem(item, product);
  const selected_product_modifiers = selectedModifiers(item, listed);
  const fees = feesOf(selected_product_modifiers);
  // The server's price holds the extras. The line's own price is that of the bare product, as it was when added.
  const price = item.estimated_price ?? (listed.price ?? 0) + fees;
  const option: ProductOptionRecord = {
    ...listed,
    original_price: item.original_price,
    estimated_price: item.estimated_price,
    price,
    selected_product_modifiers,
  };
  const [, storage] = String(cart.cart_type ?? '').split('-');
  return {
    ...product,
    option,
    price: price - fees,
    merchant_id: option.merchant_id ?? product.merchant_id,
    quantity: item.quantity,
    stock_unit: item.stock_unit ?? product.stock_unit,
    stored_item_action: product.stored_item_action ?? (storage as StoredItemAction | undefined),
    estimated_price: item.estimated_price,
    original_price: item.original_price,
    estimated_total_price: item.estimated_total_price,
    original_total_price: item.original_total_price,
    error_message: item.error_message,
    product_modifiers: item.product_modifiers as ProductRecord['product_modifiers'],
    cart_id: cart.id,
  } satisfies EveryChoice;
}

export const cartKey = ({ cart_type }: ServerCart): string => String(cart_type ?? baseCartKey());

/** The carts as the server lists them, under their cart keys. Of two carts of the same kind the first one counts. */
export function cartsFrom(serverCarts: readonly ServerCart[]): Record<string, CartRecord> {
  const carts: Record<string, CartRecord> = {};
  for (const cart of serverCarts) {
    const own = cartKey(cart);
    if (carts[own]) continue;
    const built: Record<string, Record<string, CartLine>> = {};
    for (const item of cart.items ?? []) {
      if (!item.product) continue;
      const line = lineFrom(item, item.product, cart);
      const key = cart.cart_type == null ? cartKeyOf(line) : own;
      (built[key] ??= {})[productKey(line)] = { ...line, cart_type: key };
    }
    if (!Object.keys(built).length) built[own] = {};
    for (const [key, products] of Object.entries(built)) {
      carts[key] ??= { ...cart, cart_id: cart.id, cart_type: key, products };
    }
  }
  return carts;
}
