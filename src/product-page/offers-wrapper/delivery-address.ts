import type { AddressRecord } from '../../core/models/address';
import { type ChosenAddress, type MapPlace, type PlaceAddress, addressText } from '../../locations';

/** Where the goods are to go: in words, and with all that is known of the place. */
export interface DeliveryAddress {
  readonly text: string;
  readonly record: AddressRecord & { readonly formatted_address?: string };
}

/** @param format reads a place of the map */
export function deliveryAddress(
  address: ChosenAddress,
  format: (place: MapPlace | PlaceAddress) => PlaceAddress | null,
): DeliveryAddress {
  const text = addressText(address);
  const record = typeof address === 'string' ? {} : 'addressObj' in address ? address.addressObj : format(address);
  return { text, record: { ...record, full_address: text, formatted_address: text } };
}
