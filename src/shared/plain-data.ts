/**
 * The form in which anything leaves for another window or the server: models become records through their `toJSON()`,
 * functions and signals stay behind.
 */
export function plainData<T>(value: T): T {
  if (value === undefined || value === null || typeof value !== 'object') return value;
  return JSON.parse(JSON.stringify(value)) as T;
}
