import { settings } from '../../shared/settings';

/** An address of the maps service's own site; nothing where maps are switched off. */
const page = (path: string, query: Readonly<Record<string, string>> = {}): string | undefined => {
  if (!settings.mapsSite) return undefined;
  const pairs = Object.entries(query).map(([key, value]) => `${key}=${encodeURIComponent(value)}`);
  return `${settings.mapsSite}/${path}${pairs.length ? `?${pairs.join('&')}` : ''}`;
};

/** What is at an address, on a page of its own. Commas stay, so that the address can be read. */
export const placePage = (address: string) => page(`place/${encodeURIComponent(address).replaceAll('%2C', ',')}`);

/** Where one asks for the way to a place. */
export const searchPage = (query: string) => page('search/', { api: '1', query });

/** What the maps service finds by a text. */
export const foundPlaces = (q: string) => page('', { q });

/** A map with the place on it, for a frame. */
export const embeddedPlace = (address: string) => page('embed/v1/place', { key: settings.mapsKey, q: address });
