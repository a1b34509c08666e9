/*
 * Checks that a checkout goes by the store that sells the goods when the page shows another store
 * of the chain. The helper sets up both stores with answers that differ in time zone, card and
 * store credit, so that what is seen on the page tells whose terms are in use. The tests then open
 * the checkout under the page's store and look for the seller's terms, in the present checkout and
 * in the older form.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { page } from 'vitest/browser';
import { SellerConfig } from '../../core/configuration/seller-config';
import { CustomerManager } from '../../core/customer/customer-manager';
import { Product } from '../../core/models/product';
import { type SentRequest, STORE, openPage, refusal, sampleProduct, show, success } from '../../core/testing';
import { PaymentFormComponent } from '../order-form/payment-form.component';
import { card, openStore, orderIn } from '../testing/open-checkout';
import { CheckoutComponent } from './checkout.component';

const SELLER = 77;
/**
 * Store credit may be used from 5 on, so the 30 that two of the tests grant at the seller is
 * enough.
 */
const RULES = { allow_store_credit_use: true, user_defined_store_credit: true, minimum_store_credit_amount: 5 };
/**
 * Three to six in the afternoon in Los Angeles. In the time zone of the page's store, New York,
 * the same window would read six to nine, so the hours shown give away whose zone is used.
 */
const WINDOW = { start: '2030-06-04T15:00:00.000-07:00', end: '2030-06-04T18:00:00.000-07:00' };
const TERMS = {
  ...{ id: SELLER, name: 'Harbor', display_name: 'Harbor', pickup: true, timezone: 'America/Los_Angeles' },
  ...{ ...RULES, current_payment_gateway_name: 'adyen', require_billing_address: false },
};

/** The page shows one store of a chain, and the only bottle in the carts is another one's. */
async function openElsewhere(credits: Readonly<Partial<Record<number, number>>>) {
  const { server, manager } = await openStore();
  const bottle = sampleProduct('Port', { merchant_id: SELLER });
  // The sample server finds what is in a cart among its products.
  (server as unknown as { products: unknown[] }).products = [bottle];
  const shown = { id: STORE, timezone: 'America/New_York' };
  openPage({ currentMerchant: shown, behaviorConfig: { multiple_carts: true } });
  // A store that is left out of `credits` refuses to answer, while 0 is a proper answer: `{
  // [STORE]: 50 }` gives 50 at the page's store and a refusal at the seller.
  const storeCredit = (id: number) => () =>
    credits[id] === undefined ? refusal('Nobody knows') : success({ store_credits: credits[id] });
  Object.assign(server.answers, {
    [`merchants/${SELLER}.json`]: () => success({ merchant: TERMS }),
    [`users/customer/merchant/${STORE}.json`]: storeCredit(STORE),
    [`users/customer/merchant/${SELLER}.json`]: storeCredit(SELLER),
    // Without the gift step: a question about a gift on the page would mean that these settings
    // were not followed.
    [`merchants/${SELLER}/checkout/config.json`]: () =>
      success({ steps_config: { gift_data: { enabled: false }, order_note: { enabled: true } } }),
    [`merchants/${SELLER}/order_history.json`]: () => success({ orders: [] }),
    'payments/customers/payment_methods.json': ({ query }: SentRequest) =>
      success([card(query.some(([, value]) => value === `${SELLER}_merchant`) ? '7777' : '4242', true)]),
    'transactions/pickup_days.json': () => success([WINDOW]),
  });
  // After the answers are in place, since loading the customer may already ask for them.
  await TestBed.inject(CustomerManager).refreshCustomer();
  manager.addToCart({ product: new Product(bottle), quantity: 1 });
  await server.calm();
  return server;
}

/**
 * Opened under the page's store although the bottle belongs to the seller: the checkout has to
 * find that out from the cart.
 */
const openCheckout = () => show(CheckoutComponent, { merchantId: STORE, context: 'products' });

it('sells on the terms of the store whose goods these are, whichever the page shows', async () => {
  const server = await openElsewhere({ [STORE]: 0, [SELLER]: 30 });
  const { remove } = openCheckout();
  // The sample server gives the card ending in 7777 when the query holds `77_merchant`, and 4242
  // otherwise, so this card proves that the seller was asked.
  await expect.element(page.getByRole('button', { name: /^Payment: Visa \*{4} 7777/ })).toBeVisible();
  await expect.element(page.getByText('Tuesday, June 4th (03:00 pm - 06:00 pm)')).toBeVisible();
  await expect.element(page.getByText('Use Store Credit')).toBeVisible();
  await expect.element(page.getByText(/gift\?/)).not.toBeInTheDocument();
  await page.getByRole('button', { name: 'Pay', exact: true }).click();
  // Polled, because the order is sent some time after the click; exactly one request also rules
  // out an order sent twice.
  await expect.poll(() => server.requests.filter(({ path }) => path === 'transactions')).toHaveLength(1);
  const order = server.requests.find(({ path }) => path === 'transactions')!;
  expect(orderIn(order)).toMatchObject({ products: [{ product: { merchant_id: SELLER } }] });
  expect(order.body).toMatchObject({ customer: { payment_method: { payment_method_token: 'card-7777' } } });

  // Whoever leaves the checkout is at the store of the page again, with what he has there.
  remove();
  const customer = TestBed.inject(CustomerManager).getCustomer();
  // Both values differ from the seller's 30 and 7777, so they can't be left over from the
  // checkout.
  await expect.poll(() => [customer.storeCredits, customer.creditCards![0]!.last4]).toEqual([0, '4242']);
  expect(TestBed.inject(SellerConfig).merchantTimezone).toBe('America/New_York');
});

it('offers nothing of what another store owes, also when the seller does not say what he does', async () => {
  await openElsewhere({ [STORE]: 50 });
  openCheckout();
  // Awaited first: on a page that is still being drawn the missing store credit would prove
  // nothing.
  await expect.element(page.getByRole('button', { name: 'Pay', exact: true })).toBeEnabled();
  await expect.element(page.getByText('Use Store Credit')).not.toBeInTheDocument();
});

it('sells so in the older checkout of the phone app, too', async () => {
  await openElsewhere({ [STORE]: 0, [SELLER]: 30 });
  show(PaymentFormComponent, { merchantId: STORE });
  // The same window as above, which this form writes in a shorter way.
  await expect.element(page.getByText('3 PM - 6 PM')).toBeVisible();
  await expect.element(page.getByRole('checkbox', { name: 'Use Store Credit' })).toBeVisible();
  await expect.element(page.getByText('7777')).toBeVisible();
});
