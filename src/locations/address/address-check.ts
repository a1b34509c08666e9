import { Address } from '../../core/models/address';
import { Logger } from '../../shared/logger';
import type { GeoAddressService } from './geo-address.service';
import type { PlaceAddress } from './place-address';

/** What the map has to agree with. */
export const CHECKED_FIELDS = ['street_address', 'city', 'state', 'zipcode'] as const;
export type CheckedField = (typeof CHECKED_FIELDS)[number];
export type CheckedAddress = Readonly<Record<CheckedField, string>>;

export const NOT_VERIFIED = `We could not verify this address. if the address is correct it's probably because it's not updated on Google maps.
choose a close by address and specify the exact address on the order notes.`;

export const NO_NUMBER = 'Please Enter: Street Number';
export const NO_STREET = 'Please Enter: Street Name';

/** What an address still lacks. */
export const missingIn = (typed: CheckedAddress): readonly CheckedField[] =>
  CHECKED_FIELDS.filter((field) =>
    field === 'street_address' ? !Address.hasStreet(typed[field]) : !typed[field].trim(),
  );

/** The map also knows streets as a whole, to which nobody can bring anything. */
export const isWholeStreet = (place: PlaceAddress | undefined): boolean => Boolean(place && !place.street_number);

export interface AddressCheck {
  /** The address as the map has it; nothing when there is none, or when nobody could tell. */
  readonly place?: PlaceAddress;
  /** Each field that is wrong, with what the map has in its place. */
  readonly wrong: ReadonlyMap<CheckedField, string | null>;
  /** Whether the map could not be asked. The address may be right. */
  readonly isOpen: boolean;
}

const alike = (typed: string, known: string | null) => typed.trim().toLowerCase() === known?.toLowerCase();

/** Compares a typed address with what the map knows. */
export async function checkAddress(addresses: GeoAddressService, typed: CheckedAddress): Promise<AddressCheck> {
  let place: PlaceAddress | undefined;
  try {
    const found = await addresses.geocodeAddress(typed);
    // Some places have no zip code on the map.
    place = found ? { ...found, zipcode: found.zipcode || typed.zipcode } : undefined;
  } catch (failure) {
    Logger.error('An address could not be checked', failure);
    return { wrong: new Map(), isOpen: true };
  }
  const wrong = CHECKED_FIELDS.filter((field) => !alike(typed[field], place?.[field] ?? null));
  return { place, wrong: new Map(wrong.map((field) => [field, place?.[field] ?? null])), isOpen: false };
}
