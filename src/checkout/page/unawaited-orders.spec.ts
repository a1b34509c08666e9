/*
 * Plays through orders whose answer nobody was there to receive, and what the shopper is told
 * later. A helper pays, removes the checkout before the answer and dresses the server as if the
 * order had arrived; the tests then call `tell` or open a checkout again. They cover the message
 * on the next page, a shopper who has been signed out, a checkout that opens at the same time, and
 * an order left before it was sent.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { CustomerManager } from '../../core/customer/customer-manager';
import { CustomerModel } from '../../core/models/customer';
import { STORE, show, success } from '../../core/testing';
import { OrdersUnderWay } from '../framework/orders-under-way';
import { openCheckout } from '../testing/open-checkout';
import { STRATEGIES } from '../strategies/strategy-table';
import { CheckoutComponent } from './checkout.component';
import { UnawaitedOrders } from './unawaited-orders';

/** "Pay" on a page that is gone before the answer has come. The order is placed all the same. */
async function payAndLeave() {
  const { server, manager, remove } = await openCheckout();
  await page.getByRole('button', { name: /^I'll pick it up/ }).click();
  // Never settles, so the order remains without an answer, however long the test runs.
  const sent = vi.fn(() => new Promise<never>(() => undefined));
  server.answers['transactions'] = sent;
  await page.getByRole('button', { name: 'Pay', exact: true }).click();
  // The checkout may go only after the request is out; removed earlier, it would leave an order
  // that was never sent.
  await vi.waitFor(() => expect(sent).toHaveBeenCalled());
  remove();
  // Stands in for loading the page anew, which would empty what is held in memory. The brackets
  // reach a member that isn't public.
  TestBed.inject(OrdersUnderWay)['orders'].clear();
  // The store has taken the order: its cart is empty, and the history below lists two of the
  // option "Red".
  server.carts.clear();
  const placed = { id: '501', single_product_orders: [{ option: { option_id: 'Red' }, quantity: 2 }] };
  server.answers[`merchants/${STORE}/order_history.json`] = () => success({ orders: [placed] });
  server.answers[`merchants/${STORE}/order_history/501.json`] = () => success(placed);
  manager.initialLoad();
  // The tests start from a cart that is known to be empty, not from the one that was paid for.
  await vi.waitFor(() => expect(manager.totalNumberOfItemsInCart()).toBe(0));
  return server;
}

it('tells on the next page, once, what became of an order that nobody has waited for', async () => {
  await payAndLeave();
  const orders = TestBed.inject(UnawaitedOrders);
  await orders.tell();
  const words = page.getByText(/^Your earlier order has reached the store/);
  await expect.element(words).toBeVisible();
  await page.getByRole('button', { name: 'Close' }).click();
  // Asked a second time after closing, which must stay silent: the news is told once.
  await orders.tell();
  await expect.element(words).not.toBeInTheDocument();
});

it('leads to it whoever signs in again where the page has forgotten him', async () => {
  const server = await payAndLeave();
  window.ostrelWidget = { hostName: 'https://shop.test' };
  const customers = TestBed.inject(CustomerManager);
  const { customer } = server;
  // Forgotten on both sides, at the server and in the page; otherwise one could bring the customer
  // back from the other.
  server.customer = undefined;
  customers.updateCustomer(new CustomerModel());
  show(CheckoutComponent, { merchantId: STORE, context: 'products' });
  await expect.element(page.getByText('Please add products to your cart')).toBeVisible();
  await expect.element(page.getByRole('button', { name: 'Continue with Email' })).toBeVisible();
  await TestBed.inject(UnawaitedOrders).tell();
  await expect.element(page.getByText('Please sign in to see whether your order has reached the store.')).toBeVisible();
  // The server has to know him again before the sign-in is reported, as what follows may ask it
  // for his data.
  server.customer = customer;
  await customers.afterCustomerSignIn({ ...customer });
  await expect.element(page.getByText('Your order is placed. One moment…')).toBeVisible();
});

it('leaves the order to its checkout, which has opened while the code was on its way', async () => {
  await payAndLeave();
  // Kept before the spy takes its place, so that the delayed call can still load the real
  // strategy.
  const load = STRATEGIES.products;
  let arrive!: () => void;
  const isThere = new Promise<void>((resolve) => (arrive = resolve));
  // Holds up the first call alone, which is that of `tell`; the checkout opened below gets its
  // strategy without delay.
  vi.spyOn(STRATEGIES, 'products').mockImplementationOnce(() => isThere.then(load));
  // Not awaited yet: it hangs until `arrive` is called, and awaiting it here would block the test
  // for good.
  const told = TestBed.inject(UnawaitedOrders).tell();
  await vi.waitFor(() => expect(STRATEGIES.products).toHaveBeenCalled());
  show(CheckoutComponent, { merchantId: STORE, context: 'products' });
  await expect.element(page.getByText('looking whether your order has reached the store')).toBeVisible();
  arrive();
  await told;
  await expect.element(page.getByText('Your order is placed. One moment…')).toBeVisible();
});

it('tells on the next page that an order was not placed which was left before it could be sent', async () => {
  const { server, remove } = await openCheckout();
  await page.getByRole('button', { name: /^I'll pick it up/ }).click();
  // Paying asks for the order history before it sends anything. Without an answer to that, the
  // order stays unsent.
  const asked = vi.fn(() => new Promise<never>(() => undefined));
  server.answers[`merchants/${STORE}/order_history.json`] = asked;
  await page.getByRole('button', { name: 'Pay', exact: true }).click();
  await vi.waitFor(() => expect(asked).toHaveBeenCalled());
  const orders = TestBed.inject(UnawaitedOrders);
  const words = page.getByText('Your order was not placed. You left before we could send it.');
  // The checkout is still on the page and may yet send the order, so nothing is said.
  await orders.tell();
  await expect.element(words).not.toBeInTheDocument();
  remove();
  // One millisecond ahead, so that the time handed over is later than the removal even if the
  // clock hasn't moved on since.
  await orders.tell(Date.now() + 1);
  await expect.element(words).toBeVisible();
});
