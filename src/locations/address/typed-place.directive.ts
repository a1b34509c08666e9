import { DestroyRef, Directive, ElementRef, inject, signal } from '@angular/core';
import {
  GoogleMapsAutocompleteDirective,
  NOT_LOOKED_UP,
} from '../../kit/address-field/google-maps-autocomplete.directive';
import { MapsService } from '../../kit/maps/maps.service';
import { Logger } from '../../shared/logger';
import { notFoundText } from './place-address';

/** For an address field in a form: once that is sent, the typed text counts like a suggestion that was taken. */
@Directive({
  selector: 'input[matGoogleMapsAutocomplete]',
  exportAs: 'qzTypedPlace',
  host: { '(input)': 'problem.set("")' },
})
export class TypedPlaceDirective {
  /** Why it is no place. */
  readonly problem = signal('');

  private readonly field = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
  private readonly leaving = inject(DestroyRef);
  private readonly maps = inject(MapsService);
  private readonly places = inject(GoogleMapsAutocompleteDirective);

  async take(): Promise<void> {
    const { value } = this.field;
    if (!value.trim()) return;
    let problem = notFoundText(value);
    try {
      const place = await this.maps.geocode({ address: value.trim() });
      // Another one may have been chosen meanwhile.
      if (this.leaving.destroyed || this.field.value !== value) return;
      if (place) return this.places.choose(place);
    } catch (failure) {
      Logger.error('A typed address could not be looked up', failure);
      problem = NOT_LOOKED_UP;
    }
    if (this.field.value === value) this.problem.set(problem);
  }
}
