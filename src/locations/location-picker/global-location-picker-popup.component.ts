/*
 * Runs the dialog in which a shopper names a place. One signal holds either typed text or a place
 * object; confirming turns text into a place, asks for stores that deliver there, hands their ids
 * to the marketplace service and closes with the place. When no place is found or a request fails,
 * the dialog stays open with the reason and may then be dismissed. The stored location, read at
 * the start, serves as a first proposal and is needed before declining is offered.
 */
import { DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { faMagnifyingGlass } from '@fortawesome/free-solid-svg-icons/faMagnifyingGlass';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { IconComponent } from '../../core/display/icon.component';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { GOOGLE_MAPS_AUTOCOMPLETE } from '../../kit/address-field/google-maps-autocomplete.directive';
import { SpinnerComponent } from '../../kit/display/spinner.component';
import { ProblemOfDirective } from '../../kit/forms/problem-of.directive';
import { MarketplaceService } from '../../kit/merchant/marketplace.service';
import { errorText } from '../../shared/error-text';
import { AddressManager, type LocationPair } from '../address/address-manager';
import { addressText } from '../address/address-text';
import { GeoAddressService } from '../address/geo-address.service';
import { type MapPlace, type PlaceAddress, notFoundText } from '../address/place-address';
import { UseMyLocationComponent } from './use-my-location.component';

const STORES_WANTED = 30;

/**
 * Accepts either a filled `zipcode` or a map place with a component of type `postal_code`. An
 * empty `zipcode` falls through to the second test, and a place without components comes out
 * false.
 */
const hasZipCode = (place: MapPlace | PlaceAddress): boolean =>
  'zipcode' in place && place.zipcode
    ? true
    : Boolean((place as MapPlace).address_components?.some(({ types }) => types.includes('postal_code')));

/**
 * Asks where the goods should go, and looks up which stores of the marketplace deliver there. Closes with the place that
 * was chosen.
 */
@Component({
  selector: 'qz-global-location-picker-popup',
  imports: [GOOGLE_MAPS_AUTOCOMPLETE, IconComponent, ProblemOfDirective, SpinnerComponent, UseMyLocationComponent],
  templateUrl: './global-location-picker-popup.component.html',
  styleUrls: ['./address-input.css', './global-location-picker-popup.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class GlobalLocationPickerPopupComponent {
  private readonly dialog = inject<DialogRef<MapPlace | PlaceAddress>>(DialogRef);
  private readonly addresses = inject(GeoAddressService);
  private readonly network = inject(VornNetService);
  private readonly config = inject(ConfigManagerService);
  private readonly marketplace = inject(MarketplaceService);

  /** A typed text, or a place with all that the map knows of it. */
  protected readonly address = signal<string | MapPlace | PlaceAddress>('');
  /**
   * Text only has to be more than blanks, since its zip code is unknown before the lookup; a place
   * object must already have one.
   */
  protected readonly isValid = computed(() => {
    const address = this.address();
    return typeof address === 'string' ? address.trim() !== '' : hasZipCode(address);
  });
  protected readonly originalAddress = signal<LocationPair | undefined>(undefined);
  protected readonly loadingMerchants = signal(false);
  protected readonly failure = signal('');
  /**
   * Besides the stored location it takes one reason to let the shopper go: stores already known,
   * none near the stored address, or a failure.
   */
  protected readonly canDecline = computed(
    () => this.originalAddress() && (this.marketplace.hasMerchants || this.hasNobodyNearby || this.failure() !== ''),
  );
  protected readonly magnifier = faMagnifyingGlass;

  constructor() {
    void this.readStored(inject(AddressManager));
  }

  /** The last search found no store: the shopper may look around all the same. */
  protected get hasNobodyNearby(): boolean {
    return this.marketplace.hasNoneNearby && Boolean(this.originalAddress()?.address);
  }

  /**
   * The old failure spoke of the former address. Closing, once unlocked by it, stays unlocked.
   */
  protected choose(address: string | MapPlace): void {
    this.failure.set('');
    this.address.set(address);
  }

  protected async confirm(): Promise<void> {
    // The loading flag doubles as a lock, so a second press during a search does nothing.
    if (!this.isValid() || this.loadingMerchants()) return;
    this.failure.set('');
    this.loadingMerchants.set(true);
    try {
      const place = await this.findPlace();
      if (!place) return;
      const { merchants } = await this.network.preferredMerchants({
        address: addressText(place),
        entityId: this.config.actualEntity?.id,
        slimMerchantData: true,
        limit: STORES_WANTED,
      });
      // Set before closing, so that the ids are in place when the dialog's result arrives.
      this.marketplace.setMarketplaceMerchantIds(merchants.map(({ merchant }) => merchant.id));
      this.dialog.close(place);
    } catch (failure) {
      this.fail(errorText(failure));
    } finally {
      // Runs after the early return too; otherwise the flag would stay set and block later
      // attempts.
      this.loadingMerchants.set(false);
    }
  }

  protected decline(): void {
    this.dialog.close();
  }

  /**
   * A place object passes as it is, since `confirm` has already checked its zip code. Undefined
   * means that the shopper has been answered here: by a failure text, or by the found place in the
   * field, which makes `isValid` false until more is given.
   */
  private async findPlace(): Promise<MapPlace | PlaceAddress | undefined> {
    const address = this.address();
    if (typeof address !== 'string') return address;
    const place = await this.addresses.placeOf(address.trim());
    if (!place) this.fail(notFoundText(address));
    else if (hasZipCode(place)) return place;
    // A town alone says too little: it shows what was found, and that more is needed.
    else this.address.set(place);
    return undefined;
  }

  /** A shopper who can't choose a place must still get past the question. */
  private fail(reason: string): void {
    this.failure.set(reason);
    // A dialog opened with closing disabled can from now on be left with Escape or a click beside
    // it.
    this.dialog.disableClose = false;
  }

  private async readStored(locations: AddressManager): Promise<void> {
    const stored = await firstValueFrom(locations.getLastLocation());
    this.originalAddress.set(stored);
    // The shopper may have typed or chosen something during the wait, which the stored address
    // must not overwrite.
    if (!this.address()) this.address.set(stored.address ?? '');
  }
}
