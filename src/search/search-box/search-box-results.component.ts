/*
 * Asks the server for suggestions whenever the text, merchant or shop page changes, and turns the
 * answer into rows with links. One loader holds the state of the request, and the signals for
 * rows, waiting, failure and announcement derive from it. The search field can use the component
 * as its `SuggestionList`, and `focusOnFirst` brings the focus into the rows. From there the arrow
 * keys, caught on the host element, move it on.
 */
import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  computed,
  effect,
  inject,
  input,
  output,
  untracked,
  viewChild,
} from '@angular/core';
import { OrderState } from '../../core/cart/order/order-state';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { CustomerManager } from '../../core/customer/customer-manager';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { latestLoad } from '../../kit/state/latest-load';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { entityText } from '../../shared/rest-path';
import { SearchBoxBrandResultComponent } from './search-box-brand-result.component';
import type { SuggestionList } from './search-box-input.component';
import { SearchBoxKeywordResultComponent } from './search-box-keyword-result.component';
import { SearchBoxProductResultComponent } from './search-box-product-result.component';
import { type SearchRow, isProductRow } from './search-preview';
import { SearchResultLinkBuilder } from './search-result-link-builder';

/**
 * Counts the lists created so far, so that several on one page get different ids.
 */
let lists = 0;

/**
 * Copied into an array because a NodeList has neither `indexOf` nor `at`.
 */
const stopsIn = (place: Element, selector: string) => [...place.querySelectorAll<HTMLElement>(selector)];

/** What the store has for a text that is still being typed, as a list of links. */
@Component({
  selector: 'qz-search-box-results',
  imports: [
    LoadFailureComponent,
    SearchBoxBrandResultComponent,
    SearchBoxKeywordResultComponent,
    SearchBoxProductResultComponent,
  ],
  templateUrl: './search-box-results.component.html',
  styleUrl: './search-box-results.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    '(keydown.arrowdown)': 'walkList($event, 1)',
    '(keydown.arrowup)': 'walkList($event, -1)',
    '(keydown.arrowright)': 'walkRow($event, 1)',
    '(keydown.arrowleft)': 'walkRow($event, -1)',
  },
})
export class SearchBoxResultsComponent implements SuggestionList {
  readonly searchInput = input<string | null>();
  readonly merchantId = input('');
  readonly shopPage = input('');
  /** In other words. */
  readonly nothingFound = input<string>();
  /**
   * Sends the rows of each completed request, an empty list if nothing was found. Failed and
   * overtaken requests send nothing.
   */
  readonly onSearchCompleted = output<readonly SearchRow[]>();

  private readonly vornNet = inject(VornNetService);
  private readonly customers = inject(CustomerManager);
  private readonly order = inject(OrderState);
  private readonly isApp = inject(ConfigManagerService).isMobileApp;
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly firstRow = viewChild<ElementRef<HTMLElement>>('row');

  readonly listId = `qz-search-suggestions-${++lists}`;
  protected readonly preview = latestLoad<SearchRow[]>();

  /** Why there are none, in the phone app, whose search would stay blank. A store's pages go on as they are. */
  protected readonly failure = computed(() => (this.isApp ? this.preview.error() : ''));
  /** Those of an earlier text stay until the next answer has come. */
  readonly results = computed(() => (this.failure() ? undefined : this.preview.value()));
  readonly shouldShowResults = computed(() => Boolean(this.results()?.length));
  /**
   * Rows of an earlier text remain visible during the next request, so the preloader shows only
   * while there are none.
   */
  readonly shouldShowPreloader = computed(() => this.preview.state() === 'loading' && !this.shouldShowResults());
  readonly shouldShowNoResults = computed(() => this.preview.state() === 'empty');
  readonly isOpen = this.shouldShowResults;

  /** What a screen reader says when the list has changed. */
  protected readonly announcement = computed(() => {
    if (this.shouldShowNoResults()) return this.nothingFound() ?? "Couldn't find anything";
    const count = this.results()?.length;
    return count ? `${count} ${count === 1 ? 'suggestion' : 'suggestions'}` : '';
  });

  protected readonly isProduct = isProductRow;
  /** The phone app marks what was typed. */
  protected readonly marked = computed(() => (this.isApp ? (this.searchInput() ?? '') : ''));

  constructor() {
    effect(() => {
      const text = this.searchInput();
      const merchantId = this.merchantId();
      const shopPage = this.shopPage();
      // Only the three inputs read above may start a new request. Signals read while asking or
      // clearing, such as those behind customer or order, must not.
      untracked(() => {
        // Blank text clears the list instead of asking. Otherwise the text is passed on as typed,
        // blanks at its ends included.
        if (text?.trim()) void this.ask(text, merchantId, shopPage);
        else this.preview.clear();
      });
    });
    // Leaves no suggestions behind when the component is destroyed.
    inject(DestroyRef).onDestroy(() => this.preview.clear());
  }

  /**
   * Does nothing while there are no rows.
   */
  focusOnFirst(): void {
    this.firstRow()?.nativeElement.focus();
  }

  private async ask(text: string, merchantId: string, shopPage: string): Promise<void> {
    const storeId = this.customers.getCustomer().merchant?.id;
    // The loose comparison catches both null and undefined, so a customer without a merchant sends
    // no such entity.
    const actingAs = storeId == null ? undefined : entityText({ id: storeId, type: 'merchant' });
    // In the app one says first how the goods are to come.
    const offerType = this.isApp ? [this.order.fields.offer_type] : [];
    // The links are built inside the loader's run, so an error while building them counts as a
    // failed request too. Outside the app the spread is empty, and the call gets no fourth
    // argument at all.
    const isLatest = await this.preview.run(() =>
      this.vornNet
        .getSearchPreview(merchantId, text, actingAs, ...offerType)
        .then((answer) => new SearchResultLinkBuilder(shopPage, answer).process()),
    );
    // A newer text may have overtaken this request, and its rows must not be reported as the
    // answer to the older one.
    if (isLatest && this.preview.state() !== 'failed') this.onSearchCompleted.emit(this.results() ?? []);
  }

  protected setAriaLabel({ type, name }: SearchRow): string | null {
    switch (type) {
      case 'keyword':
        return `Search for ${name}`;
      case 'brand':
        return `Search for ${name} brand`;
      case 'product':
        return `${name} search result`;
      default:
        return null;
    }
  }

  /** Up and down walk in a ring: from row to row, or from tag to tag of a product. */
  protected walkList(event: Event, step: 1 | -1): void {
    const tags = (event.target as Element).closest('.qz-tags');
    // On a tag the ring consists of that product's tags, anywhere else of all rows in the list.
    const ring = stopsIn(tags ?? this.host, tags ? '.qz-tag' : '.search-result');
    const place = ring.indexOf(event.target as HTMLElement);
    // With three stops, down from the last gives 3 % 3 = 0, the first. Up from the first gives -1
    // % 3 = -1, which `at` reads as the last.
    this.moveFocus(event, ring.at((place + step) % ring.length));
  }

  /** Left and right walk between a product's row and its tags. */
  protected walkRow(event: Event, step: 1 | -1): void {
    const suggestion = (event.target as Element).closest('.qz-suggestion');
    const stops = suggestion ? stopsIn(suggestion, '.search-result, .qz-tag') : [];
    // No ring here: a step past either end finds `undefined`, and the focus stays where it is.
    this.moveFocus(event, stops[stops.indexOf(event.target as HTMLElement) + step]);
  }

  private moveFocus(event: Event, next: HTMLElement | undefined): void {
    // Keeps the arrow key from scrolling the page, also when there is nowhere to go.
    event.preventDefault();
    event.stopPropagation();
    next?.focus();
  }
}
