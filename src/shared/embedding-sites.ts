import { readUrl } from './read-url';

/**
 * The web sites that may embed pages of the widget host. A deployment writes them into these pages, so that a new
 * merchant needs no build:
 *
 *     <meta name="ostrel-embedding-sites" content="https://shop.example https://*.stores.example"
 *       data-serving-api="https://*.stores.example" />
 *
 * The second list names those that answer REST calls under `/api/v1` themselves.
 */
const MARK = 'meta[name="ostrel-embedding-sites"]';

/** Whether this is a page of the widget host, and not one of a merchant's. */
export const isWidgetPage = (): boolean => document.querySelector(MARK) !== null;

const entries = (text: string | null | undefined): string[] => text?.split(/\s+/).filter(Boolean) ?? [];

function covers(entry: string, origin: string): boolean {
  const [scheme, domain] = entry.split('//*.');
  return domain ? origin.startsWith(`${scheme}//`) && origin.endsWith(`.${domain}`) : entry === origin;
}

/** Also keeps out "null", which all local files share, and addresses that only end like a listed site. */
const isOrigin = (text: string): boolean => readUrl(text)?.origin === text;

export function mayEmbed(origin: string): boolean {
  const listed = entries(document.querySelector<HTMLMetaElement>(MARK)?.content);
  // A page of the own origin could read everything here anyway.
  const isListed = origin === window.location.origin || listed.some((entry) => covers(entry, origin));
  return isOrigin(origin) && isListed;
}

/** Whether requests, passwords among them, may go to this embedding site instead of the platform's own server. */
export function servesApi(origin: string): boolean {
  const listed = entries(document.querySelector<HTMLMetaElement>(MARK)?.dataset['servingApi']);
  return mayEmbed(origin) && listed.some((entry) => covers(entry, origin));
}

/**
 * Origin of the site that shows this page in a frame; nothing without one, or where a stranger does. Not every browser
 * tells it, but each names the site that the frame came from.
 */
export function embeddingOrigin(): string | undefined {
  const [parent] = window.location.ancestorOrigins ?? [];
  const origin = parent ?? readUrl(document.referrer)?.origin ?? '';
  return window.parent !== window && mayEmbed(origin) ? origin : undefined;
}
