import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  Injector,
  afterNextRender,
  booleanAttribute,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { faBars } from '@fortawesome/free-solid-svg-icons/faBars';
import { IconComponent } from '../../core/display/icon.component';
import type { Identifier } from '../../core/models/product-record';
import { SpinnerComponent } from '../../kit/display/spinner.component';
import type { Position } from '../../kit/maps/maps.service';
import { positionOf } from '../../kit/maps/position-of';
import { debounced } from '../../kit/state/debounced';
import { recordFrom } from '../../kit/state/record-input';
import { ObserveVisibilityDirective } from '../../product';
import { historyEntry } from '../../shared/history-entry';
import { leavePage } from '../../shared/leave-page';
import { AddressManager } from '../address/address-manager';
import type { PlaceAddress } from '../address/place-address';
import { ConnectedService } from '../current-store/connected.service';
import { SwitchMerchantModalComponent } from '../current-store/switch-merchant-modal.component';
import { MapComponent } from '../map/map.component';
import { MapLegendComponent } from '../map/map-legend.component';
import { OfferTypesSelectorComponent } from '../map/offer-types-selector.component';
import { BusinessCardComponent } from '../store-card/business-card.component';
import { StoreListComponent } from '../store-card/store-list.component';
import { BusinessPickerSearchComponent } from '../store-search/business-picker-search.component';
import type { StoreRecord } from '../store/store-record';
import { type ConnectedEntry, ConnectedStores, type StoresRequest } from './connected-stores';

const PAUSE_MS = 1000;
/** Cards cost far more than markers: the rest of a long list follows when one scrolls there. */
const CARDS_AT_A_TIME = 20;
const LIST_WANTED = 'qz_storeListWanted';

/** Stores and bars around the shopper that carry a supplier's products, on a map and in a list. */
@Component({
  selector: 'qz-connected-store-map',
  imports: [
    BusinessCardComponent,
    BusinessPickerSearchComponent,
    IconComponent,
    MapComponent,
    MapLegendComponent,
    ObserveVisibilityDirective,
    OfferTypesSelectorComponent,
    SpinnerComponent,
    StoreListComponent,
    SwitchMerchantModalComponent,
  ],
  templateUrl: './connected-store-map.component.html',
  styleUrl: './connected-store-map.component.css',
  providers: [ConnectedStores],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ConnectedStoreMapComponent {
  /** The supplier whose products the stores carry. */
  readonly entityId = input<Identifier>('');
  /** Which products count, such as `{"ids": [61, 62]}`. */
  readonly productParams = input<StoresRequest['products'] | string>();
  /** Leads from each store to its own page of the product, in place of listing what it has. */
  readonly isDestinationsMode = input(false, { transform: booleanAttribute });

  protected readonly around = inject(ConnectedStores);
  private readonly connected = inject(ConnectedService);
  private readonly injector = inject(Injector);
  private readonly products = recordFrom<StoresRequest['products']>(this.productParams);
  private readonly request = computed<StoresRequest>(() => ({
    entityId: this.entityId(),
    products: this.products() ?? {},
    isDestinationsMode: this.isDestinationsMode(),
  }));
  private readonly map = viewChild.required(MapComponent);
  private readonly switchQuestion = viewChild.required(SwitchMerchantModalComponent);
  private readonly scroller = viewChild<ElementRef<HTMLElement>>('scroller');

  protected readonly listIcon = faBars;
  protected readonly mapCenter = linkedSignal(() => this.around.place());
  protected readonly peekedId = signal<Identifier | undefined>(undefined);
  protected readonly markedId = signal<Identifier | undefined>(undefined);
  /** Whoever looks at a store's own page shops there from then on, for which this page is loaded anew. */
  private readonly isListWanted = signal(historyEntry.get(LIST_WANTED) as boolean | undefined);
  /** Without a map, the list is all there is; and it says why there are no stores. */
  protected readonly isBusinessListActive = computed(
    () => this.isListWanted() ?? (this.map().isMissing() || this.around.load.state() === 'failed'),
  );

  private readonly numberOfCards = signal(CARDS_AT_A_TIME);
  protected readonly cards = computed(() => this.around.stores().slice(0, this.numberOfCards()));
  protected readonly none = computed(() => {
    if (this.around.stores().length || !this.around.load.value()) return undefined;
    return this.around.selectedOfferTypes().length ? 'No results for the selected filters' : 'No stores here yet';
  });

  private readonly loadSoon = debounced(PAUSE_MS, () => void this.around.loadAgain());
  protected readonly onCenter = debounced(PAUSE_MS, (center: Position) => {
    this.around.moveTo(center);
    this.loadSoon();
  });
  protected readonly onRadius = debounced(PAUSE_MS, (radius: number) => {
    if (this.around.see(radius)) this.loadSoon();
  });

  constructor() {
    const start = () => void this.around.start(this.request());
    const changes = inject(AddressManager).addressChanged.subscribe(start);
    const ends = [
      () => changes.unsubscribe(),
      this.connected.listenToCartError({ openDialog: (store) => this.switchQuestion().openDialog(store) }),
      this.connected.listenToNoRemainingStockError(),
    ];
    inject(DestroyRef).onDestroy(() => ends.forEach((end) => end()));
    // Some pages place the element first, and then say whose products it is about.
    effect(() => {
      this.request();
      untracked(start);
    });
    effect(() => {
      this.around.stores();
      untracked(() => this.keepPlace());
    });
  }

  protected toggleList(isWanted: boolean): void {
    this.isListWanted.set(isWanted);
    historyEntry.set(LIST_WANTED, isWanted);
  }

  protected onAddress(address: PlaceAddress | string | undefined): void {
    const place = positionOf(typeof address === 'object' ? address.location : undefined);
    if (!place) return;
    this.around.lookAround(place);
    this.loadSoon();
  }

  /** A card was opened: the map shows its store, too. */
  protected onCard(store: ConnectedEntry): void {
    const position = positionOf(store);
    if (position) this.mapCenter.set(position);
    this.peekedId.set(undefined);
    this.map().handleMarkerClick(store);
    const url = this.around.urlOf(store);
    if (url) leavePage(url, { newWindow: true });
  }

  protected onMarker(store: StoreRecord): void {
    this.markedId.set(store.id);
    if (store.is_integrated) this.toggleList(true);
    if (this.isBusinessListActive()) this.peek(store);
  }

  protected showMoreCards(): void {
    this.numberOfCards.update((number) => number + CARDS_AT_A_TIME);
  }

  /** Opens the store's card, or closes it. In either case it is the first that one sees of the list. */
  private peek({ id, is_integrated }: StoreRecord): void {
    const mayOpen = is_integrated && !this.isDestinationsMode() && this.peekedId() !== id;
    this.peekedId.set(mayOpen ? id : undefined);
    const index = this.around.stores().findIndex((store) => store.id === id);
    this.numberOfCards.update((number) => Math.max(number, index + CARDS_AT_A_TIME));
    const write = () => this.scroller()?.nativeElement.scrollTo({ top: this.markedCard?.offsetTop });
    afterNextRender({ write }, { injector: this.injector });
  }

  private get markedCard(): HTMLElement | null | undefined {
    return this.scroller()?.nativeElement.querySelector<HTMLElement>('.qz-marked');
  }

  /** The list is sorted anew when the map has moved: what the shopper looks at stays where it is, and so does the focus. */
  private keepPlace(): void {
    const scroller = this.scroller()?.nativeElement;
    if (!scroller) return;
    const { activeElement } = document;
    const focused = scroller.contains(activeElement) ? (activeElement as HTMLElement) : undefined;
    const top = (this.markedCard?.offsetTop ?? NaN) - scroller.scrollTop;
    const write = () => {
      const card = this.markedCard;
      if (card && Math.abs(top) < scroller.clientHeight) {
        scroller.scrollTo({ top: card.offsetTop - top, behavior: 'instant' });
      }
      if (document.activeElement !== focused) focused?.focus({ preventScroll: true });
    };
    afterNextRender({ write }, { injector: this.injector });
  }
}
