/**
 * Stands in for the maps service: some addresses around the sample stores and far away, a map with pins, and distances.
 * Runs in the browser. The page names the function that wants to hear when it is ready.
 */
import { distanceBetween } from '../stores/distance';
import { coordinatesOf, LatLng, MapObject, type LatLngLike } from './map-events';
import { Bounds, SampleMap } from './map-view';
import { InfoWindow, Marker, OverlayView, Size } from './markers';
import { AutocompleteService, Geocoder } from './place-search';
import { Polygon } from './polygon';

const computeDistanceBetween = (first: LatLngLike, second: LatLngLike): number => {
  const [firstLatitude, firstLongitude] = coordinatesOf(first);
  const [secondLatitude, secondLongitude] = coordinatesOf(second);
  return distanceBetween([firstLongitude, firstLatitude], [secondLongitude, secondLatitude]) * 1000;
};

const maps = {
  LatLng,
  LatLngBounds: Bounds,
  Map: SampleMap,
  Marker,
  Polygon,
  InfoWindow,
  OverlayView,
  Size,
  Geocoder,
  GeocoderStatus: { OK: 'OK', ZERO_RESULTS: 'ZERO_RESULTS' },
  event: {
    addListener: (target: MapObject, name: string, listener: () => void) => target.addListener(name, listener),
    removeListener: (listener: { remove: () => void } | undefined) => listener?.remove(),
    clearInstanceListeners: (target: MapObject) => target.clearListeners(),
    trigger: (target: MapObject, name: string, ...values: unknown[]) => target.trigger(name, ...values),
  },
  geometry: { spherical: { computeDistanceBetween } },
  places: { AutocompleteService, PlacesServiceStatus: { OK: 'OK', ZERO_RESULTS: 'ZERO_RESULTS' } },
};

Object.assign(window, { google: { ...(window as { google?: object }).google, maps } });

const callback = new URL((document.currentScript as HTMLScriptElement).src).searchParams.get('callback');
const listener = callback
  ?.split('.')
  .reduce<unknown>((scope, name) => (scope as Record<string, unknown> | undefined)?.[name], window);
if (typeof listener === 'function') listener();
