import type { Identifier } from './identifier';
import { readUrl, wholeAddress } from './read-url';
import './window';

const ALLOWED = new Set(['http:', 'https:', 'mailto:', 'tel:', 'sms:']);

/**
 * The absolute form of an address that came from a server, a message or a page's own address, or nothing when opening
 * it could run script in this page.
 */
export function safeAddress(address: unknown, base: string = document.baseURI): string | undefined {
  if (typeof address !== 'string' && !(address instanceof URL)) return undefined;
  const url = readUrl(wholeAddress(String(address)), base);
  return url && ALLOWED.has(url.protocol) ? url.href : undefined;
}

export interface LeaveOptions {
  /** By name: the phone app knows "_system", the phone's own browser. */
  readonly newWindow?: boolean | string;
  readonly replace?: boolean;
  /** The store that sells the product of the address, which doesn't say so. */
  readonly merchantId?: Identifier;
}

let takesPageAlong = false;

/** From now on, what this frame opens takes the place of the merchant's page: the store's pages do not fit in here. */
export function leaveWithPageAround(): void {
  takesPageAlong = true;
  document.head.append(Object.assign(document.createElement('base'), { target: '_top' }));
}

/**
 * Fired on the window when a page of the store is about to open in a panel, in place of leaving a merchant's page: what
 * would have gone with the page goes.
 */
export const SHOWN_HERE = 'QZ_StorePageShownHere';

/** Held in a record, so that a test can stay on its page and see where it would have led. */
export const pageExit = {
  leave(address: unknown, options: LeaveOptions = {}): boolean | 'here' {
    const target = safeAddress(address);
    if (!target) return false;
    if (window.ostrelWidget?.showHere?.(target, options)) return 'here';
    if (options.newWindow) window.open(target, options.newWindow === true ? '_blank' : options.newWindow, 'noopener');
    else if (takesPageAlong) window.open(target, '_top');
    else if (options.replace) window.location.replace(target);
    else window.location.assign(target);
    return true;
  },
  /** Chromium's tab can die when an event reloads a page in which somebody has just typed: the event ends first. */
  reload(): void {
    setTimeout(() => window.location.reload());
  },
};

/** Every way out of the page goes through here. Says whether the address could be opened, and whether the page stays. */
export const leavePage: typeof pageExit.leave = (...request) => pageExit.leave(...request);

export const reloadPage = (): void => pageExit.reload();

/** After so long, the shopper has stopped the next page, and may want to try again. */
const PATIENCE_MS = 10_000;

/** On a slow line a page stays in view for a while after `leavePage`. Ends when it goes, or when no other one comes. */
export const pageLeft = (): Promise<void> =>
  new Promise((done) => {
    window.addEventListener('pagehide', () => done(), { once: true });
    setTimeout(done, PATIENCE_MS);
  });
