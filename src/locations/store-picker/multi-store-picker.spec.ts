/*
 * Runs the picker in a browser page against scripted server answers and sample maps, and checks
 * what the shopper reads and which id reaches `onSelect`. Page, maps and answers are prepared
 * before `show`, because the picker asks for stores without waiting for a click. The answer
 * functions read outer variables at each request, so a test changes what the server says by
 * changing a variable between two steps.
 */
import { expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { openPage, recordRequests, refusal, show, success } from '../../core/testing';
import { sampleMaps } from '../../kit/maps/testing/sample-maps';
import { stillMap } from '../../kit/maps/testing/still-map';
import { MultiStorePickerComponent } from './multi-store-picker.component';

/**
 * Coordinates go longitude first, so `store(2, 'Far Wines', 42)` lies at latitude 42, longitude
 * -74. Without `lat` the address is empty, which makes a store that has no place on the map.
 */
const store = (id: number, name: string, lat?: number) => ({
  ...{ id, name },
  address: lat ? { location: { coordinates: [-74, lat] } } : {},
});

it('lists the stores that do what is wanted, the nearest first, and hands on the id of the chosen one', async () => {
  openPage();
  sampleMaps('1 Pier Head, Ellery, NY');
  stillMap();
  let isDown = true;
  const requests = recordRequests(({ path }) => {
    if (path.startsWith('users')) return success({ latitude: 41, longitude: -74 });
    if (isDown) return refusal('We are counting our stores.');
    // The shopper is at latitude 41, so 41.1 is near, 42 is far, and the store without a place has
    // to come last. The answer begins with that one, so the list cannot pass by keeping the
    // server's order.
    return success([store(1, 'Nowhere Wines'), store(2, 'Far Wines', 42), store(3, 'Near Wines', 41.1)]);
  });
  const onSelect = vi.fn();
  const { element } = show(MultiStorePickerComponent, {
    ...{ merchantsIds: [1, 2, 3], offerType: 'pickup', startWithList: true, onSelect },
  });
  element.style.height = '600px';
  await expect.element(page.getByRole('alert')).toHaveTextContent('We are counting our stores.');
  isDown = false;
  await page.getByRole('button', { name: 'Try again' }).click();
  const tiles = page.getByRole('button', { name: 'Wines' });
  await expect
    .poll(() => tiles.elements().map((tile) => tile.querySelector('b')?.textContent))
    .toEqual([...['Near Wines', 'Far Wines', 'Nowhere Wines']]);
  expect(Object.fromEntries(requests.at(-1)!.query)).toMatchObject({ offer_type: 'pick_up' });

  // Index 1 of the sorted tiles is Far Wines, hence the id 2 below.
  await tiles.nth(1).click();
  await page.getByRole('button', { name: 'Select Store' }).click();
  expect(onSelect).toHaveBeenCalledExactlyOnceWith(2);
});

it('shows on the map where the shopper is, and begins with the list when he comes back for another store', async () => {
  openPage();
  sampleMaps('1 Pier Head, Ellery, NY');
  stillMap();
  const titles: unknown[] = [];
  const { Marker } = window.google.maps;
  // The real `Marker` is taken out first, or the replacement would call itself. It is a `function`
  // because an arrow cannot be called with `new`, and since it returns an object, `new` yields the
  // real marker.
  Object.assign(window.google.maps, {
    Marker: function (options: google.maps.MarkerOptions) {
      titles.push(options.title);
      return new Marker(options);
    },
  });
  recordRequests(() => success([store(1, 'Pier Wines', 41)]));
  const onSelect = vi.fn();
  const userAddress = '1 Pier Head, Ellery, NY';
  const { element } = show(MultiStorePickerComponent, { merchantsIds: [1], userAddress, onSelect });
  element.style.height = '600px';
  await expect.poll(() => titles).toEqual(expect.arrayContaining(['Your location', 'Pier Wines']));
  await page.getByRole('button', { name: 'Select Store' }).click();
  expect(onSelect).toHaveBeenCalledExactlyOnceWith(1);
  await expect.element(page.getByRole('heading', { name: '1 stores' })).toBeVisible();
});

it('says no distances while nobody knows where the shopper is', async () => {
  openPage();
  sampleMaps();
  stillMap();
  // Only the question about the shopper is refused. The stores still arrive, asked for with empty
  // coordinates.
  const requests = recordRequests(({ path }) =>
    path.startsWith('users') ? refusal('Who knows?') : success([store(1, 'Pier Wines', 41)]),
  );
  show(MultiStorePickerComponent, { merchantsIds: [1], startWithList: true }).element.style.height = '600px';
  await expect.element(page.getByRole('button', { name: 'Pier Wines' })).not.toHaveTextContent(' mi');
  expect(Object.fromEntries(requests.at(-1)!.query)).toMatchObject({ coordinates: '' });
});

it('offers the store next to an address that is looked for, and says on the map that none does what was asked', async () => {
  openPage();
  sampleMaps('1 Pier Head, Ellery, NY');
  stillMap();
  // The picker begins with store 1, the current one. The address lies near latitude 41, so store 2
  // has to take its place.
  let stores = [store(1, 'Far Wines', 60), store(2, 'Pier Wines', 41)];
  recordRequests(() => success(stores));
  const onSelect = vi.fn();
  const { element, give } = show(MultiStorePickerComponent, {
    ...{ merchantsIds: [1, 2], currentMerchantId: 1, offerType: 'delivery', onSelect },
  });
  element.style.height = '600px';
  await expect.element(page.getByText('Far Wines')).toBeVisible();
  await page.getByRole('textbox').fill('1 Pier');
  await page.getByText('Pier Head').click();
  await expect.element(page.getByText('Pier Wines')).toBeVisible();
  await page.getByRole('button', { name: 'Select Store' }).click();
  expect(onSelect).toHaveBeenCalledExactlyOnceWith(2);

  // Emptied before the new address is given, so that the search it starts finds nothing.
  stores = [];
  give({ userAddress: '1 Pier Head, Ellery, NY' });
  await page.getByRole('button', { name: 'Map' }).click();
  await expect.element(page.getByRole('status')).toHaveTextContent('None of our stores supports delivery.');
});
