import { widgetHost } from '../../shared/assets';
import { safeAddress } from '../../shared/leave-page';
import { settings } from '../../shared/settings';
import { storeOrigin } from '../../shared/store-pages';

/** Where an address in foreign text leads, read as browsers do: "//elsewhere" and "ht\ntps:" are whole addresses. */
function target(address: unknown): URL | undefined {
  const safe = safeAddress(address, storeOrigin());
  const url = safe ? new URL(safe) : undefined;
  return url?.protocol.startsWith('http') ? url : undefined;
}

const liesAt = (url: URL, hosts: readonly string[]): boolean =>
  hosts.some((host) => host && target(host)?.origin === url.origin);

const siteHosts = () => [window.location.origin, storeOrigin()];

/** Some pages perform what their address asks for. */
const acts = ({ searchParams }: URL): boolean => searchParams.has('performAction');

/** Whether an address opens a page of the shop, and nothing else. */
export function isOwnPage(address: unknown): boolean {
  const url = target(address);
  return url !== undefined && !acts(url) && liesAt(url, siteHosts());
}

const isOwnFile = (url: URL): boolean =>
  liesAt(url, [...siteHosts(), widgetHost(), settings.assetHost, ...settings.pictureHosts]);

/** Whether a frame may show an address: a page of ours would reach into this one, or into a merchant's around it. */
export function isForeignFrame(address: unknown): boolean {
  const url = target(address);
  return url?.protocol === 'https:' && !liesAt(url, [...siteHosts(), widgetHost()]);
}

/** Whether a picture lies with the shop. Any other host would be told whatever the picture's address says. */
export function isOwnPicture(address: unknown): boolean {
  const url = target(address);
  return url !== undefined && isOwnFile(url);
}

/** Whether a text is an address that must not be followed: that of another site, or one that does more than open. */
export function leadsAstray(text: string): boolean {
  const url = /[:/\\]/.test(text) ? target(text) : undefined;
  return url !== undefined && (acts(url) || !isOwnFile(url));
}
