import type { AddressRecord } from '../../core/models/address';
import type { DeliveryArea } from '../../core/rest/answers';
import type { MerchantRecord } from '../../shared/global-config';
import type { WeeklyHours } from '../hours/weekly-hours';

/** What the screens of this room read of a store, as the configuration and the server's answers carry it. */
export interface StoreRecord extends MerchantRecord {
  readonly display_name?: string | null;
  readonly address?: StoreAddress | null;
  readonly phone_number?: string | null;
  readonly email?: string | null;
  readonly display_email?: string | null;
  readonly business_hours?: WeeklyHours | null;
  readonly delivery_hours?: WeeklyHours | null;
  readonly pickup?: boolean;
  readonly delivery?: boolean;
  readonly shipping?: boolean;
  /** Set where a list was made from several sources. Some of them write "pickup". */
  readonly offer_types?: readonly string[];
  readonly accept_orders?: boolean;
  readonly merchant_type?: string | null;
  /** It sells through the platform. */
  readonly is_integrated?: boolean;
  readonly app_info?: { readonly feature_path?: string | null } | null;
  readonly reviews_services?: { readonly google_map_url?: string | null } | null;
  readonly delivery_areas?: { readonly areas?: readonly DeliveryArea[] | null } | null;
  readonly shipping_information?: { readonly locations?: readonly ShippingLocation[] | null } | null;
}

export type StoreAddress = AddressRecord & {
  readonly address_properties?: { readonly lat?: number | string; readonly lng?: number | string } | null;
};

export interface ShippingLocation {
  readonly state: string;
  /** Without one, all products go there. */
  readonly product_group_name?: string | null;
}
