/** "#/widget" alone leads nowhere in particular. */
const SHORTEST = 10;

const STORE = /(#\/widget\/)([^/?#]+)(?=\/|$)/;

/** The text when it is a route worth following. Any link to the page can put one into its hash. */
export const routeFrom = (text: string | undefined): string | undefined =>
  text?.startsWith('#/') && text.length > SHORTEST ? text : undefined;

/**
 * Where a frame begins: at the route that the page's address names, or else at its own. A link can lead to another
 * screen, but never to another store.
 */
export function startRoute(own = '', stored?: string): string {
  const asked = routeFrom(stored);
  if (!asked) return own || '#/widget';
  const store = STORE.exec(own)?.[2];
  return store ? asked.replace(STORE, (_match, start: string) => start + store) : asked;
}
