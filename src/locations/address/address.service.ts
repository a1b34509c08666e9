import { Address } from '../../core/models/address';
import { Injectable } from '@angular/core';
import { isBlank } from '../../kit/utilities/blank';
import { StringUtil } from '../../kit/utilities/string-util';
import { type MapPlace, type PlaceAddress, addressOfPlace, extractLatLngFromGoogle } from './place-address';

type Fields = Readonly<Record<string, unknown>>;

/** An address as forms of the app send it: the apartment is the customer's own to add. */
export type FormAddress = Omit<PlaceAddress, 'apt'>;

const LINE = ['street_address', 'city', 'state', 'zipcode'] as const;
const ON_THE_MAP = ['street_number', 'street_address', 'city', 'state', 'country_code', 'place_id'];

/** What no field of a form is for, or may stay empty. */
const UNNAMED = ['street', 'apt', 'title', 'place_id', 'country_code', 'location'];
const NAMES = new Map([
  ['street_address', 'Street Address'],
  ['street_number', 'Street Number'],
  ['number', 'Card Number'],
  ['month', 'Exp. Month'],
  ['year', 'Exp. Year'],
]);
const NOT_VALID = "Can't add your address. Please make sure that the street and the zipcode are valid";

/** Reads and judges addresses, and whole forms, for the screens of the phone app and of frames. */
@Injectable({ providedIn: 'root' })
export class AddressService {
  /** Nothing when the place can't be read. */
  autocompleteFormat(place?: MapPlace | null, zipcode?: string): FormAddress | null {
    const address = addressOfPlace(place, zipcode);
    if (!address) return null;
    const { apt: _, location, ...fields } = address;
    return { ...fields, location: withoutEmptyTexts(location) };
  }

  extractLatLngFromGoogle(place: MapPlace): PlaceAddress['location'] {
    return withoutEmptyTexts(extractLatLngFromGoogle(place));
  }

  isAddressValid(address: object, needsZipcode = false): boolean {
    const needed = [...ON_THE_MAP, ...(needsZipcode ? ['zipcode'] : [])];
    return (
      Address.hasStreet((address as Fields)['street_address']) &&
      needed.every((field) => !isBlank((address as Fields)[field]))
    );
  }

  /** Whether the address is missing, or something of it that every order needs. */
  addressCheck(address?: object | null): boolean {
    const fields = (address ?? {}) as Fields;
    return !Address.hasStreet(fields['street_address']) || !LINE.every((field) => fields[field]);
  }

  allPaymentInfo(form: object): boolean {
    return Object.values(form).every(Boolean);
  }

  toFullAddress(address: object): string {
    return LINE.map((field) => (address as Fields)[field]).join(', ');
  }

  /** Names what is still empty in a form. */
  formatKeys(form: object): string {
    const empty = Object.entries(form).flatMap(([field, value]) => (value || UNNAMED.includes(field) ? [] : [field]));
    const names = empty.map((field) => NAMES.get(field) ?? StringUtil.titlize(field));
    return names.length ? `Please Enter: ${names.join(', ')}` : NOT_VALID;
  }
}

const withoutEmptyTexts = ({ lat, lng }: PlaceAddress['location']) => ({
  lat: lat === '' ? null : lat,
  lng: lng === '' ? null : lng,
});
