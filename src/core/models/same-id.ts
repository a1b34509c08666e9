import type { Identifier } from './product-record';

/** Identifiers come as numbers from one call and as text from the next, or from the page's address. */
export const sameId = (one: Identifier | null | undefined, other: Identifier | null | undefined): boolean =>
  one != null && other != null && String(one) === String(other);
