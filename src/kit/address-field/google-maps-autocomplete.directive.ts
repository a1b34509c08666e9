import {
  DestroyRef,
  Directive,
  ElementRef,
  OnChanges,
  OnInit,
  forwardRef,
  inject,
  model,
  output,
  signal,
} from '@angular/core';
import { ControlValueAccessor, NG_VALUE_ACCESSOR } from '@angular/forms';
import { ToastService } from '../../core/toasts/toast.service';
import { Logger } from '../../shared/logger';
import { MapsService } from '../maps/maps.service';
import { AddressSuggestionsDirective } from './address-suggestions.directive';
import { ADDRESS_NOT_ANSWERED, notFoundText } from './not-found';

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
  /** Why what was typed is no place. */
  readonly problem = signal('');

  protected readonly field = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
  private readonly maps = inject(MapsService);
  private readonly toasts = inject(ToastService);
  private reportToForm: (value: string) => void = () => undefined;
  /** What is being looked up, or was taken. */
  private latest?: google.maps.GeocoderRequest;

  constructor() {
    inject(AddressSuggestionsDirective).suggestionSelected.subscribe(({ description, place_id }) => {
      this.field.value = description;
      void this.lookUp({ placeId: place_id }, (reason) => this.toasts.error(reason));
    });
    inject(DestroyRef).onDestroy(() => this.forgetChoice());
  }

  /** For a host whose form is sent: takes the typed text, for which no suggestion was taken. */
  async takeTyped(): Promise<void> {
    const address = this.field.value.trim();
    if (address && !this.latest) await this.lookUp({ address }, (reason) => this.problem.set(reason));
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
    this.value.set(value);
  }

  registerOnChange(report: (value: string) => void): void {
    this.reportToForm = report;
  }

  registerOnTouched(): void {
    // Leaving the field means nothing here: only a chosen place counts.
  }

  protected setValue(value: string): void {
    if (value === this.value()) return;
    this.value.set(value);
    this.reportToForm(value);
  }

  /** Typing on drops the place that is still being looked up. */
  protected forgetChoice(): void {
    this.latest = undefined;
    this.problem.set('');
  }

  private showAddress(): void {
    const address = this.address();
    this.field.value = (typeof address === 'string' ? address : address?.formatted_address) ?? '';
    this.setValue(this.field.value);
  }

  /** @param tell gets the reason when there is no such place */
  private async lookUp(request: google.maps.GeocoderRequest, tell: (reason: string) => void): Promise<void> {
    this.latest = request;
    let reason = notFoundText(this.field.value);
    try {
      const place = await this.maps.geocode(request);
      if (this.latest !== request) return;
      if (place?.formatted_address) return this.choose(place);
    } catch (failure) {
      Logger.error('The address could not be looked up', failure);
      reason = ADDRESS_NOT_ANSWERED;
    }
    if (this.latest !== request) return;
    this.latest = undefined;
    tell(reason);
  }

  private choose(place: google.maps.GeocoderResult): void {
    this.address.set(place.formatted_address);
    this.showAddress();
    this.onAutocompleteSelected.emit(place);
    const { location } = place.geometry;
    this.onLocationSelected.emit({ latitude: location.lat(), longitude: location.lng() });
  }
}

/** What a component imports for such a field. */
export const GOOGLE_MAPS_AUTOCOMPLETE = [AddressSuggestionsDirective, GoogleMapsAutocompleteDirective] as const;
