/*
 * Defines what a store record holds and makes complete ones from short drafts. A draft gives what
 * is particular to a store, and storeOf adds defaults for the rest, so the lists of stores
 * elsewhere stay short. On the way, hoursOf turns weeks written as pairs into hours keyed by day,
 * and addressOf turns a street and a position into a full address. Days are matched by position,
 * so DAYS and every Week have to keep the same order, Sunday first.
 */
import type { DeliveryArea, MerchantRecord } from '../../src/core/rest/answers';
import { ZONE } from './store-days';

export interface StoreAddress {
  readonly street_address: string;
  readonly apt: string;
  readonly city: string;
  readonly state: string;
  readonly zipcode: string;
  readonly country_code: string;
  /**
   * Put together by addressOf without the apt, so a store that needs it here has to carry it in
   * its street.
   */
  readonly full_address: string;
  /** Longitude first. */
  readonly location: { readonly type: 'Point'; readonly coordinates: readonly [number, number] };
}

/**
 * Takes longitude before latitude, as the coordinates keep them. Both are plain numbers, so the
 * compiler won't notice if they are swapped.
 */
export const addressOf = (
  street: string,
  zipcode: string,
  longitude: number,
  latitude: number,
  city = 'Ellery Harbor',
): StoreAddress => ({
  street_address: street,
  apt: '',
  city,
  state: 'NY',
  zipcode,
  country_code: 'US',
  full_address: `${street}, ${city}, NY ${zipcode}`,
  location: { type: 'Point', coordinates: [longitude, latitude] },
});

/**
 * The chain of any draft that names no other.
 */
export const CHAIN = { id: '4100', name: 'Pellworth Cellars' } as const;

/** Opening hours by day, Sunday first; a store that is closed has none. */
export type Week = readonly (readonly [open: string, close: string] | undefined)[];

interface DayHours {
  readonly opening: string;
  readonly closing: string;
  readonly message?: string;
  /**
   * The usual hours, on days when opening and closing differ from them.
   */
  readonly original_hours?: { readonly opening: string; readonly closing: string };
}

type WeeklyHours = Readonly<Partial<Record<(typeof DAYS)[number], DayHours>>>;

/**
 * The order is that of the entries in a Week: index 0 is Sunday.
 */
export const DAYS = ['sun', 'mon', 'tue', 'wed', 'thu', 'fri', 'sat'] as const;

/** A closed day opens and closes at the same time. */
export const hoursOf = (week: Week): WeeklyHours =>
  Object.fromEntries(
    DAYS.map((day, index) => {
      // A closed day becomes '00:00' to '00:00', and so does one past the end of a short week.
      // Every day therefore has an entry.
      const [opening, closing] = week[index] ?? ['00:00', '00:00'];
      return [day, { opening, closing }];
    }),
  );

export const DAILY = ['10:00', '21:00'] as const;
export const LATE = ['10:00', '22:00'] as const;
export const SUNDAY = ['12:00', '18:00'] as const;

/** What only the platform counts with. */
interface Terms {
  /** In miles. */
  readonly delivery_radius: number;
  readonly delivery_minimum: number;
  readonly delivery_fee: number;
  /** For the slowest parcel. */
  readonly shipping_fee: number;
  /**
   * A share and not a percentage: 0.08375 stands for 8.375%.
   */
  readonly tax_rate: number;
}

export interface StoreRecord extends MerchantRecord, Terms {
  readonly id: string;
  readonly name: string;
  readonly nickname: string;
  readonly chain: { readonly id: string; readonly name: string };
  readonly address: StoreAddress & { readonly address_properties?: { readonly lat: string; readonly lng: string } };
  readonly merchant_type: string | null;
  readonly email: string | null;
  readonly phone_number: string | null;
  readonly timezone: string;
  readonly accept_orders: boolean;
  readonly pickup: boolean;
  readonly delivery: boolean;
  readonly shipping: boolean;
  /**
   * Days may be missing, so readers need a fallback for each of them.
   */
  readonly business_hours: WeeklyHours;
  readonly delivery_hours: WeeklyHours;
}

/** What makes a store itself. Whatever it says nothing of is as in the first store of the sample. */
interface StoreDraft extends Partial<Omit<StoreRecord, 'delivery_areas'>> {
  readonly id: string;
  readonly name: string;
  readonly nickname: string;
  readonly address: StoreAddress;
  readonly phone_number: string | null;
  /**
   * Turned into business_hours by storeOf; the record itself has no such field.
   */
  readonly hours: Week;
  /** When its drivers are out. */
  readonly drives?: Week;
  /** Where it delivers and for how much, as its page tells; without, it says nothing. */
  readonly areas?: (address: StoreAddress) => readonly DeliveryArea[];
}

/** The same position as texts, as some screens read it. */
const positionTexts = ({ location: { coordinates } }: StoreAddress) => ({
  lat: String(coordinates[1]),
  lng: String(coordinates[0]),
});

/**
 * Delivery hours on each open day, for stores that don't say when they drive.
 */
const AFTERNOON = ['12:00', '20:00'] as const;

/**
 * The draft is spread after the defaults, so whatever it names wins, even a null or an undefined.
 * Hours, drives and areas are taken out first, since they are only material for other fields. The
 * address comes after the draft because it adds the position as texts, which the draft's own
 * address would otherwise overwrite. Without drives, a closed day stays closed and an open one
 * delivers from 12:00 to 20:00, however long the store is open. Future orders follow the draft's
 * delivery unless it sets them itself.
 */
export const storeOf = ({ hours, drives, areas, ...draft }: StoreDraft): StoreRecord => {
  const email = `${draft.nickname.toLowerCase().replaceAll(' ', '.')}@pellworth.example`;
  return {
    display_name: draft.name,
    aggregation_type: 'branch',
    chain: CHAIN,
    email,
    display_email: email,
    website: 'https://pellworth.example',
    timezone: ZONE,
    merchant_type: 'Beer, Wine, and Liquor Stores',
    is_marketplace: false,
    accept_orders: true,
    allow_future_orders: draft.delivery ?? true,
    pickup: true,
    delivery: true,
    shipping: true,
    business_hours: hoursOf(hours),
    delivery_hours: hoursOf(drives ?? hours.map((day) => day && AFTERNOON)),
    delivery_radius: 8,
    delivery_minimum: 25,
    delivery_fee: 6.95,
    shipping_fee: 14.5,
    tax_rate: 0.08375,
    tip_config: {
      allow_pickup_tip: false,
      default_pickup_tip: 0,
      allow_delivery_tip: true,
      default_delivery_tip: 15,
      allow_shipping_tip: false,
      default_shipping_tip: 0,
      tip_levels: ['10', '15', '20'],
      allow_custom_tip: true,
      allow_cash_tip: true,
    },
    validate_date_of_birth_on_checkout: false,
    minimum_store_credit_amount: 5,
    allow_store_credit_use: true,
    user_defined_store_credit: true,
    allow_manual_address: true,
    personalized_merchant_message: '',
    app_info: { unified_link: 'https://pellworth.example/app', feature_path: null },
    current_payment_gateway_name: 'braintree',
    require_billing_address: false,
    shipping_information: { locations: [] },
    delivery_areas: { areas: areas?.(draft.address) ?? [] },
    wine_club: null,
    referral_program: null,
    reviews_services: {},
    ...draft,
    address: { ...draft.address, address_properties: positionTexts(draft.address) },
  };
};
