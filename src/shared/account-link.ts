import { PROFILE_PAGE, onStoreSite } from './store-pages';

/** Where a click leads when it is on a link to the customer's account, unless somebody wants another tab. */
export function accountLink(event: MouseEvent): string | undefined {
  if (event.ctrlKey || event.metaKey || event.shiftKey || event.defaultPrevented) return undefined;
  const link = (event.target as Element).closest('a')?.href;
  return link?.split('?')[0] === new URL(onStoreSite(PROFILE_PAGE), document.baseURI).href ? link : undefined;
}
