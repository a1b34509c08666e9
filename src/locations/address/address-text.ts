import type { LocationPair } from './address-manager';
import { type MapPlace, type PlaceAddress, addressLine } from './place-address';

/** An address as the parts of the page hand it to one another. */
export type ChosenAddress = string | MapPlace | PlaceAddress | LocationPair<PlaceAddress>;

/** The line of an address, in whichever form it comes. */
export function addressText(address: ChosenAddress | null | undefined): string {
  if (!address || typeof address === 'string') return address ?? '';
  if ('addressObj' in address) return address.address ?? addressText(address.addressObj);
  const { full_address } = address as PlaceAddress;
  return address.formatted_address ?? full_address ?? addressLine(address as PlaceAddress) ?? '';
}
