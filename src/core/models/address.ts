import type { AddressRecord } from '../../shared/address-record';
import { recordModel } from '../../shared/record-model';

export type { AddressRecord };

const FIELDS: readonly string[] = [
  'apt',
  'zipcode',
  'street_address',
  'state',
  'recipient_name',
  'city',
  'title',
  'district',
  'delivery_note',
  'location',
  'country_code',
  'province',
  'place_id',
  'id',
  'full_address',
  'default',
  'default_billing_address',
  'manual_address',
] satisfies (keyof AddressRecord)[];

/** An address without whatever else its source carried, such as map data or form state. */
export class Address extends recordModel<AddressRecord>() {
  constructor(record: AddressRecord = {}) {
    super(Object.fromEntries(Object.entries(record).filter(([name]) => FIELDS.includes(name))));
  }

  /** Whether an address line names a street: "12" or "12B" is a house in any of them. */
  static hasStreet(line: unknown): boolean {
    return /[a-z]{2}/i.test((line as string | null | undefined) ?? '');
  }
}
