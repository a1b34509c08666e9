import { readUrl } from './read-url';

/** Keys that belong to one page of a list and mean nothing once the list itself changes. */
const PAGING = ['skip', 'limit'];

/**
 * The page's address, or another one, to be read and changed without opening it. Values are plain text on both sides:
 * the browser's own rules decode and encode them.
 */
export class PageAddress {
  readonly url: URL;

  constructor(address: string | URL = window.location.href) {
    this.url = new URL(address, document.baseURI);
  }

  get(key: string): string | undefined {
    return this.url.searchParams.get(key) ?? undefined;
  }

  getAll(key: string): string[] {
    return this.url.searchParams.getAll(key);
  }

  set(key: string, value: unknown): this {
    this.url.searchParams.set(key, String(value));
    return this;
  }

  add(key: string, value: unknown): this {
    this.url.searchParams.append(key, String(value));
    return this;
  }

  /** Removes one value of the key, or the whole key when no value is given. */
  remove(key: string, value?: unknown): this {
    if (value === undefined) {
      this.url.searchParams.delete(key);
      return this;
    }
    const rest = this.getAll(key).filter((kept) => kept !== String(value));
    this.url.searchParams.delete(key);
    rest.forEach((kept) => this.url.searchParams.append(key, kept));
    return this;
  }

  dropPaging(): this {
    PAGING.forEach((key) => this.url.searchParams.delete(key));
    return this;
  }

  toString(): string {
    return this.url.href;
  }

  /** Shows the address in the browser without loading it or adding to the history. */
  replaceState(): void {
    window.history.replaceState(window.history.state, '', this.url);
  }
}

/** A page of the merchant's own site: its address stands in full, or as his site names it. */
export const addressOnSite = (page?: string, site?: string): string | undefined =>
  page && site ? readUrl(page, site)?.href : undefined;
