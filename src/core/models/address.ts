/** A delivery or billing address as the server sends it. */
export interface AddressRecord {
  readonly apt?: string | null;
  readonly zipcode?: string | null;
  readonly street_address?: string | null;
  readonly state?: string | null;
  readonly recipient_name?: string | null;
  readonly city?: string | null;
  readonly title?: string | null;
  readonly district?: string | null;
  readonly delivery_note?: string | null;
  readonly location?: { readonly lat: number; readonly lng: number } | null;
  readonly country_code?: string | null;
  readonly province?: string | null;
  readonly place_id?: string | null;
  readonly id?: string | number | null;
  readonly full_address?: string | null;
  readonly default?: boolean;
  readonly default_billing_address?: boolean;
}

const FIELDS = [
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
] as const satisfies readonly (keyof AddressRecord)[];

/** An address without whatever else its source carried, such as map data or form state. */
export class Address implements AddressRecord {
  declare apt?: AddressRecord['apt'];
  declare zipcode?: AddressRecord['zipcode'];
  declare street_address?: AddressRecord['street_address'];
  declare state?: AddressRecord['state'];
  declare recipient_name?: AddressRecord['recipient_name'];
  declare city?: AddressRecord['city'];
  declare title?: AddressRecord['title'];
  declare district?: AddressRecord['district'];
  declare delivery_note?: AddressRecord['delivery_note'];
  declare location?: AddressRecord['location'];
  declare country_code?: AddressRecord['country_code'];
  declare province?: AddressRecord['province'];
  declare place_id?: AddressRecord['place_id'];
  declare id?: AddressRecord['id'];
  declare full_address?: AddressRecord['full_address'];
  declare default?: AddressRecord['default'];
  declare default_billing_address?: AddressRecord['default_billing_address'];

  constructor(record: AddressRecord = {}) {
    for (const field of FIELDS) if (field in record) Object.assign(this, { [field]: record[field] });
  }
}
