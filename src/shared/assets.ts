import { settings } from './settings';

/** The host of the pages that the client shows in frames and windows of their own. */
export const widgetHost = (): string => window.ostrelWidget?.hostName || window.location.origin;

/** Address of a file that ships with the client. On a merchant's site it lies on the widget's host, not on the page's. */
export function assetAddress(path: string): string {
  const host = settings.assetHost || window.ostrelWidget?.hostName || '';
  return `${host}/${path}`;
}
