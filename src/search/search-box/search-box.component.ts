import { ChangeDetectionStrategy, Component, ElementRef, computed, input, viewChild } from '@angular/core';
import { windowWidth } from '../../core/utilities/window-width';
import { NARROW, SearchBoxInputComponent } from './search-box-input.component';
import { SearchBoxResultsComponent } from './search-box-results.component';
import { SearchFrame, shopPageOf, textOf } from './search-frame';

const CLOSING_DELAY_MS = 300;

/** The catalogue search of a store's pages: a field, and under it what the store has for the typed text. */
@Component({
  selector: 'qz-search-box',
  imports: [SearchBoxInputComponent, SearchBoxResultsComponent],
  templateUrl: './search-box.component.html',
  styleUrl: './search-box.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SearchBoxComponent extends SearchFrame {
  /** One store, or several joined by commas. */
  readonly merchantId = input('', { transform: textOf });
  /** The address of the shop page, which shows the results. */
  readonly shopPage = input('', { transform: shopPageOf });

  protected readonly showsSearchButton = computed(() => windowWidth() <= NARROW && Boolean(this.searchInput()));

  private readonly field = viewChild.required(SearchBoxInputComponent);
  private readonly list = viewChild.required(SearchBoxResultsComponent, { read: ElementRef<HTMLElement> });

  protected clearSearch(): void {
    // The focused row is about to go; without a new place the keyboard would start over at the top of the page.
    if (this.list().nativeElement.contains(document.activeElement)) this.field().focus();
    this.searchInput.set(null);
  }

  protected onBlur({ currentTarget: box }: Event): void {
    // A click on a row takes the focus from the field before it follows the row's link. What goes passes it on in here.
    setTimeout(() => {
      if (!(box as Element).matches(':focus-within')) this.searchInput.set(null);
    }, CLOSING_DELAY_MS);
  }
}
