/*
 * Shows one store in a list and tells the parent by outputs when the shopper selects it, opens it
 * or wants it found on the map. What is displayed is derived from the inputs by computed signals,
 * so a new store or position updates the name, address, directions, hours and distance with no
 * further calls. Products are the exception: they are fetched only when the card changes to
 * peeked, through `ngOnChanges`, which hands `loadProducts` to the shared `load` state. That state
 * also decides whether a later opening fetches again.
 */
import {
  ChangeDetectionStrategy,
  Component,
  OnChanges,
  type SimpleChanges,
  booleanAttribute,
  computed,
  inject,
  input,
  output,
  signal,
} from '@angular/core';
import { faAngleLeft } from '@fortawesome/free-solid-svg-icons/faAngleLeft';
import { faAngleRight } from '@fortawesome/free-solid-svg-icons/faAngleRight';
import { faDiamondTurnRight } from '@fortawesome/free-solid-svg-icons/faDiamondTurnRight';
import { faLocationDot } from '@fortawesome/free-solid-svg-icons/faLocationDot';
import { faPhone } from '@fortawesome/free-solid-svg-icons/faPhone';
import { IconComponent } from '../../core/display/icon.component';
import { Product } from '../../core/models/product';
import type { ProductRecord } from '../../core/models/product-record';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { ToastService } from '../../core/toasts/toast.service';
import { NamedByDirective } from '../../kit/display/named-by.directive';
import { StopPropagationDirective } from '../../kit/display/stop-propagation.directive';
import { metresBetween, milesText } from '../../kit/maps/distance';
import { searchPage } from '../../kit/maps/map-pages';
import type { Position } from '../../kit/maps/maps.service';
import { positionOf } from '../../kit/maps/position-of';
import { latestLoad } from '../../kit/state/latest-load';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { ProductsCheckoutItemComponent } from '../../lines';
import { Logger } from '../../shared/logger';
import { addressLine } from '../address/place-address';
import { ClosestOpeningHoursComponent } from '../hours/closest-opening-hours.component';
import { isOpen } from '../hours/weekly-hours';
import { BusinessIconService } from '../map/business-icon.service';
import { offerTypeLabel } from '../store/offer-types';
import type { StoreRecord } from '../store/store-record';
import type { ItemAtStore } from './item-at-store';
import { StoreCartComponent } from './store-cart.component';
import { StoreDetailsComponent, type StoreInfoType } from './store-details.component';

/** A store in a list: what it is called, how far it is, until when it is open and what it offers. */
@Component({
  selector: 'qz-business-card',
  imports: [
    ClosestOpeningHoursComponent,
    IconComponent,
    LoadFailureComponent,
    NamedByDirective,
    ProductsCheckoutItemComponent,
    StopPropagationDirective,
    StoreCartComponent,
    StoreDetailsComponent,
  ],
  templateUrl: './business-card.component.html',
  styleUrl: './business-card.component.css',
  host: { '(click)': 'onPeek.emit(business())' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BusinessCardComponent implements OnChanges {
  /**
   * Being required, it throws when read before the parent has set it. The computed fields below
   * read it lazily, so they may be declared here; a plain field initializer could not read it.
   */
  readonly business = input.required<StoreRecord>();
  /** Position in the list: the card shows the number that the store's marker has on the map. */
  readonly index = input<number>();
  /** The shopper buys from this store. */
  readonly isCurrent = input(false, { transform: booleanAttribute });
  readonly isMarked = input(false, { transform: booleanAttribute });
  /** The list has opened this card. */
  readonly isPeeked = input(false, { transform: booleanAttribute });
  /** Products of this store, by their ids, to be shown when the card is open. */
  readonly leanProducts = input<readonly ProductRecord[] | null>();
  readonly shouldShowProducts = input(false, { transform: booleanAttribute });
  readonly shouldShowBusinessHours = input(false, { transform: booleanAttribute });
  readonly shouldUseIconAsLabel = input(false, { transform: booleanAttribute });
  /** Off, where there is no map to find the store on: the number is plain text. */
  readonly shouldShowFocusLocation = input(true, { transform: booleanAttribute });
  readonly isConnectedStoreMap = input(false, { transform: booleanAttribute });
  /** The store sells through the platform. */
  readonly isIntegrated = input(true, { transform: booleanAttribute });
  /** The shopper's cart as this store would fill it. */
  readonly cartProducts = input<readonly ItemAtStore[] | null>();
  readonly withImage = input(false, { transform: booleanAttribute });
  readonly hideContactActions = input(false, { transform: booleanAttribute });
  /** What one does with "this Store". */
  readonly accessorKeyword = input('Shop');
  readonly withStoreDetailsExpansion = input(false, { transform: booleanAttribute });
  readonly hideSelectButton = input(false, { transform: booleanAttribute });
  /** Where the shopper is, or looks for stores: the card tells how far it is from there. */
  readonly nearTo = input<Position>();

  readonly onSelect = output<StoreRecord>();
  /**
   * Emitted by the click listener on the host element, so a click inside the card counts as a peek
   * too, unless its propagation is stopped on the way up.
   */
  readonly onPeek = output<StoreRecord>();
  readonly onFocusLocation = output<StoreRecord>();

  private readonly network = inject(VornNetService);
  private readonly toasts = inject(ToastService);
  private readonly icons = inject(BusinessIconService);

  protected readonly faAngleLeft = faAngleLeft;
  protected readonly faAngleRight = faAngleRight;
  protected readonly placeIcon = faLocationDot;
  protected readonly phoneIcon = faPhone;
  protected readonly directionsIcon = faDiamondTurnRight;
  protected readonly offerTypeLabel = offerTypeLabel;

  /**
   * Holds the state, the result and the failure of the product request. `ngOnChanges` reads the
   * state to decide whether opening the card has to fetch.
   */
  protected readonly load = latestLoad<Product[]>();
  protected readonly isExpandedInfo = signal(false);
  /**
   * Has the same type and the same starting tab as the model of `StoreDetailsComponent`.
   */
  protected readonly selectedInfoType = signal<StoreInfoType>('info');

  /**
   * `||` rather than `??`, so that an empty display name falls back to the plain name as well.
   */
  protected readonly reflectedBusinessName = computed(() => this.business().display_name || this.business().name);
  protected readonly address = computed(() => addressLine(this.business().address));
  protected readonly legendIcon = computed(() => this.icons.getIconUrl(this.business(), 'legend'));
  /**
   * The store's own map link wins; otherwise a map search for its address line is built. With
   * neither, the value stays falsy, so there is nothing to link to.
   */
  protected readonly directions = computed(() => {
    const { reviews_services } = this.business();
    const address = this.address();
    return reviews_services?.google_map_url || (address && searchPage(address));
  });
  /**
   * One open day in the week is enough. A store with null or missing hours becomes an empty
   * object, in which no day is found, and so has none to show.
   */
  protected readonly hasHours = computed(
    () =>
      this.shouldShowBusinessHours() &&
      !this.isConnectedStoreMap() &&
      Object.values(this.business().business_hours ?? {}).some(isOpen),
  );
  /**
   * Needs both ends: without `nearTo`, or for a store whose position isn't known, the result is
   * undefined and not a distance of zero.
   */
  protected readonly distance = computed(() => {
    const from = this.nearTo();
    const place = positionOf(this.business());
    const metres = from && place && metresBetween(from, place);
    // Compared with null and not tested for truth, because 0 metres is a real distance that has to
    // be shown.
    return metres == null ? undefined : `${milesText(metres)} mi`;
  });
  /**
   * The current store can't be chosen again, and `hideSelectButton` overrules the rest. On a
   * connected store map a store must also be integrated: with `isConnectedStoreMap` true and
   * `isIntegrated` false the result is false, while off that map `isIntegrated` doesn't matter.
   */
  protected readonly canSelect = computed(
    () => !this.isCurrent() && !this.hideSelectButton() && (!this.isConnectedStoreMap() || this.isIntegrated()),
  );

  /**
   * `isPeeked` is in the changes only when that input has just changed, so other inputs changing
   * on an open card start no request.
   */
  ngOnChanges({ isPeeked }: SimpleChanges): void {
    // The change alone could also be a closing, hence the second look at the current value.
    const isOpened = isPeeked && this.isPeeked();
    // Products that are loading or already there are kept, so closing and reopening doesn't ask
    // twice. A failed load is in neither state, and the next opening tries again. Without lean
    // products there are no ids to ask for.
    if (!isOpened || !this.leanProducts()?.length || ['loading', 'ready'].includes(this.load.state())) return;
    void this.load.run(() => this.loadProducts());
  }

  /**
   * Takes only the ids from the lean products and asks the network for the records of this one
   * store, then wraps them in `Product`. It is run through `load`, which keeps track of its
   * outcome.
   */
  private async loadProducts(): Promise<Product[]> {
    try {
      // An empty array in `flatMap` adds nothing, so records without an id drop out instead of
      // sending undefined.
      const ids = (this.leanProducts() ?? []).flatMap(({ id }) => id ?? []);
      const { products } = await this.network.search([this.business().id], ids, true);
      // A product with no option or no quantity counts as 0 and sinks to the end.
      const inStock = ({ option }: Product) => option?.quantity ?? 0;
      // Descending by stock: quantities 0, 2 and 5 come out as 5, 2, 0. The sort is stable, so
      // equal quantities keep the order of the answer.
      return products.map((record) => new Product(record)).sort((one, other) => inStock(other) - inStock(one));
    } catch (failure) {
      Logger.error('[BusinessCardComponent] loadProductsError', failure);
      this.toasts.error('Error loading products');
      // Thrown on so that `load` sees the failure. Swallowed here, it would look like a finished
      // load, and reopening the card would not ask again.
      throw failure;
    }
  }
}
