import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  OnInit,
  computed,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { faCircleInfo } from '@fortawesome/free-solid-svg-icons/faCircleInfo';
import { faMagnifyingGlass } from '@fortawesome/free-solid-svg-icons/faMagnifyingGlass';
import { faXmark } from '@fortawesome/free-solid-svg-icons/faXmark';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { CustomerManager } from '../../core/customer/customer-manager';
import { DialogOpener } from '../../core/dialogs/dialog-opener';
import { IconComponent } from '../../core/display/icon.component';
import type { CustomerModel } from '../../core/models/customer';
import type { LocationData } from '../../core/rest/answers';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { GOOGLE_MAPS_AUTOCOMPLETE } from '../../kit/address-field/google-maps-autocomplete.directive';
import { TooltipDirective } from '../../kit/display/tooltip.directive';
import { Logger } from '../../shared/logger';
import { AddressManager } from '../address/address-manager';
import { type ChosenAddress, addressText } from '../address/address-text';
import { GeoAddressService } from '../address/geo-address.service';
import { type MapPlace, type PlaceAddress, notFoundText } from '../address/place-address';
import { UseMyLocationComponent } from './use-my-location.component';
import { openLocationPicker } from './open-location-picker';

/**
 * The address that offers are made for. It looks for one by itself, and the shopper can give another.
 *
 * `addressChanged` tells every address that the bar settles on, in one of several forms: `addressText` reads them all.
 */
@Component({
  selector: 'qz-product-offers-address',
  imports: [GOOGLE_MAPS_AUTOCOMPLETE, IconComponent, TooltipDirective, UseMyLocationComponent],
  templateUrl: './product-offers-address.component.html',
  styleUrls: ['./address-input.css', './product-offers-address.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductOffersAddressComponent implements OnInit {
  /** With it, the bar looks for no address by itself. */
  readonly initialAddress = input<string | null>(null);
  readonly showNote = input(true);
  readonly preventChangeButton = input(false);
  readonly showUseMyCurrentLocation = input(true);
  readonly title = input('Based on address:');
  readonly allowToChange = input(true);

  readonly addressChanged = output<ChosenAddress>();
  /** False: another part of the page has stored the address. Nothing: it may be used at once. */
  readonly addressSelected = output<boolean | void>();

  private readonly config = inject(ConfigManagerService);
  private readonly customers = inject(CustomerManager);
  private readonly dialogs = inject(DialogOpener);
  private readonly network = inject(VornNetService);
  private readonly locations = inject(AddressManager);
  private readonly addresses = inject(GeoAddressService);
  private readonly leaving = inject(DestroyRef);
  private readonly field = viewChild<ElementRef<HTMLInputElement>>('field');

  private readonly settled = signal<ChosenAddress | undefined>(undefined);
  /** While the shopper types, addresses that are still being looked for come too late. */
  private isTyping = false;
  private asked?: { readonly text: string; readonly answer: Promise<void> };

  protected readonly loading = signal(false);
  protected readonly failure = signal('');
  protected readonly address = computed(() => addressText(this.settled() ?? this.initialAddress()));
  protected readonly icons = { faCircleInfo, faMagnifyingGlass, faXmark };

  protected get showChangeButton(): boolean {
    return !this.preventChangeButton() && (this.config.isMarketplace || this.config.isConnected);
  }

  ngOnInit(): void {
    const changes = this.locations.addressChanged.subscribe((pair) => {
      // A page may have several bars, and the shopper one address. What is only guessed may differ.
      if (this.showChangeButton || this.locations.hasPicked) this.settle(pair);
      if (this.showChangeButton) this.addressSelected.emit(false);
    });
    this.leaving.onDestroy(() => changes.unsubscribe());
    if (this.initialAddress()) return;
    this.leaving.onDestroy(this.customers.onChange((customer) => this.useDefault(customer)));
    if (!this.settled()) void this.findAddress();
  }

  protected onAutocompleteSelected(place: MapPlace | PlaceAddress): void {
    const isTold = this.locations.storeAddress(place);
    if (!isTold || this.showChangeButton) this.settle(place);
  }

  /**
   * A typed address counts without a suggestion, too: there may be none. A host's button asks for it as soon as it is
   * pressed, when the field that was left is about to do the same.
   */
  async takeTyped(): Promise<void> {
    const text = this.field()?.nativeElement.value ?? '';
    if (!text.trim() || text === this.address()) return;
    if (this.asked?.text !== text) this.asked = { text, answer: this.lookUp(text) };
    await this.asked.answer;
  }

  private async lookUp(text: string): Promise<void> {
    const place = await this.addresses.placeOf(text.trim());
    this.asked = undefined;
    // Meanwhile he may have typed on, or taken a suggestion.
    if (this.field()?.nativeElement.value !== text) return;
    if (place) this.onAutocompleteSelected(place);
    else this.failure.set(notFoundText(text) + (this.address() && ` Still showing ${this.address()}.`));
  }

  protected onInput(): void {
    this.isTyping = true;
    this.failure.set('');
  }

  protected handleDelete(): void {
    const field = this.field()!.nativeElement;
    field.value = '';
    field.focus();
    // As if he had deleted it letter by letter: the host listens, too.
    field.dispatchEvent(new CustomEvent('input', { bubbles: true }));
  }

  protected async openMarketplaceAddressSelector(): Promise<void> {
    const place = await openLocationPicker(this.dialogs);
    if (!place) return;
    this.onAutocompleteSelected(place);
    this.addressSelected.emit();
  }

  private settle(address: ChosenAddress): void {
    this.isTyping = false;
    this.failure.set('');
    this.loading.set(false);
    this.settled.set(address);
    this.addressChanged.emit(address);
  }

  /** Looks where the shopper was last, and else where his connection seems to be. */
  private async findAddress(): Promise<void> {
    this.loading.set(true);
    try {
      const { address } = await firstValueFrom(this.locations.getLastLocation());
      if (this.isSettled) return;
      if (address) return this.settle(address);
      this.useDefault(this.customers.getCustomer());
      if (this.isSettled) return;
      const guess = guessedAddress(await this.network.getLocationData());
      if (this.isSettled || !guess) return;
      this.locations.storeAddress(guess, true);
      this.settle(guess);
      this.addressSelected.emit();
    } catch (failure) {
      // The shopper can say it himself.
      Logger.error('The location could not be guessed', failure);
    } finally {
      this.loading.set(false);
    }
  }

  private get isSettled(): boolean {
    return this.isTyping || this.settled() !== undefined;
  }

  /** The customer's own address, unless he has said on this page that he wants another one. */
  private useDefault({ default_address }: CustomerModel): void {
    const address = default_address?.full_address;
    if (!address || this.isTyping || this.locations.hasPicked || address === this.address()) return;
    this.settle(address);
  }
}

function guessedAddress({ city, state, zip, country_code, lat, lng }: LocationData): PlaceAddress | undefined {
  if (!zip) return undefined;
  const text = [city, zip, country_code].filter(Boolean).join(' ');
  return {
    skipFormatting: true,
    street_address: null,
    city: city ?? null,
    state: state ?? null,
    apt: null,
    street_number: null,
    zipcode: zip,
    full_address: text,
    formatted_address: text,
    country_code,
    place_id: null,
    location: { lat: lat ?? null, lng: lng ?? null },
  };
}
