import { Logger } from '../../shared/logger';

/** An address as it is made from a place on the map. Its `location` holds empty texts where the place has none. */
export interface PlaceAddress {
  readonly street_address: string | null;
  readonly city: string | null;
  readonly state: string | null;
  readonly apt: string | null;
  readonly street_number: string | null;
  readonly zipcode: string | null;
  readonly place_id: string | null;
  readonly location: { readonly lat: number | string | null; readonly lng: number | string | null };
  readonly country_code?: string;
  /** The record is one of these already, however it was found. */
  readonly skipFormatting?: boolean;
  readonly full_address?: string;
  readonly formatted_address?: string;
}

type Component = google.maps.GeocoderAddressComponent;

/** A place of the address search or of the geocoder. */
export interface MapPlace {
  readonly address_components?: readonly Component[];
  readonly geometry?: {
    readonly location?: google.maps.LatLng | null;
    readonly access_points?: readonly { readonly location: { readonly lat: number; readonly lng: number } }[];
  };
  readonly place_id?: string;
  readonly formatted_address?: string;
  readonly zipcode?: string;
}

const EMPTY: PlaceAddress = {
  street_address: null,
  city: null,
  state: null,
  apt: null,
  street_number: null,
  zipcode: null,
  place_id: null,
  location: { lat: null, lng: null },
};

type Fields = { -readonly [K in keyof PlaceAddress]: PlaceAddress[K] };

const CITY_PARTS = ['sublocality_level_1', 'administrative_area_level_3', 'political', 'sublocality'];

function readComponent(address: Fields, { types, long_name, short_name }: Component, zipcode?: string): void {
  const [type = ''] = types;
  if (type === 'street_number') address.street_number = long_name;
  else if (type === 'premise' || type === 'route') address.street_address = long_name;
  else if (type === 'subpremise') address.apt = long_name;
  else if (type === 'locality') address.city = long_name;
  else if (CITY_PARTS.includes(type)) address.city ||= long_name;
  else if (type === 'administrative_area_level_1') address.state = short_name;
  else if (type === 'postal_code') address.zipcode = long_name || zipcode || null;
  else if (type === 'country') address.country_code = short_name;
}

export function extractLatLngFromGoogle({ geometry }: MapPlace): PlaceAddress['location'] {
  if (!geometry) throw new Error('The place has no geometry');
  const [entrance] = geometry.access_points ?? [];
  if (entrance) return { lat: entrance.location.lat, lng: entrance.location.lng };
  const { location } = geometry;
  return location ? { lat: location.lat(), lng: location.lng() } : { lat: '', lng: '' };
}

/** The address of a place; the empty record when there is none, and null when the place can't be read. */
export function addressOfPlace(
  place: MapPlace | PlaceAddress | null | undefined,
  fallbackZipcode?: string,
): PlaceAddress | null {
  if (place && 'skipFormatting' in place && place.skipFormatting) return place;
  const { address_components, place_id, zipcode } = (place ?? {}) as MapPlace;
  if (!address_components) return { ...EMPTY };
  try {
    const address: Fields = { ...EMPTY };
    for (const component of address_components) readComponent(address, component, zipcode);
    address.location = extractLatLngFromGoogle(place as MapPlace);
    address.place_id = place_id ?? null;
    if (address.street_number) {
      address.street_address = [address.street_number, address.street_address].filter(Boolean).join(' ');
    } else {
      address.street_number = /^\d+\b/.exec(address.street_address ?? '')?.[0] ?? null;
    }
    address.zipcode ||= fallbackZipcode ?? null;
    return address;
  } catch (failure) {
    Logger.error("Can't autocomplete address", failure);
    return null;
  }
}

interface AddressParts {
  readonly street_address?: string | null;
  readonly city?: string | null;
  readonly state?: string | null;
  readonly zipcode?: string | null;
}

export type AddressLike = string | AddressParts | null | undefined;

const joined = (parts: readonly (string | null | undefined)[], by: string) => parts.filter(Boolean).join(by);

/** "12 Main St, Springfield, IL 62704", without whatever is missing. */
export function addressLine(address: AddressLike): string | undefined {
  if (!address || typeof address === 'string') return address ?? undefined;
  const { street_address, city, state, zipcode } = address;
  return joined([street_address, city, joined([state, zipcode], ' ')], ', ');
}

/** What a line such as "12 Main St, Springfield, IL 62704" says by itself; nothing when it ends without a zip code. */
export function typedAddress(text: string): PlaceAddress | undefined {
  const line = text.trim().replace(/,? *(USA?|United States)$/i, '');
  const [, before = '', state = null, zipcode] =
    /^(.*?)(?:\b([a-z]{2})\b)?[, ]*\b(\d{5})(?:-\d{4})?$/i.exec(line) ?? [];
  if (!zipcode) return undefined;
  const parts = before.split(',').map((part) => part.trim());
  const [street = '', ...rest] = parts.filter(Boolean);
  return {
    ...EMPTY,
    skipFormatting: true,
    street_address: street || null,
    street_number: /^\d+\b/.exec(street)?.[0] ?? null,
    city: rest.at(-1) ?? null,
    state: state?.toUpperCase() ?? null,
    zipcode,
    country_code: 'US',
    full_address: line,
    formatted_address: line,
  };
}

/** What is said of a typed place that is on no map. */
export const notFoundText = (typed: string): string =>
  `We could not find this ${/[a-z]/i.test(typed) ? 'address. Please enter it with its ' : ''}zip code.`;
