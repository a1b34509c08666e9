import type { Request } from 'express';
import type { PopupRecord } from '../../src/core/rest/answers';
import type { Platform } from '../app';
import type { Session } from '../sessions';
import type { RequestData } from '../rest/request-data';
import { heading, html, type Html } from './html';

/** What a page gets to build itself from. */
export interface Visit {
  readonly platform: Platform;
  readonly session: Session;
  readonly request: Request;
  /** Values of the address, decoded. */
  readonly query: URLSearchParams;
  readonly params: Readonly<Record<string, string>>;
  /** The store that this visitor looks at. */
  readonly storeId: string;
}

export interface Page {
  readonly title: string;
  readonly description?: string;
  readonly main: Html;
  /** Classes of the main element: `wide` gives it the whole width of the window. */
  readonly width?: 'page' | 'wide';
  readonly status?: number;
  /** Popups in place of those that the store's other pages show. */
  readonly popups?: readonly PopupRecord[];
}

/** What stands in the place of a page that isn't there, with a way on. */
export const missingPage = (headline: string, next: string, address: string): Page => ({
  title: 'Not found',
  status: 404,
  main: html`${heading(headline)}
    <p><a href="${address}">${next}</a></p>`,
});

export interface PageRoute {
  readonly paths: readonly string[];
  /** Addresses that show it, where its first path alone doesn't. Journeys check each. */
  readonly samples?: readonly string[];
  readonly page: (visit: Visit) => Page;
}

/** A form that a page sends without any script. */
export interface PageAction {
  readonly path: string;
  /** Does what the form asks, and gives the address of the page to show next. */
  readonly act: (visit: Visit, data: RequestData) => string;
}
