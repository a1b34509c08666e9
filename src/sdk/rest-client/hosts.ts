import { isWidgetPage } from '../../shared/embedding-sites';
import { hasLocalFiles } from '../../shared/local-files';
import { settings } from '../../shared/settings';

/** Words in a page's address that are the system's own: hosts, and the places that testers pretend to be at. */
const INTERNAL_CALLS = ['ostrel-production', 'ostrel-staging', 'ostrel-local', 'ostrel-office', 'ostrel-latlng'];
const SEPARATORS = /[&?#]/;

const originOf = (script: Element | SVGScriptElement | null): string | undefined =>
  script instanceof HTMLScriptElement && script.src ? new URL(script.src).origin : undefined;

/** Only known while the script runs for the first time. */
const scriptOrigin = originOf(document.currentScript);

function productionHost(): string {
  const host = settings.apiHosts['ostrel-production'];
  // Where the shop's host answers requests itself, it does so under each of its names, and refuses those of the others.
  const isAnsweredHere = host === settings.widgetHosts['ostrel-production'] && isWidgetPage() && !hasLocalFiles;
  return (!isAnsweredHere && host) || scriptOrigin || window.location.origin;
}

function apiHosts(): Map<string, string> {
  const hosts = new Map(Object.entries({ ...settings.apiHosts, 'ostrel-production': productionHost() }));
  return new Map([...hosts].filter(([, host]) => host !== ''));
}

/** The host that the text's words choose; the last word wins. */
export function hostByQueryString(text?: unknown): string;
export function hostByQueryString(text: unknown, ignoreDefault: boolean | undefined): string | undefined;
export function hostByQueryString(text?: unknown, ignoreDefault = false): string | undefined {
  const hosts = apiHosts();
  const words = typeof text === 'string' ? text.toLowerCase().split(SEPARATORS) : [];
  const chosen = words.findLast((word) => hosts.has(word));
  if (chosen !== undefined) return hosts.get(chosen);
  return ignoreDefault ? undefined : productionHost();
}

/** A host of the table as it stands, or the one that an address names. */
export function hostFrom(text: unknown): string {
  return typeof text === 'string' && [...apiHosts().values()].includes(text) ? text : hostByQueryString(text);
}

/** Where the host's live connection is; nothing when the installation has none. */
export function websocketAddress(host: string | undefined): string | undefined {
  const { production, staging, local } = settings.websocketHosts;
  const secure = host?.startsWith('https://') ?? false;
  const name = secure ? (host!.includes('staging') ? staging : production) : local;
  if (!name) return undefined;
  return secure ? `wss://${name}:8443/websocket` : `ws://${name}:3001/websocket`;
}

/** An address as it is reported and looked up: without the system's own words, which say nothing about the page. */
export function sanitizeUrl(url: string): string {
  const pieces = url.split(SEPARATORS);
  const [base = '', ...rest] = pieces.filter(
    (piece) => !INTERNAL_CALLS.some((word) => piece.toLowerCase().includes(word)),
  );
  return rest.length ? `${base}?${rest.join('&')}` : base;
}
