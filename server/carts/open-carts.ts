import type { EveryChoice } from '../../src/core/models/product-record';
import type { Session } from '../sessions';
import { nextNumber } from '../per-visit';
import { keptCarts, type CartLine, type OpenCart } from './cart-records';
import {
  findProduct,
  findProductOfOption,
  type Modifier,
  type ProductOption,
  type ProductRecord,
} from '../products/shelf';
import { todaysPrice } from '../products/price-lists';
import { withStored, type Storage } from '../products/stored-goods';
import { soldBy } from '../search/product-search';
import { findStore, tradeStore } from '../stores/stores';

/** What a cart line stands for on the shelves of its store. */
export interface FoundLine {
  readonly product: ProductRecord;
  readonly option: ProductOption;
  /** Price of one piece, as low as the quantity in the cart makes it. */
  readonly price: number;
  /** With what the chosen extras cost. */
  readonly unitPrice: number;
  readonly fees: number;
}

export const toCents = (amount: number): number => Math.round(amount * 100) / 100;

const chosenModifiers = (line: CartLine, option: ProductOption): Modifier[] =>
  line.product_modifiers.flatMap((chosen) => {
    const id = String(chosen['key'] ?? chosen['id'] ?? '').split('_')[0];
    return option.product_modifiers.filter((modifier) => modifier.id === id);
  });

/** Some prices go by what else lies in the cart. */
export const findLine = (
  line: CartLine,
  storeId: string,
  cart: readonly CartLine[] = [line],
): FoundLine | undefined => {
  const known = line.product_id ? findProduct(line.product_id) : findProductOfOption(line.option_id);
  const product = known && soldBy(known, [storeId]);
  const option = product?.merchants[0]?.product_options.find((candidate) => candidate.option_id === line.option_id);
  if (!product || !option) return undefined;
  const fees = chosenModifiers(line, option).reduce((sum, modifier) => sum + (modifier.fee ?? 0), 0);
  const price = todaysPrice(product.id, option, cart);
  return { product, option, price, fees, unitPrice: price + fees };
};

/** Why so much can't come out of storage; nothing when it can. */
export const storageMessage = ({ option_id, quantity }: CartLine, name: string, storage: Storage): string | null => {
  const stored = storage.get(option_id)?.pieces ?? 0;
  return quantity <= stored ? null : `You have ${stored || 'nothing'} of ${name} in storage.`;
};

const stockMessage = (line: CartLine, { product, option }: FoundLine, storage: Storage): string | null => {
  if (line.stored_item_action === 'release_from_storage') return storageMessage(line, product.name, storage);
  const { quantity: stock, max_purchase_quantity: limit } = option;
  if (line.quantity > stock)
    return stock > 0 ? `Only ${stock} of ${product.name} left.` : `${product.name} is out of stock.`;
  return limit && line.quantity > limit ? `We sell up to ${limit} of ${product.name} in one order.` : null;
};

const itemRecord = (line: CartLine, found: FoundLine, storage: Storage) => {
  const { option, fees, price } = found;
  const original = option.original_price ?? (price < (option.price ?? 0) ? option.price : null);
  return {
    product: withStored(storage, found.product),
    option_id: line.option_id,
    quantity: line.quantity,
    stock_unit: line.stock_unit ?? option.stock_unit ?? null,
    stored_item_action: line.stored_item_action ?? null,
    estimated_price: toCents(price + fees),
    original_price: original,
    estimated_total_price: toCents((price + fees) * line.quantity),
    original_total_price: original === null ? null : toCents((original + fees) * line.quantity),
    error_message: stockMessage(line, found, storage),
    product_modifiers: line.product_modifiers,
  } satisfies EveryChoice;
};

const FRIENDLY_TYPES: Readonly<Record<string, string>> = {
  put_in_storage: 'Put in storage',
  release_from_storage: 'Release from storage',
};

/** What a bar orders by the case from its distributor is no cart of the shops where people buy their wine. */
export const cartsAt = (storeId: string, carts: readonly OpenCart[]): readonly OpenCart[] =>
  storeId === tradeStore.id ? carts : carts.filter((cart) => cart.merchant_id !== tradeStore.id);

/** An open cart as clients read it, with today's prices and what its owner keeps in storage. */
export const cartRecordWith = (storage: Storage) => (cart: OpenCart) => {
  const items = cart.lines.flatMap((line) => {
    const found = findLine(line, cart.merchant_id, cart.lines);
    return found ? [itemRecord(line, found, storage)] : [];
  });
  // What has sold out stays in the cart, but nobody pays for it.
  const bought = items.filter(({ product, option_id, stored_item_action }) => {
    const option = product.merchants[0]?.product_options.find((candidate) => candidate.option_id === option_id);
    return stored_item_action === 'release_from_storage' || (option?.quantity ?? 0) > 0;
  });
  const store = findStore(cart.merchant_id);
  const action = cart.cart_type.split('-')[1] ?? '';
  return {
    id: cart.id,
    cart_type: cart.cart_type,
    cart_friendly_type: FRIENDLY_TYPES[action] ?? store?.name ?? '',
    merchant_id: cart.merchant_id,
    payment_receiver: { id: cart.merchant_id, type: 'merchant', node_id: cart.merchant_id },
    estimated_subtotal: toCents(bought.reduce((sum, item) => sum + item.estimated_total_price, 0)),
    original_subtotal: toCents(
      bought.reduce((sum, item) => sum + (item.original_total_price ?? item.estimated_total_price), 0),
    ),
    items,
  };
};

/** Lines of the same goods in the same unit are one, though only some of them name the unit. */
const lineKey = (line: CartLine, storeId: string): string => {
  const unit = line.stock_unit ?? findLine(line, storeId)?.option.stock_unit;
  return JSON.stringify([line.option_id, unit?.unit_name, line.stored_item_action, line.product_modifiers]);
};

const joinLines = (all: readonly CartLine[], storeId: string): CartLine[] => {
  const lines = new Map<string, CartLine>();
  for (const line of all) {
    const key = lineKey(line, storeId);
    const quantity = (lines.get(key)?.quantity ?? 0) + line.quantity;
    lines.set(key, { ...line, quantity });
  }
  return [...lines.values()];
};

/** Puts these lines in place of a cart's own. An empty cart is closed. */
export const saveCart = (session: Session, owner: string, cartType: string, sent: readonly CartLine[]): void => {
  const carts = keptCarts(session).get(owner) ?? [];
  const known = carts.find((cart) => cart.cart_type === cartType);
  const storeId = cartType.split('-')[0] ?? '';
  const lines = joinLines(sent, storeId);
  const cart: OpenCart = known
    ? { ...known, lines }
    : { id: nextNumber(session), cart_type: cartType, merchant_id: storeId, lines };
  const all = known ? carts.map((own) => (own === known ? cart : own)) : [...carts, cart];
  keptCarts(session).set(
    owner,
    all.filter((own) => own.lines.length > 0),
  );
};

/** Adds to a cart; what is in it already counts up. */
export const addToCart = (session: Session, owner: string, cartType: string, lines: readonly CartLine[]): void => {
  const known = keptCarts(session)
    .get(owner)
    ?.find((cart) => cart.cart_type === cartType);
  saveCart(session, owner, cartType, [...(known?.lines ?? []), ...lines]);
};

/** What somebody chose before signing in comes along; what lay in their own carts stays. */
export const mergeGuestCarts = (session: Session, owner: string): void => {
  const carts = keptCarts(session);
  const chosen = carts.get('guest') ?? [];
  // What a bar orders by the case is for no shopper's cart, and the other way round.
  const comesAlong = ({ merchant_id }: OpenCart) => (merchant_id === tradeStore.id) === owner.startsWith('business:');
  for (const cart of chosen.filter(comesAlong)) addToCart(session, owner, cart.cart_type, cart.lines);
  carts.set(
    'guest',
    chosen.filter((cart) => !comesAlong(cart)),
  );
};
