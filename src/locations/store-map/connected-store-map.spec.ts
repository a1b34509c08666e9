/*
 * Shows the component in a browser without a map, so that its list can be read and clicked, while
 * a table of answers by path plays the server. The table and the log of requests are shared:
 * beforeEach sets the usual answers and starts a new log, and a test replaces an answer before the
 * step that needs it. Stores load asynchronously, which is why the names are polled.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { type SentRequest, openPage, recordRequests, refusal, sampleProduct, show, success } from '../../core/testing';
import { pageExit } from '../../shared/leave-page';
import { settings } from '../../shared/settings';
import { ConnectedStoreMapComponent } from './connected-store-map.component';
import { productUrlsByStore } from './product-urls';

/**
 * Lies the given number of kilometres north of latitude 41, at about 111 km to a degree: 3 km
 * gives roughly 41.027.
 */
const outlet = (id: number, merchant_type: string, km: number, integrated = false, offers: object = {}) => ({
  entity: {
    id,
    name: `Outlet ${id}`,
    merchant_type,
    address: { location: { coordinates: [-74, 41 + km / 111] } },
    ...offers,
  },
  products: [{ id: 61, integrated }],
});
const LIQUOR = 'Beer, Wine, and Liquor Stores';
/**
 * Not in order of distance, so that a list in the order of the answer fails. Outlet 3 alone has an
 * integrated product and counts as an online store.
 */
const OUTLETS = [
  outlet(3, LIQUOR, 3, true, { pickup: true, delivery: true }),
  outlet(1, 'Drinking Places (Alcoholic Beverages)', 1),
  outlet(2, LIQUOR, 2, false, { pickup: true }),
];
const names = () =>
  page
    .getByRole('article')
    .elements()
    .map(({ ariaLabel }) => ariaLabel);

let requests: SentRequest[];
const answers: Record<string, () => ReturnType<typeof success>> = {};

beforeEach(() => {
  openPage();
  localStorage.clear();
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  // Without a map the list opens by itself.
  Reflect.deleteProperty(window, 'google');
  Object.assign(settings, { mapsScript: '' });
  Object.assign(answers, {
    'users/location_data.json': () => success({ latitude: 41, longitude: -74 }),
    'supply_chain/merchants': () => success(OUTLETS),
  });
  // The answer is looked up when a request arrives, so a test can change it between two requests.
  // Paths without an entry get a plain success.
  requests = recordRequests(({ path }) => answers[path]?.() ?? success());
});

it('lists who has the products, the nearest first, by kind and by what they offer', async () => {
  show(ConnectedStoreMapComponent, { entityId: 7, productParams: '{"ids":[61]}' });
  await expect.poll(names).toEqual(['Outlet 1', 'Outlet 2', 'Outlet 3']);
  const { query } = requests.find(({ path }) => path === 'supply_chain/merchants')!;
  expect(Object.fromEntries(query)).toMatchObject({
    entity_id: '7',
    'products_params[ids][]': '61',
    'entities_params[lat]': '41',
    'entities_params[radius]': '15000',
  });

  await page.getByRole('button', { name: 'Pick up' }).click();
  await expect.poll(names).toEqual(['Outlet 2', 'Outlet 3']);
  // Offer types add up: outlet 2 has pickup but no delivery, so it drops out although "Pick up" is
  // still chosen.
  await page.getByRole('button', { name: 'Delivery' }).click();
  await expect.poll(names).toEqual(['Outlet 3']);
  // Takes away the kind that outlet 3 belongs to. The stores are still loaded, so the message
  // speaks of filters and not of an empty area.
  await page.getByRole('checkbox', { name: 'Online Stores' }).click();
  await expect.element(page.getByText('No results for the selected filters')).toBeVisible();
});

it('begins at the last known place, and says what is missing when there is none or no answer', async () => {
  answers['users/location_data.json'] = () => refusal('Nobody knows');
  const { remove } = show(ConnectedStoreMapComponent, { entityId: 7 });
  const alert = page.getByRole('alert').filter({ hasText: 'Try again' });
  await expect.element(alert).toHaveTextContent('please enter an address');
  // Without a place there is nothing to search around, so the stores are not even requested.
  expect(requests.some(({ path }) => path === 'supply_chain/merchants')).toBe(false);
  remove();

  // The server still refuses to estimate a place, so latitude 40.5 can come from this entry alone.
  localStorage.setItem('lastKnownLocationObj', '{"location":{"lat":40.5,"lng":-73}}');
  answers['supply_chain/merchants'] = () => refusal('Closed for today');
  show(ConnectedStoreMapComponent, { entityId: 7 });
  await expect.element(alert).toHaveTextContent('Closed for today');
  answers['supply_chain/merchants'] = () => success(OUTLETS);
  await alert.getByRole('button').click();
  await expect.poll(names).toHaveLength(3);
  expect(requests.at(-1)!.query).toContainEqual(['entities_params[lat]', '40.5']);
});

it('looks for the products of the supplier that the page names once the map stands there', async () => {
  const { give } = show(ConnectedStoreMapComponent);
  await expect.poll(names).toHaveLength(3);
  // Products may be given as an object, as here, or as JSON text, as in the first test.
  give({ entityId: 7, productParams: { ids: [61] } });
  await expect
    .poll(() => Object.fromEntries(requests.findLast(({ path }) => path === 'supply_chain/merchants')!.query))
    .toMatchObject({ entity_id: '7', 'products_params[ids][]': '61' });
});

it('leads from a card to the page of the product that its store has most of', async () => {
  const option = (merchant_id: number, quantity: number, url: string) => ({ merchant_id, quantity, product_url: url });
  const products = [
    sampleProduct('Gin', [option(2, 0, '/sold-out'), option(3, 5, '/gin'), option(3, 9, '/large-gin')]),
    sampleProduct('Sloe', [option(3, 12, '/sloe')]),
  ];
  // Store 3 has 5 + 9 = 14 of Gin against 12 of Sloe, so Gin wins by its sum, and then its option
  // with 9 gives the page. Store 2 is sold out and gets none.
  expect([...productUrlsByStore(products)]).toEqual([['3', '/large-gin']]);

  answers['products/search.json'] = () => success({ products });
  const left = vi.spyOn(pageExit, 'leave').mockReturnValue(true);
  show(ConnectedStoreMapComponent, { entityId: 7, productParams: { ids: [61] }, isDestinationsMode: true });
  await page.getByRole('button', { name: 'Business name: Outlet 2' }).click();
  await page.getByRole('button', { name: 'Business name: Outlet 3' }).click();
  // The click on outlet 2 led nowhere, as that store has no page.
  expect(left.mock.calls).toEqual([['/large-gin', { newWindow: true }]]);
});
