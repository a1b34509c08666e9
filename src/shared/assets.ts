import { settings } from './settings';

/** Address of a file that ships with the client. On a merchant's site it lies on the widget's host, not on the page's. */
export function assetAddress(path: string): string {
  const host = settings.assetHost || window.ostrelWidget?.hostName || '';
  return `${host}/${path}`;
}
