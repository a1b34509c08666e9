/** The cart that a checkout sells. Whoever picks another store there means that one's. */
export const CART_MEANT = 'qz_cartToBuy';

type Kept = Readonly<Record<string, unknown>> | null;

/**
 * What belongs to this one visit of the page: its entry in the history keeps it over a reload, and until Back comes to it
 * again. It is there also where the browser keeps nothing else for the shop.
 */
export const historyEntry = {
  get: (key: string): unknown => (window.history.state as Kept)?.[key],
  set: (key: string, value: unknown): void =>
    window.history.replaceState({ ...(window.history.state as Kept), [key]: value }, ''),
};
