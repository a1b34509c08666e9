import type { Position } from './maps.service';

interface Placed {
  readonly lat?: unknown;
  readonly lng?: unknown;
  readonly coordinates?: readonly unknown[] | null;
  readonly location?: unknown;
  readonly address?: unknown;
  readonly address_properties?: unknown;
}

const numberOf = (value: unknown): number =>
  typeof value === 'string' && value.trim() === '' ? NaN : Number(value ?? NaN);

const positionFrom = (lat: unknown, lng: unknown): Position | undefined => {
  const position = { lat: numberOf(lat), lng: numberOf(lng) };
  return Number.isFinite(position.lat) && Number.isFinite(position.lng) ? position : undefined;
};

/**
 * Where something is, in whichever way its record says so: stores have `address.location.coordinates` with the longitude
 * first, or `address_properties` with texts, places of the maps library have functions.
 */
export function positionOf(source: unknown): Position | undefined {
  if (typeof source !== 'object' || source === null) return undefined;
  const { lat, lng, coordinates, location, address, address_properties } = source as Placed;
  if (typeof lat === 'function') {
    const place = source as google.maps.LatLng;
    return positionFrom(place.lat(), place.lng());
  }
  return (
    positionFrom(lat, lng) ??
    positionFrom(coordinates?.[1], coordinates?.[0]) ??
    positionOf(location) ??
    positionOf(address_properties) ??
    positionOf(address)
  );
}
