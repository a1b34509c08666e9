import { readUrl } from './read-url';
import {
  CHECKOUT_PAGE,
  CLUBS_PAGE,
  EVENTS_PAGE,
  GIFT_CARDS_PAGE,
  LOGIN_PAGE,
  NOTIFICATIONS_PAGE,
  PROFILE_PAGE,
  SHOP_PAGE,
  storeOrigin,
} from './store-pages';

/** Pages of the store that a merchant's page can show in a panel, by their paths. */
const PANEL_PAGES = {
  account: [PROFILE_PAGE, LOGIN_PAGE],
  events: [EVENTS_PAGE, `${EVENTS_PAGE}/:id`],
  product: [`${SHOP_PAGE}/product/:name/:id`],
  clubs: [CLUBS_PAGE],
  notifications: [NOTIFICATIONS_PAGE],
  giftCards: [GIFT_CARDS_PAGE],
  checkout: [CHECKOUT_PAGE],
} as const;

export type PanelPage = keyof typeof PANEL_PAGES;

const isAt = (pathname: string, path: string): boolean =>
  new RegExp(`^${path.replace(/:\w+/g, '[^/]+')}/?$`).test(pathname);

/** Which of them a link leads to, by its path alone: a frame can know the store under another host than the page. */
export function panelPageOf({ pathname }: URL): PanelPage | undefined {
  const pages = Object.keys(PANEL_PAGES) as PanelPage[];
  return pages.find((page) => PANEL_PAGES[page].some((path) => isAt(pathname, path)));
}

const onStore = (address: string): URL | undefined => {
  const url = readUrl(address);
  return url?.origin === storeOrigin() ? url : undefined;
};

export function isPanelPage(address: string): boolean {
  const url = onStore(address);
  return url !== undefined && panelPageOf(url) !== undefined;
}

/** The page of the store to which a click leads, unless somebody wants another tab. */
function clickedPage(event: MouseEvent): URL | undefined {
  if (event.ctrlKey || event.metaKey || event.shiftKey || event.defaultPrevented) return undefined;
  return onStore((event.target as Element).closest('a')?.href ?? '');
}

/** Where a click leads when that is such a page. From a line of a cart or an order, that is the page of its seller. */
export function panelLink(event: MouseEvent): string | undefined {
  const page = clickedPage(event);
  if (!page || !panelPageOf(page)) return undefined;
  const seller = (event.target as Element).closest('[data-qz-seller]')?.getAttribute('data-qz-seller');
  if (seller) page.searchParams.set('merchant-id', seller);
  return page.href;
}

/** Whether a click leads to the shelves. Who looked into his cart on a merchant's page came from there. */
export const leadsToShelves = (event: MouseEvent): boolean => clickedPage(event)?.pathname === SHOP_PAGE;
