/*
 * Checks how the cart's frame and the page around it divide the work, with makeCall replaced so
 * that the tests decide what the page answers. The first test goes through the visible header, the
 * second calls the functions that CartHost registers, as the page would. What counts is the calls
 * sent outward, the screen reached and whether the frame leaves for a page of the store.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { CustomerManager } from '../../core/customer/customer-manager';
import { CustomerModel } from '../../core/models/customer';
import { Product } from '../../core/models/product';
import { STORE, openCart, openPage, recordRequests, refusal, sampleProduct, show, success } from '../../core/testing';
import { BaseWidgetController, States } from '../../screens';
import { pageExit } from '../../shared/leave-page';
import { CartFrameComponent } from './cart-frame.component';
import { CartHost } from './cart-host';
import { CART_SCREENS } from './cart-screens';

it('has the page around sign the customer in and out, or leads to the login of the store', async () => {
  openPage({}, '#/widget');
  // Requests about the customer are refused, so asking the server after the login cannot sign
  // anybody in.
  recordRequests(({ path }) => (path.includes('customer') ? refusal('Nobody') : success({})));
  // False means that the shopper declined, undefined that the page signs nobody in. The mock looks
  // answers up at each call, so a test can change them midway.
  const answers: Record<string, unknown> = { customerLogin: false, customerLogout: true };
  const call = vi.spyOn(TestBed.inject(BaseWidgetController), 'makeCall');
  call.mockImplementation((name) => Promise.resolve(answers[name] as undefined));
  // Replaced so that leaving is noted without the test's own page going away.
  const leave = vi.spyOn(pageExit, 'leave').mockReturnValue(true);
  const states = TestBed.inject(States);
  states.register(...CART_SCREENS);
  states.go('checkout');
  const customers = TestBed.inject(CustomerManager);
  customers.updateCustomer(new CustomerModel());
  show(CartFrameComponent, {});

  const login = page.getByRole('button', { name: 'Login' });
  await login.click();
  expect(leave).not.toHaveBeenCalled();
  // Now signIn succeeds while the customer is still unknown, which is when logIn leaves for the
  // store's login.
  answers['customerLogin'] = undefined;
  await login.click();
  await vi.waitFor(() => expect(leave).toHaveBeenCalledOnce());

  customers.updateCustomer(new CustomerModel({ id: 5 }));
  await page.getByRole('button', { name: 'Logout' }).click();
  expect(call).toHaveBeenLastCalledWith('customerLogout', true);
});

it.each([
  ['sells the only cart there is', [STORE], STORE],
  ['lets the shopper choose among several', [STORE, STORE + 1], undefined],
])('%s to a page that asks for a checkout without saying of what', async (_what, stores, sold) => {
  const products = stores.map((merchant_id) => sampleProduct(`Red of ${merchant_id}`, { merchant_id }));
  // Several carts have to be allowed, or the case with two stores could not arise.
  const { server, manager } = await openCart(products, { behaviorConfig: { multiple_carts: true } });
  for (const product of products) manager.addToCart({ product: new Product(product), quantity: 1 });
  await server.calm();
  const widget = TestBed.inject(BaseWidgetController);
  // Has to be in place before serve runs, since served finds the functions among the recorded
  // registrations.
  const serve = vi.spyOn(widget, 'registerCall');
  const call = vi.spyOn(widget, 'makeCall').mockResolvedValue(undefined);
  const states = TestBed.inject(States);
  states.register(...CART_SCREENS);
  TestBed.inject(CartHost).serve();
  const served = (name: string) =>
    serve.mock.calls.find(([known]) => known === name)![1] as (data?: unknown) => unknown;

  await served('goToCheckout')({ context: 'products' });
  // With one cart, buyOnlyCart knows what is meant and goes on to pay. With two it shows the
  // carts.
  expect(states.current().name).toBe(sold ? 'unifiedCheckout' : 'checkout');

  // A hosted site has a page for it.
  served('canUseExternalCheckout')(true);
  // Drops the calls made so far, among them the one that canUseExternalCheckout itself sends, so
  // that the last check sees just those of the second checkout.
  call.mockClear();
  await served('goToCheckout')();
  // For several stores sold is undefined, and so is cart; then the page hears only that the carts
  // are shown.
  const cart = sold && { context: 'products', cartId: server.carts.get(String(sold))!.id, merchantId: sold };
  expect(call.mock.calls).toEqual(cart ? [['goToExternalCheckout', cart]] : [['wentToCheckout']]);
});
