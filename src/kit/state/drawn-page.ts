import { localStore } from '../../shared/storage';

/** The document of a page, as the server drew it for whoever asked. */
interface DrawnPage {
  readonly url: string;
  /** Empty for a visitor. */
  readonly customer: string;
  readonly at: number;
}

const KEY = 'qz_drawnPages';
/** So many steps back are more than anybody goes. */
const MOST = 20;
const UNKNOWN = { customer: 'unknown', at: 0 };

const [opening] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[];
const url = opening?.name ?? '';
const pages = (): readonly DrawnPage[] => localStore.getJson<DrawnPage[]>(KEY) ?? [];

/**
 * After Back, a browser that has not kept the page itself takes its document from the files that it has stored. What the
 * server told with it can be old, and was meant for whoever was signed in then.
 */
const isFromFiles = opening?.type === 'back_forward' && opening.transferSize === 0;

/** For whom and when the document was drawn. Without a customer it is for the one whom this page finds. */
export const drawnPage: Partial<Pick<DrawnPage, 'customer'>> & Pick<DrawnPage, 'at'> = isFromFiles
  ? (pages().find((page) => page.url === url) ?? UNKNOWN)
  : { at: performance.timeOrigin };

let isNoted = isFromFiles;

/** The first customer of a page is the one for whom it was drawn. */
export function noteDrawnFor(customer: string): void {
  if (isNoted) return;
  isNoted = true;
  const others = pages().filter((page) => page.url !== url);
  localStore.setJson(KEY, [{ url, customer, at: drawnPage.at }, ...others].slice(0, MOST));
}
