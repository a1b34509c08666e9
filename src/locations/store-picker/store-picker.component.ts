/*
 * Lets the shopper look for a store on a map and in a list, and hands the chosen one to
 * `onSelect`. Control runs in a circle: the start place, a found address or a move of the map sets
 * `search.area`, the stores for it come back through `picker`, and the map may then be fitted to
 * them. Two things keep the circle from feeding itself: `onMoved` starts no search for the map's
 * own moves, and `isToBeFitted` allows one fit for each question. Selecting a store withdraws that
 * permission, so a list that arrives later does not pull the map away from it.
 */
import { NgTemplateOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  type OnInit,
  type TemplateRef,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
  output,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { faMagnifyingGlass } from '@fortawesome/free-solid-svg-icons/faMagnifyingGlass';
import { DialogOpener } from '../../core/dialogs/dialog-opener';
import { IconComponent } from '../../core/display/icon.component';
import type { Identifier, ProductRecord } from '../../core/models/product-record';
import { sameId } from '../../core/models/same-id';
import { MODAL_PAGE } from '../../kit/dialogs/modal.service';
import { ModalPageComponent } from '../../kit/dialogs/modal-page.component';
import { SpinnerComponent } from '../../kit/display/spinner.component';
import { metresBetween } from '../../kit/maps/distance';
import type { Position } from '../../kit/maps/maps.service';
import { positionOf } from '../../kit/maps/position-of';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { windowWidth } from '../../core/utilities/window-width';
import { UseMyLocationComponent } from '../location-picker/use-my-location.component';
import { MapLocationService } from '../map/map-location.service';
import type { MarkerPictures } from '../map/merchant-marker-pictures';
import { type MapView, PinMapComponent } from '../map/pin-map.component';
import { MerchantCardDraggerDirective } from '../merchant-cards/merchant-card-dragger.directive';
import { MerchantCardFullComponent } from '../merchant-cards/merchant-card-full.component';
import { MerchantCardPlaceHolderComponent } from '../merchant-cards/merchant-card-place-holder.component';
import type { SupplyQuery } from '../store-lists/stores-list.service';
import type { FoundPlace } from '../store-search/search-auto-complete.component';
import { StorePickerSearchComponent } from '../store-search/store-picker-search.component';
import { StoreTypePickerComponent } from '../store-search/store-type-picker.component';
import { type ListedStore, placeOf } from '../store/listed-store';
import { MapPicker } from './map-picker';
import { DEFAULT_CENTER, StartPlaceService } from './start-place.service';
import { followsMap } from './store-request';
import { storeSearch } from './store-search';

/**
 * The map opens with this zoom and `start` writes the same one into the first area. A map that has
 * not been zoomed therefore compares as equal in `onMoved`.
 */
const START_ZOOM = 6;
/** What a map shows from there. The list does not wait for the map. */
const START_RADIUS = 500_000;
/** From its middle to the far islands, while nobody knows where the shopper is. */
const WHOLE_COUNTRY = 6_500_000;
/** Around an address there have to be stores to choose from. */
const NEARBY_RADIUS = 15_000;
/** A smaller move shows no other stores. */
const SMALL_MOVE = 100;
/**
 * At exactly 800 the window still counts as narrow; the inline search needs more.
 */
const WIDE = 800;
/** Here there is room beside the pins. */
const CLOSE_UP = 14;

/** Finds a store on a map: among those that have some products, or among the given ones. */
@Component({
  selector: 'qz-store-picker',
  imports: [
    IconComponent,
    LoadFailureComponent,
    MerchantCardDraggerDirective,
    MerchantCardFullComponent,
    MerchantCardPlaceHolderComponent,
    ModalPageComponent,
    NgTemplateOutlet,
    PinMapComponent,
    SpinnerComponent,
    StorePickerSearchComponent,
    StoreTypePickerComponent,
    UseMyLocationComponent,
  ],
  templateUrl: './store-picker.component.html',
  styleUrl: './store-picker.component.css',
  providers: [MapPicker],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StorePickerComponent implements OnInit {
  /** Stores by what they get and have ("supply_chain"), by the products around a place ("products"), or by their ids. */
  readonly type = input<string>();
  readonly merchantsIds = input<readonly Identifier[] | null>();
  readonly queryParams = input<SupplyQuery | null>();
  /** The store that the shopper buys from. */
  readonly currentMerchantId = input<Identifier>();
  /** Takes the chosen store. Without it, none can be chosen. */
  readonly onSelect = input<(store: ListedStore) => unknown>();
  readonly hasHeader = input<boolean>();
  /** The merchant's own pictures for pins. */
  readonly markers = input<MarkerPictures>();
  /** Somebody takes the shopper on to the checkout. */
  readonly canCheckout = input(false);
  /** Those from which he has something to buy there, where that is known. */
  readonly storesInCart = input<readonly Identifier[]>();

  readonly onGoToCheckout = output<ListedStore>();
  readonly onOpenProduct = output<ProductRecord>();

  /**
   * Provided by this component, so each store picker has its own stores, place and selection.
   */
  protected readonly picker = inject(MapPicker);
  private readonly startPlace = inject(StartPlaceService);
  private readonly location = inject(MapLocationService);
  private readonly dialogs = inject(DialogOpener);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  /**
   * Throws when it is read before the view exists. The effects in the constructor reach it only
   * after they have found a store in the list.
   */
  protected readonly map = viewChild.required(PinMapComponent);
  private readonly inlineSearch = viewChild(StorePickerSearchComponent);

  protected readonly searchIcon = faMagnifyingGlass;
  /**
   * Takes a function, because the inputs do not have their values yet while the fields are being
   * set up.
   */
  protected readonly search = storeSearch(() => ({
    type: this.type(),
    merchantsIds: this.merchantsIds(),
    queryParams: this.queryParams(),
  }));
  protected readonly shouldShowStoreTypePicker = computed(() => followsMap(this.type()));
  private readonly zoom = signal(START_ZOOM);
  /**
   * The pins depend on this yes or no instead of the zoom itself: going from 14 to 15 leaves it
   * unchanged and does not build them anew, going from 13 to 14 does.
   */
  private readonly shouldShowAvailabilityMarker = computed(() => followsMap(this.type()) && this.zoom() >= CLOSE_UP);
  /**
   * Gives the map a centre at once, as `start` has to wait for the server when no centre was kept.
   */
  protected readonly mapStart = signal<Position>(this.location.getCenter() ?? DEFAULT_CENTER);
  protected readonly startZoom = START_ZOOM;
  protected readonly merchantCardIsOpen = signal(false);
  protected readonly showInlineSearch = computed(() => windowWidth() > WIDE);
  /** The kinds of store lie under the search, not in its dialog. */
  protected readonly hasHighBar = computed(() => this.showInlineSearch() && this.shouldShowStoreTypePicker());
  /** The bar lies over the top of the map, the card over its foot, and what is open beside it. */
  protected readonly padding = computed(() => {
    // With the list open in a wide window, the left side gets 444 and the foot only 32. In a
    // narrow window it is 32 on the left and 160 at the foot, whatever is open.
    const isOpenBeside = this.showInlineSearch() && (this.merchantsListOpen() || this.merchantCardIsOpen());
    return {
      ...{ top: this.hasHighBar() ? 156 : 108, right: 32 },
      ...(isOpenBeside ? { bottom: 32, left: 444 } : { bottom: 160, left: 32 }),
    };
  });
  /** Without a map, the list is all there is. */
  protected readonly merchantsListOpen = linkedSignal(() => this.showInlineSearch() && this.map().isMissing());
  /** The list says itself what has become of the stores. */
  protected readonly isListShown = computed(
    () => this.merchantsListOpen() && !this.inlineSearch()?.showingMerchantCard(),
  );

  /** Suggestions come from the supply search only. */
  protected readonly supplyQuery = computed(() => (this.type() === 'supply_chain' ? this.queryParams() : undefined));
  /** The next list is the answer to a question, and the map shows all of it. */
  private isToBeFitted = true;
  private storePickerSearchModal?: { close(): void };

  /**
   * Styles are no signals, so `finishedFirstLoading` is read only to have the colour looked up
   * again once the first stores are there. An empty property gives the grey.
   */
  protected readonly color = computed(() => {
    this.picker.finishedFirstLoading();
    return getComputedStyle(this.host).getPropertyValue('--qz-alt-on-white').trim() || '#444444';
  });
  protected readonly pins = computed(() =>
    this.picker.pins(
      {
        currentId: this.picker.selectedMerchant()?.id,
        canAlwaysSelectStore: this.canAlwaysSelectStore(),
        markers: this.markers(),
        color: this.color(),
      },
      this.shouldShowAvailabilityMarker(),
    ),
  );

  constructor() {
    // Runs for each new answer. What `showAll` reads is untracked, or a change of the place or the
    // list would run it as well.
    effect(() => {
      if (this.picker.load.value()) untracked(() => this.showAll());
    });
    // Also runs once at the start, with the empty text.
    effect(() => {
      const text = this.search.searchValue();
      untracked(() => this.picker.reportSearch('searchChanged', text));
    });
    // Compared as text, because `onManualSelection` sets a new empty object each time. Two of them
    // in a row both give "{}", and the second is not reported.
    const kinds = computed(() => JSON.stringify(this.search.matcher()));
    effect(() => {
      const label = kinds();
      if (untracked(this.type) === 'supply_chain') untracked(() => this.picker.report('storeTypeChanged', label));
    });
    // Follows the id alone. The list is read untracked, so a list that arrives later does not
    // select the current store again and undo what the shopper has picked. If the store is not
    // listed yet, only its id is passed on.
    effect(() => {
      const id = this.currentMerchantId();
      this.picker.currentId.set(id);
      const store = untracked(() => this.picker.merchantList().find((one) => sameId(one.id, id)));
      if (store) untracked(() => this.select(store));
    });
  }

  ngOnInit(): void {
    void this.start();
  }

  /**
   * Sets the first area, unless something has happened while the place was being looked up. `find`
   * returns the constant itself when nobody knows the place, so comparing by identity is enough:
   * then the radius is 6,500,000, otherwise 500,000. A copy of the constant would get the small
   * radius.
   */
  private async start(): Promise<void> {
    const place = await this.startPlace.find();
    // Meanwhile the shopper may have found a place, or the map its stores.
    if (this.search.area() || this.picker.finishedFirstLoading()) return;
    this.mapStart.set(place);
    const radius = place === DEFAULT_CENTER ? WHOLE_COUNTRY : START_RADIUS;
    this.search.area.set({ ...place, zoom: START_ZOOM, radius });
  }

  /**
   * An empty list leaves the permission standing, so the next answer that has stores is still
   * fitted. After one fit it is used up, and further answers leave the map where the shopper has
   * moved it.
   */
  private showAll(): void {
    if (!this.isToBeFitted || !this.picker.merchantList().length) return;
    this.isToBeFitted = false;
    const place = this.picker.place();
    this.map().fit([...(place ? [place] : []), ...this.picker.places()]);
  }

  /**
   * Before the first stores are there only the zoom is taken over, so the map's first position
   * does not replace the kept centre. Later the centre is kept even after the map's own moves, but
   * only a move by the shopper can start a search.
   */
  protected onMoved({ center, zoom, radius, isOwnMove }: MapView): void {
    this.zoom.set(zoom);
    if (!this.picker.finishedFirstLoading()) return;
    const now = { ...center, zoom, radius };
    this.location.updateCenter(now);
    const before = this.search.area();
    if (isOwnMove || !followsMap(this.type())) return;
    const way = (before && metresBetween(before, center)) ?? Infinity;
    // Both must hold to skip the search: 60 metres at the same zoom change nothing, 60 metres with
    // a new zoom do. An unknown distance counts as infinite. An area set by `goTo` has no zoom, so
    // the shopper's first move after it is looked up however short it is.
    if (before?.zoom === zoom && way < SMALL_MOVE) return;
    // Reports must not tell the shopper's doorstep.
    const rounded = { lat: Number(center.lat.toFixed(2)), lng: Number(center.lng.toFixed(2)), zoom, radius };
    this.picker.report('mapCenterChanged', JSON.stringify(rounded));
    this.search.area.set(now);
  }

  /**
   * An id that the picker does not know is ignored. Where there is no inline search, only the
   * selection changes.
   */
  protected onMarkerClick(id: Identifier): void {
    const store = this.picker.find(id);
    if (!store) return;
    this.picker.report('markerClicked', store.name);
    this.picker.setSelectedMerchant(store);
    this.inlineSearch()?.showMerchantCard();
  }

  /**
   * Chooses the store straight away where `canSelectStore` allows it, and otherwise selects it
   * like a single click.
   */
  protected onMarkerDoubleClick(id: Identifier): void {
    const store = this.picker.find(id);
    if (!store) return;
    this.picker.report('markerDoubleClicked', store.name);
    if (this.canSelectStore(store)) this.onSelect()?.(store);
    else this.picker.setSelectedMerchant(store);
  }

  protected selectMerchant(store: ListedStore): void {
    this.picker.report('storeSelectedFromCard', store.name);
    this.onSelect()?.(store);
  }

  /**
   * In the supply search a store needs at least one available product; an empty or absent list
   * rules it out. For the other types `onSelect` is enough.
   */
  protected canSelectStore(store: ListedStore): boolean {
    return Boolean(this.onSelect()) && (this.type() !== 'supply_chain' || Boolean(store.available_products?.length));
  }

  protected isCurrent({ id }: ListedStore): boolean {
    return sameId(id, this.currentMerchantId());
  }

  /**
   * Compares with `false` because an unknown cart gives `undefined`, which must not pass for an
   * empty one. With stores 1 and 2 in the cart, store 9 is empty; with an empty list, each store
   * is.
   */
  protected isCartEmpty(store: ListedStore): boolean {
    return this.storesInCart()?.some((id) => sameId(id, store.id)) === false;
  }

  private canAlwaysSelectStore(): boolean {
    return !followsMap(this.type());
  }

  /**
   * The dialog is kept so that `closeStorePickerSearchModal` can reach it. Until the first one has
   * opened, closing does nothing.
   */
  protected async openStorePickerSearchModal(content: TemplateRef<unknown>): Promise<void> {
    this.storePickerSearchModal = await this.dialogs.show(() => content, {
      panelClass: MODAL_PAGE,
      autoFocus: 'input',
    });
  }

  protected closeStorePickerSearchModal(): void {
    this.storePickerSearchModal?.close();
  }

  /**
   * The radius reaches from the place to the corner of its viewport. `goTo` raises it to at least
   * 15,000, so a house with 200 metres gets 15,000 and a town with 40,000 keeps its own.
   */
  protected onPlaceSelection({ lat, lng, geometry }: FoundPlace): void {
    this.search.searchValue.set('');
    this.goTo({ lat, lng }, metresBetween({ lat, lng }, geometry.viewport.getNorthEast()) ?? 0);
  }

  protected onMyLocation(place: google.maps.GeocoderResult): void {
    const position = positionOf(place.geometry.location);
    if (position) this.goTo(position, 0);
  }

  /** Looks for stores around a place, and forgets which one was selected elsewhere. */
  private goTo(place: Position, radius: number): void {
    // The old selection goes and the place is set before the selected store is read again below.
    // If there is one then, the map shows it together with the place, otherwise the place alone.
    // The permission to fit is given before the area changes, so it is there when the answer
    // comes.
    this.picker.setSelectedMerchant(undefined);
    this.picker.place.set(place);
    if (followsMap(this.type())) {
      this.isToBeFitted = true;
      this.search.area.set({ ...place, radius: Math.max(radius, NEARBY_RADIUS) });
    }
    const store = this.picker.selectedMerchant();
    const next = store && placeOf(store);
    this.map().fit(next ? [place, next] : [place]);
  }

  protected onMerchantSelection(store: ListedStore): void {
    // Has to be worked out before the text is cleared. While there is a text, the list answers to
    // words and says nothing about the surroundings, so a store in it does not count as being
    // around.
    const isAround = !this.search.searchValue() && this.picker.merchantList().some(({ id }) => sameId(id, store.id));
    this.search.searchValue.set('');
    const place = placeOf(store);
    if (place && !isAround && followsMap(this.type())) this.search.area.set({ ...place, radius: NEARBY_RADIUS });
    this.select(store);
  }

  /**
   * The same words again do nothing. Empty words bring back the full list and leave selection and
   * place alone. New words drop both; in the supply search the fit waits for the answer, otherwise
   * the map is fitted at once to the places there are now.
   */
  protected onManualSelection(term: string): void {
    if (term === this.search.searchValue()) return;
    this.search.matcher.set({});
    this.search.searchValue.set(term);
    if (!term) return;
    this.picker.setSelectedMerchant(undefined);
    this.picker.place.set(undefined);
    if (this.type() === 'supply_chain') this.isToBeFitted = true;
    else this.map().fit(this.picker.places());
  }

  protected onShowOnMap(): void {
    this.picker.reportSearch('showOnMap', this.search.searchValue());
    this.map().fit(this.picker.places());
  }

  /**
   * Withdraws the permission first, so that stores loaded around this one do not move the map off
   * it. A store without a place is selected while the map stays where it is.
   */
  private select(store: ListedStore): void {
    this.isToBeFitted = false;
    this.picker.setSelectedMerchant(store);
    const place = placeOf(store);
    if (place) this.map().focusOn(place);
  }
}
