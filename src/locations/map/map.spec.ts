/*
 * Tests the map, its still picture, the pictures of its pins and the two selectors beside it. A
 * small imitation of google.maps is put on window before each test, with a fresh map and an empty
 * list of markers. The imitation keeps the listeners it is given, so that a test can fire events
 * by hand, and records what each marker is told. Effects and debounced reports come later than the
 * change that causes them, which is why many expectations poll.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { openPage, show } from '../../core/testing';
import { settings } from '../../shared/settings';
import { BusinessIconService } from './business-icon.service';
import { MapComponent } from './map.component';
import { MapLegendComponent } from './map-legend.component';
import { OfferTypesSelectorComponent } from './offer-types-selector.component';

const LIQUOR = 'Beer, Wine, and Liquor Stores';
/**
 * Coordinates are longitude first: store 1 lies at latitude 41, longitude -74, and store 2 at
 * longitude -75. The markup in the address shows whether it is kept as text. Fields given last
 * replace the defaults, so an address of null makes a store without a place.
 */
const store = (id: number, fields: object = {}) => ({
  id,
  name: `Store ${id}`,
  merchant_type: LIQUOR,
  address: { full_address: `${id} <b>Pier</b>`, location: { coordinates: [-73 - id, 41] } },
  ...fields,
});

class SampleMap {
  readonly listeners = new Map<string, () => void>();
  /**
   * Keeps one listener for each event name, the last one added. Of the component's two for
   * zoom_changed, the one that reports the radius remains, not the one that reads the zoom.
   */
  readonly addListener = vi.fn((name: string, listen: () => void) => void this.listeners.set(name, listen));
  readonly setCenter = vi.fn();
  readonly getCenter = () => ({ lat: () => 41, lng: () => -74 });
  readonly getZoom = () => 12;
  /**
   * The corner lies 0.1 degrees north of the centre, about 11,132 metres, which is the radius
   * expected below.
   */
  readonly getBounds = () => ({ getNorthEast: () => ({ lat: () => 41.1, lng: () => -74 }) });
}

class SampleMarker {
  /**
   * Holds only what the setters were given after the marker was made; its first state stays in
   * options.
   */
  readonly changes: unknown[] = [];
  click?: () => void;
  readonly setIcon = (icon: unknown) => this.changes.push(icon);
  readonly setLabel = (label: unknown) => this.changes.push(label);
  readonly setPosition = (place: unknown) => this.changes.push(place);
  readonly setMap = (map: unknown) => this.changes.push(map);
  readonly addListener = (_click: string, listen: () => void) => (this.click = listen);
  constructor(readonly options: { label: string; icon: { url: string } | null }) {
    markers.push(this);
  }
}

let markers: SampleMarker[];
let map: SampleMap;
const details = { setContent: vi.fn<(content: HTMLElement) => void>(), open: vi.fn(), close: vi.fn() };

beforeEach(() => {
  markers = [];
  map = new SampleMap();
  const maps = {
    Geocoder: class {},
    // A plain function, since an arrow function can't be called with new. The object it returns
    // takes the place of the new instance, so the component gets the map that the test holds.
    Map: function () {
      return map;
    },
    Marker: SampleMarker,
    InfoWindow: function () {
      return details;
    },
    Size: class {},
    event: { clearInstanceListeners: vi.fn() },
  };
  Object.assign(window, { google: { maps } });
});

it('tells kinds of business apart by their pictures', () => {
  openPage({ colorScheme: { qz_main_alt: '#7a1f3d' } });
  const icons = TestBed.inject(BusinessIconService);
  const { onlineStore, localStore, localBar } = icons.getBusinessTypes();
  const warned = vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  const bar = store(1, { merchant_type: 'Restaurants and Other Eating Places', is_integrated: true });
  // A restaurant counts as a bar even when it is integrated; among the others, integration decides
  // between online and local store.
  expect([bar, store(1, { is_integrated: true }), store(1)].map((business) => icons.getIconUrl(business))).toEqual([
    localBar.mapIcon,
    onlineStore.mapIcon,
    localStore.mapIcon,
  ]);
  expect(icons.getIconUrl(store(1, { merchant_type: 'Museums' }), 'legend')).toBeUndefined();
  expect(warned).toHaveBeenCalledOnce();
  // Takes the values of fill and stroke in the order in which they stand: ground, frame, sign. The
  // quote after the equals sign keeps fill-rule and stroke-width out.
  const colors = (picture: string) => picture.match(/(?<=fill=")[^"]+|(?<=stroke=")[^"]+/g);
  expect(colors(onlineStore.mapIcon)).toEqual(['white', '%237a1f3d', '%237a1f3d']);
  expect(colors(onlineStore.clickedMapIcon)).toEqual(['%237a1f3d', '%237a1f3d', '%23fff']);
  expect(colors(localBar.mapIcon)).toEqual(['white', '%23000000', '%23000000']);
});

it('tells the map only what has changed about its stores', async () => {
  // The fourth store has no address, so three markers are expected.
  const stores = [store(1), store(2), store(3), store(4, { address: null })];
  const { give } = show(MapComponent, { businesses: stores, currentStoreId: 1 });
  await expect.poll(() => markers.length).toBe(3);
  const [first, second, third] = markers;

  give({ currentStoreId: 2 });
  // Only the store that loses the highlight and the one that gains it get a new picture; the third
  // marker is left alone.
  await expect.poll(() => [first, second, third].map((marker) => marker!.changes.length)).toEqual([1, 1, 0]);
  expect(second!.changes).toEqual([expect.objectContaining({ url: first!.options.icon!.url })]);
  give({ businesses: [stores[0]!, stores[1]!] });
  // A store that leaves the list has its marker taken off the map with null, and the others are
  // not made anew.
  await expect.poll(() => third!.changes).toEqual([null]);
  expect(markers).toHaveLength(3);
  give({ doMarkersHaveLabels: true });
  await expect.poll(() => second!.changes).toContain('2');
});

it('reports once what a burst of movements has come to, and names a clicked store as text', async () => {
  const told: unknown[] = [];
  const tell = (value: unknown) => void told.push(value);
  const listeners = { markerClick: tell, radiusChanged: tell, centerChanged: tell };
  show(MapComponent, { businesses: [store(1)], center: { lat: 41, lng: -74 }, ...listeners });
  await expect.poll(() => markers.length).toBe(1);
  expect(map.setCenter).toHaveBeenCalledExactlyOnceWith({ lat: 41, lng: -74 });
  for (const event of ['zoom_changed', 'zoom_changed', 'center_changed', 'center_changed']) map.listeners.get(event)!();
  // Four events come to two reports, the radius first because its pause began first. The pause
  // takes 750 ms, so the poll gets more than its usual second.
  await expect.poll(() => told, { timeout: 2000 }).toEqual([expect.closeTo(11_132, 0), { lat: 41, lng: -74 }]);

  markers[0]!.click!();
  expect(told.at(-1)).toMatchObject({ id: 1 });
  // The heading "Store 1" and the address "1 <b>Pier</b>" run together, as textContent puts
  // nothing between elements. The tags are still there as characters, so they were not read as
  // markup.
  expect(details.setContent.mock.lastCall![0].textContent).toBe('Store 11 <b>Pier</b>');
});

it('draws a picture of the map around a store, with its number', async () => {
  Object.assign(settings, { mapsPictures: '/src/images/default_can_image.svg' });
  const center = { lat: 41, lng: -75 };
  const { element, give } = show(MapComponent, { staticMap: true, businesses: [store(1), store(2)] });
  expect(element.querySelector('img')).toBeNull();
  // Store 2 stands exactly at this centre, hence label:2 in the address.
  give({ center });
  await expect
    .poll(() => element.querySelector('img')?.getAttribute('src'))
    .toMatch(
      /\?size=440x450&zoom=14&center=41,-75&markers=label:2\|41,-75&style=feature:water\|element:geometry\|color:0xe9e9e9\|lightness:17&.*&style=element:labels\.icon\|visibility:off&.*&key=$/,
    );
  // No store stands at latitude 40, so the marker goes without a label.
  give({ center: { lat: 40, lng: -75 } });
  await expect.poll(() => element.querySelector('img')?.src).toContain('markers=40,-75');
  element.querySelector('img')!.dispatchEvent(new Event('error'));
  await expect.element(page.getByText('The map could not be loaded.')).toBeVisible();
  Object.assign(settings, { mapsPictures: '' });
  give({ center });
  await expect.element(page.getByText('There is no map here.')).toBeVisible();
});

it('lets one choose kinds of business and offers', async () => {
  const onChange = vi.fn();
  show(OfferTypesSelectorComponent, { selectedOfferTypes: ['delivery'], onChange });
  await page.getByRole('button', { name: 'Pick up' }).click();
  await page.getByRole('button', { name: 'Delivery', pressed: true }).click();
  // The selection given to the component never changes here, so both clicks start from delivery
  // alone: the first adds pick_up, the second removes delivery and leaves nothing.
  expect(onChange.mock.calls).toEqual([[['delivery', 'pick_up']], [[]]]);

  const onSetSelected = vi.fn();
  show(MapLegendComponent, { selectedKeys: ['localBar'], onSetSelected });
  await page.getByRole('checkbox', { name: 'Online Stores' }).click();
  await page.getByRole('checkbox', { name: 'Bars & Restaurants' }).click();
  expect(onSetSelected.mock.calls).toEqual([[['localBar', 'onlineStore']], [[]]]);
});
