/*
 * Plays out a race at page start: the carts are answered at once, while the answer about who is
 * signed in is held back until the test releases it. The number of cart requests then shows
 * whether the early carts were kept or asked for again after a sign-in.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { CustomerManager } from '../../customer/customer-manager';
import { openPage, recordRequests, refusal, STORE, success } from '../../testing';
import { CartManager } from '../cart-manager';

it.each([
  ['takes over the carts that were asked for meanwhile', false, 1],
  ['asks again for whoever signs in meanwhile', true, 2],
])('while the server still says who is signed in, the page %s', async (_, signsIn, cartRequests) => {
  localStorage.setItem('qz_currentMerchantId', String(STORE));
  openPage();
  let answer: () => void = () => undefined;
  const answered = new Promise<void>((resolve) => (answer = resolve));
  const requests = recordRequests(async ({ path }) => {
    if (path.endsWith('open_carts.json')) return success([]);
    // Whatever is not a request for the carts hangs here until answer() is called, so the sign-in
    // falls between the carts' arrival and the refusal.
    await answered;
    return refusal('Not signed in');
  });
  const asked = () => requests.filter(({ path }) => path.endsWith('open_carts.json')).length;
  const carts = TestBed.inject(CartManager);
  const customers = TestBed.inject(CustomerManager);

  const loaded = customers.refreshCustomer();
  await vi.waitFor(() => expect(asked()).toBe(1));
  if (signsIn) await customers.afterCustomerSignIn({ id: 5, name: 'Ann' });
  answer();
  await loaded;
  await vi.waitFor(() => expect(carts.isCartReady).toBe(true));
  expect([carts.areCartsKnown, asked()]).toEqual([true, cartRequests]);
});
