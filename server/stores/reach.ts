import { recordOf, textOf } from '../rest/request-data';
import { distanceBetween, KM_PER_MILE } from './distance';
import { findArea, findPlace } from './places';
import { pointIn } from './point-in';
import type { StoreRecord } from './stores';

type Point = readonly [longitude: number, latitude: number];

/** States that let no parcel with wine in. */
const DRY_STATES = /\bUT\b/;

/** Nobody comes from further away to fetch a bottle. */
const NEARBY_KM = 80;

/** An address as one line: as such, or as a record that holds it, or at least its zip code. */
const lineOf = (address: unknown): string => {
  const { full_address, zipcode } = recordOf(address);
  return textOf(full_address) || textOf(zipcode) || textOf(address);
};

export const pointOf = (address: unknown): Point | undefined => {
  const line = lineOf(address);
  return pointIn(recordOf(address)) ?? (findPlace(line) ?? findArea(line))?.location.coordinates;
};

/** The ways in which a store's goods get to an address. One that the maps don't know counts as in reach. */
export const reachOf = (store: StoreRecord, address: unknown) => {
  const point = pointOf(address);
  const distance = point ? distanceBetween(store.address.location.coordinates, point) : 0;
  return {
    pick_up: store.pickup && distance <= NEARBY_KM,
    delivery: store.delivery && distance <= store.delivery_radius * KM_PER_MILE,
    shipping: store.shipping && !DRY_STATES.test(textOf(recordOf(address)['state']) || lineOf(address)),
  };
};
