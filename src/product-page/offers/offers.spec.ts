/*
 * Checks the two containers around a store's offers, each shown alone with recorded requests. The
 * first test goes from the address field down to the request for offers and back to the list, the
 * failure and the empty notice. The second hands in the stores as inputs and plays the parent
 * itself: it catches the wish for more stores and then gives them.
 */
import { expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { type Answer, openPage, recordRequests, refusal, sampleProduct, show, success } from '../../core/testing';
import { Product } from '../../core/models/product';
import { sampleMaps } from '../../kit/maps/testing/sample-maps';
import { OfferTypeOffersContainerComponent } from './offer-type-offers-container.component';
import { ProductOffersContainerComponent } from './product-offers-container.component';

const HOME = '27 Quay Row, Ellery, NY 10987';

it('follows the address, tells a broken line from a store that does not deliver, and lets no script in', async () => {
  sampleMaps(HOME);
  openPage();
  // Read anew at each request for offers, so a later assignment decides what the next one gets.
  let answer: Answer = success([
    {
      type_html: '<b>Delivery</b>',
      description_html: 'By <img src="x" onerror="window.harmed = 1"> noon',
      price_html: '$5',
    },
  ]);
  // Requests other than those for offers get a city and a zip, from which the first address,
  // "Ellery 10987", is made before anything is typed.
  const requests = recordRequests(({ path }) =>
    path.endsWith('offers.json') ? answer : success({ city: 'Ellery', zip: '10987' }),
  );
  const asked = () => requests.filter(({ path }) => path.endsWith('offers.json'));
  const { give } = show(OfferTypeOffersContainerComponent, { product: sampleProduct('Rosso'), optionId: 'Rosso' });
  await expect.element(page.getByRole('listitem')).toHaveTextContent(/^Delivery\s*By\s+noon\s*\$5$/);
  // The image cannot load, so its `onerror` would set this property if the attribute had survived.
  // The text on both sides of the image must still be there.
  expect('harmed' in window).toBe(false);

  vi.spyOn(console, 'error').mockReturnValue();
  // Has to be set before the new address is chosen, since that choice sends the request.
  answer = refusal('Closed for tonight');
  await page.getByRole('combobox').fill('27');
  await page.getByRole('option').click();
  await expect.element(page.getByText('Closed for tonight')).toBeVisible();
  answer = success([]);
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect.element(page.getByText('No fulfillment options available')).toBeVisible();
  // A new record with the same ids leaves the inputs of the inner element equal, so no fourth
  // request may follow.
  give({ product: sampleProduct('Rosso') });
  // In order: the address known at first, the one picked from the list, and the retry, which
  // repeats the same address.
  expect(asked().map(({ path, query }) => [path, new URLSearchParams(query).get('address')])).toEqual([
    ['merchants/412/product/Rosso/offers.json', 'Ellery 10987'],
    ['merchants/412/product/Rosso/offers.json', `${HOME}, USA`],
    ['merchants/412/product/Rosso/offers.json', `${HOME}, USA`],
  ]);
});

it('shows three stores of a marketplace, and the others on demand', async () => {
  openPage({ currentMerchant: { id: 412, is_marketplace: true }, siteName: 'Harbor Market' });
  recordRequests();
  const ids = [1, 2, 3, 4, 5];
  const stores = ids.map((id) => ({ merchant: { id, name: `Store ${id}` } }));
  const product = new Product(
    sampleProduct(
      'Rosso',
      ids.map((merchant_id) => ({ merchant_id })),
    ),
  );
  const wanted = vi.fn();
  // Exactly three stores and nothing loaded yet is the case in which "Show more" is offered. With
  // two, the button would be missing.
  const { give } = show(ProductOffersContainerComponent, {
    product,
    availableMerchants: stores.slice(0, 3),
    merchant: stores[1]!.merchant,
    loadMoreMerchants: wanted,
  });
  const radios = () => page.getByRole('radio').elements().length;
  await expect
    .element(page.getByText(/by\s+Store 2\s+- a licensed Retailer on the\s+Harbor Market\s+network/))
    .toBeVisible();
  await page.getByRole('button', { name: 'Show more' }).click();
  // The number is the total wanted, not how many are to be added to the three.
  expect(wanted).toHaveBeenCalledWith(12);
  // Once `loadedMore` turns true the list opens in full, and from then on the button only folds
  // and unfolds it without asking again.
  give({ availableMerchants: stores, loadedMore: true });
  await expect.poll(radios).toBe(5);
  await page.getByRole('button', { name: 'Show less' }).click();
  await expect.poll(radios).toBe(3);
  // The way into the cart stands beside the chosen store.
  give({ merchant: stores[4]!.merchant });
  // Store 5 lies beyond the first three but is kept because it is chosen, which makes 3 + 1 = 4
  // while the list is folded.
  await expect.poll(radios).toBe(4);
  await expect.element(page.getByRole('button', { name: /Add To Cart/ })).toBeVisible();
});
