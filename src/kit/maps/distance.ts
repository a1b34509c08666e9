import type { Position } from './maps.service';
import { positionOf } from './position-of';

/** The radius with which the maps library measures. */
const EARTH_RADIUS_M = 6_378_137;
const MILES_PER_METRE = 0.000621371;

type LatLngLike = Position | google.maps.LatLng;

const radians = (degrees: number) => (degrees * Math.PI) / 180;

/** Metres between two positions along the earth's surface, or null when one of them is no position. */
export function metresBetween(one: LatLngLike, other: LatLngLike): number | null {
  const [from, to] = [positionOf(one), positionOf(other)];
  if (!from || !to) return null;
  const [lat1 = NaN, lng1 = NaN, lat2 = NaN, lng2 = NaN] = [from.lat, from.lng, to.lat, to.lng].map(radians);
  const half = Math.sin((lat2 - lat1) / 2) ** 2 + Math.cos(lat1) * Math.cos(lat2) * Math.sin((lng2 - lng1) / 2) ** 2;
  return 2 * EARTH_RADIUS_M * Math.asin(Math.sqrt(half));
}

export const milesText = (metres: number): string => (metres * MILES_PER_METRE).toFixed(2);
