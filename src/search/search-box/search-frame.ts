import { Directive, signal } from '@angular/core';
import { leavePage, safeAddress } from '../../shared/leave-page';
import { SHOP_PAGE, isStoreSite, onStoreSite } from '../../shared/store-pages';
import { type ProductRow, type SearchRow, isProductRow } from './search-preview';

/** An attribute that the page removes arrives as nothing, a store's identifier as a number or a text. */
export const textOf = (value: unknown): string => (value == null ? '' : String(value));

/** The address of a shop page. It may come from the markup of a content page, so one that is no place is none. */
export const shopPageOf = (value: unknown): string => (safeAddress(textOf(value)) ? textOf(value) : '');

/** What the search box and the search dialog have in common: the text being previewed, and where it leads. */
@Directive()
export abstract class SearchFrame {
  /** The text being previewed; nothing while no preview is open. */
  readonly searchInput = signal<string | null>(null);

  /** The rows of the last finished preview, and the text that they belong to, encoded. */
  currentSearchResults: readonly SearchRow[] = [];
  private searchedText = '';

  abstract readonly merchantId: () => string;
  abstract readonly shopPage: () => string;

  searchCompleted(rows: readonly SearchRow[]): void {
    this.currentSearchResults = rows;
    this.searchedText = encodeURIComponent(this.searchInput() ?? '');
  }

  get productSearchResults(): ProductRow[] {
    return this.currentSearchResults.filter(isProductRow);
  }

  /**
   * Opens the only product that was found, or else the shop page's results.
   *
   * @param text percent-encoded
   */
  directSearch(text: string): void {
    if (!text) return;
    this.searchInput.set(null);
    // Rows may still be those of an earlier text: a search for vodka must not open a wine.
    const [product, ...others] = text === this.searchedText ? this.productSearchResults : [];
    if (product && others.length === 0) this.navigateToResult(product);
    else leavePage(`${this.resultsPage}?qz-query=${text}`);
  }

  /** Where none is named, the page itself shows the results. A merchant's page has none to show. */
  private get resultsPage(): string {
    if (!this.shopPage() && !isStoreSite()) return onStoreSite(SHOP_PAGE);
    return this.shopPage().replace(/\/+$/, '');
  }

  navigateToResult({ url }: SearchRow): void {
    leavePage(url);
  }

  protected searchForInput(): void {
    this.directSearch(encodeURIComponent(this.searchInput() ?? ''));
  }
}
