/*
 * Turns device positions, typed lines and place ids into located places, and also gives
 * predictions and distances. Lookups end in find, which makes a failure of an empty answer and
 * lays the position out as plain numbers. The public geocode methods wrap that failure in a longer
 * message, while getAddress lets it through unchanged. They ask the maps service directly and do
 * not use the bank of known places in GeoAddressService. The one piece of state is the device's
 * last position, written by getLocation and read by getStoredLocation.
 */
import { Injectable, inject } from '@angular/core';
import { isRefusal } from '../../core/rest/request-outcome';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { metresBetween, milesText } from '../../kit/maps/distance';
import { LookupFailure, MapsService, type PlacePrediction, type Position } from '../../kit/maps/maps.service';
import { positionOf } from '../../kit/maps/position-of';
import { errorText } from '../../shared/error-text';
import { settings } from '../../shared/settings';
import { GeoAddressService } from './geo-address.service';

type Coordinates = readonly [latitude: number, longitude: number];

interface GivenPosition {
  readonly latitude: number;
  readonly longitude: number;
}

/** A place with its position and its line as plain members. */
export type LocatedPlace = google.maps.GeocoderResult & Position & { readonly stringAddress: string };

const NOTHING_FOUND = 'ZERO_RESULTS';

/**
 * Positions and places for the screens of the phone app and of frames: what is not found is a failure here. The screen
 * decides what to do without the device's position, and says so.
 */
@Injectable({ providedIn: 'root' })
export class GeolocationService {
  private readonly addresses = inject(GeoAddressService);
  private readonly maps = inject(MapsService);
  private readonly network = inject(VornNetService);
  /**
   * Undefined until the device has answered once. A given position is never kept here.
   */
  private stored?: Coordinates;

  async getLocation(given?: GivenPosition): Promise<Coordinates> {
    if (given) return [given.latitude, given.longitude];
    // The assignment happens only after the device has answered, so a refusal rejects and leaves
    // the earlier position in place.
    this.stored = await this.addresses.getDevicePosition();
    return this.stored;
  }

  /** Where the device was when it last said so. */
  getStoredLocation(): Coordinates | undefined {
    return this.stored;
  }

  /** Where the server thinks that the connection comes from. */
  async getGeoIPLocation() {
    try {
      const place = await this.network.getLocationData();
      // Offers the same two values under both pairs of names, so callers can use it as a Position
      // too.
      return { ...place, lat: place.latitude, lng: place.longitude };
    } catch (failure) {
      // A refusal by the server becomes an Error with readable text; other failures are passed on
      // as they are, type included.
      throw isRefusal(failure) ? new Error(errorText(failure)) : failure;
    }
  }

  getOfficeLocation(): Promise<Position> {
    return Promise.resolve(settings.testPosition);
  }

  async getAddress(lat: number, lng: number) {
    const place = await this.find({ location: { lat, lng } });
    // The point asked for comes after the spread and so replaces the position of the place found,
    // which may lie a little off.
    return { ...place, lat, lng, address: partsOf(place.formatted_address) };
  }

  /** The place at which the device is, or the given one. */
  fetchAll(found: (place: LocatedPlace) => unknown, failed: (reason: unknown) => unknown, given?: GivenPosition): void {
    // Returns at once and reports through the callbacks. As both are given to the same then,
    // failed hears of a failed position or lookup but not of an error thrown inside found.
    void this.getLocation(given)
      .then(([lat, lng]) => this.getAddress(lat, lng))
      .then(found, failed);
  }

  async getPlaces(term: string): Promise<readonly PlacePrediction[]> {
    // Stands for an empty answer; a failed request replaces it with its own message, so both cases
    // end in the same kind of LookupFailure below.
    let status = NOTHING_FOUND;
    const places = await this.maps.predict(term, { onlyAddresses: true }).catch((failure: unknown) => {
      status = statusIn(failure);
      return [];
    });
    if (!places.length) throw new LookupFailure(`Failed getting places predictions: ${status}`);
    return places;
  }

  geocodeAddress(address: string): Promise<LocatedPlace> {
    return this.geocode({ address });
  }

  geocodePlace(placeId: string): Promise<LocatedPlace> {
    return this.geocode({ placeId });
  }

  geocodeLocation(location: Position): Promise<LocatedPlace> {
    return this.geocode({ location });
  }

  /** In miles, with two decimals. */
  distanceBetweenPoints(one: Position | google.maps.LatLng, other: Position | google.maps.LatLng): string | null {
    const metres = metresBetween(one, other);
    // Compared with null because zero metres is a real distance.
    return metres === null ? null : milesText(metres);
  }

  distanceFromMerchant(from: Position | google.maps.LatLng, merchant: object): number | undefined {
    const store = positionOf(merchant);
    const miles = store && this.distanceBetweenPoints(from, store);
    // The miles are text here, so a distance of zero is still truthy and comes out as 0; undefined
    // is left for a store without a position or a distance that can't be told.
    return miles ? Number(miles) : undefined;
  }

  private async geocode(request: google.maps.GeocoderRequest): Promise<LocatedPlace> {
    try {
      return await this.find(request);
    } catch (failure) {
      // Keeps only the message of the first failure, as in "Failed getting geocoding predictions:
      // ZERO_RESULTS".
      throw new LookupFailure(`Failed getting geocoding predictions: ${statusIn(failure)}`);
    }
  }

  private async find(request: google.maps.GeocoderRequest): Promise<LocatedPlace> {
    const place = await this.maps.geocode(request);
    if (!place) throw new LookupFailure(NOTHING_FOUND);
    const { location } = place.geometry;
    return { ...place, lat: location.lat(), lng: location.lng(), stringAddress: place.formatted_address };
  }
}

const statusIn = (failure: unknown): string => (failure as LookupFailure).message;

/** "12 Main St, Springfield, IL 62704, USA" in its parts. */
function partsOf(line: string) {
  // Parts count by place: in the example above "IL 62704" is the third and the country is dropped.
  // With no third part, state is an empty text and zipcode undefined.
  const [street, city, region = ''] = line.split(',').map((part) => part.trim());
  const [state, zipcode] = region.split(/\s+/);
  return { street, city, state, zipcode };
}
