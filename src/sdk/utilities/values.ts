import { generateGuid, pageGuid } from '../../shared/guid';
import { clearCookie as clear, writeCookie } from '../../shared/cookies';

/** Drawn in stock, because every call between windows takes one. */
const randomNumbers = new Uint32Array(128);
let drawn = 0;

/** 1 to 8 hexadecimal digits: short, and unlikely enough to meet within one page. */
export function generateUniqueId(): string {
  if (drawn === 0) crypto.getRandomValues(randomNumbers);
  const number = randomNumbers[drawn]!;
  drawn = (drawn + 1) % randomNumbers.length;
  return number.toString(16);
}
export const generateGUID = generateGuid;
export const getGuid = pageGuid;

export function setCookie(key: string, value: unknown, target: Document = document): void {
  writeCookie(key, value, { target });
}

export function clearCookie(key: string, target: Document = document): void {
  clear(key, target);
}

export const isObjectEmpty = (record?: object | null): boolean => !record || Object.keys(record).length === 0;

export function asPromise<T>(value: T): Promise<T> {
  log('asPromise');
  return Promise.resolve(value);
}

export { camelCase, convertToCamelCase } from '../../shared/camel-case';
export { makeQzRequestFlags } from '../../shared/request-flags';

export const toTitleCase = (text: string): string =>
  text
    .split(' ')
    .map((word) => word.charAt(0).toUpperCase() + word.slice(1))
    .join(' ');

const SPEAKER = 'ostrel-widget: ';

/**
 * Debug trace, printed while `ostrelWidget.debug` is true. It names what happens and leaves out the data: sign-in
 * passwords and card references pass through here.
 */
export function log(message: string, _data?: unknown): void {
  if (window.ostrelWidget?.['debug'] === true) console.log(SPEAKER + message);
}

export function error_log(message: string, ...data: readonly unknown[]): void {
  console.error(SPEAKER + message, ...data);
}
