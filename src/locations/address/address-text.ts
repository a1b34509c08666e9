import type { LocationPair } from './address-manager';
import type { AddressRecord } from '../../core/models/address';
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

const joined = (parts: readonly (string | false | null | undefined)[], by: string) => parts.filter(Boolean).join(by);

/** "Springfield, IL 62704, US", behind the street where it is asked for. */
export const address2ndLine = (address: AddressRecord | null | undefined, withStreet = false): string => {
  const { street_address, city, state, zipcode, country_code } = address ?? {};
  return joined([withStreet ? street_address : '', city, joined([state, zipcode], ' '), country_code], ', ');
};

type Place = Pick<AddressRecord, 'full_address' | 'apt'> | null | undefined;

/** The line of an address with its apartment, which some stores write into it and others keep apart. */
export function wholeAddress(address: Place): string {
  const line = address?.full_address ?? '';
  const apt = address?.apt?.trim().replace(/^#/, '');
  // The first number is that of the house.
  const [, ...words] = line.split(/[\s,#]+/);
  if (!apt || words.includes(apt) || (/\s/.test(apt) && line.includes(apt))) return line;
  return joined([line, /\s/.test(apt) ? apt : `Apt: #${apt}`], ', ');
}

/** The same behind the title where it is asked for: "Home - 12 Main St, Springfield, Apt: #4". */
export const customerAddress = (address: AddressRecord | null | undefined, addTitle = false): string => {
  if (!address) return 'Address missing';
  return addTitle ? `${address.title || 'Home'} - ${wholeAddress(address)}` : wholeAddress(address);
};
