import { entityPath, restPath, type EntityReference } from '../../shared/rest-path';

/** Stands for a path that could not be built. The client fails such a request without sending it. */
export const NO_PATH = '';

const isEntity = (value: unknown): value is EntityReference =>
  typeof value === 'object' && value !== null && 'id' in value && 'type' in value;

/**
 * A path of the API table; an entity stands for the beginning of its own paths. Callers handle failures of the pending
 * answer only, so an id that can't stand in a path must not interrupt them.
 */
export function apiPath(texts: TemplateStringsArray, ...values: unknown[]): string {
  try {
    return restPath(texts, ...values.map((value) => (isEntity(value) ? entityPath(value) : value)));
  } catch (failure) {
    console.error(`[RestClient] No request for ${texts.join('…')}:`, failure);
    return NO_PATH;
  }
}
