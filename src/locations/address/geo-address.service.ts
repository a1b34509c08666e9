import { Injectable, inject } from '@angular/core';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { metresBetween, milesText } from '../../kit/maps/distance';
import { MapsService, type PlacePrediction } from '../../kit/maps/maps.service';
import { answerWithin } from '../../shared/answer-within';
import { Logger } from '../../shared/logger';
import {
  type AddressLike,
  type MapPlace,
  type PlaceAddress,
  addressLine,
  addressOfPlace,
  extractLatLngFromGoogle,
  typedAddress,
} from './place-address';

type Coordinates = readonly [latitude: number, longitude: number];
type FoundPosition = readonly [...Coordinates, isGuess?: true];

const NO_POSITION = 'This browser does not tell where it is.';
const POSITION_TIMEOUT_MS = 10_000;
/** The browser's own limit does not count while it asks the shopper, who may never answer. */
const PERMISSION_TIMEOUT_MS = 30_000;

/**
 * Addresses and where they lie. What was looked up once is not asked for again: each question to the maps service costs.
 *
 * Every lookup gives one answer. Nothing means that there is no such place; a `LookupFailure`, that nobody could tell.
 */
@Injectable({ providedIn: 'root' })
export class GeoAddressService {
  private readonly maps = inject(MapsService);
  private readonly network = inject(VornNetService);
  // Typed texts are keys, and some are members of every plain record.
  private readonly geocodingBank = new Map<string, google.maps.GeocoderResult>();

  readonly distance = metresBetween;
  readonly distanceInMiles = milesText;
  readonly autocompleteFormat = addressOfPlace;
  readonly formatAddress = addressLine;
  readonly extractLatLngFromGoogle = extractLatLngFromGoogle;

  async distanceBetweenAddresses(one: AddressLike, other: AddressLike): Promise<number | null> {
    try {
      const places = await Promise.all([this.geocodeAddress(one, false), this.geocodeAddress(other, false)]);
      const [from, to] = places.map((place) => place?.geometry.location);
      return from && to ? metresBetween(from, to) : null;
    } catch (failure) {
      Logger.error('Error calculating distance between addresses:', failure);
      return null;
    }
  }

  geocodeAddress(address: AddressLike, formatted?: true): Promise<PlaceAddress | null | undefined>;
  geocodeAddress(address: AddressLike, formatted: false): Promise<google.maps.GeocoderResult | undefined>;
  async geocodeAddress(
    address: AddressLike,
    formatted = true,
  ): Promise<PlaceAddress | google.maps.GeocoderResult | null | undefined> {
    const text = addressLine(address);
    if (!text) return undefined;
    const known = this.geocodingBank.get(text);
    const place = known ?? (await this.maps.geocode({ address: text }));
    if (!place) {
      Logger.error('failed geocoding address', text, 'ZERO_RESULTS');
      return undefined;
    }
    this.geocodingBank.set(text, place);
    return formatted ? addressOfPlace(place as MapPlace) : place;
  }

  /**
   * The place that a typed address names, or nothing when there is none. While nobody can tell, an address with a zip code
   * counts as it was typed, so that nobody has to wait for the maps service to buy something.
   */
  async placeOf(text: string): Promise<google.maps.GeocoderResult | PlaceAddress | undefined> {
    try {
      return await this.geocodeAddress(text, false);
    } catch (failure) {
      Logger.error('An address could not be looked up', failure);
      return typedAddress(text);
    }
  }

  /** Callers may mark what they get. */
  async getPlacePredictions(input: string): Promise<PlacePrediction[]> {
    return (await this.maps.predict(input)).map((prediction) => ({ ...prediction }));
  }

  /** Where the shopper's device is, as far as it tells. */
  async getDevicePosition(): Promise<Coordinates> {
    const { geolocation } = navigator as Partial<Navigator>;
    if (!geolocation) throw new Error(NO_POSITION);
    const position = new Promise<GeolocationPosition>((resolve, reject) =>
      geolocation.getCurrentPosition(resolve, reject, { enableHighAccuracy: true, timeout: POSITION_TIMEOUT_MS }),
    );
    const { coords } = await answerWithin(
      PERMISSION_TIMEOUT_MS,
      position,
      'Nobody said whether the place may be known',
    );
    return [coords.latitude, coords.longitude];
  }

  /** Where the shopper is: as his device says, or else as the server guesses from his connection. */
  async getCurrentPosition(): Promise<FoundPosition> {
    if (!(navigator as Partial<Navigator>).geolocation) throw new Error(NO_POSITION);
    try {
      return await this.getDevicePosition();
    } catch (failure) {
      Logger.error('Failed getting the location, using ip location instead', failure);
      const { latitude, longitude } = await this.network.getLocationData();
      if (latitude == null || longitude == null) throw new Error('The server does not know the place either.');
      return [Number(latitude), Number(longitude), true];
    }
  }

  /**
   * The place where the shopper is. Of the server's guess only the town is meant, whatever house lies there.
   *
   * @param isExact whether goods are to be brought there: then a guess is none
   */
  async parsedCurrentLocation(isExact = false): Promise<google.maps.GeocoderResult> {
    const [lat, lng, isGuess]: FoundPosition = await (isExact ? this.getDevicePosition() : this.getCurrentPosition());
    const place = await this.maps.geocode({ location: { lat, lng } });
    if (!place) throw new Error('Geocode was not successful for the following reason: ZERO_RESULTS');
    return isGuess ? townOf(place) : place;
  }
}

function townOf(place: google.maps.GeocoderResult): google.maps.GeocoderResult {
  const address_components = place.address_components.filter(({ types }) => !/street|route|premise/.test(types[0]!));
  const address = addressOfPlace({ ...place, address_components } as MapPlace);
  return { ...place, address_components, formatted_address: addressLine(address)! };
}
