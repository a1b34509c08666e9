import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  booleanAttribute,
  computed,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { faMagnifyingGlass } from '@fortawesome/free-solid-svg-icons/faMagnifyingGlass';
import { faXmark } from '@fortawesome/free-solid-svg-icons/faXmark';
import { IconComponent } from '../../core/display/icon.component';
import { windowWidth } from '../../core/utilities/window-width';
import { getQueryStringParam } from '../../shared/location-parameters';

const TYPING_PAUSE_MS = 100;
/** At this window width, in pixels, the search changes between its narrow and its wide form. */
export const NARROW = 800;

/** The list that belongs to the field, as far as screen readers have to hear of it. */
export interface SuggestionList {
  readonly listId: string;
  readonly isOpen: () => boolean;
}

/** What the shown results were searched for. Browsers write blanks as "+". */
function searchedText(): string {
  try {
    // Without any text the parameter would be looked for in the fragment.
    const value = getQueryStringParam('qz-query', window.location.search || '?') ?? '';
    return decodeURIComponent(value.replaceAll('+', ' '));
  } catch {
    return '';
  }
}

/** The text field of a search, with its magnifier. */
@Component({
  selector: 'qz-search-box-input',
  imports: [IconComponent],
  templateUrl: './search-box-input.component.html',
  styleUrl: './search-box-input.component.css',
  host: { '(window:pageshow)': 'onReturn($event)' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SearchBoxInputComponent {
  readonly suggestions = input<SuggestionList>();
  /** Whether somebody listens to `closeModal`: without, a button to close would do nothing. */
  readonly closable = input(false, { transform: booleanAttribute });

  /** The typed text, once it has stayed the same for a moment. */
  readonly newInput = output<string>();
  /** The text to search for, percent-encoded. */
  readonly directSearch = output<string>();
  readonly focusOnResult = output<void>();
  readonly closeModal = output<void>();

  /** What was typed last. The text of the shown results is not: searching for it again would change nothing. */
  protected readonly inputValue = signal('');
  protected readonly text = signal(searchedText());

  /** Wide windows have the browser's own cross to clear a field, but nothing that closes a dialog. */
  protected readonly endIcon = computed(() => {
    if (windowWidth() >= NARROW && !this.closable()) return undefined;
    return this.text() ? 'Clear' : this.closable() ? 'Close' : undefined;
  });
  protected readonly magnifier = faMagnifyingGlass;
  protected readonly cross = faXmark;

  private readonly field = viewChild.required<ElementRef<HTMLInputElement>>('field');
  private typing?: ReturnType<typeof setTimeout>;

  constructor() {
    inject(DestroyRef).onDestroy(() => clearTimeout(this.typing));
  }

  focus(): void {
    this.field().nativeElement.focus();
  }

  protected onInput(event: Event): void {
    const field = event.target as HTMLInputElement;
    const text = field.value;
    this.text.set(text);
    this.inputValue.set(text);
    clearTimeout(this.typing);
    // What was typed earlier may be filled in again, and nobody wants to see anything for it now.
    if (field.matches(':focus')) this.typing = setTimeout(() => this.newInput.emit(text), TYPING_PAUSE_MS);
  }

  protected onEnter(event: Event): void {
    event.preventDefault();
    event.stopPropagation();
    const text = this.text();
    this.empty();
    this.directSearch.emit(encodeURIComponent(text));
  }

  protected onEsc(): void {
    this.empty();
  }

  protected onArrowDown(event: Event): void {
    // Inside a composed character the key chooses among the keyboard's own suggestions.
    if (!(event as KeyboardEvent).isComposing) this.focusOnResult.emit();
  }

  protected handleIconClick(): void {
    if (!this.text()) return this.closeModal.emit();
    this.empty();
    this.newInput.emit('');
    this.focus();
  }

  /** The browser brings a page back as it was left, with the field emptied by the search that led away. */
  protected onReturn({ persisted }: PageTransitionEvent): void {
    if (persisted && !this.text()) this.text.set(searchedText());
  }

  /** A text that was typed a moment ago must not open the suggestions of an empty field. */
  private empty(): void {
    clearTimeout(this.typing);
    this.text.set('');
    this.inputValue.set('');
  }
}
