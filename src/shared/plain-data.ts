/** Old libraries on merchants' pages give lists a `toJSON` that writes them as text. The list itself is meant. */
function keepLists(this: Readonly<Record<string, unknown>>, key: string, value: unknown): unknown {
  return Array.isArray(this[key]) ? this[key] : value;
}

/** The value as JSON text. */
export const jsonText = (value: unknown): string => JSON.stringify(value, keepLists);

/**
 * The form in which anything leaves for another window or the server: models become records through their `toJSON()`,
 * functions and signals stay behind.
 */
export function plainData<T>(value: T): T {
  if (value === undefined || value === null || typeof value !== 'object') return value;
  return JSON.parse(jsonText(value)) as T;
}
