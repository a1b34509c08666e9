import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
  output,
  untracked,
  viewChild,
} from '@angular/core';
import { faXmark } from '@fortawesome/free-solid-svg-icons/faXmark';
import { IconComponent } from '../../core/display/icon.component';
import { MapsService, type PlaceLimits, type PlacePrediction } from '../maps/maps.service';
import { afterDrawing } from '../state/after-drawing';
import { latestLoad } from '../state/latest-load';
import { RichTextComponent } from '../steps/rich-text.component';
import type { RichText } from '../steps/rich-text';
import { layUnder } from './lay-under';

const TYPING_PAUSE_MS = 200;
const CONTROLS = 'a, button, input, select, textarea, label, summary';

export interface AddressSuggestion {
  /** The description with what was typed in bold. */
  readonly prettyDescription: RichText;
  readonly suggestion: PlacePrediction;
  readonly selected: boolean;
}

function withMatches({ description, matched_substrings }: PlacePrediction): RichText {
  let end = 0;
  const runs = matched_substrings.flatMap(({ offset, length }) => {
    const before = description.slice(end, offset);
    end = offset + length;
    return [{ text: before }, { text: description.slice(offset, end), bold: true }];
  });
  return [...runs, { text: description.slice(end) }].filter(({ text }) => text);
}

/**
 * Addresses that fit what is typed into a field, laid under it and over everything else, dialogs included.
 *
 * The focus stays in the field, which steers the list: `qzAddressSuggestions` does that for any text field.
 */
@Component({
  selector: 'qz-address-form-auto-complete',
  imports: [IconComponent, RichTextComponent],
  templateUrl: './address-form-auto-complete.component.html',
  styleUrl: './address-form-auto-complete.component.css',
  // A click in the list must not take the focus from the field: the phone's keyboard would go, and the list would jump.
  host: { popover: 'manual', '[class.visible]': 'isVisible()', '(mousedown)': '$event.preventDefault()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AddressFormAutoCompleteComponent {
  /** The typed text. */
  readonly streetAddress = input('');
  readonly field = input.required<HTMLElement>();
  readonly limits = input<PlaceLimits>({});
  readonly renderHeader = input(true);

  /** What was chosen; nothing when the list was dismissed. */
  readonly onSuggestionSelected = output<AddressSuggestion | null>();

  private readonly maps = inject(MapsService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly card = viewChild<ElementRef<HTMLElement>>('card');
  private readonly search = latestLoad<readonly PlacePrediction[]>();
  private readonly places = computed(() => (this.hasFailed() ? [] : (this.search.value() ?? [])));
  private readonly marked = linkedSignal({ source: this.places, computation: () => -1 });

  /** Stays while the next letter is looked up. */
  readonly hasFailed = linkedSignal<string, boolean>({
    source: this.search.state,
    computation: (state, previous) => state === 'failed' || (state === 'loading' && previous?.value === true),
  });
  protected readonly isVisible = computed(() => this.hasSuggestions() || this.hasFailed());
  protected readonly cross = faXmark;

  readonly suggestions = computed((): readonly AddressSuggestion[] =>
    this.places().map((suggestion, index) => ({
      suggestion,
      prettyDescription: withMatches(suggestion),
      selected: index === this.marked(),
    })),
  );
  readonly hasSuggestions = computed(() => this.places().length > 0);

  constructor() {
    effect((onCleanup) => {
      const [text, limits] = [this.streetAddress().trim(), this.limits()];
      const timer = setTimeout(() => this.lookUp(text, limits), TYPING_PAUSE_MS);
      onCleanup(() => clearTimeout(timer));
    });
    afterDrawing(
      () => ({ card: this.card()?.nativeElement, places: this.places() }),
      ({ card }) => card && layUnder(this.field(), this.host, card),
    );
    afterDrawing(this.marked, (marked) => {
      this.host.querySelectorAll('[role=option]')[marked]?.scrollIntoView({ block: 'nearest' });
    });
  }

  markNextSuggestion(): void {
    const count = this.places().length;
    if (count) this.marked.update((marked) => (marked + 1) % count);
  }

  markPreviousSuggestion(): void {
    const count = this.places().length;
    if (count) this.marked.update((marked) => (marked > 0 ? marked : count) - 1);
  }

  markSelected({ suggestion }: AddressSuggestion): void {
    this.marked.set(this.places().indexOf(suggestion));
  }

  selectCurrentSuggestion(): void {
    this.onSuggestionSelected.emit(this.suggestions()[this.marked()] ?? null);
  }

  triggerSuggestion(suggestion: AddressSuggestion): void {
    this.onSuggestionSelected.emit(suggestion);
  }

  closeSuggestion(): void {
    this.onSuggestionSelected.emit(null);
  }

  /** Who presses "Pay" beside the list means "Pay", and may no longer see that there is a list. */
  protected dismiss({ clientX, clientY, detail }: MouseEvent): void {
    const { clientWidth, clientHeight } = this.host;
    // A key is pressed at no place, and screen readers press in the very middle: they mean the list.
    const isAimed = detail > 0 && Math.hypot(clientX - clientWidth / 2, clientY - clientHeight / 2) > 2;
    const below = document.elementsFromPoint(clientX, clientY).find((element) => !this.host.contains(element));
    const control = isAimed ? below?.closest<HTMLElement>(CONTROLS) : undefined;
    this.closeSuggestion();
    // The field's own label would open the list anew.
    if (control instanceof HTMLLabelElement && control.control === this.field()) return;
    control?.focus({ preventScroll: true });
    control?.click();
  }

  private lookUp(text: string, limits: PlaceLimits): void {
    if (text) void untracked(() => this.search.run(() => this.maps.predict(text, limits)));
    else this.search.clear();
  }
}
