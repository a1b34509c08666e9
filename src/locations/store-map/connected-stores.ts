/*
 * Keeps the search for stores around a place: where to look, what was found and which filters
 * apply. A search begins with start, which finds the shopper, sets the centre and fetches; it must
 * come first, because fetching relies on the request it stores. Later, lookAround, moveTo and see
 * merely note a new place or radius, and loadAgain sends a request if these differ from the last
 * one. Filters work on what is loaded and cause no request.
 */
import { Injectable, computed, inject, signal } from '@angular/core';
import type { Identifier, ProductRecord } from '../../core/models/product-record';
import type { ConnectedStore } from '../../core/rest/answers';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { ToastService } from '../../core/toasts/toast.service';
import { metresBetween } from '../../kit/maps/distance';
import type { Position } from '../../kit/maps/maps.service';
import { positionOf } from '../../kit/maps/position-of';
import { latestLoad } from '../../kit/state/latest-load';
import { overBack } from '../../kit/state/over-back';
import { Logger } from '../../shared/logger';
import type { OfferType } from '../../shared/offer-types';
import { AddressManager } from '../address/address-manager';
import { BARS, type BusinessKey, LIQUOR_STORE } from '../map/business-icon.service';
import { offerTypesOf } from '../store/offer-types';
import type { StoreRecord } from '../store/store-record';
import { productUrlsByStore } from './product-urls';

export interface ConnectedEntry extends StoreRecord {
  /**
   * Just the integrated products, and none at all in destinations mode, where each store leads to
   * a page instead.
   */
  readonly products: readonly ProductRecord[];
  /**
   * True for liquor stores with at least one integrated product. A bar stays false even if it has
   * some.
   */
  readonly is_integrated: boolean;
  readonly offer_types: readonly OfferType[];
}

export interface StoresRequest {
  readonly entityId: Identifier;
  readonly products: { readonly ids?: readonly Identifier[]; readonly [key: string]: unknown };
  readonly isDestinationsMode: boolean;
}

interface Found {
  readonly stores: readonly ConnectedEntry[];
  /**
   * Pages by the store's id as text; empty outside destinations mode.
   */
  readonly urls: ReadonlyMap<string, string>;
}

const STORE_FIELDS = [
  'name',
  'nickname',
  'display_name',
  'accept_orders',
  'address',
  'email',
  'phone_number',
  'business_hours',
  'delivery_hours',
  // Hours are those of the store's own clock.
  'timezone',
  'merchant_type',
  'pickup',
  'delivery',
  'shipping',
  'storefront_info',
];
const START_RADIUS = 15_000;

const NO_LOCATION = "We weren't able to determine your location, please enter an address";
const NO_STORES = "We've encountered an error when attempting to find stores around you, please try again later.";

/** Whether the store is of one of the kinds. */
const isAmong = ({ merchant_type, is_integrated }: ConnectedEntry, kinds: readonly BusinessKey[]): boolean =>
  (kinds.includes('localBar') && BARS.includes(merchant_type)) ||
  (merchant_type === LIQUOR_STORE && kinds.includes(is_integrated ? 'onlineStore' : 'localStore'));

/** The stores around a place that carry a supplier's products. */
@Injectable()
export class ConnectedStores {
  private readonly network = inject(VornNetService);
  private readonly addresses = inject(AddressManager);
  private readonly toasts = inject(ToastService);
  private request?: StoresRequest;
  private radius = START_RADIUS;
  /**
   * The middle of the next search. It follows the map, whereas the place stays where the shopper
   * is or wants to be.
   */
  private center?: Position;
  /** The place and radius of the latest request, unless it failed. */
  private asked = '';

  readonly load = latestLoad<Found>(({ stores }) => !stores.length);
  /** Where the shopper is, or wants to be: distances count from here, and the map begins here. */
  readonly place = signal<Position | undefined>(undefined);
  readonly selectedOfferTypes = signal<readonly string[]>([]);
  readonly selectedKeys = signal<readonly BusinessKey[]>(['localBar', 'localStore', 'onlineStore']);

  /**
   * A store must offer all chosen types but be of just one of the chosen kinds: pickup and
   * delivery together leave stores that do both.
   */
  readonly stores = computed(() => {
    const offerTypes = this.selectedOfferTypes();
    return (this.load.value()?.stores ?? []).filter(
      (store) =>
        offerTypes.every((type) => store.offer_types.some((offered) => offered === type)) &&
        isAmong(store, this.selectedKeys()),
    );
  });

  /** Begins where the shopper is. */
  async start(request: StoresRequest): Promise<void> {
    // Set before the first wait, so that an older start can tell by identity that a newer one has
    // replaced it.
    this.request = request;
    await this.load.run(async () => {
      // Remembered to notice a move during the search for the shopper: a centre chosen meanwhile
      // is kept and fetched in place of the one found.
      const before = this.center;
      const place = await this.locate();
      // A newer request gets only its own stores.
      if (request !== this.request) return { stores: [], urls: new Map() };
      // The shopper may have chosen one meanwhile.
      if (this.center === before) this.lookAround(place);
      return this.fetch();
    });
  }

  /** The shopper looks for stores around another place. */
  lookAround(place: Position): void {
    this.place.set(place);
    this.center = place;
  }

  /** The map shows another part of the country. */
  moveTo(center: Position): void {
    this.center = center;
  }

  /** Says whether more can be seen than before. */
  see(radius: number): boolean {
    // Compares with the latest radius, not the widest so far: going from 15000 to 5000 gives
    // false, and from there to 10000 gives true.
    const isWider = radius > this.radius;
    this.radius = radius;
    return isWider;
  }

  /** Unless these stores were asked for already: a map that was moved by the page reports that as well. */
  async loadAgain(): Promise<void> {
    if (this.center && this.key !== this.asked) await this.load.run(() => this.fetch());
  }

  urlOf({ id }: StoreRecord): string | undefined {
    return this.load.value()?.urls.get(String(id));
  }

  private get key(): string {
    // Rounding to five decimals, about a metre, keeps tiny shifts of the map from causing a
    // request. The text is never empty, so it differs from the cleared value after a failure.
    return JSON.stringify([this.center?.lat.toFixed(5), this.center?.lng.toFixed(5), Math.round(this.radius)]);
  }

  private async locate(): Promise<Position> {
    try {
      // The estimate is requested only if the last location yields no position. If either lookup
      // throws, the search for a place ends in the message below.
      const place =
        positionOf(await this.addresses.getLastLocationCoordinates()) ?? positionOf(await this.estimatedPlace());
      if (place) return place;
      throw new Error('Nobody knows where the shopper is');
    } catch (failure) {
      Logger.error('[ConnectedStoreMapComponent] loadUserLocationError', failure);
      this.toasts.error(NO_LOCATION);
      throw new Error(NO_LOCATION, { cause: failure });
    }
  }

  private async estimatedPlace(): Promise<unknown> {
    const { latitude: lat, longitude: lng } = await this.network.getLocationData();
    return { lat, lng };
  }

  private async fetch(): Promise<Found> {
    const { entityId, products, isDestinationsMode } = this.request!;
    // Held for the whole request: the map may move while the answer is awaited, and distances must
    // fit the place that was asked about.
    const center = this.center!;
    // Noted before waiting, so that loadAgain does not repeat a request that is still under way.
    this.asked = this.key;
    try {
      // Asks for all kinds whatever is selected, so that choosing another kind needs no new
      // request.
      const place = { ...center, radius: this.radius, merchant_type: [...BARS, LIQUOR_STORE] };
      const answer = await overBack(async () =>
        this.network.getConnectedStores(entityId, products, place, STORE_FIELDS),
      );
      const stores = answer.map((item) => entryOf(item, isDestinationsMode));
      // Here the stores keep the order of the answer, and the list waits until the pages are
      // known.
      if (isDestinationsMode) return { stores, urls: await this.productUrls(stores) };
      const distance = (store: StoreRecord) => {
        const position = positionOf(store);
        // A distance of 0 must survive, hence ?? and not ||. Stores without a position go last;
        // two of them give NaN, which sort takes as equal.
        return (position && metresBetween(center, position)) ?? Infinity;
      };
      return { stores: stores.sort((one, other) => distance(one) - distance(other)), urls: new Map() };
    } catch (failure) {
      // Forgotten so that loadAgain can try the same place once more.
      this.asked = '';
      Logger.error('[ConnectedStoreMapComponent] error loading stores', failure);
      this.toasts.error(NO_STORES);
      throw failure;
    }
  }

  private async productUrls(stores: readonly StoreRecord[]): Promise<ReadonlyMap<string, string>> {
    try {
      const { products } = await this.network.search(
        stores.map(({ id }) => id),
        this.request!.products.ids,
        false,
      );
      return productUrlsByStore(products);
    } catch (failure) {
      Logger.error('[ConnectedStoreMapComponent] The pages of the products could not be found', failure);
      // A failure here costs just the links: the stores themselves are still listed.
      return new Map();
    }
  }
}

const entryOf = ({ entity, products }: ConnectedStore, isDestinationsMode: boolean): ConnectedEntry => {
  const store: StoreRecord = entity;
  const integrated = products.filter((product) => product.integrated);
  return {
    ...store,
    products: isDestinationsMode ? [] : integrated,
    is_integrated: store.merchant_type === LIQUOR_STORE && integrated.length > 0,
    offer_types: offerTypesOf(store),
  };
};
