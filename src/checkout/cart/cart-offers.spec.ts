/*
 * Follows the offers of one cart through three stages: no address, an address with an answer, and
 * a refusal after the quantity has changed. It compares the bodies sent to the server with the
 * rows drawn on the page.
 */
import { expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { TestBed } from '@angular/core/testing';
import { refusal, show, success } from '../../core/testing';
import { cartsOf } from '../../kit/state/carts-of';
import { AddressManager } from '../../locations';
import { CartOffersComponent } from './cart-offers.component';
import { openShop, shelf } from './testing/open-shop';

const { red, rum } = shelf;
const offer = (type: string, plain_price: string, description: string) => ({ type, plain_price, description });
const offers = [
  offer('shipping', '$14', 'Ground'),
  offer('pickup', 'Free', 'Today'),
  offer('shipping', '$29', 'Two days'),
];
const place = (formatted_address: string) => ({ formatted_address, zipcode: '10987', street_address: 'Quay Row' });

const rows = () =>
  Array.from(document.querySelectorAll<HTMLElement>('[data-hook="cart-offer"]'), ({ innerText }) =>
    innerText.replace(/\s+/g, ' '),
  );

it('tells what each way costs at the address, for the cart as it is now', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  const { server, manager } = await openShop([
    [rum, 2],
    [red, 1],
  ]);
  const path = 'merchants/413/multiple_product_offers.json';
  const asked = () => server.requests.filter((request) => request.path === path).map(({ body }) => body);
  const cart = () => cartsOf(manager.cartContent).getCartFromType(413);
  // With the location lookup refused, no address is known at the start, so nothing may be asked or
  // drawn yet.
  server.answers['users/location_data.json'] = () => refusal('Somewhere');
  const { give } = show(CartOffersComponent, { cart: cart() });
  await server.calm();
  expect([asked(), rows()]).toEqual([[], []]);

  server.answers[path] = () => success(offers);
  TestBed.inject(AddressManager).storeAddress(place('3 Quay Row') as never);
  // The answer begins with shipping, but pick-up is drawn first, and of the two shipping offers
  // the first one, $14, has the row.
  await expect.poll(rows).toEqual(['Pick up Free Today', 'Shipping $14 Ground']);
  await page.getByRole('button', { name: 'Shipping Options (+2)' }).click();
  await expect.element(page.getByText('Two days')).toBeVisible();
  // The match also fixes the lengths: one request so far, with the one line of cart 413. The red
  // product is not in it.
  expect(asked()).toMatchObject([{ address: '3 Quay Row', options: [{ option_id: 'u2', quantity: 2 }] }]);

  server.answers[path] = () => refusal('No drivers today.');
  manager.addToCart({ product: rum, quantity: 3 });
  // The component knows the cart only through its input, so the changed one has to be handed in
  // again.
  give({ cart: cart() });
  await expect.element(page.getByText('No drivers today.')).toBeVisible();
  expect(asked()[1]).toMatchObject({ options: [{ option_id: 'u2', quantity: 3 }] });
  // The refusal also takes away the rows of the earlier answer.
  expect(rows()).toEqual([]);
});
