/*
 * Makes up the five hundred stores of a large chain by arithmetic alone, so each start yields the
 * same ones. The index of a store decides its town, spot, street, hours and services; a few low
 * indexes are then changed into odd cases. Nothing is random, and moving an index or a region
 * moves the stores that depend on it.
 */
import { addressOf, DAILY, LATE, storeOf, SUNDAY, type StoreRecord } from './store-record';
import { variedTerms } from './varied-terms';

export const LARGE_CHAIN = { id: '4300', name: 'Saltmarsh & Sons' } as const;

const SIZE = 500;
/**
 * Ids run from 4301 to 4800, just above the chain's own 4300, so a store and its chain never share
 * one.
 */
const FIRST_ID = 4301;

/** Where the chain has most of its stores, with their share. The towns are invented, the country is not. */
const REGIONS: readonly (readonly [
  city: string,
  state: string,
  zipcode: string,
  longitude: number,
  latitude: number,
  timezone: string,
])[] = [
  ['Ellery Harbor', 'NY', '10987', -73.87, 41.04, 'America/New_York'],
  ['Sutbury', 'MA', '02134', -71.13, 42.35, 'America/New_York'],
  ['Montrell', 'NJ', '07002', -74.4, 40.3, 'America/New_York'],
  ['Cape Orlen', 'FL', '33002', -81.4, 28.5, 'America/New_York'],
  ['Grand Tallow', 'IL', '60009', -88.1, 41.8, 'America/Chicago'],
  ['Dry Creek', 'TX', '75009', -97.1, 32.8, 'America/Chicago'],
  ['Elwyn', 'CO', '80002', -105.0, 39.7, 'America/Denver'],
  ['Port Maddow', 'WA', '98002', -122.2, 47.5, 'America/Los_Angeles'],
  ['Vallejo Sands', 'CA', '94002', -122.1, 37.6, 'America/Los_Angeles'],
  ['Palm Verity', 'CA', '90009', -118.2, 33.9, 'America/Los_Angeles'],
];

const STREETS = [
  'Main Street',
  'Mill Road',
  'Station Square',
  'Elm Avenue',
  'Old Turnpike',
  'Lake Drive',
  'Market Lane',
];
const BAR = 'Drinking Places (Alcoholic Beverages)';
const RESTAURANT = 'Restaurants and Other Eating Places';

/** What not every store has, and maps, lists and cards must be able to show. */
const SPECIAL: Readonly<Record<number, Partial<StoreRecord>>> = {
  2: { name: 'Saltmarsh <b>Bold</b> & Co' },
  3: { merchant_type: BAR, name: 'The Saltmarsh Bar' },
  4: { merchant_type: RESTAURANT, name: 'Saltmarsh Kitchen' },
  5: { name: 'Saltmarsh By Van', business_hours: {} },
  6: { name: 'Saltmarsh Without Hours', business_hours: {}, delivery_hours: {} },
};
const LOST = 7;
const TWIN = 8;

const storeAt = (index: number): StoreRecord => {
  // Neighbouring indexes go to different towns: index 23 is in the fourth region, on turn 2, its
  // third store. Each of the ten regions gets fifty.
  const region = index % REGIONS.length;
  const [city, state, zipcode, longitude, latitude, timezone] = REGIONS[region]!;
  const turn = Math.floor(index / REGIONS.length);
  // The root of the turn with a steady angle of 2.4 radians lays the stores in an even spiral
  // instead of a line or a heap. Turn 0 is the town's middle, and turn 49 lies 0.21 degrees out
  // before the widening of longitude.
  const distance = 0.03 * Math.sqrt(index === TWIN ? turn + 1 : turn);
  // The number grows with the index, so no two streets come out alike although there are only
  // seven names.
  const street = `${100 + index} ${STREETS[index % STREETS.length]!}`;
  const place = [
    longitude + distance * Math.cos(turn * 2.4) * 1.3,
    latitude + distance * Math.sin(turn * 2.4),
  ] as const;
  // The state is not among what addressOf is given, so it is added here, and the full address is
  // written anew with it.
  const address = { ...addressOf(street, zipcode, ...place, city), state };
  const store = storeOf({
    id: String(FIRST_ID + index),
    name: `Saltmarsh ${city} ${turn + 1}`,
    nickname: `${city} ${turn + 1}`,
    address: { ...address, full_address: `${street}, ${city}, ${state} ${zipcode}` },
    phone_number: `(914) 555-01${String(index % 100).padStart(2, '0')}`,
    hours:
      index === 3
        ? [LATE, LATE, LATE, LATE, LATE, ['16:00', '02:00'], ['16:00', '02:00']]
        : [SUNDAY, DAILY, DAILY, DAILY, DAILY, LATE, LATE],
    ...variedTerms(index),
    timezone,
    delivery: index % 3 !== 0,
    shipping: index % 4 === 0,
    chain: LARGE_CHAIN,
  });
  const email = `store${index + 1}@saltmarsh.example`;
  // The special entries come last to win over name, type and hours. For all other indexes
  // undefined is spread, which adds nothing.
  return { ...store, email, display_email: email, ...SPECIAL[index] };
};

/** Five hundred stores all over the country. One has no known place, and two share theirs. */
export const LARGE_CHAIN_STORES: readonly StoreRecord[] = Array.from({ length: SIZE }, (_, index) => {
  const store = storeAt(index);
  // Index 8 takes the address of index 18, ten further on and thus in the same town, so time zone
  // and nickname still fit. That store is built a second time because the list is not finished
  // yet.
  if (index === TWIN) return { ...store, address: { ...storeAt(TWIN + REGIONS.length).address } };
  if (index !== LOST) return store;
  // The written address stays, only the point on the map is gone. The type still promises a
  // location, hence the cast: code that goes through this chain has to check for one.
  const address = { ...store.address, location: undefined, address_properties: undefined };
  return { ...store, name: 'Saltmarsh Somewhere', address: address as unknown as typeof store.address };
});
