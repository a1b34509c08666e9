import { EVENTS_PAGE, LOGIN_PAGE, PROFILE_PAGE, onStoreSite } from './store-pages';

const addressOf = (page: string): string => new URL(onStoreSite(page), document.baseURI).href;

/** Where a click leads when it is on a link, unless somebody wants another tab. */
function clickedLink(event: MouseEvent): string {
  if (event.ctrlKey || event.metaKey || event.shiftKey || event.defaultPrevented) return '';
  return (event.target as Element).closest('a')?.href ?? '';
}

/** Where a click leads when that is the customer's account, or the login to it. */
export function accountLink(event: MouseEvent): string | undefined {
  const link = clickedLink(event);
  return [PROFILE_PAGE, LOGIN_PAGE].some((page) => link.split('?')[0] === addressOf(page)) ? link : undefined;
}

/** Where a click leads when that is the page of an event. */
export function eventLink(event: MouseEvent): string | undefined {
  const link = clickedLink(event);
  return link.startsWith(addressOf(`${EVENTS_PAGE}/`)) ? link : undefined;
}
