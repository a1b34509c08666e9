/*
 * Checks how addresses are read from places, written on one line, looked up, measured and
 * remembered. A fake geocoder is put on the window before any test runs, and the lookups go
 * through that one shared mock, so its answers and its count of calls belong to the whole file.
 * The sample place HOME serves both as the geocoder's answer and as the address that the manager
 * stores. The last test goes through local storage and expects no location there when it begins.
 */
import { Address } from '../../core/models/address';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { describe, expect, it, vi } from 'vitest';
import { AddressManager } from './address-manager';
import { GeoAddressService } from './geo-address.service';
import { type MapPlace, addressLine, addressOfPlace } from './place-address';

/**
 * The short name counts for the state and the country: "Illinois" with "IL" is read as "IL". Other
 * parts have one name for both.
 */
const part = (type: string, long_name: string, short_name = long_name) => ({ types: [type], long_name, short_name });
/**
 * As in the maps library, lat and lng are functions here, while the address that is read holds
 * plain numbers.
 */
const geometry = { location: { lat: () => 41.03, lng: () => -73.87 } as google.maps.LatLng };
const place = (...address_components: MapPlace['address_components'] & object): MapPlace => ({
  address_components,
  geometry,
  place_id: 'p1',
  formatted_address: '12 Main St, Springfield, IL 02134, USA',
});
/**
 * It has both a sublocality and a locality, and the locality has to win: the city is
 * "Springfield", not "Riverside". The zip code begins with a zero, which would be lost if it were
 * ever read as a number.
 */
const HOME = place(
  part('street_number', '12'),
  part('route', 'Main St'),
  part('sublocality', 'Riverside'),
  part('locality', 'Springfield'),
  part('administrative_area_level_1', 'Illinois', 'IL'),
  part('postal_code', '02134'),
  part('country', 'United States', 'US'),
);

/**
 * Answers at once, within the call: a text with "nowhere" in it finds nothing, and every other
 * text finds HOME.
 */
const geocode = vi.fn(
  (request: google.maps.GeocoderRequest, done: (results: MapPlace[] | null, status: string) => void) =>
    /nowhere/.test(request.address ?? '') ? done(null, 'ZERO_RESULTS') : done([HOME], 'OK'),
);
Object.assign(window, {
  google: {
    maps: {
      Geocoder: class {
        /**
         * Each Geocoder that is created shares this mock, so calls are counted however many of
         * them there are.
         */
        geocode = geocode;
      },
    },
  },
});

it('reads an address from a place, as far as the place tells it', () => {
  expect(addressOfPlace(HOME)).toEqual({
    street_address: '12 Main St',
    street_number: '12',
    city: 'Springfield',
    state: 'IL',
    apt: null,
    zipcode: '02134',
    country_code: 'US',
    place_id: 'p1',
    location: { lat: 41.03, lng: -73.87 },
  });
  // The second argument is a zip code to fall back on, since none of these places has a postal
  // code.
  const read = (...parts: MapPlace['address_components'] & object) => addressOfPlace(place(...parts), '10701');
  // "12A" is no plain number, so the street number stays null, while the "100" below is taken from
  // the route.
  expect(read(part('route', '12A Elm Road'))).toMatchObject({ street_number: null, zipcode: '10701' });
  expect(read(part('route', '100 Oak Ave'))).toMatchObject({ street_number: '100', street_address: '100 Oak Ave' });
  // Without a locality the sublocality is the city.
  expect(read(part('sublocality', 'Brooklyn'), part('political', 'Kings'))?.city).toBe('Brooklyn');
  expect(addressOfPlace(undefined)).toMatchObject({ city: null, location: { lat: null } });
});

// A house number alone is no street, even with a letter, a range or a fraction. "5th Avenue"
// passes because a word follows.
it.each([
  ['12 Main St', true],
  ['5th Avenue', true],
  ['PO Box 7', true],
  ['12', false],
  [' 12B ', false],
  ['#12-14', false],
  ['12 1/2', false],
  ['', false],
])('knows whether "%s" names a street', (line, isStreet) => expect(Address.hasStreet(line)).toBe(isStreet));

it('writes an address on one line, without what is missing', () => {
  const address = { street_address: '12 Main St', city: 'Springfield', state: 'IL', zipcode: '62704' };
  expect(addressLine(address)).toBe('12 Main St, Springfield, IL 62704');
  // What is missing takes its separator along: no comma in front, and no double space before the
  // zip code.
  expect(addressLine({ ...address, street_address: null, state: undefined })).toBe('Springfield, 62704');
});

describe('lookups', () => {
  it('asks once for each text, tells an unknown address from a silent service, and tries that again', async () => {
    const addresses = TestBed.inject(GeoAddressService);
    // Every plain object inherits something named "constructor", so a store of answers that looked
    // texts up in one would find a wrong entry here. Both forms of the answer, the formatted
    // address and the raw place, have to come from one request.
    const [formatted, raw] = [
      await addresses.geocodeAddress('constructor'),
      await addresses.geocodeAddress('constructor', false),
    ];
    expect([formatted?.zipcode, raw?.place_id, geocode.mock.calls.length]).toEqual(['02134', 'p1', 1]);
    vi.spyOn(console, 'error').mockImplementation(() => undefined);
    expect(await addresses.geocodeAddress('nowhere')).toBeUndefined();

    // The clock is faked before the lookup starts, or its time limit would run on the real one.
    vi.useFakeTimers();
    // Swallows one request only: the next one is answered as usual.
    geocode.mockImplementationOnce(() => undefined);
    // The expectation is attached before the time moves on, so that the rejection finds a handler
    // when it comes.
    const silent = expect(addresses.geocodeAddress('12 Main St')).rejects.toThrow('did not answer');
    await vi.advanceTimersByTimeAsync(10_000);
    await silent;
    vi.useRealTimers();
    // The same text as before: had the failure been remembered, this would be rejected too.
    expect((await addresses.geocodeAddress('12 Main St'))?.city).toBe('Springfield');
  });

  // The radius is 6,378,137 metres, so one degree is 6,378,137 × π / 180 = 111,319.49 metres.
  it('measures as the maps library does', async () => {
    const addresses = TestBed.inject(GeoAddressService);
    // A degree along the equator.
    expect(addresses.distance({ lat: 0, lng: 0 }, { lat: 0, lng: 1 })).toBeCloseTo(111_319.49, 2);
    expect(addresses.distance({ lat: NaN, lng: 0 }, { lat: 0, lng: 1 })).toBeNull();
    // Takes metres, 1609.344 to the mile, and gives a text with two decimals.
    expect([addresses.distanceInMiles(0), addresses.distanceInMiles(1609.344)]).toEqual(['0.00', '1.00']);
  });
});

it('keeps the last location for the next visit, and tells everyone of a new one', async () => {
  const manager = TestBed.inject(AddressManager);
  const heard: unknown[] = [];
  manager.addressChanged.subscribe(({ address, addressObj }) => heard.push([address, addressObj.zipcode]));
  // Takes the first value and ends, so each call reads what is stored at that moment.
  const last = () => firstValueFrom(manager.getLastLocation());
  expect(await last()).toEqual({ address: null, addressObj: null });

  manager.storeAddress(HOME);
  // Nothing is awaited in between: subscribers hear of the address before storeAddress returns.
  expect(heard).toEqual([[HOME.formatted_address, '02134']]);
  expect(await last()).toEqual({
    address: HOME.formatted_address,
    addressObj: localStorage.getItem('lastKnownLocationObj'),
  });
  expect(await manager.getLastLocationState()).toBe('IL');

  // Offers need a zip code.
  manager.storeAddress(place(part('locality', 'Springfield')));
  // A place without a zip code is not just passed over: HOME, stored before, is gone as well.
  expect((await last()).address).toBeNull();
});
