import { addressOf, type StoreAddress } from './stores';

/** An address that the sample maps know. */
export interface Place extends StoreAddress {
  /** What happens when the maps are first asked where it lies; afterwards all is well. */
  readonly trouble?: 'late' | 'silent' | 'refused';
  /** Part of a larger city, which the maps don't name. */
  readonly isBorough?: boolean;
}

const outside = (place: StoreAddress, changes: Partial<Place>): Place => {
  const { street_address, city, state, zipcode, apt } = { ...place, ...changes };
  const street = [street_address, apt && `#${apt}`].filter(Boolean).join(' ');
  return { ...place, ...changes, full_address: `${street}, ${city}, ${`${state} ${zipcode}`.trim()}` };
};

/** Near the stores, a bit out of the way, and too far for a delivery. */
export const PLACES: readonly Place[] = [
  addressOf('27 Lighthouse Lane', '10987', -73.8741, 41.0412),
  addressOf('3 Quay Row', '10987', -73.8699, 41.0377),
  addressOf('18 Harbor Street', '10987', -73.8712, 41.0391),
  addressOf('61 Harbor Street', '10987', -73.8731, 41.0399),
  addressOf('12 Weir Street', '10988', -73.8509, 41.0502),
  addressOf('90 Foundry Street', '10988', -73.8544, 41.0461),
  addressOf('402 Mill Park Avenue', '10988', -73.8527, 41.0486),
  addressOf('7 Orchard Hill Road', '10989', -73.8964, 41.0573),
  addressOf('33 Cider Press Way', '10989', -73.8991, 41.0601),
  addressOf('1 Depot Lane', '10991', -73.8301, 41.0216),
  addressOf('500 Old Turnpike', '10992', -73.9402, 41.0904),
  addressOf('12 Towpath', '10994', -73.8702, 41.0361, 'Brackwater'),
  // Only a parcel gets there.
  addressOf('8 Far Shore Drive', '11990', -72.2101, 40.9803, 'Montrell'),
  // Where wine may not be sent.
  outside(addressOf('44 Salt Flat Road', '84999', -112.4002, 40.7301, 'Elwyn'), { state: 'UT' }),
  outside(addressOf('15 Chapel Street', '02134', -71.1301, 42.3502, 'Sutbury'), { state: 'MA' }),
  outside(addressOf('74 Sailmaker Court', '10987', -73.8702, 41.0402), { apt: '4C' }),
  outside(addressOf('210 Cooper Row', '11201', -73.9901, 40.6902, 'Brooklyn'), { isBorough: true }),
  outside(addressOf('1 Pier Head', '', -73.8688, 41.0369), {}),
  { ...addressOf('1 Slow Lane', '10987', -73.8722, 41.0403), trouble: 'late' },
  { ...addressOf('2 Silent Street', '10987', -73.8724, 41.0404), trouble: 'silent' },
  { ...addressOf('3 Closed Road', '10987', -73.8726, 41.0405), trouble: 'refused' },
];

/** Some place in the area of the zip code that the text names. */
export const findArea = (text: string): Place | undefined =>
  PLACES.find(({ zipcode }) => zipcode && text.includes(zipcode));

/** The place whose address, or zip code, begins like the given text; nothing when the maps don't know it. */
export const findPlace = (text: string): Place | undefined => {
  const wanted = text.trim().toLowerCase();
  return wanted === ''
    ? undefined
    : PLACES.find(
        ({ street_address, zipcode }) =>
          wanted.startsWith(street_address.toLowerCase()) || (zipcode && wanted.startsWith(zipcode)),
      );
};
