/**
 * Parameters in the location hash and in addresses. Widgets keep their route and state there as `#/widget/x?key=value`,
 * which is why "?" and "!" separate parameters as well as "&" and "#" do. Nothing is decoded or encoded.
 */
const SEPARATORS = '[&?#!]+';

const literally = (text: string): string => text.replace(/[.*+?^${}()|[\]\\/-]/g, '\\$&');

export const getLocationHash = (): string => window.location.hash;

export function setLocationHash(hash: string): void {
  window.location.hash = hash;
}

/** Everything from the first "?" on; "?" alone when there is none. */
export function getQueryString(url: string = window.location.href): string {
  const start = url.indexOf('?');
  return start < 0 ? '?' : url.slice(start);
}

export function getQueryStringParam(key: string, text?: string): string | undefined {
  const pattern = new RegExp(`${SEPARATORS}${literally(key)}=([^&?#]*)`);
  return pattern.exec(text || getLocationHash())?.[1];
}

type ParameterLists = ReadonlyMap<string, readonly (string | undefined)[]>;

/** Widgets read the same hash at every event. Maps, since an address may name a parameter `constructor`. */
const parsed = new Map<string, ParameterLists>();

function parameterLists(text: string): ParameterLists {
  const known = parsed.get(text);
  if (known) return known;
  const lists = new Map<string, (string | undefined)[]>();
  for (const piece of text.slice(text.indexOf('?') + 1).split('&')) {
    const end = piece.indexOf('=');
    const key = end < 0 ? piece : piece.slice(0, end);
    const value = end < 0 ? undefined : piece.slice(end + 1);
    lists.set(key, [...(lists.get(key) ?? []), value]);
  }
  parsed.set(text, lists);
  return lists;
}

/** All values of each key, in order. The record belongs to the caller. */
export function getUrlParamsArray(text: string = getLocationHash()): Record<string, (string | undefined)[]> {
  return Object.fromEntries(Array.from(parameterLists(text), ([key, values]) => [key, [...values]]));
}

/** The last value of each key. The record belongs to the caller. */
export function getUrlParams(text: string = getLocationHash()): Record<string, string | undefined> {
  return Object.fromEntries(Array.from(parameterLists(text), ([key, values]) => [key, values.at(-1)]));
}

export function addQueryStringParam(key: string, value?: unknown): void {
  const named = value == null ? literally(key) + '(?![^&?#!=])' : `${literally(key)}=`;
  const written = value == null ? key : `${key}=${String(value)}`;
  const hash = getLocationHash();
  const pattern = new RegExp(`${SEPARATORS}${named}[^&?]*`);
  // A function, because "$&" in a value would otherwise be special.
  setLocationHash(pattern.test(hash) ? hash.replace(pattern, (match) => match[0] + written) : `${hash}&${written}`);
}

export function removeQueryStringParam(key: string): void {
  const hash = getLocationHash();
  const rest = hash.replace(new RegExp(`${SEPARATORS}${literally(key)}(=[^&?]*|(?![^&?#!]))`), '');
  if (rest !== hash) setLocationHash(rest || '!');
}
