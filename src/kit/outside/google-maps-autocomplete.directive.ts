/*
 * Ties a text input to the Google places autocomplete and keeps its text in step with the
 * `address` and `value` models and with an Angular form. On init the directive shows the bound
 * address and loads the maps script; once that has arrived, the suggestion list and the service
 * are attached. A chosen place becomes the address first, then goes through the field to the form,
 * and only then out through the outputs. Typing passes a throttle before the service hears of it.
 */
import {
  DestroyRef,
  Directive,
  ElementRef,
  OnChanges,
  OnInit,
  forwardRef,
  inject,
  input,
  model,
  output,
} from '@angular/core';
import { ControlValueAccessor, NG_VALUE_ACCESSOR } from '@angular/forms';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { MapsApiLoader } from '../maps/maps-api-loader';
import { SuggestionList } from './suggestion-list';

const TYPING_PAUSE_MS = 500;
/**
 * `choose` reads the formatted address and the geometry: without the first it would ignore every
 * choice, without the second no coordinates would go out.
 */
const PLACE_FIELDS = ['place_id', 'address_components', 'geometry', 'formatted_address'];

export type PlaceResult = google.maps.places.PlaceResult;

export interface PlaceCoordinates {
  readonly latitude: number;
  readonly longitude: number;
}

/** Offers addresses while one is typed into the field. Without the maps script it stays a plain text field. */
@Directive({
  selector: 'input[matGoogleMapsAutocomplete]',
  exportAs: 'matGoogleMapsAutocomplete',
  providers: [
    { provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => GoogleMapsAutocompleteDirective), multi: true },
  ],
  host: { '(change)': 'setValue(field.value)' },
})
export class GoogleMapsAutocompleteDirective implements OnInit, OnChanges, ControlValueAccessor {
  /** What the field shows. */
  readonly address = model<{ readonly formatted_address?: string } | string | null | undefined>();
  readonly country = input<string>();
  /** Kinds of place to offer; they count only together with a country. */
  readonly types = input<string[]>();
  readonly placeIdOnly = input<boolean>();
  readonly strictBounds = input<boolean>();
  readonly autoCompleteOptions = input<google.maps.places.AutocompleteOptions>({});
  readonly value = model('');

  readonly onAutocompleteSelected = output<PlaceResult>();
  readonly onLocationSelected = output<PlaceCoordinates>();

  protected readonly field = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
  private readonly maps = inject(MapsApiLoader);
  private readonly configuration = inject(ConfigManagerService);
  private readonly leaving = inject(DestroyRef);
  /**
   * Does nothing until a form registers, so the directive also works on a field without one.
   */
  private reportToForm: (value: string) => void = () => undefined;
  /**
   * Minus infinity makes any event count as long after the last one, so the next `input` passes at
   * once.
   */
  private passedAt = -Infinity;
  private held?: ReturnType<typeof setTimeout>;

  constructor() {
    // Capturing, so that it comes before all other listeners of the field.
    this.field.addEventListener('input', (event) => this.holdBack(event), { capture: true });
    this.leaving.onDestroy(() => clearTimeout(this.held));
  }

  ngOnInit(): void {
    this.showAddress();
    const loading = this.maps.load().subscribe({ next: () => this.attach(), error: () => undefined });
    // A script that arrives after the field is gone must not attach anything to it.
    this.leaving.onDestroy(() => loading.unsubscribe());
  }

  ngOnChanges(): void {
    this.showAddress();
  }

  writeValue(value: string | null): void {
    if (!value) return;
    this.field.value = value;
    // Keeping the form's own text here stops `setValue` from reporting it back as a change.
    this.value.set(value);
  }

  registerOnChange(report: (value: string) => void): void {
    this.reportToForm = report;
  }

  registerOnTouched(): void {
    // Leaving the field means nothing here: only a chosen place counts.
  }

  protected setValue(value: string): void {
    // Several paths bring the same text, such as a chosen place and the `change` event after it;
    // the form hears of it once.
    if (value === this.value()) return;
    this.value.set(value);
    this.reportToForm(value);
  }

  private showAddress(): void {
    const address = this.address();
    this.field.value = (typeof address === 'string' ? address : address?.formatted_address) ?? '';
    this.setValue(this.field.value);
  }

  private attach(): void {
    // Must come before the service is attached: it notes the lists already on the page, to tell
    // the new one from them.
    const list = new SuggestionList(this.configuration.isMobileApp);
    this.leaving.onDestroy(() => list.remove());
    const places = new google.maps.places.Autocomplete(this.field, this.options());
    places.addListener('place_changed', () => this.choose(places.getPlace()));
  }

  private options(): google.maps.places.AutocompleteOptions {
    const country = this.country();
    const types = this.types();
    // `Object.assign` skips `false` and `undefined`, so inputs that are not set leave the host's
    // options as they are. Those that are set win over them, and `fields` is always replaced.
    return Object.assign(
      { ...this.autoCompleteOptions(), fields: PLACE_FIELDS },
      this.placeIdOnly() !== undefined && { placeIdOnly: this.placeIdOnly() },
      this.strictBounds() !== undefined && { strictBounds: this.strictBounds() },
      country && { componentRestrictions: { country }, ...(types && { types }) },
    );
  }

  private choose(place: PlaceResult): void {
    // The service also reports text that was entered without choosing a suggestion; such a place
    // has no address.
    if (!place.formatted_address) return;
    this.address.set(place.formatted_address);
    this.showAddress();
    this.onAutocompleteSelected.emit(place);
    const location = place.geometry?.location;
    if (location) this.onLocationSelected.emit({ latitude: location.lat(), longitude: location.lng() });
  }

  /** Every search costs: while someone types, one event in half a second passes, and always the last one. */
  private holdBack(event: Event): void {
    clearTimeout(this.held);
    // With a key every 200 ms, the event at 0 passes, those at 200 and 400 are held back, and 600
    // passes. If typing ends at 400, the timer sends a new event at 900.
    if (event.timeStamp - this.passedAt > TYPING_PAUSE_MS) {
      this.passedAt = event.timeStamp;
      return;
    }
    event.stopImmediatePropagation();
    this.held = setTimeout(() => {
      // Without this reset the event sent below could be held back in its turn.
      this.passedAt = -Infinity;
      this.field.dispatchEvent(new Event('input', { bubbles: true }));
    }, TYPING_PAUSE_MS);
  }
}
