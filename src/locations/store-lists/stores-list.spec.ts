/*
 * Puts StoresListService before a pretended server and checks both the stores it returns and the
 * queries it sends. The function given to recordRequests builds each answer from the path or query
 * of the request. So the tests can cover repeated stores, opening hours in a store's own time
 * zone, and long lists of ids.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { openPage, recordRequests, refusal, success } from '../../core/testing';
import { StoresListService } from './stores-list.service';

const address = { street_address: '1 Main St', city: 'Albany', state: 'NY', country_code: 'US' };
const located = { ...address, location: { coordinates: [-73.99, 40.74] } };

it('gives each store once, with what it has and where it lies', async () => {
  openPage();
  const stores = TestBed.inject(StoresListService);
  const requests = recordRequests(({ path }) =>
    path.startsWith('supply_chain')
      ? success([
          { entity: { id: 1, name: 'Corner Wines', address }, products: [{ id: 7 }, { id: 8 }] },
          { entity: { id: '1', name: 'Corner Wines' }, products: [{ id: 9 }] },
        ])
      : success({
          products: [
            { id: 7, merchants: [{ id: 'a', name: 'A', address: located }] },
            { id: 8, merchants: [{ id: 'a' }, { id: 'b' }] },
          ],
        }),
  );
  const supplied = await stores.getByProductsSupply({ entity_id: 3, products_params: { ids: [7] } });
  expect(supplied).toHaveLength(1);
  // The ids 1 and '1' count as one store, and its first entry wins: arrays must match in length
  // here, so product 9 may not appear.
  expect(supplied[0]).toMatchObject({
    ...{ track_by_value: '178', text_search_field: '1 main st albany ny uscorner wines' },
    ...{ position: [], positionLatLng: {}, available_products: [{ id: 7 }, { id: 8 }] },
  });
  expect(Object.fromEntries(requests[0]!.query)).toMatchObject({ entity_id: '3', limit: '40', skip: '0' });

  const around = await stores.getByLocation(41, -74, 5000, { text: 'gin' });
  expect(around.map(({ id, available_products }) => [id, available_products?.map((one) => one.id)])).toEqual([
    ['a', [7, 8]],
    ['b', [8]],
  ]);
  // Coordinates come with the longitude first; the position has the latitude first.
  expect(around[0]!.position).toEqual([40.74, -73.99]);
  // The error is thrown at the call itself, not through a rejected promise.
  expect(() => stores.getByProductsSupply({})).toThrow('queryParams must be provided.');
});

it.each([
  ['Pacific/Honolulu', false],
  ['America/New_York', true],
])('knows whether a store in %s that has a bottle is open', async (timezone, isOpen) => {
  // Eleven in the morning in New York.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-03-04T16:00:00Z') });
  openPage();
  // At 16:00 UTC on this Wednesday it is 11:00 in New York, within the hours, but 6:00 in
  // Honolulu.
  const store = { id: 1, timezone, business_hours: { wed: { opening: '10:00', closing: '12:00' } } };
  recordRequests(({ query }) => {
    // The answer holds just the id and the fields asked for, so a forgotten time zone would be
    // missing here, too.
    const wanted = ['id', ...query.flatMap(([key, field]) => (key === 'merchant_fields[]' ? field : []))];
    const entity = Object.fromEntries(Object.entries(store).filter(([field]) => wanted.includes(field)));
    return success([{ entity, products: [{ id: 7 }] }]);
  });
  const [found] = await TestBed.inject(StoresListService).getByProductsSupply({ entity_id: 3 });
  expect(found!.store_hours.isOpenNow()).toBe(isOpen);
});

it('asks for hundreds of stores in addresses that servers can take, and keeps their order', async () => {
  openPage();
  // These ids alone take 230 × 24 = 5520 characters, so a single request could not stay below the
  // limit of 5000.
  const ids = Array.from({ length: 230 }, (_, index) => `${index}`.padStart(24, '0'));
  const lengths: number[] = [];
  recordRequests(({ query }) => {
    lengths.push(new URLSearchParams(query).toString().length);
    const asked = query.filter(([key]) => key.startsWith('ids')).map(([, id]) => ({ id }));
    return success(asked);
  });
  const stores = TestBed.inject(StoresListService);
  expect((await stores.getByIds(ids)).map(({ id }) => id)).toEqual(ids);
  expect(Math.max(...lengths)).toBeLessThan(5000);

  recordRequests(() => refusal('No such stores'));
  await expect(stores.getByIds(['1'])).rejects.toThrow('No such stores');
});
