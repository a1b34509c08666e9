/*
 * Runs the store lookup and the dialog in a real browser page against recorded requests with
 * prepared answers. The first test follows a shopper from the store named first through a failed
 * search to the list of nearest stores; the second counts requests as stores and options change.
 * Both share one configuration and one product stocked in eight stores.
 */
import { expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import type { ProductOptionRecord } from '../../core/models/product';
import {
  type Answer,
  STORE,
  openPage,
  recordRequests,
  refusal,
  sampleProduct,
  show,
  success,
} from '../../core/testing';
import { OtherStoresProductAvailabilityComponent } from './other-stores-product-availability.component';

const HERE = { coordinates: [-73.87, 41] };
const ids = Array.from({ length: 7 }, (_, place) => place + 1);
const configuration = {
  showCheckAvailabilityButton: true,
  productPageDisplayConfig: { showModifiers: true },
  merchantIds: [STORE, ...ids],
  currentMerchant: { id: STORE, address: { location: HERE } },
  merchantConfigs: [STORE, ...ids].map((id) => ({ merchant: { id, name: `Store ${id}` } })),
};

/** Each a degree farther north than the one before. The first has none left, and the second only another size. */
const rosso = sampleProduct(
  'Rosso',
  [STORE, ...ids].map((merchant_id): ProductOptionRecord => ({
    merchant_id,
    quantity: merchant_id === 1 ? 0 : 10 + merchant_id,
    product_modifiers: [{ id: 1, fee: 2.5, is_default: true }],
    option_params: { size: { quantity: merchant_id === 2 ? 375 : 750, measure: 'ml' } },
  })),
);
/**
 * Reversed, so that the farthest store comes first in the answer and the order on the page has to
 * come from sorting by distance.
 */
const merchants = rosso.merchants!.map((store, place) => ({ ...store, coordinates: [-73.87, 41 + place] })).reverse();
const nearby = { merchant: { id: 3, name: 'Store 3', display_name: 'The Third', address: { full_address: '3 Quay' } } };

const open = (answers: Record<string, () => Answer>) => {
  // The last part of the path picks the answer, and each answer is a function called per request,
  // so a test can change it between two tries.
  const requests = recordRequests(({ path }) => answers[path.split('/').at(-1)!]!());
  const switchStore = vi.fn();
  const shown = show(OtherStoresProductAvailabilityComponent, { product: rosso, switchStore });
  return { requests, switchStore, ...shown };
};

it('names a store that has the product, and then the five nearest ones with their distances', async () => {
  openPage(configuration);
  let answer: Answer = refusal('Closed for tonight');
  const { switchStore } = open({
    'preferred_merchants.json': () => success({ merchants: [{ merchant: { id: STORE } }, nearby] }),
    'search.json': () => answer,
  });
  await page.getByRole('button', { name: /The Third/ }).click();
  // The present store stands first in the answer but is filtered out, which leaves store 3.
  expect(switchStore.mock.calls[0]![0]).toMatchObject({ merchant: { id: 3 } });

  await page.getByRole('button', { name: 'Show All' }).click();
  await expect.element(page.getByText('Closed for tonight')).toBeVisible();
  // Replaces the refusal before the retry, so the same request now succeeds.
  answer = success({ products: [{ ...rosso, merchants }] });
  await page.getByRole('button', { name: 'Try again' }).click();
  const rows = page.getByRole('button', { name: /^Store/ });
  // The price is 20 plus the default modifier of 2.50. Store 3 lies three degrees north, about
  // 333.58 km, and divided by 1.609 that is 207.32 miles. Its 13 pieces are more than 12 and read
  // "12+".
  await expect.element(rows.first()).toHaveTextContent('Store 3: $22.50 207.32 mi 12+ left');
  // Stores 3 to 7 remain: the present one is skipped, store 1 has no stock and store 2 only the
  // 375 ml size.
  expect(rows.elements().map((row) => row.textContent.trim().slice(0, 7))).toEqual(
    ids.slice(2).map((id) => `Store ${id}`),
  );
  await rows.nth(1).click();
  await vi.waitFor(() => expect(switchStore).toHaveBeenCalledTimes(2));
  expect(switchStore.mock.lastCall![0]).toMatchObject({ merchant: { id: 4 } });
});

it('asks once for each option, as soon as there are other stores', async () => {
  const config = openPage({ ...configuration, merchantIds: [STORE] });
  const { requests, give, element, settled } = open({
    'preferred_merchants.json': () => success({ merchants: [] }),
  });
  await settled();
  expect(element.textContent.trim()).toBe('');
  // With only the present store nothing was asked or shown. Adding the others to the live
  // configuration must be enough to start the lookup.
  config.merchantIds = configuration.merchantIds;
  await vi.waitFor(() => expect(requests).toHaveLength(1));
  // This copy keeps the option id and must not cause a request. The next product has another id
  // and brings the second one, so the count ends at two, not three.
  give({ product: { ...rosso } });
  give({ product: { ...rosso, option: { option_id: 'Magnum' } } });
  await vi.waitFor(() => expect(requests).toHaveLength(2));
});
