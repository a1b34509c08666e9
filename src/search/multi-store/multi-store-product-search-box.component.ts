import { ChangeDetectionStrategy, Component, model } from '@angular/core';
import { faMagnifyingGlass } from '@fortawesome/free-solid-svg-icons/faMagnifyingGlass';
import { faXmark } from '@fortawesome/free-solid-svg-icons/faXmark';
import { IconComponent } from '../../core/display/icon.component';
import { debounced } from '../../kit/state/debounced';

const TYPING_PAUSE_MS = 200;

/** The words for which several stores are searched: they become the query once nobody types, or with Enter. */
@Component({
  selector: 'qz-multi-store-product-search-box',
  imports: [IconComponent],
  template: `
    <form class="search-box-form" role="search" (submit)="$event.preventDefault(); onSearchTermChanged(field.value)">
      <input
        #field
        class="search-box-input with-own-cross"
        type="search"
        aria-label="Search all stores"
        placeholder="Search..."
        autocomplete="off"
        autocapitalize="off"
        spellcheck="false"
        enterkeyhint="search"
        [value]="query() ?? ''"
        (input)="typed(field.value)"
        (keyup.escape)="field.value = ''; clearSearch()"
      />
      @if (query()) {
        <button
          class="search-box-button"
          type="button"
          aria-label="Clear"
          (click)="field.value = ''; clearSearch(); field.focus()"
        >
          <qz-icon [icon]="cross" />
        </button>
      }
      <button class="search-box-button search-box-magnifier" type="submit" aria-label="Search">
        <qz-icon [icon]="magnifier" />
      </button>
    </form>
  `,
  styleUrl: '../search-box/search-box-input.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MultiStoreProductSearchBoxComponent {
  readonly query = model<string | null>();

  protected readonly magnifier = faMagnifyingGlass;
  protected readonly cross = faXmark;

  private readonly takeSoon = debounced(TYPING_PAUSE_MS, (text: string) => {
    if (text === this.latest) this.onSearchTermChanged(text);
  });
  private latest = '';

  protected typed(text: string): void {
    this.latest = text;
    // The next word is on its way.
    if (!text.endsWith(' ')) this.takeSoon(text);
  }

  protected onSearchTermChanged(text: string): void {
    this.latest = text;
    this.query.set(text);
  }

  protected clearSearch(): void {
    this.latest = '';
    this.query.set('');
  }
}
