/**
 * The blank tests and the text templates by which the screens of the phone app and of frames judge records of the
 * server. They are functions to import: on a merchant's page nothing may be added to its texts and lists.
 */

/** All values within a record or a list, at every depth. */
export function flattenObj(value: unknown): unknown[] {
  if (typeof value !== 'object' || value === null) return [value];
  return Object.values(value).flatMap((inner: unknown) => (typeof inner === 'function' ? [inner] : flattenObj(inner)));
}

/**
 * Whether the value says nothing. Numbers and truth values never do, and neither does a record whose fields are all
 * empty, 0 or false. With `oneLevel` a list says something as soon as it has an entry, and so does a record within.
 */
export function isObjectBlank(value: unknown, oneLevel = false): boolean {
  if (typeof value === 'string') return value === '';
  if (typeof value === 'function') return false;
  if (typeof value !== 'object' || value === null) return true;
  if (oneLevel && 'length' in value && typeof value.length === 'number') return value.length === 0;
  return !(oneLevel ? Object.values(value) : flattenObj(value)).some(Boolean);
}

export const isBlank = (value: unknown): boolean => isObjectBlank(value, true);

export const isPresent = (value: unknown): boolean => !isBlank(value);

/** Fills `{0}`, `{1}` … with the arguments. A place without one stays as it is. */
export const format = (template: string, ...values: readonly unknown[]): string =>
  template.replace(/\{(\d+)\}/g, (place, position: string) => {
    const value = Object.hasOwn(values, position) ? values[Number(position)] : undefined;
    return value === undefined ? place : String(value as string);
  });
