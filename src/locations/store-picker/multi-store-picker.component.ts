import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { SpinnerComponent } from '../../kit/display/spinner.component';
import type { Identifier } from '../../core/models/product-record';
import { sameId } from '../../core/models/same-id';
import type { Position } from '../../kit/maps/maps.service';
import { positionOf } from '../../kit/maps/position-of';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { Logger } from '../../shared/logger';
import { GeolocationService } from '../address/geolocation.service';
import { UseMyLocationComponent } from '../location-picker/use-my-location.component';
import type { MapPin } from '../map/map-pins';
import { mapMarkerIcons } from '../map/marker-pictures';
import type { MarkerPictures } from '../map/merchant-marker-pictures';
import { PinMapComponent } from '../map/pin-map.component';
import { MerchantCardDraggerDirective } from '../merchant-cards/merchant-card-dragger.directive';
import { MerchantCardFullComponent } from '../merchant-cards/merchant-card-full.component';
import { measuredStores } from '../store-lists/measured-stores';
import { StorePickerListComponent } from '../store-lists/store-picker-list.component';
import { StoresListService } from '../store-lists/stores-list.service';
import { type FoundPlace, SearchAutoCompleteComponent } from '../store-search/search-auto-complete.component';
import type { ListedStore } from '../store/listed-store';
import { MapPicker } from './map-picker';
import { DEFAULT_CENTER, StartPlaceService } from './start-place.service';

const START_ZOOM = 6;

const shopperPin = (position: Position, color: string): MapPin => ({
  ...{ id: 'shopper', title: 'Your location', position, size: 40, isAlone: true },
  picture: mapMarkerIcons.mapMarkerUser.replaceAll('{qz-main-alt}', encodeURIComponent(color)),
});

/** What is said where no store does it, by the names that the records of stores have for it. */
const NO_MATCH: Readonly<Record<string, readonly [string, string]>> = {
  delivery: ["We don't have delivery to your location.", 'Below is a list of other stores that offer delivery.'],
  pickup: [
    "We don't have a store located in your area.",
    'Below is a list of other stores that offer pickup and their distance from your location.',
  ],
  shipping: [
    'We do not support shipping to your location.',
    'Below is a list of other stores that offer shipment as service.',
  ],
};

/** Lets one choose among the stores of a chain, on a map or in a list with the nearest first. */
@Component({
  selector: 'qz-multi-store-picker',
  imports: [
    LoadFailureComponent,
    MerchantCardDraggerDirective,
    MerchantCardFullComponent,
    PinMapComponent,
    SearchAutoCompleteComponent,
    SpinnerComponent,
    StorePickerListComponent,
    UseMyLocationComponent,
  ],
  templateUrl: './multi-store-picker.component.html',
  styleUrls: ['./store-picker.component.css', './multi-store-picker.component.css'],
  providers: [MapPicker],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MultiStorePickerComponent {
  readonly merchantsIds = input<readonly Identifier[]>([]);
  /** "delivery", "pickup" or "shipping": only stores that do it. */
  readonly offerType = input<string>();
  /** The store that the shopper buys from. */
  readonly currentMerchantId = input<Identifier>();
  /** Where to begin. */
  readonly userAddress = input<string>();
  readonly startWithList = input(false);
  /** Without a header, the picker lies in a page that scrolls. */
  readonly hasHeader = input<boolean>();
  /** What the page around knows of the stores, for want of an answer. */
  readonly merchants = input<readonly ListedStore[]>([]);
  /** The merchant's own pictures for pins. */
  readonly markers = input<MarkerPictures>();
  /** Takes the id of the chosen store. */
  readonly onSelect = input<(storeId: Identifier) => unknown>();

  protected readonly picker = inject(MapPicker);
  private readonly geolocation = inject(GeolocationService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly startPlace = inject(StartPlaceService);
  private readonly stores = inject(StoresListService);
  private readonly map = viewChild.required(PinMapComponent);

  protected readonly startZoom = START_ZOOM;
  protected readonly mapStart = DEFAULT_CENTER;
  protected readonly padding = { top: 108, right: 32, bottom: 160, left: 32 };
  protected readonly locationPlaceHolder = signal('Enter your address...');
  protected readonly merchantCardIsOpen = signal(false);
  /** Without a map, the list is all there is. */
  protected readonly showStorePickerList = linkedSignal(() => this.startWithList() || this.map().isMissing());
  /** From where the stores are measured. */
  private readonly reference = signal<Position | undefined>(undefined);
  /** Where the shopper is, by his own address or his device. */
  private readonly userLocation = signal<Position | undefined>(undefined);
  private readonly noMatchingMerchants = computed(() => this.picker.load.state() === 'empty');
  /** That no store does what was asked, and what can be done about it. Others may be shown in place of none. */
  protected readonly noMatch = computed<readonly string[] | undefined>(() => {
    const type = this.offerType();
    if (!this.noMatchingMerchants()) return undefined;
    if (this.picker.merchantList().length) return NO_MATCH[type ?? ''];
    return type
      ? [`None of our stores supports ${type}.`, 'Please choose a different offer type.']
      : ['There are no stores here.'];
  });
  private readonly color = computed(() => {
    this.picker.finishedFirstLoading();
    return getComputedStyle(this.host).getPropertyValue('--qz-alt-on-white').trim() || '#444444';
  });
  protected readonly pins = computed(() => {
    const [shopper, color] = [this.userLocation(), this.color()];
    const stores = this.picker.pins({
      currentId: this.picker.selectedMerchant()?.id,
      canAlwaysSelectStore: true,
      markers: this.markers(),
      color,
    });
    return shopper ? [...stores, shopperPin(shopper, color)] : stores;
  });

  constructor() {
    const { picker } = this;
    picker.narrow.set((loaded) => {
      const type = this.offerType() as 'delivery' | 'pickup' | 'shipping' | undefined;
      const known = loaded.length ? loaded : this.merchants().filter((store) => type && store[type]);
      return measuredStores(known, this.reference());
    });
    effect(() => picker.currentId.set(this.currentMerchantId()));
    effect(() => {
      const address = this.userAddress();
      untracked(() => void this.start(address));
    });
    effect(() => {
      if (picker.load.value()) untracked(() => this.map().fit(picker.places()));
    });
  }

  protected isCurrent({ id }: ListedStore): boolean {
    return sameId(id, this.currentMerchantId());
  }

  protected async onPlaceSelection({ lat, lng }: FoundPlace): Promise<void> {
    this.selectNextTo({ lat, lng });
    // Others may serve that place.
    if (await this.onLocationReceived({ lat, lng })) this.picker.place.set({ lat, lng });
  }

  protected onUserLocation({ geometry }: google.maps.GeocoderResult): void {
    const place = positionOf(geometry.location);
    if (!place) return;
    this.reference.set(place);
    this.userLocation.set(place);
    this.selectNextTo(place);
    this.map().focusOn(place);
  }

  protected onMarkerClick(id: Identifier): void {
    const store = this.picker.find(id);
    if (!store) return;
    this.picker.report('markerClicked', store.name);
    this.picker.setSelectedMerchant(store);
  }

  protected onMerchantSelection(store: ListedStore): void {
    this.picker.setSelectedMerchant(store);
    this.showStorePickerList.set(false);
    const place = positionOf(store.positionLatLng);
    if (place) this.map().focusOn(place);
  }

  protected selectMerchant({ id, name }: ListedStore): void {
    this.picker.report('storeSelectedFromCard', name);
    // The next choice begins with the list.
    this.showStorePickerList.set(true);
    this.onSelect()?.(id);
  }

  protected onMarkerDoubleClick(id: Identifier): void {
    const store = this.picker.find(id);
    if (!store) return;
    this.picker.report('markerDoubleClicked', store.name);
    if (this.onSelect()) this.onSelect()!(store.id);
    else this.picker.setSelectedMerchant(store);
  }

  /** What was selected before lies elsewhere. */
  private selectNextTo(place: Position): void {
    this.picker.setSelectedMerchant(undefined);
    this.picker.place.set(place);
  }

  private async start(address: string | undefined): Promise<void> {
    if (!address) return void (await this.onLocationReceived(await this.startPlace.find()));
    try {
      const { lat, lng, formatted_address } = await this.geolocation.geocodeAddress(address);
      this.locationPlaceHolder.set(formatted_address);
      this.userLocation.set({ lat, lng });
      await this.onLocationReceived({ lat, lng });
    } catch (failure) {
      Logger.error("Can't get your address. ", failure);
      await this.onLocationReceived(await this.startPlace.find());
    }
  }

  /** Says whether the stores are those for that place, and no later one. */
  private onLocationReceived(found: Position): Promise<boolean> {
    // The middle of the country is no place from which one goes shopping.
    const place = found === DEFAULT_CENTER ? undefined : found;
    this.reference.set(place);
    const offerType = this.offerType() === 'pickup' ? 'pick_up' : this.offerType();
    return this.picker.load.run(() => this.stores.getByIds(this.merchantsIds(), offerType, place));
  }
}
