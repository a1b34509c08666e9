/*
 * Turns one call into a placed order. The buyer and the total are settled first, then prices,
 * cart, terms and buyer are checked, then payment is taken, and only after that do credit,
 * account, storage, orders and carts change. A refusal on the way ends the call, so the steps
 * behind it never run. placeOrderOnce stands in front and remembers answers within the visit; it
 * relies on placeOrder removing a cart once everything in it is bought.
 */
import { isOfAge } from '../../src/kit/age/of-age';
import type { Account } from '../accounts/accounts';
import { changeCredit, countedBy } from '../accounts/store-credit';
import { customerRecord } from '../accounts/user-records';
import { learnAbout, ownerOf } from '../accounts/who';
import { keptCarts, type CartLine } from '../carts/cart-records';
import { toCents } from '../carts/open-carts';
import { courseOf, oneTimeMethod, PRETTY_TYPES, type UsedMethod } from '../orders/order-details';
import { keptOrders, type OrderRecord } from '../orders/order-records';
import { nextNumber, perVisit } from '../per-visit';
import { moveStored } from '../products/stored-goods';
import type { ApiCall } from '../rest/api';
import { refuse, ResultCode } from '../rest/envelope';
import { flagOf, recordOf, textOf, type RequestData } from '../rest/request-data';
import { requireBuyer, totalFor } from './buyers';
import { isReleased, type OrderDraft } from './order-total';
import { businessBuying, isBilled } from './purchase-orders';
import { chargeOnce, checkProcessor, refusalOf } from '../payments/processors';
import { termsOf } from '../stores/store-terms';
import type { StoreRecord } from '../stores/stores';

/**
 * The return type never lets this stand behind ?? where a value is needed, as in charge.
 */
const reject = (words: string, error = words): never =>
  refuse(words, ResultCode.invalidTransaction, { errors: [error] });

/** The same goods may lie in one cart to be bought, and in another to come out of storage. */
const isSameLine = (one: CartLine, other: CartLine): boolean =>
  one.option_id === other.option_id && isReleased(one) === isReleased(other);

/** What is ordered must lie in the buyer's cart: whoever has ordered it already has nothing left to order. */
const checkCart = (call: ApiCall, { store, lines }: OrderDraft): void => {
  // A store can have several carts here, one to buy from and one for goods in storage, because
  // both carry its merchant_id.
  const carts = (keptCarts(call.session).get(ownerOf(call)) ?? []).filter((cart) => cart.merchant_id === store.id);
  const open = carts.flatMap((cart) => cart.lines);
  // The quantity must match exactly: with 3 in the cart, an order of 2 is refused as well as one
  // of 4. The order later removes the whole line, so a partial order would lose the rest.
  const gone = lines.find(
    ({ line }) => !open.some((known) => isSameLine(known, line) && known.quantity === line.quantity),
  );
  if (gone) reject(`${gone.found.product.name} is not in your cart any more.`);
};

/** Comes last: a card or a wallet that pays once is used up by it. */
const charge = (
  call: ApiCall,
  account: Account | undefined,
  store: StoreRecord,
  total: number,
): UsedMethod | undefined => {
  const customer = recordOf(call.data['customer']);
  // A billed purchase order pays nothing now, and its record gets null as payment method.
  if (recordOf(call.data['order'])['offer_type'] === 'purchase_order' && isBilled(customer)) return undefined;
  const method = recordOf(customer['payment_method']);
  const nonce = textOf(method['payment_method_nonce']);
  // A nonce goes before a stored method. The processor is checked first, because chargeOnce uses
  // the nonce up.
  if (nonce) {
    const gateway = textOf(method['payment_gateway']);
    checkProcessor(call, store, gateway);
    return oneTimeMethod(chargeOnce(gateway, nonce, total), nonce);
  }
  const token = textOf(method['payment_method_token']);
  // Without an account there are no stored methods, so a guest who sends no nonce is rejected
  // here.
  const stored =
    account?.paymentMethods.find((known) => known.payment_method_token === token) ??
    reject('Choose how to pay.', 'payment_method is missing');
  const refusal = refusalOf(call, stored);
  if (refusal) reject(refusal);
  return stored;
};

const checkBuyer = (call: ApiCall, { date_of_birth: known }: Account, store: StoreRecord): void => {
  const customer = recordOf(call.data['customer']);
  if (!textOf(customer['phone_number'])) reject('We need a way to reach you.', 'phone_number is missing');
  // Takes the date on file and the one sent, each cut to its day: "1990-05-01T00:00" becomes
  // "1990-05-01". Missing ones drop out of the list.
  const birthdays = [known, textOf(customer['date_of_birth'])].flatMap((day) => day?.slice(0, 10) || []);
  if (store.validate_date_of_birth_on_checkout && !birthdays.length) reject('We need your date of birth.');
  // Each date given must be of age, so sending an older one doesn't outweigh the one on file.
  if (!birthdays.every((day) => isOfAge(day))) reject('You must be 21 or older to buy from us.');
};

/** The chosen time. Clients leave the other way's empty. */
const windowOf = (order: RequestData) => {
  const window = recordOf(order[order['offer_type'] === 'pick_up' ? 'pickup_window' : 'delivery_window']);
  // A window without a start counts as none, and the order is then marked "Now".
  return textOf(window['start']) ? window : undefined;
};

const checkTerms = (order: RequestData): void => {
  const { start } = windowOf(order) ?? {};
  // The comparison is negated on purpose: an unreadable date parses to NaN, for which any
  // comparison is false, so it is rejected too. Writing <= instead would let it through.
  if (start && !(Date.parse(textOf(start)) > Date.now())) reject('This time has passed. Please choose another one.');
  if (flagOf(order['is_a_gift']) && !textOf(order['gift_name']).trim()) reject('Gift name is missing');
  if (flagOf(order['is_a_gift']) && !textOf(order['gift_phone_number'])) reject('Gift phone number is missing');
};

const placeOrder = (call: ApiCall) => {
  let account = requireBuyer(call);
  const order = recordOf(call.data['order']);
  const customer = recordOf(call.data['customer']);
  // The draft is split off so that only the sums are spread into the record below.
  const { draft, ...total } = totalFor(call, account);
  // The phone app's older checkout names prices without extras.
  const changed = draft.lines.find(({ found: { price, fees }, shownPrice }) =>
    [price, price + fees].every((known) => Math.abs(known - shownPrice) > 0.005),
  );
  // A shown price passes if it matches the price with or without extras. At 20 plus 12 in fees, 20
  // and 32 pass and 25 is refused; half a cent of difference is allowed.
  if (changed)
    refuse(`The price of ${changed.found.product.name} has changed. Please look again.`, ResultCode.invalidTransaction);
  const business = draft.offerType === 'purchase_order' ? businessBuying(account, customer, order) : undefined;
  if (business && !business.address && !textOf(recordOf(customer['address'])['street_address'])) {
    reject('Where is your store? Please add its address.', 'retrieve the customer address');
  }
  checkCart(call, draft);
  checkTerms(order);
  if (account) checkBuyer(call, account, draft.store);
  // The address that comes with a business purchase goes before the one sent.
  const goesTo = recordOf(business?.address ?? customer['address']);
  // Every check that can reject must stay above this line, or a buyer could pay for an order that
  // is then refused.
  const paidWith = charge(call, account, draft.store, total.total_amount);
  // Cashback is a share of the discounted subtotal: 0.05 of 80 makes 4 before countedBy is
  // applied. Guests and purchase orders earn nothing.
  const earned =
    account && !business
      ? countedBy(draft.store.id, toCents(total.discounted_subtotal_amount * termsOf(draft.store.id).cashback))
      : 0;
  const window = windowOf(order);
  const id = nextNumber(call.session);
  // Each of these returns the changed account, and the answer below must be built from the last
  // one.
  if (account) {
    account = changeCredit(call.session, account, draft.store.id, -total.store_credit_used, `Order ${id}`);
    account = learnAbout(call.session, account, customer);
  }
  // The sums come first, so a field named after them wins over one of the same name. Fields from
  // courseOf in turn replace those above it.
  const record: OrderRecord = {
    ...total,
    id,
    short_id: id.slice(0, 8),
    state: 'pending',
    type: draft.offerType,
    pretty_type: PRETTY_TYPES[draft.offerType] ?? draft.offerType,
    created_at: new Date().toISOString(),
    status: 'created',
    tax_amount: total.tax,
    discount_amount: total.discount,
    original_subtotal_amount: total.subtotal_amount,
    store_credit_earned: earned,
    transaction_id: `sample-${id}`,
    single_product_orders: draft.lines.map(({ line, found }) => ({
      id: `${id}-${line.option_id}`,
      product: found.product,
      option: found.option,
      price: found.unitPrice,
      original_price: found.option.original_price,
      quantity: line.quantity,
      stock_unit: found.option.stock_unit ?? null,
      stored_item_action: line.stored_item_action ?? null,
      product_modifiers: line.product_modifiers,
    })),
    payment_receiver: draft.store,
    payment_sender: { email: account?.email ?? textOf(customer['email']) },
    payment_method: paidWith ?? null,
    delivery_address: draft.offerType === 'pick_up' ? null : goesTo,
    delivery_window: window ?? 'Now',
    order_note: textOf(order['order_note']),
    po_number: textOf(order['po_number']),
    pre_approval_store_credit: earned,
    ...courseOf(call.session, id, draft, order, recordOf(customer['address'])),
    message_from_payment_receiver: draft.store.personalized_merchant_message,
  };
  const isScheduled = draft.offerType === 'delivery' && window !== undefined;
  const orders = keptOrders(call.session);
  const carts = keptCarts(call.session);
  moveStored(
    call.session,
    ownerOf(call),
    draft.lines.map(({ line }) => line),
  );
  // The newest order goes to the front of the list.
  orders.set(ownerOf(call), [record, ...(orders.get(ownerOf(call)) ?? [])]);
  // Only this store's carts lose lines, and only those that match in option and in whether they
  // come out of storage. Carts left empty are dropped below, which placeOrderOnce takes as the
  // sign that the purchase went through.
  const left = (carts.get(ownerOf(call)) ?? []).map((cart) =>
    cart.merchant_id === draft.store.id
      ? { ...cart, lines: cart.lines.filter((line) => !draft.lines.some((bought) => isSameLine(bought.line, line))) }
      : cart,
  );
  carts.set(
    ownerOf(call),
    left.filter((cart) => cart.lines.length > 0),
  );
  return {
    order: {
      ...record,
      total_products: draft.lines.reduce((count, { line }) => count + line.quantity, 0),
      transaction_note: isScheduled ? 'Your card is charged on the day of the delivery.' : null,
    },
    user: account
      ? {
          id: account.id,
          name: `${account.first_name} ${account.last_name}`.trim(),
          phone: account.phone_number,
          delivery_address: draft.offerType === 'pick_up' ? null : { full_address: textOf(goesTo['full_address']) },
        }
      : null,
    ...(account ? customerRecord(account) : { customer_user: null }),
  };
};

/** Answers to purchases, by what was sent. */
const placedOrders = perVisit(() => new Map<string, ReturnType<typeof placeOrder>>());

/** A repeated attempt whose first answer got lost must not buy twice: the same request gets the same answer. */
export const placeOrderOnce = (call: ApiCall) => {
  const cartId = textOf(call.data['cart_id']);
  if (!cartId) return placeOrder(call);
  // The order is part of the key, so a changed order from the same cart counts as a new purchase.
  const key = `${ownerOf(call)}:${cartId}:${JSON.stringify(call.data['order'])}`;
  const answers = placedOrders(call.session);
  const isOpen = (keptCarts(call.session).get(ownerOf(call)) ?? []).some((cart) => cart.id === cartId);
  // A remembered answer is used only once the cart is gone. While it is still open, placeOrder
  // runs again with all its checks. If it refuses, nothing is stored, so the buyer can try again
  // with another card.
  const answer = (!isOpen && answers.get(key)) || placeOrder(call);
  answers.set(key, answer);
  return answer;
};
