/*
 * Runs the store picker in a browser page with scripted server answers, and follows it through
 * searching, filtering, reporting and failing. The tests tell the requests apart by path and
 * query, which shows what the picker asked for as well as what it displays. The last test needs no
 * page content: it checks the colours of a pin directly on the picture that `merchantMarker`
 * returns.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { AnalyticsManager } from '../../core/analytics/analytics-manager';
import { type Bindings, openPage, recordRequests, refusal, show, success } from '../../core/testing';
import { sampleMaps } from '../../kit/maps/testing/sample-maps';
import { stillMap } from '../../kit/maps/testing/still-map';
import { merchantMarker } from '../map/merchant-marker-pictures';
import { listedStore } from '../store/listed-store';
import { StorePickerComponent } from './store-picker.component';

/**
 * `more` is spread last, so it can replace any of the fields before it.
 */
const store = (id: number, name: string, lat: number, more: object = {}) => ({
  ...{ id, name, address: { city: name, location: { coordinates: [-74, lat] } } },
  ...more,
});
/**
 * Both lie within about 11 kilometres of latitude 41, where the server places the shopper; the far
 * store is seven degrees to the south.
 */
const NEAR = [store(1, 'Harbor Wines', 41), store(2, 'Mill Wines', 41.1)];
const FAR = store(9, 'Vallejo Wines', 34);

/**
 * The name can stand more than once in the card, as it also serves as the city, so the first match
 * is taken.
 */
const card = (name: string) =>
  page.getByRole('group', { name: 'Store option' }).getByText(name, { exact: true }).first();

/** The page around gives it its height. */
const open = (bindings: Bindings<StorePickerComponent>) => {
  show(StorePickerComponent, bindings).element.style.height = '600px';
};

// A width of 1000 is above the 800 from which the search stands beside the map. A test for narrow
// windows has to set its own width before it opens the picker.
beforeEach(async () => {
  openPage();
  sampleMaps('1 Pier Head, Ellery, NY');
  stillMap();
  await page.viewport(1000, 800);
});

it('keeps the store that was found by its name far away, and looks for others around it', async () => {
  // Collects the latitudes of the searches without words only, so that typing adds nothing to it.
  const areas: (string | undefined)[] = [];
  recordRequests(({ path, query }) => {
    if (path.startsWith('users')) return success({ latitude: 41, longitude: -74 });
    if (!path.startsWith('supply_chain')) return success({ products: [] });
    const { 'entities_params[text]': text, 'entities_params[lat]': lat } = Object.fromEntries(query);
    if (!text) areas.push(lat);
    // The area search never returns the far store. It can stay on the card only if the picker
    // holds on to the selection although the new list lacks it.
    const found = text ? [FAR] : NEAR;
    return success(found.map((entity) => ({ entity, products: [{ id: 5, integrated: true }] })));
  });
  open({ type: 'supply_chain', queryParams: { entity_id: 3 } });
  await expect.element(card('Harbor Wines')).toBeVisible();
  await userEvent.type(page.getByRole('textbox'), 'vallejo');
  await page.getByRole('list', { name: 'Suggestions' }).getByRole('button', { name: 'Vallejo Wines' }).click();
  // First the shopper's latitude, then that of the chosen store. A search started by the map's own
  // move to the store would add a third entry.
  await expect.poll(() => areas).toEqual(['41', '34']);
  await expect.element(card('Vallejo Wines')).toBeVisible();
  await page.getByRole('button', { name: 'Back to the list' }).click();
  await expect.element(page.getByRole('listitem').filter({ hasText: 'Harbor Wines' })).toBeVisible();
});

it('loads its stores whatever is typed meanwhile, says when that fails, and then filters them by name', async () => {
  // Takes the `resolve` of the request that is being held back, so the test decides when the
  // stores arrive. It has to be called after the suggestion has appeared, or nothing would have
  // been typed while loading.
  let answer = (): void => undefined;
  let isDown = true;
  recordRequests(async ({ path }) => {
    if (!path.startsWith('merchants/list')) return success({});
    if (isDown) return refusal('We are counting our stores.');
    await new Promise<void>((resolve) => (answer = resolve));
    return success([...NEAR, FAR]);
  });
  open({ merchantsIds: [1, 2, 9] });
  await expect.element(page.getByText('We are counting our stores.')).toBeVisible();
  isDown = false;
  await page.getByRole('button', { name: 'Try again' }).first().click();
  await userEvent.type(page.getByRole('textbox'), '1 pier');
  await expect.element(page.getByRole('button', { name: '1 Pier Head' })).toBeVisible();
  answer();
  await expect.element(card('Harbor Wines')).toBeVisible();
  // Neither the order of the words nor a whole name is needed: "vall" is the beginning of the
  // first word of Vallejo Wines.
  await userEvent.fill(page.getByRole('textbox'), 'wines vall');
  await userEvent.keyboard('{Enter}');
  await expect.element(page.getByRole('listitem')).toHaveTextContent('Vallejo Wines');
  await userEvent.fill(page.getByRole('textbox'), 'beer');
  await userEvent.keyboard('{Enter}');
  await expect.element(page.getByText('did not match any of our stores').first()).toBeVisible();
});

it('finds stores all over the country while nobody knows where the shopper is', async () => {
  recordRequests(({ path, query }) => {
    if (path.startsWith('users')) return refusal('Who knows?');
    const { 'entities_params[radius]': radius } = Object.fromEntries(query);
    // Tells the two starting radii apart: 6,500,000 for an unknown place gets the store, 500,000
    // would get an empty list.
    return success(Number(radius) > 4_000_000 ? [{ entity: FAR, products: [] }] : []);
  });
  open({ type: 'supply_chain', queryParams: { entity_id: 3 } });
  await expect.element(card('Vallejo Wines')).toBeVisible();
});

it('reports for which kinds of store and which words one looks, but no address', async () => {
  recordRequests(() => success([]));
  // The spy must be in place before the picker opens, because the first reports are made at the
  // start.
  const report = vi.spyOn(TestBed.inject(AnalyticsManager), 'trackEvent');
  open({ type: 'supply_chain', queryParams: { entity_id: 3 } });
  await page.getByRole('checkbox', { name: 'Buy Now' }).click();
  for (const text of ['18 harbor', 'harbor']) {
    await userEvent.fill(page.getByRole('textbox'), text);
    await userEvent.keyboard('{Enter}');
  }
  const told = (kind: string) => report.mock.calls.flatMap(([{ action, label }]) => (action === kind ? [label] : []));
  // One entry for the start, one for "18 harbor", which is reported without its text because it
  // could be an address, and one for "harbor".
  await expect.poll(() => told('searchChanged')).toEqual(['', '', 'harbor']);
  // Other words are looked for among all kinds.
  expect(told('storeTypeChanged')).toEqual(['{}', '{"merchant_type":[],"integrated":true}', '{}']);
});

it('shows again by which words the stores were found, and all stores once the words are gone', async () => {
  // Narrower than 800, so the search opens from a button and the map and the list take turns.
  await page.viewport(400, 800);
  recordRequests(() => success([...NEAR, FAR]));
  open({ merchantsIds: [1, 2, 9] });
  await page.getByRole('button', { name: 'Search store or address' }).click();
  await userEvent.fill(page.getByRole('textbox'), 'mill');
  await userEvent.keyboard('{Enter}');
  await expect.poll(() => page.getByRole('listitem').elements().length).toBe(1);
  await page.getByRole('button', { name: 'Show On map' }).click();
  await page.getByRole('button', { name: 'mill', exact: true }).click();
  await expect.element(page.getByRole('textbox')).toHaveValue('mill');
  // The click puts the focus into the box, so that Escape is pressed there. All three stores have
  // to be listed again afterwards.
  await page.getByRole('textbox').click();
  await userEvent.keyboard('{Escape}');
  await expect.poll(() => page.getByRole('listitem').elements().length).toBe(3);
});

it('says that it was opened without stores', async () => {
  recordRequests();
  open({ type: 'products', queryParams: {} });
  await expect.element(page.getByText('without stores to look for')).toBeVisible();
});

// Each row gives the fields of the store, the look that is laid over the default colour, and the
// expected colours as inside, outline and sign. The second row swaps them for the current store,
// whose id "7" has to match the number 7. "%23" is an encoded "#".
it.each([
  [{}, {}, 'white %23000 %23000'],
  [{}, { currentId: '7' }, '%23000 %23000 white'],
  [
    { merchant_type: 'restaurants AND other eating places' },
    { canAlwaysSelectStore: true },
    'white %23123456 %23123456',
  ],
  [{}, { markers: { store: 'https://a.example/{0}.png' } }, 'https://a.example/white.png'],
  [{}, { markers: { store: 'javascript:alert(1)' } }, 'white %23000 %23000'],
])('colours the pin of a store: %j %j', (fields, look, expected) => {
  const { picture } = merchantMarker(listedStore({ id: 7, ...fields }), { color: '#123456', ...look });
  // The first two fills are the inside and the sign. A picture without any fill is the address of
  // an image and is compared whole, as in the row where "{0}" becomes "white".
  const [inside, sign] = picture.match(/(?<=fill=")[^"]+/g) ?? [];
  const outline = /stroke="([^"]+)/.exec(picture)?.[1];
  expect(inside ? [inside, outline, sign].join(' ') : picture).toBe(expected);
});
