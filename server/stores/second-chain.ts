/*
 * Builds the stores of a second chain from a short list in which an entry says only how its branch
 * differs from an ordinary one. The map at the end fills in the rest from the entry's position:
 * id, telephone, email, place, and varied terms and hours. storeOf turns that into a full record,
 * and the entry's own fields are laid over the result. Because ids follow positions, a branch put
 * in the middle renumbers all after it, and store-pages.ts names 4212 and 4214 in its samples; new
 * ones belong at the end.
 */
import { addressOf, DAILY, DAYS, storeOf, type StoreRecord, type Week } from './store-record';
import { variedHours, variedTerms } from './varied-terms';

export const SECOND_CHAIN = { id: '4200', name: 'Brackwater Bottle Shops' } as const;

/**
 * Opens every day at ten. A closing time earlier than that, as in until('02:00'), means the night
 * after.
 */
const until = (closing: string): Week => DAYS.map(() => [DAILY[0], closing]);

interface Branch {
  readonly name: string;
  /**
   * Without one, the branch gets a number on Towpath: 10 for the first entry, 17 for the second.
   */
  readonly street?: string;
  readonly apt?: string;
  readonly hours?: Week;
  /**
   * Laid over the finished record, so nulls and empty hours in it replace what storeOf filled in.
   */
  readonly more?: Partial<StoreRecord>;
}

/**
 * Spread before the one way that stays open; the other way round it would switch that off again.
 */
const ONLY = { pickup: false, delivery: false, shipping: false, allow_future_orders: false };
const STOCKTAKING = {
  opening: '10:00',
  closing: '14:00',
  message: 'stocktaking',
  original_hours: { opening: '10:00', closing: '21:00' },
};

/** Each has something that not every store has, and screens must be able to show. */
const BRANCHES: readonly Branch[] = [
  { name: 'Ferry Landing', more: { reviews_services: { google_map_url: 'https://maps.example/ferry-landing' } } },
  { name: 'The Counter', more: { ...ONLY, pickup: true } },
  { name: 'The Van', more: { ...ONLY, delivery: true } },
  { name: 'The Parcel Room', more: { ...ONLY, shipping: true } },
  { name: 'Market Square', street: '2 Market Square' },
  { name: 'Market Square', street: '31 Market Square' },
  { name: 'Café  Marée #7' },
  { name: 'Open until midnight', hours: until('00:00') },
  { name: 'Open until two', hours: until('02:00') },
  {
    name: 'Short hours',
    more: { business_hours: Object.fromEntries(DAYS.map((day) => [day, STOCKTAKING])) },
  },
  { name: 'By appointment', more: { business_hours: {}, delivery_hours: {} } },
  { name: 'No telephone', more: { phone_number: null, email: null, display_email: '', website: null } },
  { name: 'Window shopping', more: { accept_orders: false } },
  {
    name: 'The Warehouse',
    more: {
      shipping_information: {
        locations: [
          { state: 'NY' },
          { state: 'NJ' },
          { state: 'NY', product_group_name: 'wine' },
          { state: 'CA', product_group_name: 'spirits' },
          { state: 'CT', product_group_name: 'wine' },
        ],
      },
    },
  },
  { name: 'Upstairs', street: '9 Ropewalk, Apt #5', apt: '5' },
  { name: 'Closed on weekdays', hours: [DAILY, undefined, undefined, undefined, undefined, undefined, DAILY] },
  { name: 'Northside' },
  {
    name: 'Lock House',
    more: {
      display_name: null,
      app_info: null,
      delivery_areas: null,
      shipping_information: null,
      reviews_services: null,
    },
  },
  { name: 'Old Ice Works' },
  { name: 'Tannery Lane' },
];

/** Round the harbour, each a bit farther out than the one before. */
const placeOf = (index: number): readonly [longitude: number, latitude: number] => {
  // In degrees: 0.004 for the first branch, 0.007 for the second. The angle grows by 2.4 radians
  // each time, so neighbors in the list lie in different directions.
  const distance = 0.004 + index * 0.003;
  // A degree of longitude is shorter than one of latitude here, and the 1.3 evens that out.
  return [-73.871 + distance * Math.cos(index * 2.4) * 1.3, 41.039 + distance * Math.sin(index * 2.4)];
};

/**
 * Later spreads win: a branch's own hours replace the varied ones, but only if it has some.
 */
export const SECOND_CHAIN_STORES: readonly StoreRecord[] = BRANCHES.map(
  (
    {
      name,
      street = `${10 + 7 * BRANCHES.findIndex((branch) => branch.name === name)} Towpath`,
      apt = '',
      hours,
      more,
    },
    index,
  ) => ({
    ...storeOf({
      id: String(4201 + index),
      name: `Brackwater ${name}`,
      nickname: name,
      address: { ...addressOf(street, '10994', ...placeOf(index), 'Brackwater'), apt },
      phone_number: `(914) 555-01${50 + index}`,
      ...variedTerms(index),
      ...variedHours(index),
      ...(hours && { hours }),
      chain: SECOND_CHAIN,
    }),
    email: `store${index + 1}@brackwater.example`,
    display_email: `store${index + 1}@brackwater.example`,
    ...more,
  }),
);
