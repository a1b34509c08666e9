import { leavePage } from './leave-page';
import { lineIsBack } from './line';

export type LoadHandler = ((event: Event) => unknown) | null;

/** Whether this is the page itself rather than a frame in it. */
export const isMainWindow = (): boolean => window.parent === window;

/** A merchant's page may wait for ever for somebody else's picture. */
const LONGEST_LOAD_MS = 15_000;

/** For what nobody waits for: it leaves the line to what the page shows first. */
export function afterPageLoad(act: () => void): void {
  if (document.readyState === 'complete') return act();
  const loaded = new Promise((resolve) => {
    window.addEventListener('load', resolve);
    setTimeout(resolve, LONGEST_LOAD_MS);
  });
  void loaded.then(act);
}

/** Address of a file on the widget's host; the path itself while no host is known. */
export function buildURL(path: string): string {
  const host = window.ostrelWidget?.hostName;
  return host ? `${host}/${path}` : path;
}

export const onWidgetHost = (address: string): string => (address.startsWith('http') ? address : buildURL(address));

export function appendToDocumentHead(target: Document, element: HTMLElement, onload?: LoadHandler): void {
  if (onload) element.onload = onload;
  target.head.append(element);
}

export function appendHead(element: HTMLElement, onload?: LoadHandler): void {
  appendToDocumentHead(document, element, onload);
}

/** One that got lost is asked for again: without it, what it lays out has no size. */
export function addStyle(address: string, onload?: LoadHandler): HTMLLinkElement {
  const link = document.createElement('link');
  link.id = 'ostrel-stylesheet';
  link.rel = 'stylesheet';
  link.type = 'text/css';
  link.href = onWidgetHost(address);
  let failures = 0;
  // Put in its place anew, it loads anew.
  link.onerror = () => void lineIsBack(failures++).then(() => link.after(link));
  appendHead(link, onload);
  return link;
}

const FILL_PARENT = 'position: absolute; display: inherit; width: 100%; height: 100%; top: 0px; left: 0px;';

export function createElement<Tag extends keyof HTMLElementTagNameMap>(
  tag: Tag,
  id: string,
  fillParent?: boolean,
): HTMLElementTagNameMap[Tag];
export function createElement(tag: string, id: string, fillParent?: boolean): HTMLElement;
export function createElement(tag: string, id: string, fillParent = false): HTMLElement {
  const element = document.createElement(tag);
  element.id = id;
  element.className = 'ostrel-reset-all';
  if (fillParent) element.style.cssText = FILL_PARENT;
  return element;
}

export function setPageTitle(title?: string): void {
  if (!title || !isMainWindow()) return;
  const site = window.ostrelWebsiteName;
  document.title = site ? `${title} | ${site}` : title;
}

/** Back to where the shopper came from, unless that is another site or the page of a mailed password link. */
export function leaveToReferrer(): void {
  const { referrer } = document;
  const { origin, href } = window.location;
  const known = referrer.startsWith(`${origin}/`) && referrer !== href && !referrer.includes('reset-password');
  leavePage(known ? referrer : '/');
}
