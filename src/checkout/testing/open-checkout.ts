/*
 * Sets up a store, its server's answers and a customer for tests of the checkout. openStore opens
 * a cart, prepares a guest or a signed-in customer and registers an answer for each path that it
 * names; openCheckout builds on it, puts goods in the cart and shows the page. Totals aren't
 * fixed: totalOf works them out from the order in each request, so a change of tip, coupon or
 * shipping shows in the next total. The order of steps matters, because answers have to be in
 * place before something asks for them, and server.calm() is awaited between the steps.
 */
import { loadPayments } from '../../core/models/late-payments';
import { Product } from '../../core/models/product';
import {
  type Answer,
  STORE,
  type SentRequest,
  openCart,
  refusal,
  sampleProduct,
  show,
  success,
} from '../../core/testing';
import { CheckoutComponent } from '../page/checkout.component';
// Loaded ahead: the first checkout would wait for it while it is compiled, which takes its time here.
import '../strategies/products';

/**
 * Red stands first because openCheckout puts the first bottle in the cart: two of it make a
 * subtotal of 40.
 */
const BOTTLES = [sampleProduct('Red', { price: 20 }), sampleProduct('Gin', { price: 30 })];

/**
 * The digits serve as id and within the token as well, so cards in one test need different digits:
 * card('4242') has the token card-4242.
 */
export const card = (last_4: string, isDefault = false) => ({
  id: last_4,
  payment_method_token: `card-${last_4}`,
  payment_gateway: 'braintree',
  is_default_payment_method: isDefault,
  info: { card_type: 'Visa', last_4, expiration_month: '7', expiration_year: '2029' },
});

const address = (id: number, title: string) => ({ id, title, full_address: `${id} ${title} Street, Town, NY 10001` });

/**
 * The default address is a separate object with the same id as the first of the list, so the two
 * match by id and not by reference.
 */
const CUSTOMER = {
  id: 7,
  name: 'Ann Lee',
  email: 'ann@shop.test',
  phone_number: '+19145550111',
  addresses: [address(1, 'Home'), address(2, 'Work')],
  default_address: address(1, 'Home'),
};

const STORE_RECORD = {
  id: STORE,
  display_name: 'Corner Wines',
  pickup: true,
  delivery: true,
  shipping: true,
  tip_config: { allow_delivery_tip: true, default_delivery_tip: 10, tip_levels: [10, 20], allow_custom_tip: true },
};

/**
 * Just the fields of a sent order that the tests and totalOf read. The tip may come as text, which
 * is why totalOf converts it.
 */
interface SentOrder {
  readonly offer_type: string;
  readonly tip: string | number;
  readonly coupon?: string;
  readonly products: readonly { readonly product: { readonly price: number; readonly quantity: number } }[];
  readonly shipping_option?: string;
}

const METHODS = [
  { code: 'ground', pretty_name: 'Ground', amount: 10 },
  { code: 'air', pretty_name: 'Air', amount: 25 },
];

/**
 * Expects a request with a body; one without it throws here.
 */
export const orderIn = ({ body }: SentRequest): SentOrder => body!['order'] as SentOrder;

/** What the server counts, from its own prices. */
export function totalOf(request: SentRequest): Answer {
  const order = orderIn(request);
  // Refused before anything is summed, so a test can see how the page takes a bad coupon.
  if (order.coupon === 'NOPE') return refusal('The coupon NOPE is not valid.');
  const isShipped = order.offer_type === 'shipping';
  // An option that is missing or unknown falls back to Ground. An order that isn't shipped has no
  // method, adds nothing for it and gets no shipping fields in the answer.
  const shipping = isShipped ? (METHODS.find(({ code }) => code === order.shipping_option) ?? METHODS[0]!) : undefined;
  // The older forms send a record in place of a list.
  const subtotal = Object.values(order.products).reduce(
    (sum, { product }) => sum + product.price * product.quantity,
    0,
  );
  // Number() keeps a tip sent as text from being joined on as a string. Two bottles at 20 with a
  // tip of '4', shipped by air, give 40 + 4 + 25, shown as $69.00.
  const total = subtotal + Number(order.tip) + (shipping?.amount ?? 0);
  return success({
    price_descriptors: [
      { key: 'subtotal_amount', title: 'Subtotal', value: `$${subtotal.toFixed(2)}` },
      { key: 'total_amount', title: 'Total', value: `$${total.toFixed(2)}` },
    ],
    ...(shipping && {
      shipping_options: METHODS,
      shipping_option: shipping,
      products: [{ option_id: 'Red', shipping_availability: 'Available for shipping' }],
    }),
  });
}

/** A store that sells two bottles, and a signed-in customer with two addresses and the given cards, or a guest. */
export async function openStore(cards: readonly object[] = [card('4242', true)], isGuest = false) {
  // For a signed-in customer this is false, and spreading false into the options adds nothing.
  const guests = isGuest && {
    webId: 12,
    behaviorConfig: { allow_google_pay: true },
    paymentsConfig: { paymentGateway: 'braintree' },
  };
  const { server, manager } = await openCart(BOTTLES, { isMobileApp: false, ...guests });
  if (isGuest) {
    // The text '12' matches the webId given above. Spreading the old value keeps the other loader
    // settings.
    window.ostrelWidgetLoaderConfig = { ...window.ostrelWidgetLoaderConfig, webIdsForGuestCheckout: ['12'] };
    localStorage.setItem('QZ_isGuestCustomerCheckout', 'true');
    await loadPayments();
  }
  // Set before refreshCustomer() below, so that the refresh meets the right person, or nobody for
  // a guest.
  server.customer = isGuest ? undefined : CUSTOMER;
  // Merges into the answers that openCart left, replacing those with the same path.
  Object.assign(server.answers, {
    [`merchants/${STORE}.json`]: () => success({ merchant: STORE_RECORD }),
    'payments/customers/payment_methods.json': () => success(cards),
    // The platform may name another store, which brings the goods in place of this one.
    'merchants/preferred_merchants.json': () =>
      success({ merchants: [{ merchant: { id: 'another' }, offer_types: { delivery: true } }] }),
    'transactions/order_options.json': () => success({ order_options: [] }),
    'transactions/delivery_times.json': () => success(['Now']),
    'transactions/pickup_days.json': () => success(['Now']),
    'transactions/get_total.json': totalOf,
    transactions: () => success({ order: { id: '501' } }),
    [`merchants/${STORE}/order_history.json`]: () => success({ orders: [] }),
    'payments/customers/subscriptions': () => success([]),
  });
  const { CustomerManager } = await import('../../core/customer/customer-manager');
  const { TestBed } = await import('@angular/core/testing');
  await TestBed.inject(CustomerManager).refreshCustomer();
  await server.calm();
  return { server, manager };
}

/** Opens the checkout of a cart with two bottles of red. The store that sells them may be another than the page's. */
export async function openCheckout(cards?: readonly object[], isGuest = false, seller: object = {}) {
  // Undefined cards take the default of openStore, one Visa; an empty list means a customer
  // without cards.
  const { server, manager } = await openStore(cards, isGuest);
  // Replaces the store's answer from openStore. The merge is shallow: a tip_config in seller takes
  // the place of the whole one.
  server.answers[`merchants/${STORE}.json`] = () => success({ merchant: { ...STORE_RECORD, ...seller } });
  manager.addToCart({ product: new Product(BOTTLES[0]!), quantity: 2 });
  await server.calm();
  const shown = show(CheckoutComponent, { merchantId: STORE, context: 'products' });
  return { server, manager, bottles: BOTTLES.map((bottle) => new Product(bottle)), ...shown };
}
