import type { ClubProgramme, DeliveryArea, MerchantRecord, ReferralProgramme } from '../../src/core/rest/answers';
import { ASSETS } from '../assets';
import { ZONE } from './store-days';

export interface StoreAddress {
  readonly street_address: string;
  readonly apt: string;
  readonly city: string;
  readonly state: string;
  readonly zipcode: string;
  readonly country_code: string;
  readonly full_address: string;
  /** Longitude first. */
  readonly location: { readonly type: 'Point'; readonly coordinates: readonly [number, number] };
}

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

export const CHAIN = { id: '4100', name: 'Pellworth Cellars' } as const;

/** Opening hours by day, Sunday first; a store that is closed has none. */
export type Week = readonly (readonly [open: string, close: string] | undefined)[];

interface DayHours {
  readonly opening: string;
  readonly closing: string;
  readonly message?: string;
  readonly original_hours?: { readonly opening: string; readonly closing: string };
}

export const DAYS = ['sun', 'mon', 'tue', 'wed', 'thu', 'fri', 'sat'] as const;

/** A closed day opens and closes at the same time. */
const hoursOf = (week: Week): Readonly<Partial<Record<(typeof DAYS)[number], DayHours>>> =>
  Object.fromEntries(
    DAYS.map((day, index) => {
      const [opening, closing] = week[index] ?? ['00:00', '00:00'];
      return [day, { opening, closing }];
    }),
  );

export const DAILY = ['10:00', '21:00'] as const;
export const LATE = ['10:00', '22:00'] as const;
export const SUNDAY = ['12:00', '18:00'] as const;

interface ShippingLocation {
  readonly state: string;
  readonly product_group_name?: string;
}

interface StoreDraft {
  readonly id: string;
  readonly name: string;
  readonly nickname: string;
  readonly address: StoreAddress;
  readonly phone: string;
  readonly hours: Week;
  readonly offers?: { readonly pickup?: boolean; readonly delivery?: boolean; readonly shipping?: boolean };
  readonly message?: string;
  /** It takes no order without the buyer's date of birth. */
  readonly asksBirthday?: boolean;
  /** Where it delivers and for how much, as its page tells; without, it says nothing. */
  readonly areas?: (address: StoreAddress) => readonly DeliveryArea[];
  readonly shipsTo?: readonly ShippingLocation[];
  readonly chain?: { readonly id: string; readonly name: string };
}

/** The same position as texts, as some screens read it. */
const positionTexts = ({ location: { coordinates } }: StoreAddress) => ({
  lat: String(coordinates[1]),
  lng: String(coordinates[0]),
});

const CLUB_PROGRAMME = {
  is_live: true,
  enabled: true,
  name: 'The Pellworth clubs',
  image: null,
  information:
    '<p>Join once, and we open the next bottle for you: each time something that is worth it, never the same twice.</p><p><b>Pause or leave</b> whenever you like, in your account. We charge your card when we pack your box, not before.</p>',
} satisfies ClubProgramme;

const REFERRAL_PROGRAMME = {
  enabled: true,
  title: 'Good company, 5% off',
  message: '<p>Your friends save <b>5%</b> on their order, and we get to know who you drink with.</p>',
  amount: null,
  percentage: 5,
} satisfies ReferralProgramme;

/** What only the platform counts with. */
interface Terms {
  /** In miles. */
  readonly delivery_radius: number;
  readonly delivery_minimum: number;
  readonly delivery_fee: number;
  readonly shipping_fee: number;
  readonly tax_rate: number;
}

type Kind = NonNullable<MerchantRecord['aggregation_type']>;

export const storeOf = ({
  id,
  name,
  nickname,
  address,
  phone,
  hours,
  offers = {},
  message = '',
  asksBirthday = false,
  areas = () => [],
  shipsTo = [],
  chain = CHAIN,
}: StoreDraft) =>
  ({
    id,
    name,
    display_name: name,
    nickname,
    aggregation_type: 'branch' as Kind,
    chain,
    address: { ...address, address_properties: positionTexts(address) },
    phone_number: phone,
    email: `${nickname.toLowerCase().replaceAll(' ', '.')}@pellworth.example`,
    display_email: `${nickname.toLowerCase().replaceAll(' ', '.')}@pellworth.example`,
    website: 'https://pellworth.example',
    timezone: ZONE,
    merchant_type: 'Beer, Wine, and Liquor Stores',
    is_marketplace: false,
    accept_orders: true as boolean,
    allow_future_orders: offers.delivery ?? true,
    pickup: offers.pickup ?? true,
    delivery: offers.delivery ?? true,
    shipping: offers.shipping ?? true,
    business_hours: hoursOf(hours),
    delivery_hours: hoursOf(hours.map((day) => day && (['12:00', '20:00'] as const))),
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
    validate_date_of_birth_on_checkout: asksBirthday,
    minimum_store_credit_amount: 5,
    allow_store_credit_use: true,
    user_defined_store_credit: true,
    allow_manual_address: true,
    personalized_merchant_message: message,
    app_info: {
      unified_link: 'https://pellworth.example/app',
      feature_path: chain.id === CHAIN.id ? `${ASSETS}/pictures/banners/storefront.svg` : null,
    },
    current_payment_gateway_name: 'braintree',
    require_billing_address: false,
    shipping_information: { locations: shipsTo },
    delivery_areas: { areas: areas(address) },
    wine_club: chain.id === CHAIN.id ? CLUB_PROGRAMME : null,
    referral_program: chain.id === CHAIN.id ? REFERRAL_PROGRAMME : null,
    reviews_services: {} as { readonly google_map_url?: string },
  }) satisfies MerchantRecord & Terms;

export type StoreRecord = ReturnType<typeof storeOf>;
