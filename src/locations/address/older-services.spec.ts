/*
 * Checks how AddressService reads and judges addresses and how their lines are written, then runs
 * GeolocationService against sample maps, a mocked device and a refusing server. The first test
 * varies one good record field by field. The second uses one service instance throughout, so the
 * stored position can be compared before and after the device answers.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { recordRequests, refusal } from '../../core/testing';
import { sampleMaps, samplePlace } from '../../kit/maps/testing/sample-maps';
import { customerAddress, wholeAddress } from './address-text';
import { AddressService } from './address.service';
import { GeolocationService } from './geolocation.service';
import type { MapPlace } from './place-address';

const LINE = '27 Quay Row #4C, Ellery, NY 10987';

it('reads an address as forms send it, and says what is missing only where a field is for it', () => {
  const addresses = TestBed.inject(AddressService);
  const read = addresses.autocompleteFormat(samplePlace(LINE) as MapPlace)!;
  expect(read).toMatchObject({ street_address: '27 Quay Row', zipcode: '10987', location: { lat: 41.04 } });
  expect(read).not.toHaveProperty('apt');
  // The two checks point opposite ways: true from isAddressValid means good, true from
  // addressCheck means that something is missing.
  expect([addresses.isAddressValid(read, true), addresses.addressCheck(read)]).toEqual([true, false]);
  const { zipcode: _, ...withoutZipcode } = read;
  expect([addresses.isAddressValid(withoutZipcode), addresses.addressCheck(withoutZipcode)]).toEqual([true, true]);
  expect([addresses.addressCheck(), addresses.addressCheck({})]).toEqual([true, true]);
  // A house number alone is no street, so both checks object.
  const withoutStreet = { ...read, street_address: '27' };
  expect([addresses.isAddressValid(withoutStreet), addresses.addressCheck(withoutStreet)]).toEqual([false, true]);
  expect(addresses.formatKeys({ ...read, street_number: null, zipcode: '' })).toBe(
    'Please Enter: Street Number, Zipcode',
  );
  expect(addresses.formatKeys({ ...read, place_id: null })).toMatch(/^Can't add your address/);
  expect(customerAddress({ full_address: '27 Quay Row', apt: '4C' }, true)).toBe('Home - 27 Quay Row, Apt: #4C');
  const line = '27 Quay Row #4C, Port, NY 10987';
  // "4C" is in the line already and isn't repeated. "27" is there only as the house number, so it
  // is added, and "Floor 2" goes without the "Apt: #" prefix.
  const shown = ['4C', '27', 'Floor 2', null].map((apt) => wholeAddress({ full_address: line, apt }));
  expect(shown).toEqual([line, `${line}, Apt: #27`, `${line}, Floor 2`, line]);
});

it('finds the address at which the device is, and takes no guess for it', async () => {
  sampleMaps(LINE);
  const device = vi.spyOn(navigator.geolocation, 'getCurrentPosition');
  const places = TestBed.inject(GeolocationService);
  // Wraps the two callbacks in a promise, so that either outcome can be awaited.
  const locate = () => new Promise((found, failed) => places.fetchAll(found, failed));
  device.mockImplementation((_, failed) => failed?.({ code: 1, message: 'denied' } as GeolocationPositionError));
  const requests = recordRequests(() => refusal('Nowhere'));
  await expect(locate()).rejects.toMatchObject({ code: 1 });
  // The empty list of requests proves that a denied position is not replaced by the server's
  // guess.
  expect([requests, places.getStoredLocation()]).toEqual([[], undefined]);

  device.mockImplementation((found) => found({ coords: { latitude: 41, longitude: -73 } } as GeolocationPosition));
  // The coordinates are the device's own, while the address comes from the place found there.
  expect(await locate()).toMatchObject({ lat: 41, lng: -73, address: { city: 'Ellery', zipcode: '10987' } });
  expect(places.getStoredLocation()).toEqual([41, -73]);
  await expect(places.geocodeAddress('1 Nowhere')).rejects.toThrow(
    'Failed getting geocoding predictions: ZERO_RESULTS',
  );
  await expect(places.getGeoIPLocation()).rejects.toThrow('Nowhere');
  // Longitude comes first in the store's pair, so this is the very point asked about on the next
  // line, and the distance must be 0 rather than undefined.
  const store = { address: { location: { coordinates: [10.5, 20.25] } } };
  expect(places.distanceFromMerchant({ lat: 20.25, lng: 10.5 }, store)).toBe(0);
});
