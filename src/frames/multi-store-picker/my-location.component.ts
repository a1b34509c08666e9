/*
 * Keeps one model, the shopper's place, and shows one of two views by it. While it is undefined
 * there are two ways to set it, a search for an address and the current location; once it is set,
 * the address appears with a button that clears it and so brings the search back. As a model it
 * can be bound both ways, so a parent sees each change and can set the place itself.
 */
import { ChangeDetectionStrategy, Component, model } from '@angular/core';
import { type FoundPlace, SearchAutoCompleteComponent, UseMyLocationComponent } from '../../locations';

/** Asks where the shopper is, and says so once it is known. */
@Component({
  selector: 'qz-my-location',
  imports: [SearchAutoCompleteComponent, UseMyLocationComponent],
  template: `
    @if (currentLocation(); as place) {
      <h2>Your Location</h2>
      <p data-hook="see-your-location-your-location-address">{{ place.stringAddress }}</p>
      <button type="button" data-hook="see-your-location-change-location" (click)="currentLocation.set(undefined)">
        Change Location
      </button>
    } @else {
      <div data-hook="set-your-location-content">
        <h2 tabindex="0">Enter an address to find the closest store</h2>
        <qz-search-auto-complete
          placeHolder="Enter your address"
          [useBorder]="true"
          [onlySuggestions]="true"
          (onPlaceSelection)="currentLocation.set($event)"
        />
        <qz-use-my-location
          data-hook="set-your-location-use-current-location"
          text="Use my current location"
          (found)="take($event)"
        />
      </div>
    }
  `,
  styles: `
    :host {
      display: block;
      padding: var(--qz-space-4) var(--qz-space-4) 0;
      text-align: center;
    }
    h2 {
      margin: 0 0 var(--qz-space-2);
      font-size: var(--qz-text-2);
      font-weight: var(--qz-weight-strong);
    }
    p {
      overflow: hidden;
      margin: 0;
      text-overflow: ellipsis;
      white-space: nowrap;
    }
    qz-search-auto-complete {
      display: block;
      margin-bottom: var(--qz-space-2);
      text-align: left;
    }
    button {
      min-height: 40px;
      border: 0;
      background: none;
      color: var(--qz-alt-words, var(--qz-main-alt));
      font: inherit;
      text-decoration: underline;
      cursor: pointer;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MyLocationComponent {
  readonly currentLocation = model<FoundPlace | undefined>();

  /**
   * The search hands over a place that fits the model as it is, but the current location comes as
   * a geocoder's result and has to be reshaped first.
   */
  protected take(place: google.maps.GeocoderResult): void {
    const { location } = place.geometry;
    // Coordinates of a geocoder's result are methods of its location, so they are called here to
    // store plain numbers. The three fields follow the spread and therefore win over fields of the
    // same name in the result.
    this.currentLocation.set({
      ...place,
      lat: location.lat(),
      lng: location.lng(),
      stringAddress: place.formatted_address,
    });
  }
}
