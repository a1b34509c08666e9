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
  /**
   * Places have a latitude and a longitude, which may be empty; the server keeps coordinates, the longitude first.
   * `positionOf` reads both.
   */
  readonly location?:
    | { readonly lat: number | string | null; readonly lng: number | string | null }
    | { readonly coordinates: readonly number[] }
    | null;
  readonly country_code?: string | null;
  readonly province?: string | null;
  readonly place_id?: string | null;
  readonly id?: string | number | null;
  readonly full_address?: string | null;
  readonly default?: boolean;
  readonly default_billing_address?: boolean;
  /** Typed in full: no map has seen it. */
  readonly manual_address?: boolean;
}
