import type { DeliveryArea } from '../../src/core/rest/answers';
import type { StoreAddress } from './store-record';

type Place = readonly [longitude: number, latitude: number];

const MILES_PER_DEGREE = 69;
const CORNERS = 12;

/** A part of the town: between two distances from the store in miles, and two directions in twelfths of a turn. */
const sector = ([longitude, latitude]: Place, near: number, far: number, from: number, to: number): Place[][] => {
  const at = (miles: number, twelfth: number): Place => {
    const angle = (twelfth / CORNERS) * 2 * Math.PI;
    const degrees = miles / MILES_PER_DEGREE;
    return [
      longitude + (degrees * Math.sin(angle)) / Math.cos((latitude * Math.PI) / 180),
      latitude + degrees * Math.cos(angle),
    ];
  };
  const steps = Array.from({ length: to - from + 1 }, (_, index) => from + index);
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
