import type * as Answers from '../../src/core/rest/answers';
import { refuse, ResultCode } from '../rest/envelope';
import { cartRecordWith, cartsAt, findLine, saveCart } from './open-carts';
import { keptCarts, type CartLine, type OpenCart } from './cart-records';
import { storageOf } from '../products/stored-goods';
import { keptLists } from '../products/visitor-products';
import { entityExists, findStore, storesUnder, tradeStore } from '../stores/stores';
import { listOf, numberOf, recordOf, textOf, textsOf, type RequestData } from '../rest/request-data';
import { buyerOf, ownerOf } from '../accounts/who';
import { findProduct, findProductOfOption } from '../products/shelf';
import type { ApiCall, ApiRoutes } from '../rest/api';

const ACTIONS = [
  'addProduct',
  'removeProduct',
  'incrementQuantity',
  'decrementQuantity',
  'syncEntireCart',
  'ClearCart',
];

/** Chosen extras come as a list or as a record by id. */
const modifiersOf = (value: unknown): RequestData[] =>
  (Array.isArray(value) ? value : Object.values(recordOf(value))).map(recordOf);

/** A form sends its numbers as text. */
const unitFrom = (value: unknown): Answers.StockUnit | undefined => {
  if (typeof value !== 'object' || !value) return undefined;
  const sent = recordOf(value);
  return {
    ...sent,
    num_of_base_units: numberOf(sent['num_of_base_units'], 1),
    quantity: numberOf(sent['quantity'], 1),
  };
};

/** Reads the lines of a cart as any client sends them; older ones nest the product or call its id `id`. */
export const linesFrom = (content: unknown): CartLine[] =>
  listOf(content).map((entry) => {
    const outer = recordOf(entry);
    const sent = { ...outer, ...recordOf(outer['product']) };
    const option = recordOf(sent['option']);
    return {
      product_id: textOf(sent['product_id']) || textOf(sent['id']),
      option_id: textOf(sent['option_id']) || textOf(option['option_id']),
      quantity: numberOf(sent['quantity']),
      product_modifiers: modifiersOf(sent['product_modifiers']),
      stock_unit: unitFrom(sent['stock_unit']),
      stored_item_action: textOf(sent['stored_item_action']) || undefined,
    } satisfies Answers.EveryChoice;
  });

const openCarts = (call: ApiCall): readonly OpenCart[] => keptCarts(call.session).get(ownerOf(call)) ?? [];

const recordOfCart = (call: ApiCall) => cartRecordWith(storageOf(call.session, ownerOf(call)));

const cartsShownTo = (call: ApiCall): readonly Answers.ServerCart[] =>
  cartsAt(call.entity.type === 'merchant' ? call.entity.id : tradeStore.id, openCarts(call)).map(recordOfCart(call));

export const checkLines = (lines: readonly CartLine[], storeId: string): void => {
  for (const line of lines) {
    if (!findLine(line, storeId)) refuse('A product of this cart is not sold here.', ResultCode.invalidParameter);
    if (!Number.isInteger(line.quantity) || line.quantity < 1)
      refuse('A quantity is not valid.', ResultCode.invalidParameter);
  }
};

const checkEntity = (call: ApiCall): void => {
  if (!entityExists(call.entity.id, call.entity.type)) refuse('We don’t know this business.', ResultCode.notFound);
};

export const cartCalls = (api: ApiRoutes): void => {
  api.get<readonly Answers.ServerCart[]>(':entity/carts/open_carts', (call) => {
    checkEntity(call);
    return cartsShownTo(call);
  });

  api.post<readonly Answers.ServerCart[]>(':entity/carts/update_carts', (call) => {
    checkEntity(call);
    const action = recordOf(listOf(call.data['actions'])[0]);
    const name = textOf(action['action']);
    if (!ACTIONS.includes(name)) refuse('This cart action is not known.', ResultCode.invalidParameter);
    const id = textOf(call.data['cart_id']);
    // An emptied cart is closed, and a client that goes on with its id gets a new one.
    const known = openCarts(call).find((cart) => cart.id === id);
    const isCustomers = !known && [...keptCarts(call.session).values()].flat().some((cart) => cart.id === id);
    if (isCustomers && !buyerOf(call)) refuse('Please sign in first.', ResultCode.authenticationError);
    const cartType = textOf(call.data['cart_type']) || known?.cart_type || textOf(call.data['merchant_id']);
    const storeId = cartType.split('-')[0] ?? '';
    if (!findStore(storeId)) refuse('We don’t know this store.', ResultCode.notFound);
    // A list without entries leaves nothing on the wire, so a missing one is an empty one.
    const sent = name === 'ClearCart' ? [] : linesFrom(call.data['cart_content']);
    const lines = name === 'syncEntireCart' ? linesAt(call, sent, storeId) : sent;
    checkLines(lines, storeId);
    saveCart(call.session, ownerOf(call), cartType, lines);
    return cartsShownTo(call);
  });

  // The older client keeps one cart for each store.
  api.get<unknown>('cart/customer/:merchantId', (call) =>
    openCarts(call)
      .filter((cart) => cart.merchant_id === call.params['merchantId'])
      .map(recordOfCart(call)),
  );
  api.post<unknown>('cart/customer/:merchantId', (call) => {
    const storeId = call.params['merchantId'] ?? '';
    if (!findStore(storeId)) refuse('We don’t know this store.', ResultCode.notFound);
    const lines = linesFrom(call.data['cart_content']);
    checkLines(lines, storeId);
    saveCart(call.session, ownerOf(call), storeId, lines);
    return openCarts(call)
      .filter((cart) => cart.merchant_id === storeId)
      .map(recordOfCart(call));
  });

  /** How the same cart would look at each store of the chain. */
  api.get<Answers.CheckoutOptions>('checkout/checkout_options', (call) => {
    const lines = linesFrom(call.data['cart_content']);
    const currentId = textOf(call.data['current_merchant_id']);
    const optionsAt = (storeId: string) => {
      const merchant = findStore(storeId);
      return merchant ? [{ merchant, items: lines.flatMap((line) => itemAt(line, storeId)) }] : [];
    };
    const otherIds = textsOf(call.data['other_merchant_ids']).filter(
      (id) => id !== currentId && storesUnder(id).includes(id),
    );
    return { current_cart: optionsAt(currentId)[0] ?? null, carts: otherIds.flatMap(optionsAt) };
  });
};

const productOf = ({ product_id, option_id }: CartLine) => findProduct(product_id) ?? findProductOfOption(option_id);

/** The same line with the option that another store sells in its place: all list the sizes of a product in one order. */
const lineAt = (line: CartLine, storeId: string): CartLine | undefined => {
  const stores = productOf(line)?.merchants ?? [];
  const places = stores.map((store) =>
    store.product_options.findIndex((option) => option.option_id === line.option_id),
  );
  const there = stores.find((store) => store.merchant_id === storeId);
  const option = there?.product_options[Math.max(...places)];
  return option && { ...line, option_id: option.option_id };
};

/** A cart that comes from another store takes this one's options. What is not sold here is saved for later. */
const linesAt = (call: ApiCall, lines: readonly CartLine[], storeId: string): CartLine[] =>
  lines.flatMap((line) => {
    if (findLine(line, storeId)) return [line];
    const moved = lineAt(line, storeId);
    if (moved) return [moved];
    const lists = keptLists(call.session).get(ownerOf(call));
    lists?.set('saved_for_later', new Set([...(lists.get('saved_for_later') ?? []), line.product_id]));
    return [];
  });

/** What a store has of a line; of what it does not sell, only the name. */
const itemAt = (line: CartLine, storeId: string) => {
  const there = lineAt(line, storeId);
  const found = there && findLine(there, storeId);
  const product = found?.product ?? productOf(line);
  if (!product) return [];
  const isMissing = !found || found.option.quantity < line.quantity;
  return [{ product, option_id: there?.option_id, quantity: line.quantity, out_of_stock: isMissing }];
};
