/*
 * Prices an order, or refuses it at the first thing that the store can't accept. totalOf runs the
 * whole path: it reads the client's data into a draft, checks stock, reach and delivery, takes off
 * the coupon, adds tax, tip, extras and transport, and uses store credit last. A call of refuse
 * does not return, so the code after it can count on valid values. Amounts are in dollars and pass
 * through toCents along the way; only the cents field of moneyRecord counts in cents.
 */
import { refuse, ResultCode } from '../rest/envelope';
import { flagOf, listOf, numberOf, recordOf, textOf, type RequestData } from '../rest/request-data';
import { deliversNow, feeForExtras } from './order-terms';
import { findLine, storageMessage, toCents, type FoundLine } from '../carts/open-carts';
import type { CartLine } from '../carts/cart-records';
import type { Storage } from '../products/stored-goods';
import { inDays } from '../stores/store-days';
import { deliveryFeeTo } from '../stores/delivery-areas';
import { pointOf, reachOf } from '../stores/reach';
import { findStore, type StoreRecord } from '../stores/stores';

export interface OrderLine {
  readonly line: CartLine;
  /**
   * What the store sells for this line. totalOf charges its unitPrice, while shownPrice only
   * travels along in the draft.
   */
  readonly found: FoundLine;
  /** Price that the client showed; an order at another price is turned down. */
  readonly shownPrice: number;
}

export interface OrderDraft {
  readonly store: StoreRecord;
  readonly offerType: string;
  readonly lines: readonly OrderLine[];
}

/** Addresses here are too far out today; a planned delivery works. */
const SCHEDULED_ONLY_ZIP_CODE = '10992';

interface Coupon {
  readonly title: string;
  /**
   * Part of the subtotal, so 0.1 takes off ten percent. amount is in dollars and comes on top of
   * it.
   */
  readonly share: number;
  readonly amount?: number;
  /** The smallest order that it works for. */
  readonly minimum: number;
}

const COUPONS: Readonly<Record<string, Coupon>> = {
  HARBOR10: { share: 0.1, minimum: 50, title: 'Harbor 10%' },
  WELCOME5: { share: 0.05, minimum: 0, title: 'Welcome 5%' },
};

/** Before this store brings anything, its customers say whether they want to pay for it. */
const ASKS_FOR_FEE = '4102';

/** Each store writes the lines of its prices itself. */
const TOTAL_NAMES: Readonly<Record<string, string>> = { '4102': 'Order Total' };

/**
 * The order matters: totalOf falls back on the first entry when the client names no known code.
 * With a fee of 12, ground costs 12 and two_day 24.
 */
export const shippingOptionsOf = ({ shipping_fee: fee }: StoreRecord) => [
  { code: 'ground', pretty_name: 'Ground', amount: fee, carrier: 'Coastal Parcel', carrier_logo: '', days: 5 },
  { code: 'two_day', pretty_name: 'Two days', amount: 2 * fee, carrier: 'Coastal Parcel', carrier_logo: '', days: 2 },
];

const DOLLARS = new Intl.NumberFormat('en-US', { style: 'currency', currency: 'USD' });

/**
 * The fallback turns NaN and -0 into 0; they would print as '$NaN' and '-$0.00'.
 */
export const money = (amount: number): string => DOLLARS.format(amount || 0);

/** An amount as the payments service writes it. */
export const moneyRecord = (amount: number) => ({
  cents: Math.round(amount * 100),
  currency: 'USD',
  units: toCents(amount),
});

export const isReleased = ({ stored_item_action: action }: CartLine): boolean => action === 'release_from_storage';

/** Reads the order that a client sends with totals and purchases. */
const orderDraftFrom = (order: RequestData): OrderDraft => {
  const sent = listOf(order['products']).map((entry) => recordOf(recordOf(entry)['product']));
  // The first product decides the store, and all lines are then looked up in that one.
  const storeId = textOf(sent[0]?.['merchant_id']);
  const store = findStore(storeId) ?? refuse('The order names no store.', ResultCode.missingParameter);
  // Reads all lines before looking one up, because findLine gets the whole order along with each
  // line. Modifiers may come as a list or as an object, of which only the values count.
  const ordered = sent.map((product): CartLine => ({
    stored_item_action: textOf(product['stored_item_action']) || undefined,
    product_id: textOf(product['product_id']),
    option_id: textOf(product['option_id']),
    quantity: numberOf(product['quantity'], 1),
    product_modifiers: (Array.isArray(product['product_modifiers'])
      ? product['product_modifiers']
      : Object.values(recordOf(product['product_modifiers']))
    ).map(recordOf),
  }));
  const lines = ordered.map((line, place): OrderLine => {
    const found =
      findLine(line, storeId, ordered) ??
      refuse('A product of this order is not sold here.', ResultCode.invalidParameter);
    // ordered has the same sequence as sent, so place points to the same product in both.
    // found.price is the default when the client sends no price.
    const shownPrice = numberOf(sent[place]!['price'], found.price);
    // What comes out of storage was paid when it went there.
    return { line, found: isReleased(line) ? { ...found, unitPrice: 0 } : found, shownPrice };
  });
  return { store, offerType: textOf(order['offer_type']) || 'delivery', lines };
};

/**
 * Lines released from storage are measured against what the buyer keeps there, the others against
 * the stock of their option. Storage comes first, so its message wins when both fail. Asking for
 * exactly what is in stock passes.
 */
const checkStock = ({ lines }: OrderDraft, storage: Storage): void => {
  for (const { line, found } of lines.filter((ordered) => isReleased(ordered.line))) {
    const words = storageMessage(line, found.product.name, storage);
    if (words) refuse(words, ResultCode.invalidTransaction);
  }
  const missing = lines.find(({ line, found }) => !isReleased(line) && found.option.quantity < line.quantity);
  if (missing) refuse(`${missing.found.product.name} is out of stock.`, ResultCode.invalidTransaction);
};

/**
 * Without a zipcode field, takes the last number of exactly five digits in the full address, since
 * a house number can look the same. With 10500 early in the text and 10992 at its end, the
 * lookahead passes over 10500 and 10992 is found.
 */
const zipCodeOf = (address: RequestData): string =>
  textOf(address['zipcode']) || (/\b\d{5}\b(?!.*\b\d{5}\b)/.exec(textOf(address['full_address']))?.[0] ?? '');

/** Nobody goes there at once. */
export const isOnlyPlanned = (address: RequestData): boolean => zipCodeOf(address) === SCHEDULED_ONLY_ZIP_CODE;

/** Refuses what the store can't bring or send there, and names the ways that are left. */
const checkReach = ({ store, offerType }: OrderDraft, address: RequestData): void => {
  const reach = reachOf(store, address);
  // Only delivery and shipping depend on the address; other offer types pass without a look at it.
  if ((offerType !== 'delivery' && offerType !== 'shipping') || reach[offerType]) return;
  // The refused way drops out by itself, as its reach is falsy. A refused delivery from a store
  // with pick-up and shipping ends in 'You can still choose pick-up or shipping.'
  const left = [store.pickup && 'pick-up', reach.delivery && 'delivery', reach.shipping && 'shipping'].filter(Boolean);
  const way = left.length ? ` You can still choose ${left.join(' or ')}.` : '';
  refuse(`Sorry, we currently don't have a delivery service available for this address.${way}`, ResultCode.noDelivery);
};

const checkDelivery = (draft: OrderDraft, order: RequestData, address: RequestData, subtotal: number): void => {
  if (draft.offerType !== 'delivery') return;
  // A chosen window lifts both limits, the planned-only ZIP code and the drivers' hours, but not
  // the minimum below.
  if (!order['delivery_window'] && (isOnlyPlanned(address) || !deliversNow(draft.store))) {
    refuse('We can’t deliver there right now. Please choose a time.', ResultCode.noDeliveryAtThisTime);
  }
  // Measured before the coupon, so a discount can't push an order under the minimum. Released
  // lines add 0, and a subtotal right at the minimum passes.
  if (subtotal < draft.store.delivery_minimum) {
    refuse(`Delivery starts at ${money(draft.store.delivery_minimum)}.`, ResultCode.deliveryMinimumNotReached);
  }
};

/** Customers give codes with their own names to friends: as much off as the store promises. */
const ofAFriend = (name: string, { referral_program: programme }: StoreRecord) => {
  const { amount, percentage } = programme ?? {};
  // The number at the end must be the one in the store's programme: with an amount of 10, ABC-10
  // takes off 10 dollars and ABC-20 is no coupon. Without a programme the name would have to end
  // in '-undefined', which the pattern rules out. Expects capitals, which discountFor provides.
  if (!/^[A-Z]+-\d+$/.test(name) || !name.endsWith(`-${amount ?? percentage}`)) return undefined;
  return { title: 'From a friend', amount: amount ?? 0, share: (percentage ?? 0) / 100, minimum: 0 };
};

const discountFor = (code: string, subtotal: number, store: StoreRecord) => {
  if (code === '') return { title: '', amount: 0 };
  const name = code.toUpperCase();
  // The type of COUPONS promises a coupon for any name, so hasOwn has to decide whether there is
  // one. Codes from the table go before those of friends.
  const coupon = Object.hasOwn(COUPONS, name) ? COUPONS[name]! : ofAFriend(name, store);
  if (!coupon) return refuse(`The coupon ${code} is not valid.`, ResultCode.invalidParameter);
  if (subtotal < coupon.minimum) {
    const message = `This coupon works from ${money(coupon.minimum)}.`;
    refuse(message, ResultCode.couponMinimumNotReached, { errors: [message] });
  }
  // Never more than the subtotal, so the discounted amount can't fall below 0: 10 dollars off an
  // order of 8 takes 8. HARBOR10 on 50 takes 5.
  const amount = Math.min(subtotal, toCents(subtotal * coupon.share) + (coupon.amount ?? 0));
  return { title: coupon.title, amount };
};

/** A line for what makes the order cheaper, when it does. */
const reduction = (key: string, title: string, amount: number) =>
  amount > 0 ? [{ key, title, value: money(-amount) }] : [];

export interface TotalRequest {
  readonly order: RequestData;
  readonly address: RequestData;
  /** What a store owes the buyer. */
  readonly creditAt: (storeId: string) => number;
  /** What the buyer keeps there already. */
  readonly storage: Storage;
}

/** Everything that the order costs, line by line. Refuses what the store would refuse. */
export const totalOf = ({ order, address, creditAt, storage }: TotalRequest) => {
  const draft = orderDraftFrom(order);
  checkStock(draft, storage);
  const subtotal = toCents(draft.lines.reduce((sum, { found, line }) => sum + found.unitPrice * line.quantity, 0));
  // Goes before checkDelivery, so that nobody is asked to choose a time for an address that the
  // store can't reach at all.
  checkReach(draft, address);
  checkDelivery(draft, order, address, subtotal);
  const discount = discountFor(textOf(order['coupon']), subtotal, draft.store);
  const isShipping = draft.offerType === 'shipping';
  const options = isShipping
    ? shippingOptionsOf(draft.store).map(({ days, ...option }) => ({
        ...option,
        estimated_delivery_date: inDays(days),
      }))
    : [];
  // The client may send the option as plain text or as a record with a code.
  const wanted = textOf(order['shipping_option']) || textOf(recordOf(order['shipping_option'])['code']);
  // Null unless the order is shipped, and then it adds nothing to the sum below.
  const shipping = options.find((option) => option.code === wanted) ?? options[0] ?? null;
  const discounted = toCents(subtotal - discount.amount);
  const deliveryFee = draft.offerType === 'delivery' ? deliveryFeeTo(draft.store, pointOf(address), discounted) : 0;
  // Only the discounted goods are taxed; tip, extras and transport join afterwards.
  const tax = toCents(discounted * draft.store.tax_rate);
  // A negative tip counts as 0, or it would work as a discount.
  const tip = Math.max(0, numberOf(order['tip']));
  const extras = feeForExtras(order, draft.store.id, draft.offerType);
  // For pick-up with a subtotal of 60, HARBOR10, a tax rate of 0.08, a tip of 5 and a paper bag:
  // 54 + 4.32 + 5 + 0.25 = 63.57. Credit of 20 then leaves 43.57.
  const beforeCredit = toCents(discounted + tax + tip + extras + deliveryFee + (shipping?.amount ?? 0));
  // Used only when the client asks for it, and capped at what is due, so the total stops at 0 and
  // the buyer keeps the rest.
  const credit = flagOf(order['store_credit']) ? Math.min(creditAt(draft.store.id), beforeCredit) : 0;
  const total = toCents(beforeCredit - credit);
  // The price lines are for display and don't add up to the total: 'Total Savings' repeats coupon
  // and credit together, 26 for a discount of 6 and a credit of 20.
  return {
    draft,
    subtotal_amount: subtotal,
    discount: discount.amount,
    discounted_subtotal_amount: discounted,
    tax,
    tip_amount: tip,
    store_credit_used: credit,
    delivery_fee: {
      amount: deliveryFee,
      reason: '',
      prevent_sale: false,
      force_delivery_fee: draft.store.id !== ASKS_FOR_FEE,
    },
    shipping_options: options,
    shipping_option: shipping,
    shipping_availability_message: null,
    products: draft.lines.map(({ line }) => ({
      option_id: line.option_id,
      shipping_availability: isShipping ? 'Available for shipping' : '',
    })),
    total_amount: total,
    price_descriptors: [
      { key: 'subtotal_amount', title: 'Subtotal', value: money(subtotal) },
      ...reduction('coupon_discount_amount', discount.title, discount.amount),
      ...reduction('store_credit_used', 'Cellar Credit', credit),
      ...reduction('total_savings_discount_amount', 'Total Savings', toCents(discount.amount + credit)),
      ...(isShipping ? [{ key: 'shipping_amount', title: 'Shipping', value: money(shipping?.amount ?? 0) }] : []),
      ...(draft.offerType === 'delivery'
        ? [{ key: 'delivery_fee_amount', title: 'Delivery', value: money(deliveryFee) }]
        : []),
      ...(extras ? [{ key: 'order_options_amount', title: 'Extras', value: money(extras) }] : []),
      ...(tip ? [{ key: 'tip_amount', title: 'Tip', value: money(tip) }] : []),
      { key: 'tax_amount', title: 'Tax Amount', value: money(tax) },
      { key: 'total_amount', title: TOTAL_NAMES[draft.store.id] ?? 'Total', value: money(total) },
    ],
  };
};
