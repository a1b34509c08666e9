/*
 * Checks two things: the sentence that getAreaDetails makes of an area's fee, and what the
 * fulfilment policy page shows for a store. The page runs against fake map classes that note in
 * onMap what is drawn, so a test can compare the map as plain values. That set, the clock, the
 * maps and the device's position are set up anew before each test, and openPolicy then answers the
 * page's requests with one store. The last test takes the maps away again and expects the areas as
 * a list.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import type { DeliveryArea } from '../../core/rest/answers';
import { openPage, recordRequests, refusal, show, success } from '../../core/testing';
import { settings } from '../../shared/settings';
import type { StoreRecord } from '../store/store-record';
import { getAreaDetails } from './delivery-areas';
import { FulfillmentPolicyComponent } from './fulfillment-policy.component';

/**
 * The fee doubles as the id, so areas made with different fees can be told apart.
 */
const flat = (delivery_fee: number, more: Partial<DeliveryArea> = {}): DeliveryArea => ({
  id: delivery_fee,
  delivery_fee_type: 'flat',
  delivery_fee,
  ...more,
});
const perMile = (base_fee: number): DeliveryArea => ({ id: 'mile', delivery_fee_type: 'pay_per_mile', base_fee });

// A forced fee hides the free threshold: 5 with a minimum of 50 mentions "Above: 50" only when the
// fee is not forced. A minimum of 0 counts as no threshold. A fee of 0 reads "Free Delivery" with
// a minimum of 0, but gives no text at all with null.
it.each([
  [perMile(3), 'Per-mile delivery fee with base fee of 3'],
  [perMile(0), 'Per-mile delivery fee'],
  [flat(5, { force_delivery_fee: true, minimum_delivery: 50 }), '5 Delivery Fee.'],
  [flat(5, { minimum_delivery: 50 }), '5 Delivery Fee. Free Delivery Above: 50'],
  [flat(5, { minimum_delivery: 0 }), '5 Delivery Fee.'],
  [flat(0, { minimum_delivery: 0 }), 'Free Delivery'],
  [flat(0, { minimum_delivery: null }), ''],
])('says what delivery costs: %o', (area, text) => {
  expect(getAreaDetails(area)).toBe(text);
});

/** What is on the map now: outlines by their first corner, markers by their label. */
let onMap: Set<unknown>;
/**
 * The parameter type never lets callbacks for quite different options be passed in; the casts
 * below are the price of it. Names must differ within a test, because the set holds equal ones
 * once and the first removal would drop them.
 */
const overlay = (nameOf: (options: never) => unknown) =>
  class {
    constructor(private readonly options: object) {}
    setMap(map: unknown): void {
      if (map) onMap.add(nameOf(this.options as never));
      else onMap.delete(nameOf(this.options as never));
    }
  };

// Only Date is faked, so the real timers behind polling keep running. The moment is a Monday noon,
// which is why the stores below have hours under "mon".
beforeEach(() => {
  onMap = new Set();
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-03-02T12:00') });
  const maps = {
    Geocoder: class {},
    Map: class {},
    Marker: overlay(({ label }: google.maps.MarkerOptions) => label),
    Polygon: overlay(({ paths }: { paths: google.maps.LatLngLiteral[] }) => paths[0]!.lat),
    event: { clearInstanceListeners: () => undefined },
  };
  Object.assign(window, { google: { maps } });
  vi.spyOn(navigator.geolocation, 'getCurrentPosition').mockImplementation((found) =>
    found({ coords: { latitude: 41, longitude: -74 } } as GeolocationPosition),
  );
});

/**
 * Coordinates are written longitude first. Each area is a single corner on the meridian of the
 * store, at latitude 40, 41 and 42, and the store itself is at 41.
 */
const AREAS = [flat(5), flat(6), perMile(3)].map((area, place) => ({ ...area, coordinates: [[[-74, 40 + place]]] }));

/**
 * The given fields are spread last, so a test can replace the default address or hours as a whole.
 */
const openPolicy = (merchant: Partial<StoreRecord>) => {
  openPage();
  const address = { full_address: '1 Pier', address_properties: { lat: '41', lng: '-74' } };
  const business_hours = { mon: { opening: '09:00', closing: '22:00' } };
  recordRequests(() => success({ merchant: { display_name: 'Pier', address, business_hours, ...merchant } }));
  return show(FulfillmentPolicyComponent);
};

it('shows all areas of a store or one of them, with what it costs there', async () => {
  openPolicy({ delivery: true, delivery_areas: { areas: AREAS } });
  await expect.element(page.getByText('Pickup is available between 09:00 AM - 10:00 PM.')).toBeVisible();
  // Outlines appear under their latitude, markers under their label. The poll waits until all five
  // are drawn, in whatever order.
  await expect.poll(() => [...onMap]).toEqual(expect.arrayContaining(['Pier', 'Home', 40, 41, 42]));
  const buttons = page.getByRole('group', { name: 'Delivery areas' }).getByRole('button');
  expect(buttons.elements().map((button) => button.textContent?.trim())).toEqual(['All', '1', '2', '3']);
  await page.getByRole('button', { name: 'Zone 2' }).click();
  await expect.element(page.getByText('6 Delivery Fee.')).toBeVisible();
  // A set keeps the order of insertion, so the markers come first and the one outline left is that
  // of the second area.
  expect([...onMap]).toEqual(['Pier', 'Home', 41]);
  await page.getByRole('button', { name: 'All areas' }).click();
  await expect.element(page.getByText('6 Delivery Fee.')).not.toBeInTheDocument();
  expect(onMap.size).toBe(5);
});

it('needs no choice where there is one area, and shows none where the store does not deliver', async () => {
  // The slice leaves the per-mile area alone, and hours without a Monday make the store closed
  // today.
  openPolicy({ delivery: true, delivery_areas: { areas: AREAS.slice(2) }, business_hours: {} });
  await expect.element(page.getByText('Per-mile delivery fee with base fee of 3')).toBeVisible();
  await expect.element(page.getByText('Pickup is closed today.')).toBeVisible();
  expect(page.getByRole('button').elements()).toEqual([]);
});

it('draws no areas of a store that does not deliver', async () => {
  openPolicy({ delivery: false, delivery_areas: { areas: AREAS } });
  await expect.element(page.getByText('This store does not deliver.')).toBeVisible();
  await expect.poll(() => [...onMap]).toEqual(['Pier', 'Home']);
  expect(page.getByRole('button').elements()).toEqual([]);
});

it('lists the areas where there are no maps, also after a failure', async () => {
  Object.assign(settings, { mapsScript: '' });
  // The setup before each test puts the maps back, so this removal does not reach other tests.
  Reflect.deleteProperty(window, 'google');
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  openPage();
  const merchant = {
    delivery: true,
    delivery_areas: { areas: AREAS },
    address: { location: { coordinates: [-74, 41] } },
  };
  // Each request takes the next answer: the first one fails, and "Try again" gets the store.
  const answers = [refusal('Closed for today'), success({ merchant })];
  recordRequests(() => answers.shift()!);
  show(FulfillmentPolicyComponent);
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect.element(page.getByText('There is no map here.')).toBeVisible();
  // One degree of latitude comes to 69.17 miles, so the corners at 40 and 42 are equally far from
  // the store at 41, and the corner at 41 is at distance zero.
  expect(
    page
      .getByRole('listitem')
      .elements()
      .map(({ textContent }) => textContent?.trim().replace(/\s+/g, ' ')),
  ).toEqual([
    'Zone 1, up to 69.17 miles from the store 5 Delivery Fee.',
    'Zone 2, up to 0.00 miles from the store 6 Delivery Fee.',
    'Zone 3, up to 69.17 miles from the store Per-mile delivery fee with base fee of 3',
  ]);
});
