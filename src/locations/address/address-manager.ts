import { Injectable, inject } from '@angular/core';
import { Observable, Subject, defer } from 'rxjs';
import { readCookie } from '../../shared/cookies';
import { jsonText } from '../../shared/plain-data';
import { ElementStorageService } from '../../kit/storage/element-storage.service';
import { type MapPlace, type PlaceAddress, addressOfPlace } from './place-address';

const LAST_KNOWN_LOCATION_KEY = 'lastKnownLocation';
const LAST_KNOWN_LOCATION_OBJ_KEY = 'lastKnownLocationObj';

/** Lasts: the header's location picker writes it with each choice. */
export const SET_BY_SHOPPER = 'qz_userSetLocation';

/** A location as its readers get it: the text, and the record or, as it came from storage, the record's JSON. */
export interface LocationPair<R = PlaceAddress | string | null> {
  readonly address: string | null;
  readonly addressObj: R;
}

const NOWHERE: LocationPair<null> = { address: null, addressObj: null };

function readAddress(text: string | undefined): PlaceAddress | null {
  try {
    return JSON.parse(text ?? 'null') as PlaceAddress | null;
  } catch {
    return null;
  }
}

/** The record of a pair, in whichever form it holds it. */
export const recordOf = ({ addressObj = null }: Partial<LocationPair> = {}): PlaceAddress | null =>
  typeof addressObj === 'string' ? readAddress(addressObj) : addressObj;

/** The one home of the shopper's location, which offers, distances and stores near him follow. */
@Injectable({ providedIn: 'root' })
export class AddressManager {
  private readonly storage = inject(ElementStorageService);
  private readonly changes = new Subject<LocationPair<PlaceAddress>>();

  /** Every location that is stored from now on; `getLastLocation` has the present one. */
  readonly addressChanged = this.changes.asObservable();
  private isPicked = false;

  /** Whether the shopper has chosen a location, here or in the header of an earlier page. No default takes its place. */
  get hasPicked(): boolean {
    return this.isPicked || readCookie(SET_BY_SHOPPER) !== undefined;
  }

  readonly fetchLastLocation$ = defer(() => this.storage.fetch(LAST_KNOWN_LOCATION_KEY));
  readonly fetchLastLocationObj$ = defer(() => this.storage.fetch(LAST_KNOWN_LOCATION_OBJ_KEY));

  /** The stored location, with both members null when it is of no use. */
  getLastLocation(): Observable<LocationPair<string | null>> {
    return defer(async () => {
      const address = await this.storage.fetch(LAST_KNOWN_LOCATION_KEY);
      const addressObj = await this.storage.fetch(LAST_KNOWN_LOCATION_OBJ_KEY);
      const isUsable = address && address !== 'undefined' && readAddress(addressObj)?.zipcode;
      return isUsable ? { address, addressObj: addressObj! } : NOWHERE;
    });
  }

  fetchLastLocation(): Observable<LocationPair<string | null>> {
    return this.getLastLocation();
  }

  async getParsedLocation(): Promise<PlaceAddress | null> {
    return readAddress(await this.storage.fetch(LAST_KNOWN_LOCATION_OBJ_KEY));
  }

  async getLastLocationState(): Promise<string | null | undefined> {
    return (await this.getParsedLocation())?.state;
  }

  async getLastLocationCoordinates(): Promise<PlaceAddress['location'] | undefined> {
    return (await this.getParsedLocation())?.location;
  }

  /** @param isGuess whether it was found without the shopper, who may still want another one */
  storeAddress(
    place: MapPlace | PlaceAddress | null | undefined,
    isGuess = false,
  ): LocationPair<PlaceAddress> | undefined {
    const addressObj = place && addressOfPlace(place);
    if (!addressObj) return undefined;
    this.isPicked ||= !isGuess;
    const address = place.formatted_address ?? null;
    this.storage.store(LAST_KNOWN_LOCATION_KEY, address ?? 'undefined');
    this.storage.store(LAST_KNOWN_LOCATION_OBJ_KEY, jsonText(addressObj));
    const pair = { address, addressObj };
    this.changes.next(pair);
    return pair;
  }

  clearStoredLocation(): void {
    this.storage.remove(LAST_KNOWN_LOCATION_KEY);
    this.storage.remove(LAST_KNOWN_LOCATION_OBJ_KEY);
  }
}
