/*
 * Turns a suggestion picked in an address input into a full place, and keeps the input's text, its
 * models and an Angular form in step. A pick arrives from the suggestions directive on the same
 * input and is looked up by its place id; the answer is written back before the outputs emit it.
 * Typing or a newer pick makes an answer still under way count for nothing. The form hears of new
 * text on the change event or when an address is shown, not with each letter.
 */
import { Directive, ElementRef, OnChanges, OnInit, forwardRef, inject, model, output } from '@angular/core';
import { ControlValueAccessor, NG_VALUE_ACCESSOR } from '@angular/forms';
import { ToastService } from '../../core/toasts/toast.service';
import { Logger } from '../../shared/logger';
import { MapsService, type PlacePrediction } from '../maps/maps.service';
import { AddressSuggestionsDirective } from './address-suggestions.directive';

export const NOT_LOOKED_UP = 'We could not look this address up. Please try again.';

export interface PlaceCoordinates {
  readonly latitude: number;
  readonly longitude: number;
}

/** An address field that tells which place was chosen from its suggestions, with all that the map knows about it. */
@Directive({
  selector: 'input[matGoogleMapsAutocomplete]',
  exportAs: 'matGoogleMapsAutocomplete',
  providers: [
    { provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => GoogleMapsAutocompleteDirective), multi: true },
  ],
  host: { '(change)': 'setValue(field.value)', '(input)': 'forgetChoice()' },
})
export class GoogleMapsAutocompleteDirective implements OnInit, OnChanges, ControlValueAccessor {
  /** What the field shows. */
  readonly address = model<{ readonly formatted_address?: string } | string | null | undefined>();
  readonly value = model('');

  readonly onAutocompleteSelected = output<google.maps.GeocoderResult>();
  readonly onLocationSelected = output<PlaceCoordinates>();

  protected readonly field = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
  private readonly maps = inject(MapsService);
  private readonly toasts = inject(ToastService);
  private reportToForm: (value: string) => void = () => undefined;
  /**
   * The pick whose answer may still be used, compared by identity; undefined once something is
   * typed.
   */
  private latest?: PlacePrediction;

  constructor() {
    inject(AddressSuggestionsDirective).suggestionSelected.subscribe((chosen) => void this.lookUp(chosen));
  }

  ngOnInit(): void {
    this.showAddress();
  }

  ngOnChanges(): void {
    this.showAddress();
  }

  writeValue(value: string | null): void {
    if (!value) return;
    this.field.value = value;
    // Recorded here too, so that setValue doesn't report the form's own value back to it.
    this.value.set(value);
  }

  registerOnChange(report: (value: string) => void): void {
    this.reportToForm = report;
  }

  registerOnTouched(): void {
    // Leaving the field means nothing here: only a chosen place counts.
  }

  protected setValue(value: string): void {
    // Also ends the round trip after choose, where a bound address may come back through
    // ngOnChanges with the same text.
    if (value === this.value()) return;
    this.value.set(value);
    this.reportToForm(value);
  }

  /** Typing on drops the place that is still being looked up. */
  protected forgetChoice(): void {
    this.latest = undefined;
  }

  private showAddress(): void {
    const address = this.address();
    // Null, undefined and an object without formatted_address all empty the field.
    this.field.value = (typeof address === 'string' ? address : address?.formatted_address) ?? '';
    this.setValue(this.field.value);
  }

  private async lookUp(chosen: PlacePrediction): Promise<void> {
    this.latest = chosen;
    this.field.value = chosen.description;
    try {
      const place = await this.maps.geocode({ placeId: chosen.place_id });
      // Thrown inside the try, so that an answer without an address ends in the same message as a
      // failed request.
      if (!place?.formatted_address) throw new Error(`Nothing is known of ${chosen.description}`);
      // If A is picked and then B before A's answer comes, latest is B and A's place is dropped.
      if (this.latest === chosen) this.choose(place);
    } catch (failure) {
      Logger.error('The chosen address could not be looked up', failure);
      if (this.latest === chosen) this.toasts.error(NOT_LOOKED_UP);
    }
  }

  /**
   * The model and the form get the address first, so listeners of the two outputs find both
   * settled.
   */
  choose(place: google.maps.GeocoderResult): void {
    this.address.set(place.formatted_address);
    this.showAddress();
    this.onAutocompleteSelected.emit(place);
    const { location } = place.geometry;
    this.onLocationSelected.emit({ latitude: location.lat(), longitude: location.lng() });
  }
}

/** What a component imports for such a field. */
export const GOOGLE_MAPS_AUTOCOMPLETE = [AddressSuggestionsDirective, GoogleMapsAutocompleteDirective] as const;
