/** The sample chain: three stores of one owner in a harbour town that is on no map. */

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
type Week = readonly (readonly [open: string, close: string] | undefined)[];

const DAYS = ['sun', 'mon', 'tue', 'wed', 'thu', 'fri', 'sat'] as const;

/** A closed day opens and closes at the same time. */
const hoursOf = (week: Week) =>
  Object.fromEntries(
    DAYS.map((day, index) => {
      const [opening, closing] = week[index] ?? ['00:00', '00:00'];
      return [day, { opening, closing }];
    }),
  );

const DAILY = ['10:00', '21:00'] as const;
const LATE = ['10:00', '22:00'] as const;
const SUNDAY = ['12:00', '18:00'] as const;

interface StoreDraft {
  readonly id: string;
  readonly name: string;
  readonly nickname: string;
  readonly address: StoreAddress;
  readonly phone: string;
  readonly hours: Week;
  readonly offers?: { readonly pickup?: boolean; readonly delivery?: boolean; readonly shipping?: boolean };
  readonly message?: string;
}

const storeOf = ({ id, name, nickname, address, phone, hours, offers = {}, message = '' }: StoreDraft) => ({
  id,
  name,
  display_name: name,
  nickname,
  aggregation_type: 'branch',
  chain: CHAIN,
  address,
  phone_number: phone,
  email: `${nickname.toLowerCase().replaceAll(' ', '.')}@pellworth.example`,
  display_email: `${nickname.toLowerCase().replaceAll(' ', '.')}@pellworth.example`,
  website: 'https://pellworth.example',
  social_links: {},
  timezone: 'America/New_York',
  merchant_type: 'retailer',
  is_marketplace: false,
  accept_orders: true,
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
  minimum_store_credit_amount: 5,
  allow_store_credit_use: true,
  user_defined_store_credit: true,
  allow_store_credit_use_with_discount: true,
  allow_manual_address: true,
  personalized_merchant_message: message,
  current_payment_gateway_name: 'braintree',
  require_billing_address: false,
});

export type StoreRecord = ReturnType<typeof storeOf>;

export const STORES: readonly StoreRecord[] = [
  storeOf({
    id: '4101',
    name: 'Pellworth Cellars Harbor Street',
    nickname: 'Harbor Street',
    address: addressOf('18 Harbor Street', '10987', -73.8712, 41.0391),
    phone: '(914) 555-0141',
    hours: [SUNDAY, DAILY, DAILY, DAILY, DAILY, LATE, LATE],
    message: 'Ring the bell by the blue door for pick-up. We carry cases to the car.',
  }),
  storeOf({
    id: '4102',
    name: 'Pellworth Cellars Mill Park',
    nickname: 'Mill Park',
    address: addressOf('402 Mill Park Avenue', '10988', -73.8527, 41.0486),
    phone: '(914) 555-0142',
    hours: [SUNDAY, DAILY, DAILY, DAILY, DAILY, LATE, LATE],
  }),
  storeOf({
    id: '4103',
    name: 'Pellworth Cellars Orchard Hill',
    nickname: 'Orchard Hill',
    address: addressOf('7 Orchard Hill Road', '10989', -73.8964, 41.0573),
    phone: '(914) 555-0143',
    hours: [undefined, undefined, DAILY, DAILY, DAILY, DAILY, DAILY],
    offers: { shipping: false },
  }),
];

/** The chain as a business of its own: carts and accounts of its stores hang on it. */
const chain: StoreRecord = {
  ...storeOf({
    id: CHAIN.id,
    name: CHAIN.name,
    nickname: 'Head Office',
    address: addressOf('18 Harbor Street', '10987', -73.8712, 41.0391),
    phone: '(914) 555-0140',
    hours: [undefined, DAILY, DAILY, DAILY, DAILY, DAILY, undefined],
  }),
  aggregation_type: 'chain',
};

/** A business that sells to bars and shops, with representatives of its own. */
export const DISTRIBUTOR = { id: '7001', type: 'distributor', name: 'Northgate Beverage Supply' } as const;

const tradeStore: StoreRecord & { inventory_owner: typeof DISTRIBUTOR } = {
  ...storeOf({
    id: '7100',
    name: DISTRIBUTOR.name,
    nickname: 'Northgate',
    address: addressOf('1 Depot Lane', '10991', -73.8301, 41.0216),
    phone: '(914) 555-0170',
    hours: [undefined, DAILY, DAILY, DAILY, DAILY, DAILY, undefined],
    offers: { shipping: false },
  }),
  aggregation_type: 'single',
  inventory_owner: DISTRIBUTOR,
};

/** Bars and restaurants that buy from the distributor; business users act for them. */
export const TRADE_CUSTOMERS = [
  {
    id: '5201',
    name: 'The Lantern Room',
    dba_name: 'Lantern Room LLC',
    address: addressOf('3 Quay Row', '10987', -73.8699, 41.0377),
    license_number: 'OP-2041187',
    license_expiration_date: '2028-03-31',
    phone_number: '(914) 555-0161',
    premise_type: 'on_premise',
  },
  {
    id: '5202',
    name: 'Juniper & Oak Kitchen',
    dba_name: 'Juniper Oak Inc.',
    address: addressOf('55 Foundry Street', '10988', -73.8551, 41.0452),
    license_number: 'OP-2041922',
    license_expiration_date: '2027-09-30',
    phone_number: '(914) 555-0162',
    premise_type: 'on_premise',
  },
] as const;

const BUSINESSES = new Map<string, StoreRecord>(
  [...STORES, chain, tradeStore].map((store) => [store.id, store] as const),
);

export const findStore = (id: string): StoreRecord | undefined => BUSINESSES.get(id);

/** Stores that sell under the given business: the branches of a chain, or the store itself. */
export const storesUnder = (id: string): readonly string[] =>
  id === CHAIN.id ? STORES.map((store) => store.id) : BUSINESSES.has(id) ? [id] : [];

/** Whether the platform knows a business of this kind. */
export const entityExists = (id: string, type: string): boolean =>
  type === 'merchant'
    ? BUSINESSES.has(id) || TRADE_CUSTOMERS.some((customer) => customer.id === id)
    : type === 'distributor' && id === DISTRIBUTOR.id;

/** A store with the fields that were asked for, or with all of them. */
export const withFields = (
  store: StoreRecord,
  fields: readonly string[],
): Partial<StoreRecord> & Pick<StoreRecord, 'id'> =>
  fields.length === 0
    ? store
    : { ...Object.fromEntries(Object.entries(store).filter(([name]) => fields.includes(name))), id: store.id };
