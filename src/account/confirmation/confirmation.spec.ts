/*
 * Tests the confirmation page from the outside: it is mounted with faked answers, and the checks
 * look at the words on the page, the requests and the address. Each test opens a page, records
 * requests and mounts the component, then supplies what was held back, such as the customer, the
 * store or a working answer. One order record and one locator for its thanks serve all of them.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { AnalyticsManager } from '../../core/analytics/analytics-manager';
import { CustomerManager } from '../../core/customer/customer-manager';
import { CustomerModel } from '../../core/models/customer';
import type { OrderRecord } from '../../core/rest/answers';
import { openPage, recordRequests, refusal, show, success } from '../../core/testing';
import { localStore } from '../../shared/storage';
import { DynamicConfirmationPageComponent } from './dynamic-confirmation-page.component';

/**
 * The window of 20:00 to 22:00 UTC is 15:00 to 17:00 in New York, five hours behind in early
 * March, hence the "03:00 pm - 05:00 pm" expected below.
 */
const order: OrderRecord = {
  id: '77001',
  type: 'pick_up',
  created_at: '2026-03-02T15:00:00Z',
  total_amount: 31,
  single_product_orders: [{ product: { id: 1, name: 'House Red' }, option: {}, price: 31, quantity: 1 }],
  price_descriptors: [{ title: 'Total', value: '$31.00' }],
  payment_receiver: { name: 'Quay Wines', timezone: 'America/New_York' },
  delivery_window: { start: '2026-03-03T20:00:00Z', end: '2026-03-03T22:00:00Z' },
};

/**
 * Builds a new CustomerModel at each call, so announcing the same data twice also tests that equal
 * content causes no second load.
 */
const announce = (customer = {}) => TestBed.inject(CustomerManager).updateCustomer(new CustomerModel(customer));
const thanks = page.getByRole('heading', { name: "THANK YOU! WE'VE RECEIVED YOUR PICK UP ORDER #77001" });

// The tests share order 77001, so what one of them leaves under this key could otherwise reach the
// next.
beforeEach(() => localStore.remove('qz_reportedPurchases'));

it('asks when the customer is known, counts the sale once, and tells the times of the store', async () => {
  openPage({}, '/order-confirmation');
  const requests = recordRequests(() => success(order));
  // Set before the page is mounted, or an early call would be missed.
  const counted = vi.spyOn(TestBed.inject(AnalyticsManager), 'purchase');
  const { give, settled, remove } = show(DynamicConfirmationPageComponent, { orderContextType: 'products' });
  await settled();
  // The phone app names the order late.
  give({ orderId: '77001' });
  await settled();
  // The order is named by now, but no customer has been announced, and there is no guest token to
  // do without one.
  expect(requests).toHaveLength(0);

  announce({ id: 5, name: 'Ann' });
  await expect.element(thanks).toBeVisible();
  await expect.element(page.getByText('Tuesday, March 3rd between 03:00 pm - 05:00 pm')).toBeVisible();
  announce({ id: 5, name: 'Ann' });
  await settled();
  expect(requests.filter(({ path }) => path.endsWith('order_history/77001.json'))).toHaveLength(1);

  remove();
  // A second mount shows the order again, yet must not count the sale again.
  show(DynamicConfirmationPageComponent, { orderId: '77001', orderContextType: 'products' });
  await expect.element(thanks).toBeVisible();
  expect(counted).toHaveBeenCalledOnce();
});

it('takes a guest’s token out of the address, and needs no customer with it, but the store', async () => {
  const { actualEntity } = openPage({}, '/order-confirmation?order-id=77001&guest-customer-token=secret');
  // While the store is unknown nothing is asked for; the thanks appear once it is set below,
  // without a new mount.
  window.qzGlobalConfig!.actualEntity = undefined;
  const requests = recordRequests(() => success(order));
  const shown = show(DynamicConfirmationPageComponent, { orderId: '77001', orderContextType: 'products' });
  await shown.settled();
  // A merchant's page learns late for which store it stands.
  window.qzGlobalConfig!.actualEntity = actualEntity;
  await expect.element(thanks).toBeVisible();
  expect(window.location.search).toBe('?order-id=77001');
  shown.remove();
  show(DynamicConfirmationPageComponent, { orderId: '77001', orderContextType: 'products' });
  await expect.element(thanks).toBeVisible();
  // Each mount asks once. The second one still sends the token although the address has lost it.
  expect(
    requests
      .filter(({ path }) => path.includes('order_history'))
      .map(({ query }) => Object.fromEntries(query)['guest_customer_token']),
  ).toEqual(['secret', 'secret']);
});

it.each([
  ['is refused', () => refusal('We are closed.'), 'We are closed.'],
  ['makes no sense', () => success({ id: '77001' }), 'Something went wrong'],
])('says that nobody has to order again when the answer %s', async (_, failure, words) => {
  openPage({}, '/order-confirmation');
  let answer = failure;
  recordRequests(() => answer());
  show(DynamicConfirmationPageComponent, { orderId: '77001', orderContextType: 'products' });
  announce();
  await expect.element(page.getByText('there is no need to order again')).toBeVisible();
  await expect.element(page.getByRole('alert')).toHaveTextContent(words);
  // Takes effect at the next request, because the recorder's closure reads answer anew at each
  // call.
  answer = () => success(order);
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect.element(thanks).toBeVisible();
});
