/*
 * Shows one search box in one of two modes and tells the host what was entered. In text mode the
 * native input events go straight out. In address mode typing is kept in `address` and looked at
 * again after a pause, while a suggestion or the device's location goes through `choose`, which
 * writes `address` itself. Since both ways share that signal, a choice makes a pending typed text
 * outdated.
 */
import { ChangeDetectionStrategy, Component, inject, input, output, signal, viewChild } from '@angular/core';
import { faMagnifyingGlass } from '@fortawesome/free-solid-svg-icons/faMagnifyingGlass';
import { IconComponent } from '../../core/display/icon.component';
import { GOOGLE_MAPS_AUTOCOMPLETE } from '../../kit/address-field/google-maps-autocomplete.directive';
import { NamedByDirective } from '../../kit/display/named-by.directive';
import { debounced } from '../../kit/state/debounced';
import { GeoAddressService } from '../address/geo-address.service';
import type { PlaceAddress } from '../address/place-address';
import { TypedPlaceDirective } from '../address/typed-place.directive';
import { UseMyLocationComponent } from '../location-picker/use-my-location.component';

/**
 * Milliseconds without a key before typed text counts as finished; "02134" typed in one go is
 * emitted once, not digit by digit.
 */
const PAUSE_MS = 750;

/** The search above a list of stores: by name, or by the place around which they lie. */
@Component({
  selector: 'qz-business-picker-search',
  imports: [GOOGLE_MAPS_AUTOCOMPLETE, IconComponent, NamedByDirective, TypedPlaceDirective, UseMyLocationComponent],
  template: `
    <form class="qz-field" role="search" aria-label="Stores" (submit)="$event.preventDefault(); typedPlace()?.take()">
      <qz-icon [icon]="searchIcon" />
      @if (searchMode() === 'text') {
        <span #words hidden>Search account name</span>
        <input
          type="text"
          placeholder="Search account name..."
          aria-label="search-merchants-input"
          [qzNamedBy]="words"
          autocomplete="off"
          enterkeyhint="search"
          (input)="onTextChange.emit($event)"
        />
      } @else if (searchMode() === 'address') {
        @if (isLimitedGeocoding()) {
          <!-- A number box would drop the zero with which some zip codes begin. -->
          <input
            #zipcode
            type="text"
            inputmode="numeric"
            autocomplete="postal-code"
            enterkeyhint="search"
            placeholder="Enter a zip code"
            aria-label="Zip code"
            [value]="address()"
            (input)="onType(zipcode.value)"
          />
        } @else {
          <input
            #place
            matGoogleMapsAutocomplete
            type="text"
            enterkeyhint="search"
            placeholder="Enter an address or zip code"
            aria-label="Address or zip code"
            country="us"
            [types]="['geocode']"
            [address]="address()"
            (input)="onType(place.value)"
            (onAutocompleteSelected)="choose($event)"
          />
        }
        <p class="qz-problem" role="alert">{{ typedPlace()?.problem() || problem() }}</p>
      }
    </form>
    @if (searchMode() === 'address') {
      <qz-use-my-location [withText]="!inlineMode()" (found)="choose($event)" />
    }
  `,
  styleUrls: ['../location-picker/address-input.css', './business-picker-search.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BusinessPickerSearchComponent {
  /**
   * "text" or "address"; with another value, or none, the form holds nothing but its icon.
   */
  readonly searchMode = input<string>();
  /** With little room, the button for the current location is an icon. */
  readonly inlineMode = input(true);
  /** Asks for a zip code only, which needs no maps. */
  readonly isLimitedGeocoding = input(false);
  /** What the host found wrong with the address that it got last. */
  readonly problem = input('');

  /**
   * The native event of each keystroke, without a pause; the host reads the text from its target.
   */
  readonly onTextChange = output<Event>();
  /** An address, the text "02134, US", or nothing once the box was emptied. */
  readonly onAddressChange = output<PlaceAddress | string | undefined>();

  protected readonly searchIcon = faMagnifyingGlass;
  /**
   * What the address box shows, and also the mark by which `takeText` tells whether its text still
   * counts.
   */
  protected readonly address = signal('');
  /**
   * Its own message goes before the host's `problem` in the alert, as the template joins the two
   * with ||.
   */
  protected readonly typedPlace = viewChild(TypedPlaceDirective);
  private readonly addresses = inject(GeoAddressService);

  /**
   * With "12 Main" typed and a suggestion chosen within the pause, `address` already holds the
   * full address, so the late call stops at the comparison and cannot overwrite the choice.
   */
  private readonly takeText = debounced(PAUSE_MS, (text: string) => {
    // Something was chosen meanwhile.
    if (text !== this.address()) return;
    // Emptying is reported in both address boxes. Other text is emitted for zip codes alone; with
    // the maps box, the host hears nothing until a place is chosen.
    if (!text) this.onAddressChange.emit(undefined);
    else if (this.isLimitedGeocoding()) this.onAddressChange.emit(`${text}, US`);
  });

  protected onType(text: string): void {
    this.address.set(text);
    this.takeText(text);
  }

  /**
   * A message about earlier typing is cleared first, because a location found by the device does
   * not come from the box. A null from the formatting becomes undefined, as the output knows no
   * null.
   */
  protected choose(place: google.maps.GeocoderResult): void {
    this.typedPlace()?.problem.set('');
    this.address.set(place.formatted_address);
    this.onAddressChange.emit(this.addresses.autocompleteFormat(place) ?? undefined);
  }
}
