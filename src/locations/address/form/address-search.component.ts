/*
 * Lets the customer name a place by device position, by a suggestion of the map or, through a
 * link, by hand. The parent's entry decides which of these are offered and how the texts read.
 * Position and suggestion both end in placeChosen, while typed text leaves through typedByHand,
 * either from the link or when the field's directive reports the map missing. Submitting the form
 * emits nothing by itself: it stops the page from reloading and calls take() on the directive,
 * whose problem text is shown below the field.
 */
import { ChangeDetectionStrategy, Component, type ElementRef, inject, input, output, viewChild } from '@angular/core';
import { AnalyticsManager } from '../../../core/analytics/analytics-manager';
import { GOOGLE_MAPS_AUTOCOMPLETE } from '../../../kit/address-field/google-maps-autocomplete.directive';
import { UseMyLocationComponent } from '../../location-picker/use-my-location.component';
import type { MapPlace } from '../place-address';
import { TypedPlaceDirective } from '../typed-place.directive';

/** In which ways an address may come besides the map's suggestions. */
export interface AddressEntry {
  /** From where the customer's device is. */
  readonly hasPosition?: boolean;
  /** Typed in full. The map then only warns of what it doesn't know. */
  readonly isByHand?: boolean;
  /** Nobody drives there, and a post office box is on no map. */
  readonly isForBills?: boolean;
}

/** The first step of an address form: finding the place. */
@Component({
  selector: 'qz-address-search',
  imports: [GOOGLE_MAPS_AUTOCOMPLETE, TypedPlaceDirective, UseMyLocationComponent],
  template: `
    @if (entry().hasPosition) {
      <qz-use-my-location [withText]="true" [isExact]="true" (found)="choosePosition($event)" />
      <p>Or</p>
    }
    <form (submit)="$event.preventDefault(); place.take()">
      <label>
        {{
          entry().isForBills
            ? 'Start typing your full address and choose one of the suggestions:'
            : "Enter recipient's address"
        }}
        <input
          #field
          #place="qzTypedPlace"
          matGoogleMapsAutocomplete
          type="text"
          data-hook="address-input-autocomplete"
          country="us"
          [placeholder]="
            entry().isForBills
              ? 'Enter street address and zip code'
              : 'Start typing your full address and choose one of the suggestions'
          "
          [types]="['geocode']"
          (mapMissing)="typedByHand.emit($event)"
          (onAutocompleteSelected)="placeChosen.emit($event)"
        />
      </label>
      <p class="qz-error" role="alert">{{ place.problem() }}</p>
    </form>
    @if (!entry().isForBills) {
      <p>
        If you can't find the address, it's probably because it's not updated on Google maps. In this case, you may
        choose a close by address and specify the exact address on the order notes.
      </p>
    }
    @if (entry().isByHand) {
      <p>
        {{ entry().isForBills ? 'If you’re having trouble finding your billing address or are using a PO Box,' : 'Or' }}
        <button type="button" class="qz-link-button" (click)="typedByHand.emit(field.value)">click here</button> to
        enter it manually
      </p>
    }
    @if (showCancel()) {
      <button type="button" class="qz-button-outline" (click)="left.emit()">Cancel</button>
    }
  `,
  styleUrls: ['../../../kit/forms/text-field.css', '../../../kit/forms/link-button.css'],
  styles: `
    :host {
      display: grid;
      gap: var(--qz-space-4);
      justify-items: start;
    }
    form {
      width: 100%;
    }
    input {
      text-overflow: ellipsis;
    }
    .qz-error:not(:empty) {
      margin-top: var(--qz-space-1);
    }
    p {
      margin: 0;
      color: var(--qz-ink-soft);
      font-size: var(--qz-text-1);
    }
    /* As high as a finger, without moving the lines around it apart. */
    .qz-link-button {
      min-height: 0;
      margin: -12px 0;
      padding: 12px 0;
    }
    .qz-button-outline {
      margin: 0;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AddressSearchComponent {
  /**
   * Fields left out count as off, so an empty object leaves the search field and the note on
   * nearby addresses. isForBills changes the wording and hides that note, but the link for manual
   * entry still needs isByHand.
   */
  readonly entry = input.required<AddressEntry>();
  readonly showCancel = input(true);

  /**
   * Gets suggestions straight from the template and device positions through choosePosition. Every
   * field of MapPlace is optional, so a listener has to cope with a place that lacks some.
   */
  readonly placeChosen = output<MapPlace>();
  /** What he has typed so far, when the map is missing or doesn't know the address. */
  readonly typedByHand = output<string>();
  /**
   * Nothing is cleared on Cancel; closing this step is up to the listener.
   */
  readonly left = output();

  private readonly analytics = inject(AnalyticsManager);
  private readonly field = viewChild.required<ElementRef<HTMLElement>>('field');

  /**
   * For the parent to call once the view has rendered; before that the required query throws.
   */
  focus(): void {
    this.field().nativeElement.focus();
  }

  /**
   * Only this way of finding a place is tracked here; a chosen suggestion goes out without an
   * event from this component.
   */
  protected choosePosition(place: google.maps.GeocoderResult): void {
    this.analytics.trackEvent({ category: 'Customer', action: 'Address', label: 'GPS Location' });
    // The cast settles the types and converts nothing: the geocoder's result goes out as it came,
    // with a location whose lat and lng are methods.
    this.placeChosen.emit(place as MapPlace);
  }
}
