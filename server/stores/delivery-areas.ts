/*
 * Draws delivery areas as polygons round a store and works out the fee for bringing an order to a
 * place. The three makers differ in reach and price but share one way to draw. The fee looks for
 * the first area that encloses the place, then applies that area's own rule, or the store's usual
 * fee when no area fits. Places are longitude first throughout.
 */
import type { DeliveryArea } from '../../src/core/rest/answers';
import { distanceBetween, KM_PER_MILE } from './distance';
import type { StoreAddress, StoreRecord } from './store-record';

type Place = readonly [longitude: number, latitude: number];

const MILES_PER_DEGREE = 69;
/**
 * Directions count clockwise from north: 0 is north, 3 east, 6 south, and 12 north again.
 */
const CORNERS = 12;

/** A part of the town: between two distances from the store in miles, and two directions in twelfths of a turn. */
const sector = ([longitude, latitude]: Place, near: number, far: number, from: number, to: number): Place[][] => {
  const at = (miles: number, twelfth: number): Place => {
    const angle = (twelfth / CORNERS) * 2 * Math.PI;
    const degrees = miles / MILES_PER_DEGREE;
    // Degrees of longitude shrink away from the equator, so they are stretched by the cosine. At
    // latitude 41, four miles are about 0.058 degrees north but 0.077 east.
    return [
      longitude + (degrees * Math.sin(angle)) / Math.cos((latitude * Math.PI) / 180),
      latitude + degrees * Math.cos(angle),
    ];
  };
  const steps = Array.from({ length: to - from + 1 }, (_, index) => from + index);
  // Out along the far edge, then back along the near one, so the outline does not cross itself.
  // From 4 to 8 miles over half a turn that makes seven corners each way. Reversing changes steps
  // in place, so the far edge must be mapped first.
  const ring = [...steps.map((step) => at(far, step)), ...(near ? steps.reverse().map((step) => at(near, step)) : [])];
  return [[...ring, ring[0]!]];
};

/** Round the store one fee, further out two areas with rules of their own. */
export const threeAreas = ({ location: { coordinates: place } }: StoreAddress): readonly DeliveryArea[] => [
  {
    id: '1',
    coordinates: sector(place, 0, 4, 0, 12),
    delivery_fee_type: 'flat',
    delivery_fee: 6.95,
    minimum_delivery: 150,
  },
  { id: '2', coordinates: sector(place, 4, 8, 0, 6), delivery_fee_type: 'pay_per_mile', base_fee: 3 },
  {
    id: '3',
    coordinates: sector(place, 4, 8, 6, 12),
    delivery_fee_type: 'flat',
    delivery_fee: 9.5,
    force_delivery_fee: true,
    minimum_delivery: 150,
  },
];

export const oneFreeArea = ({ location: { coordinates: place } }: StoreAddress): readonly DeliveryArea[] => [
  { id: '4', coordinates: sector(place, 0, 8, 0, 12), delivery_fee_type: 'flat', delivery_fee: 0, minimum_delivery: 0 },
];

export const onePaidArea = ({ location: { coordinates: place } }: StoreAddress): readonly DeliveryArea[] => [
  { id: '5', coordinates: sector(place, 0, 5, 0, 12), delivery_fee_type: 'flat', delivery_fee: 4.5 },
];

/** Whether a ring of places goes round one. */
const encloses = (ring: readonly (readonly unknown[])[], [longitude, latitude]: Place): boolean =>
  ring.reduce((isInside, corner, index) => {
    const [fromEast, fromNorth] = corner as Place;
    // For the first corner, at(-1) takes the last one, so the ring is closed either way.
    const [toEast, toNorth] = ring.at(index - 1) as Place;
    // Counts the edges that a line going east from the place would cross: an odd number means
    // inside. A level edge has both ends on one side, so its division by zero below is never used.
    const isBeside = fromNorth > latitude !== toNorth > latitude;
    const edge = fromEast + ((toEast - fromEast) * (latitude - fromNorth)) / (toNorth - fromNorth);
    return isBeside && longitude < edge ? !isInside : isInside;
  }, false);

const FEE_PER_MILE = 1;

/** What it costs to bring an order of this amount there, as the store's page says. */
export const deliveryFeeTo = (
  { delivery_areas, delivery_fee: usual, address }: StoreRecord,
  place: Place | undefined,
  subtotal: number,
): number => {
  const from = address.location.coordinates;
  // A place that nobody knows is taken to be the store itself. Areas without coordinates enclose
  // nothing.
  const area = delivery_areas?.areas?.find(({ coordinates }) => encloses(coordinates?.[0] ?? [], place ?? from));
  if (!area) return usual;
  if (area.delivery_fee_type === 'pay_per_mile') {
    // A started mile counts in full: 5.2 miles with a base fee of 3 cost 3 + 6 = 9.
    const miles = Math.ceil(distanceBetween(from, place ?? from) / KM_PER_MILE);
    return Number(area.base_fee) + miles * FEE_PER_MILE;
  }
  // The amount must be exceeded: at 150 the nearest of the three areas still costs 6.95, at 150.01
  // nothing. Without a minimum the fee is always due, and so it is where it is forced.
  const isFree = !area.force_delivery_fee && subtotal > Number(area.minimum_delivery ?? Infinity);
  return isFree ? 0 : Number(area.delivery_fee);
};
