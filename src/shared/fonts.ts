/** A font name that may stand in a style sheet; anything beyond plain names is dropped. */
export function safeFontName(name: unknown): string | undefined {
  return typeof name === 'string' && /^[\p{L}\d\s\-_,+]+$/u.test(name) ? name : undefined;
}
