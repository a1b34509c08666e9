import { Logger } from '../../../shared/logger';
import { jsonText } from '../../../shared/plain-data';
import { baseCartKey, cartKeyOf } from '../../models/cart-key';
import type { CartLine, CartMap, CartRecord, ServerCart, ServerCartItem } from '../../models/cart-record';
import { feesOf, modifiersFrom } from '../../models/chosen-modifiers';
import type {
  EveryChoice,
  ProductModifier,
  ProductOptionRecord,
  ProductRecord,
  StoredItemAction,
} from '../../models/product';
import { sameId } from '../../models/same-id';
import { withSoundStock } from '../../models/stock';
import { byProductKey } from '../contents/cart-lines';

/** The modifiers of an item that its option still offers. */
function selectedModifiers(item: ServerCartItem, option: ProductOptionRecord): ProductModifier[] {
  try {
    return modifiersFrom(item.product_modifiers).filter(({ id }) =>
      option.product_modifiers?.some((offered) => sameId(offered.id, id)),
    );
  } catch (failure) {
    Logger.error('Failed constructing product modifiers', failure);
    return [];
  }
}

/** The item's option as its store lists it. */
function optionOfItem({ option_id }: ServerCartItem, product: ProductRecord): ProductOptionRecord {
  const options = (product.merchants ?? []).flatMap(({ product_options }) => product_options ?? []);
  const listed = options.find((option) => sameId(option.option_id, option_id)) ?? product.option;
  return listed ? withSoundStock(listed) : { option_id, quantity: 0 };
}

const NUMBER = /quantity|_units$|_price$/;

/** A server may repeat what a form has sent, and a form knows only text: two and "1" would be 21. */
const withNumbers = (sent: ServerCartItem): ServerCartItem =>
  JSON.parse(jsonText({ ...sent, product: null }), (name, value: unknown) =>
    typeof value === 'string' && NUMBER.test(name) ? Number(value) : value,
  ) as ServerCartItem;

/** The line that an item of the server's cart becomes. */
export function lineFrom(
  sent: ServerCartItem,
  product: ProductRecord,
  cart: Pick<ServerCart, 'id' | 'cart_type'>,
): CartLine {
  const item = withNumbers(sent);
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

function readableLine(item: ServerCartItem | null, cart: ServerCart): CartLine | undefined {
  try {
    const line = item?.product && lineFrom(item, item.product, cart);
    return line ? { ...line, cart_type: cart.cart_type == null ? cartKeyOf(line) : cartKey(cart) } : undefined;
  } catch (failure) {
    Logger.error('A line of the cart is unreadable', failure);
    return undefined;
  }
}

export const cartKey = ({ cart_type }: ServerCart): string => String(cart_type ?? baseCartKey());

/** The carts that an answer lists, under their cart keys. Of two carts of the same kind the first one counts. */
export function cartsFrom(answer: unknown, isWanted: (cart: ServerCart) => boolean = () => true): CartMap {
  if (answer != null && !Array.isArray(answer)) throw new Error('The answer holds no list of carts.');
  // A map, since a name such as "__proto__" means something to a record.
  const carts = new Map<string, CartRecord>();
  for (const cart of (answer ?? []) as readonly (ServerCart | null)[]) {
    if (!cart || !isWanted(cart) || carts.has(cartKey(cart))) continue;
    const lines = (cart.items ?? []).flatMap((item) => readableLine(item, cart) ?? []);
    const keys = new Set(lines.map(({ cart_type }) => String(cart_type)));
    for (const key of keys.size ? keys : [cartKey(cart)]) {
      const products = byProductKey(lines.filter(({ cart_type }) => cart_type === key));
      if (!carts.has(key)) carts.set(key, { ...cart, cart_id: cart.id, cart_type: key, products });
    }
  }
  return Object.fromEntries(carts);
}
