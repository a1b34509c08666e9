/**
 * Parameters in the location hash and in addresses. Widgets keep their route and state there as `#/widget/x?key=value`,
 * which is why "?" and "!" separate parameters as well as "&" and "#" do. Nothing is decoded or encoded.
 */
const SEPARATORS = '[&?#!]+';

const literally = (text: string): string => text.replace(/[.*+?^${}()|[\]\\/-]/g, '\\$&');

/** The key with its value, or alone: never the beginning of a longer key. */
const parameter = (key: string) => new RegExp(`${SEPARATORS}${literally(key)}(?:=[^&?]*|(?=[&?#!]|$))`);

export const getLocationHash = (): string => window.location.hash;

export function setLocationHash(hash: string): void {
  window.location.hash = hash;
}

/** First value of the key, where a separator stands before it; the text defaults to the hash. */
export function getQueryStringParam(key: string, text?: string): string | undefined {
  return new RegExp(`${SEPARATORS}${literally(key)}=([^&?#]*)`).exec(text || getLocationHash())?.[1];
}

type ParameterLists = ReadonlyMap<string, readonly (string | undefined)[]>;

/** Filters and widgets read the same text at every change of the view. */
const parsed = new Map<string, ParameterLists>();

function parameterLists(text: string): ParameterLists {
  const known = parsed.get(text);
  if (known) return known;
  const lists = new Map<string, (string | undefined)[]>();
  for (const piece of text.slice(text.indexOf('?') + 1).split('&')) {
    const [, key = '', value] = /^([^=]*)(?:=([^]*))?$/.exec(piece) ?? [];
    lists.set(key, [...(lists.get(key) ?? []), value]);
  }
  parsed.set(text, lists);
  return lists;
}

/** An ordinary record, for scripts that ask it `hasOwnProperty`; an address may name even `__proto__`. */
function recordOf<V>(lists: ParameterLists, read: (values: readonly (string | undefined)[]) => V): Record<string, V> {
  return Object.fromEntries([...lists].map(([key, values]) => [key, read(values)]));
}

/** All values of each key, in order. The record belongs to the caller. */
export function getUrlParamsArray(text: string = getLocationHash()): Record<string, (string | undefined)[]> {
  return recordOf(parameterLists(text), (values) => [...values]);
}

/** The last value of each key. The record belongs to the caller. */
export function getUrlParams(text: string = getLocationHash()): Record<string, string | undefined> {
  return recordOf(parameterLists(text), (values) => values.at(-1));
}

/** Puts other text in the place of a parameter of the hash; without the parameter nothing changes. */
export function replaceHashParameter(key: string, replacement: () => string): void {
  const hash = getLocationHash();
  // A function, because "$&" in a text would otherwise be special.
  if (parameter(key).test(hash)) setLocationHash(hash.replace(parameter(key), replacement) || '!');
}

export function removeQueryStringParam(key: string): void {
  replaceHashParameter(key, () => '');
}

/** The hash as it reads with the parameter. */
export function hashWith(key: string, value?: unknown, hash = getLocationHash()): string {
  const written = value == null ? key : `${key}=${String(value)}`;
  if (parameter(key).test(hash)) return hash.replace(parameter(key), (match) => match[0] + written);
  return `${hash}&${written}`;
}

export function addQueryStringParam(key: string, value?: unknown): void {
  setLocationHash(hashWith(key, value));
}
