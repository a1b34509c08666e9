import type * as Answers from '../../src/core/rest/answers';
import { laterDay, storeDay, storeHour } from '../../src/shared/store-time';
import { refuse, ResultCode } from '../rest/envelope';
import { keptAccounts, sentCodes, type Account } from '../accounts/accounts';
import { keptCarts } from '../carts/cart-records';
import { keptOrders, type OrderRecord } from '../orders/order-records';
import { totalOf } from './order-total';
import { nextNumber, perVisit } from '../per-visit';
import { findStore, type StoreRecord } from '../stores/stores';
import { customerRecord } from '../accounts/user-records';
import { recordOf, textOf } from '../rest/request-data';
import { businessUserOf, consumerOf, ownerOf } from '../accounts/who';
import type { ApiCall, ApiRoutes } from '../rest/api';

/** Guests that opened a session, by token. The token is the key to their orders. */
const guestKey = (token: string): string => `guest-token:${token}`;

const requireBuyer = (call: ApiCall): Account | undefined => {
  const account = businessUserOf(call) ?? consumerOf(call.session);
  const token = textOf(call.data['guest_customer_token']);
  if (!account && !sentCodes(call.session).has(guestKey(token))) {
    refuse('Please sign in, or tell us how to reach you.', ResultCode.authenticationError);
  }
  return account;
};

const totalFor = (call: ApiCall, account: Account | undefined) => {
  const customer = recordOf(call.data['customer']);
  const savedId = textOf(customer['address_id']);
  const saved = account?.addresses.find((address) => address.id === savedId);
  return totalOf({
    order: recordOf(call.data['order']),
    address: saved ? { ...saved } : recordOf(customer['address']),
    storeCredit: account?.storeCredit ?? 0,
  });
};

const PRETTY_TYPES: Readonly<Record<string, string>> = {
  pick_up: 'Pick up',
  delivery: 'Delivery',
  shipping: 'Shipping',
  purchase_order: 'Purchase order',
};

const placeOrder = (call: ApiCall) => {
  const account = requireBuyer(call);
  const order = recordOf(call.data['order']);
  const customer = recordOf(call.data['customer']);
  const { draft, ...total } = totalFor(call, account);
  const changed = draft.lines.find(({ found, shownPrice }) => Math.abs(found.option.price - shownPrice) > 0.005);
  if (changed)
    refuse(`The price of ${changed.found.product.name} has changed. Please look again.`, ResultCode.invalidTransaction);
  const id = nextNumber(call.session);
  const record: OrderRecord = {
    ...total,
    id,
    type: draft.offerType,
    pretty_type: PRETTY_TYPES[draft.offerType] ?? draft.offerType,
    created_at: new Date().toISOString(),
    status: 'created',
    tax_amount: total.tax,
    transaction_id: `sample-${id}`,
    single_product_orders: draft.lines.map(({ line, found }) => ({
      id: `${id}-${line.option_id}`,
      product: found.product,
      option: found.option,
      price: found.unitPrice,
      original_price: found.option.original_price,
      quantity: line.quantity,
      stock_unit: found.option.stock_unit ?? null,
    })),
    payment_receiver: draft.store,
    payment_sender: { email: account?.email ?? textOf(customer['email']) },
    payment_method: customer['payment_method'] ?? null,
    delivery_address: draft.offerType === 'pick_up' ? null : recordOf(customer['address']),
    delivery_window: order['delivery_window'] ?? order['pickup_window'] ?? 'Now',
    order_note: textOf(order['order_note']),
    order_status_log: [{ status: 'created', timestamp: new Date().toISOString() }],
    message_from_payment_receiver: draft.store.personalized_merchant_message,
  };
  const orders = keptOrders(call.session);
  const carts = keptCarts(call.session);
  orders.set(ownerOf(call), [record, ...(orders.get(ownerOf(call)) ?? [])]);
  const bought = new Set(draft.lines.map(({ line }) => line.option_id));
  const left = (carts.get(ownerOf(call)) ?? []).map((cart) =>
    cart.merchant_id === draft.store.id
      ? { ...cart, lines: cart.lines.filter((line) => !bought.has(line.option_id)) }
      : cart,
  );
  carts.set(
    ownerOf(call),
    left.filter((cart) => cart.lines.length > 0),
  );
  return {
    order: record,
    user: account
      ? { id: account.id, name: `${account.first_name} ${account.last_name}`.trim(), phone: account.phone_number }
      : null,
    ...(account ? customerRecord(account) : { customer_user: null }),
  };
};

/** Answers to purchases, by what was sent. */
const placedOrders = perVisit(() => new Map<string, ReturnType<typeof placeOrder>>());

/** A repeated attempt whose first answer got lost must not buy twice: the same request gets the same answer. */
const placeOrderOnce = (call: ApiCall) => {
  const cartId = textOf(call.data['cart_id']);
  if (!cartId) return placeOrder(call);
  const key = `${ownerOf(call)}:${cartId}:${JSON.stringify(call.data['order'])}`;
  const answers = placedOrders(call.session);
  const isOpen = (keptCarts(call.session).get(ownerOf(call)) ?? []).some((cart) => cart.id === cartId);
  const answer = (!isOpen && answers.get(key)) || placeOrder(call);
  answers.set(key, answer);
  return answer;
};

/** Times of the coming days, on the store's clock. What has begun is gone. */
const windowsFor = ({ timezone }: StoreRecord, hours: StoreRecord['business_hours'], length: number) =>
  Array.from({ length: 6 }, (_, days) => laterDay(storeDay(new Date(), timezone), days))
    .flatMap((day) => {
      const name = ['sun', 'mon', 'tue', 'wed', 'thu', 'fri', 'sat'][new Date(`${day}T12:00:00Z`).getUTCDay()] ?? '';
      const { opening = '', closing = '' } = hours[name] ?? {};
      const [from, until] = [Number(opening.slice(0, 2)), Number(closing.slice(0, 2))];
      return Array.from({ length: Math.floor((until - from) / length) }, (_, index) => ({
        start: storeHour(day, from + index * length, timezone),
        end: storeHour(day, from + (index + 1) * length, timezone),
      }));
    })
    .filter(({ start }) => Date.parse(start) > Date.now());

const storeOf = (call: ApiCall): StoreRecord =>
  findStore(textOf(call.data['merchant_id'])) ?? refuse('We don’t know this store.', ResultCode.notFound);

const orderOptions = (call: ApiCall) => {
  storeOf(call);
  const isPickup = textOf(call.data['offer_type']) === 'pick_up';
  const options = [
    {
      key: 'paper_bag',
      display_name: 'Paper bag',
      subtitle: 'Strong enough for six bottles',
      display_fee: '$0.25',
      required: false,
    },
    {
      key: 'curbside_pickup',
      display_name: 'Curbside pick-up',
      subtitle: 'We bring it to your car',
      display_fee: 'Free',
      required: false,
    },
  ];
  return { order_options: isPickup ? options : options.slice(0, 1) };
};

const openGuestSession = (call: ApiCall) => {
  const guest = recordOf(call.data['guest_customer']);
  const email = textOf(guest['email_address']).trim();
  const phone = textOf(guest['phone_number']).replace(/\D/g, '').slice(-10);
  if (!email && !phone) return { valid_token: false, error_message: 'Enter an email address or a phone number.' };
  const known = [...keptAccounts(call.session).values()].find(
    (account) =>
      account.kind === 'consumer' &&
      (account.email === email.toLowerCase() || account.phone_number.slice(-10) === phone),
  );
  if (known) {
    const byPhone = known.phone_number.slice(-10) === phone;
    return {
      valid_token: false,
      error_message: 'You have an account with us. Please confirm that it is you.',
      next_action: byPhone ? 'mobile_2fa' : 'email_2fa',
      next_action_details: byPhone ? { phone_number: known.phone_number } : { email_address: known.email },
    };
  }
  const token = `guest-${nextNumber(call.session)}`;
  sentCodes(call.session).set(guestKey(token), email || phone);
  return { valid_token: true, guest_customer_token: token };
};

/** Totals, times and purchases. The older client reads with GET what the newer one posts. */
export const transactionCalls = (api: ApiRoutes): void => {
  const total = (call: ApiCall) => {
    const { draft: _draft, ...answer } = totalFor(call, requireBuyer(call));
    return answer;
  };
  const deliveryTimes = (call: ApiCall) => {
    const store = storeOf(call);
    return ['Now' as const, ...windowsFor(store, store.delivery_hours, 2)];
  };
  const pickupDays = (call: ApiCall) => {
    const store = storeOf(call);
    return windowsFor(store, store.business_hours, 3);
  };

  for (const method of ['get', 'post'] as const) {
    api[method]<Answers.OrderTotals>('transactions/get_total', total);
    api[method]<Answers.OrderOptions>('transactions/order_options', orderOptions);
    api[method]<readonly Answers.ScheduleWindow[]>('transactions/delivery_times', deliveryTimes);
    api[method]<readonly Answers.ScheduleWindow[]>('transactions/pickup_days', pickupDays);
  }
  api.post<Answers.GuestSession>('transactions/guest_customer_session', openGuestSession);
  api.post<Answers.PlacedOrder>('transactions', placeOrderOnce);
  api.get<Answers.CheckoutConfig>(':entity/checkout/config', () => ({ steps_config: {} }));
};
