import {
  type ComponentRef,
  Directive,
  ElementRef,
  ViewContainerRef,
  computed,
  effect,
  inject,
  input,
  output,
  signal,
} from '@angular/core';
import type { PlacePrediction } from '../maps/maps.service';
import { AddressFormAutoCompleteComponent, type AddressSuggestion } from './address-form-auto-complete.component';

/** Neither the form nor the dialog around the field gets the key. */
function take(event: KeyboardEvent): void {
  event.preventDefault();
  event.stopPropagation();
}

/**
 * Offers addresses while one is typed into the field, and lets the keyboard choose among them. Without the maps service
 * it stays a text field and says so.
 */
@Directive({
  selector: 'input[qzAddressSuggestions], input[matGoogleMapsAutocomplete]',
  host: {
    role: 'combobox',
    autocomplete: 'off',
    autocorrect: 'off',
    spellcheck: 'false',
    'aria-autocomplete': 'list',
    '[attr.aria-expanded]': 'hasList()',
    '[attr.aria-controls]': 'hasList() ? "delivery-address-suggestions" : null',
    '[attr.aria-owns]': 'hasList() ? "delivery-address-suggestions" : null',
    '[attr.aria-activedescendant]': 'markedRow()',
    '(input)': 'read()',
    '(click)': 'comeBack()',
    '(keydown)': 'steer($event)',
    '(focusout)': 'leave($event)',
  },
})
export class AddressSuggestionsDirective {
  /** A country, by its two letters, to which the addresses are limited. */
  readonly country = input<string>();
  /** Kinds of place to offer; they count only together with a country. */
  readonly types = input<readonly string[]>();
  /** How much has to be typed first. */
  readonly fewestLetters = input(1);
  readonly renderHeader = input(true);

  readonly suggestionSelected = output<PlacePrediction>();
  /** The map can't be asked: there is nothing but the typed text. */
  readonly mapMissing = output<string>();

  private readonly field = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
  private readonly view = inject(ViewContainerRef);
  private readonly list = signal<ComponentRef<AddressFormAutoCompleteComponent> | undefined>(undefined);

  /** Whether something was typed for which no suggestion was taken. */
  private isOpenQuestion = false;

  protected readonly hasList = computed(() => this.list()?.instance.hasSuggestions() ?? false);
  protected readonly markedRow = computed(() => {
    const marked =
      this.list()
        ?.instance.suggestions()
        .findIndex(({ selected }) => selected) ?? -1;
    return marked < 0 ? null : `delivery-address-suggestion-${marked}`;
  });

  constructor() {
    effect(() => {
      if (this.list()?.instance.hasFailed()) this.mapMissing.emit(this.field.value);
    });
  }

  protected read(): void {
    this.isOpenQuestion = true;
    this.open();
  }

  /** A list that was dismissed comes back. Who clicks on an address that is settled wants none. */
  protected comeBack(): void {
    if (this.isOpenQuestion && !this.list()) this.open();
  }

  private open(): void {
    // Browsers also fill the field in while the shopper is in another one.
    if (document.activeElement !== this.field) return;
    const list = this.list() ?? this.createList();
    const { value } = this.field;
    list.setInput('streetAddress', value.length < this.fewestLetters() ? '' : value);
    this.list.set(list);
  }

  protected steer(event: KeyboardEvent): void {
    const list = this.list()?.instance;
    // Inside a composed character the keys choose among the keyboard's own suggestions.
    if (event.isComposing) return;
    if (!list) {
      // Once dismissed, it comes back in the way in which one would go through it.
      if (event.key !== 'ArrowDown' && event.key !== 'ArrowUp') return;
      this.open();
      return take(event);
    }
    // The next field takes what is typed next, not the list. Enter without a row means the text itself, which the field
    // or its form then hears of.
    if (event.key === 'Tab' || (event.key === 'Enter' && !this.markedRow())) return this.close();
    if (!list.hasSuggestions()) return;
    if (event.key === 'ArrowDown') list.markNextSuggestion();
    else if (event.key === 'ArrowUp') list.markPreviousSuggestion();
    else if (event.key === 'Enter') list.selectCurrentSuggestion();
    else if (event.key === 'Escape') list.closeSuggestion();
    else return;
    take(event);
  }

  protected leave({ relatedTarget }: FocusEvent): void {
    const list = this.list()?.location.nativeElement as HTMLElement | undefined;
    if (relatedTarget !== this.field && !list?.contains(relatedTarget as Node | null)) this.close();
  }

  private createList(): ComponentRef<AddressFormAutoCompleteComponent> {
    const list = this.view.createComponent(AddressFormAutoCompleteComponent);
    list.setInput('field', this.field);
    list.setInput('renderHeader', this.renderHeader());
    list.setInput('limits', { country: this.country(), types: this.types() });
    list.instance.onSuggestionSelected.subscribe((chosen) => this.choose(chosen));
    (list.location.nativeElement as HTMLElement).addEventListener('focusout', (event) => this.leave(event));
    return list;
  }

  private choose(chosen: AddressSuggestion | null): void {
    // The row that may have the focus goes.
    this.field.focus({ preventScroll: true });
    this.close();
    if (!chosen) return;
    this.isOpenQuestion = false;
    this.suggestionSelected.emit(chosen.suggestion);
  }

  private close(): void {
    const list = this.list();
    this.list.set(undefined);
    list?.destroy();
  }
}
