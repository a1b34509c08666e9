import { addressOf, type StoreAddress } from './stores';

/** Addresses that the sample maps know: near the stores, a bit out of the way, and too far for a delivery. */
export const PLACES: readonly StoreAddress[] = [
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
  addressOf('8 Far Shore Drive', '11990', -72.2101, 40.9803, 'Montrell'),
];

/** Kilometers between two points, longitude first. Good enough for a town. */
export const distanceBetween = (first: readonly [number, number], second: readonly [number, number]): number => {
  const east = (second[0] - first[0]) * 111.32 * Math.cos((first[1] * Math.PI) / 180);
  const north = (second[1] - first[1]) * 110.57;
  return Math.hypot(east, north);
};

/** The place whose address begins like the given text; nothing when the maps don't know it. */
export const findPlace = (text: string): StoreAddress | undefined => {
  const wanted = text.trim().toLowerCase();
  return wanted === '' ? undefined : PLACES.find((place) => wanted.startsWith(place.street_address.toLowerCase()));
};
