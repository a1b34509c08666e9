/*
 * Turns what is typed into the query for a search across stores, and offers an ending for it.
 * Typing starts two delayed calls: one fetches a completion, the other, later, sets the query.
 * Both compare their text with `latest` and do nothing if it has changed meanwhile. Enter, a taken
 * completion and clearing skip the delay and set the query at once.
 */
import { ChangeDetectionStrategy, Component, inject, model, signal } from '@angular/core';
import { faMagnifyingGlass } from '@fortawesome/free-solid-svg-icons/faMagnifyingGlass';
import { faXmark } from '@fortawesome/free-solid-svg-icons/faXmark';
import { IconComponent } from '../../core/display/icon.component';
import { debounced } from '../../kit/state/debounced';
import { SearchAutoCompleteService } from './search-auto-complete.service';

/**
 * With 200 against 50, the completion is asked for about 150 ms before the same text becomes the
 * query.
 */
const TYPING_PAUSE_MS = 200;
const COMPLETION_PAUSE_MS = 50;

/** The words for which several stores are searched: they become the query once nobody types, or with Enter. */
@Component({
  selector: 'qz-multi-store-product-search-box',
  imports: [IconComponent],
  template: `
    <form
      class="qz-search-box-form"
      role="search"
      aria-label="Products of all stores"
      (submit)="$event.preventDefault(); onSearchTermChanged(field.value)"
    >
      <span class="qz-field">
        <input
          #field
          class="qz-search-box-input qz-with-own-cross"
          type="search"
          aria-label="Search all stores"
          placeholder="Search..."
          autocomplete="off"
          autocapitalize="off"
          spellcheck="false"
          enterkeyhint="search"
          [value]="query() ?? ''"
          (input)="typed(field.value)"
          (keydown.tab)="complete($event, field)"
          (keyup.escape)="field.value = ''; clearSearch()"
        />
        @if (suggestion(); as rest) {
          <span class="qz-completion" aria-hidden="true">
            <span class="qz-typed">{{ field.value }}</span><span class="qz-rest" (click)="complete($event, field)">{{
              rest
            }}</span>
          </span>
        }
      </span>
      @if (query()) {
        <button
          class="qz-search-box-button"
          type="button"
          aria-label="Clear"
          (click)="field.value = ''; clearSearch(); field.focus()"
        >
          <qz-icon [icon]="cross" />
        </button>
      }
      <button class="qz-search-box-button qz-search-box-magnifier" type="submit" aria-label="Search">
        <qz-icon [icon]="magnifier" />
      </button>
    </form>
  `,
  styleUrl: '../search-box/search-box-input.component.css',
  styles: `
    .qz-field {
      position: relative;
      display: flex;
      flex: 1;
      min-width: 0;
      height: 100%;
    }
    .qz-completion {
      position: absolute;
      inset: 0;
      display: flex;
      align-items: center;
      overflow: hidden;
      padding-left: var(--qz-space-4);
      font: var(--qz-weight) max(16px, var(--qz-text-2)) / 1.25 var(--qz-font);
      white-space: pre;
      pointer-events: none;
    }
    .qz-typed {
      visibility: hidden;
    }
    .qz-rest {
      color: var(--qz-ink-soft);
      pointer-events: auto;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MultiStoreProductSearchBoxComponent {
  /**
   * May be undefined or null as well as text; the field shows both as empty.
   */
  readonly query = model<string | null>();

  protected readonly magnifier = faMagnifyingGlass;
  protected readonly cross = faXmark;

  /** What would follow the typed text. Tab or a click takes it. */
  protected readonly suggestion = signal('');
  private readonly completions = inject(SearchAutoCompleteService);

  private readonly suggestSoon = debounced(COMPLETION_PAUSE_MS, async (text: string) => {
    // Without an answer the field is as good as before.
    const rest = await this.completions.suggestionFor(text).catch(() => '');
    // An older request that failed also arrives here, with an empty rest. Without the comparison
    // it would wipe out the suggestion for the newer text.
    if (text === this.latest) this.suggestion.set(rest);
  });
  private readonly takeSoon = debounced(TYPING_PAUSE_MS, (text: string) => {
    // Clearing does not cancel a waiting call. If "gin" is typed and cleared within the pause,
    // `latest` is empty by now, so "gin" does not come back as the query.
    if (text === this.latest) this.query.set(text);
  });
  /**
   * A plain field, not a signal: only the delayed calls read it, and nothing is drawn from it.
   */
  private latest = '';

  protected typed(text: string): void {
    // Set even for a text that ends in a space and starts no call of its own: a waiting call for
    // "red" no longer matches "red " and is dropped.
    this.latest = text;
    // The old rest fits only the old text. With "char" and "donnay" on show, typing "d" would
    // otherwise read "charddonnay" until the next answer.
    this.suggestion.set('');
    // The next word is on its way.
    if (text.endsWith(' ')) return;
    this.takeSoon(text);
    this.suggestSoon(text);
  }

  protected complete(event: Event, field: HTMLInputElement): void {
    const rest = this.suggestion();
    // Leaves before preventDefault, so that without a suggestion Tab moves the focus on as usual.
    if (!rest) return;
    event.preventDefault();
    // Setting the value from code fires no input event, so `typed` does not run and the query has
    // to be set below.
    field.value += rest;
    field.focus();
    this.onSearchTermChanged(field.value);
  }

  /**
   * If Enter comes within the pause, the waiting call still matches and sets the same text again,
   * which a signal treats as no change.
   */
  protected onSearchTermChanged(text: string): void {
    this.latest = text;
    this.suggestion.set('');
    this.query.set(text);
  }

  protected clearSearch(): void {
    this.latest = '';
    this.suggestion.set('');
    this.query.set('');
  }
}
