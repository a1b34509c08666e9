/*
 * Loads the store of the current configuration and derives from it what the page shows: today's
 * hours, the states it ships to, and a map with its delivery areas. The store record lies in one
 * signal, and the computed values follow it, so they hold empty results until it has arrived. The
 * focused area is the second source: it narrows the outlines and decides whether the fee text
 * appears. The shopper's position comes separately from the browser and adds a marker when it is
 * known.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import type { Identifier } from '../../core/models/product-record';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { ToastService } from '../../core/toasts/toast.service';
import { DomUtil } from '../../core/utilities/dom-util';
import { MapsService, type Position } from '../../kit/maps/maps.service';
import { positionOf } from '../../kit/maps/position-of';
import { latestLoad } from '../../kit/state/latest-load';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { whenKnown } from '../../kit/state/when-known';
import { Logger } from '../../shared/logger';
import { TimeService } from '../hours/time.service';
import { isOpen } from '../hours/weekly-hours';
import { MAP_STYLE } from '../map/map-style';
import { shipsTo } from '../store/ships-to';
import type { StoreRecord } from '../store/store-record';
import { formatCoords, getAreaDetails } from './delivery-areas';
import { StoreMapDesktopComponent } from './store-map-desktop.component';

/** The parts that links lead to: `/fulfillment-policy#delivery-info`. */
const SECTIONS = ['picking-info', 'delivery-info', 'shipping-info'];

/**
 * Twelve-hour clock with two digits: half past one in the afternoon reads "01:30 PM".
 */
const CLOCK = new Intl.DateTimeFormat('en-US', { hour: '2-digit', minute: '2-digit' });

/**
 * Without a position there are no options at all, rather than a marker at a made-up place.
 */
const marker = (position: Position | undefined, label: string): google.maps.MarkerOptions | undefined =>
  position && { draggable: false, optimized: true, position, label, title: label };

/** How a store hands over what one has ordered: when one can fetch it, where it delivers, and where it ships to. */
@Component({
  selector: 'qz-fulfillment-policy',
  imports: [LoadFailureComponent, StoreMapDesktopComponent],
  templateUrl: './fulfillment-policy.component.html',
  styleUrl: './fulfillment-policy.component.css',
  host: { '[class.mobile-app]': 'isMobileApp' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FulfillmentPolicyComponent {
  private readonly network = inject(VornNetService);
  private readonly config = inject(ConfigManagerService);
  private readonly time = inject(TimeService);
  private readonly toasts = inject(ToastService);

  protected readonly isMobileApp = this.config.isMobileApp;
  protected readonly load = latestLoad<StoreRecord>();
  protected readonly merchant = this.load.value;
  protected readonly shipsToStates = computed(() => shipsTo(this.merchant() ?? {}));

  /** Today's, or nothing on a day on which the store stays closed. */
  protected readonly todayBusinessHours = computed(() => {
    // The day is asked for in the time zone of the store, since the shopper's own day may already
    // be another one.
    const today = this.merchant()?.business_hours?.[this.time.getCurrentDay(this.merchant()?.timezone)];
    // A day that counts as open but lacks one of its two times gives nothing too, so no half range
    // such as "09:00 AM - " appears.
    if (!isOpen(today) || !today.opening || !today.closing) return undefined;
    return [today.opening, today.closing].map((time) => this.clockTime(time)).join(' - ');
  });

  /**
   * Keeps the id and not the area, because areas builds new objects whenever it is computed again.
   */
  private readonly focusedId = signal<Identifier | undefined>(undefined);
  protected readonly areas = computed(() =>
    (this.merchant()?.delivery_areas?.areas ?? []).map((area) => ({ ...area, active: area.id === this.focusedId() })),
  );
  /**
   * Falls back to all areas when none is focused, or when the focused id is not among those of the
   * store, so the map does not lose its outlines.
   */
  protected readonly activeAreas = computed(() => {
    const focused = this.areas().filter(({ active }) => active);
    return focused.length ? focused : this.areas();
  });
  protected readonly areasCoordinates = computed(() => this.activeAreas().map(formatCoords));
  /**
   * The fee text belongs to a single area. With three areas and no focus it is empty; focusing one
   * of them fills it, and a store with just one area shows its text from the start.
   */
  protected readonly areaDetails = computed(() => {
    const [area, ...others] = this.activeAreas();
    return area && !others.length ? getAreaDetails(area) : '';
  });

  protected readonly center = computed(() => positionOf(this.merchant()));
  protected readonly storeLocationMarkerOptions = computed(() =>
    marker(this.center(), this.merchant()?.display_name ?? ''),
  );
  /**
   * Stays undefined until the browser has answered, and for good when the shopper refuses; the
   * "Home" marker is then left out.
   */
  private readonly currentLocation = signal<Position | undefined>(undefined);
  protected readonly currentLocationMarkerOptions = computed(() => marker(this.currentLocation(), 'Home'));
  protected readonly mapOptions: google.maps.MapOptions = {
    zoom: 9.5,
    styles: MAP_STYLE,
    fullscreenControl: false,
    streetViewControl: false,
    mapTypeControl: false,
    zoomControl: false,
    // It leads to the page of the maps service.
    disableDoubleClickZoom: true,
  };
  /**
   * Has to stand above polygonOptions, which reads it while the fields are initialised. An empty
   * colour also falls back to black.
   */
  private readonly areaColor = this.config.colorScheme?.qz_yellow || 'black';
  protected readonly polygonOptions: google.maps.PolygonOptions = {
    strokeOpacity: 0.8,
    strokeWeight: 2,
    fillOpacity: 0.2,
    strokeColor: this.areaColor,
    fillColor: this.areaColor,
  };

  constructor() {
    // The id is handed over as a function, so that it can be read later than the constructor runs.
    whenKnown(
      () => this.config.merchantId,
      (merchantId) => void this.load.run(() => this.fetch(merchantId)),
    );
    // The browser may ask the shopper for permission, which would be pointless where maps are
    // switched off.
    if (!inject(MapsService).isSwitchedOff) this.getCurrentLocation();
    // The browser looked for it before this page stood.
    const section = window.location.hash.slice(1);
    // The fragment becomes part of a selector, so just the listed names are let through.
    // "#delivery-info" is cut to "delivery-info" and matches; an address without a fragment gives
    // an empty text and does not scroll.
    if (SECTIONS.includes(section)) DomUtil.scrollToElement(`#${section}`);
  }

  /**
   * Setting the id is enough: areas, activeAreas, the outlines and the fee text are computed again
   * from it.
   */
  protected focusOnArea({ id }: { readonly id: Identifier }): void {
    this.focusedId.set(id);
  }

  protected focusOnAllAreas(): void {
    this.focusedId.set(undefined);
  }

  private async fetch(merchantId: Identifier): Promise<StoreRecord> {
    try {
      return (await this.network.getMerchant(merchantId)).merchant;
    } catch (failure) {
      Logger.error('[FulfillmentPolicyComponent] The store could not be loaded', failure);
      // Thrown on after logging, so that load.run learns of the failure too and does not take it
      // for a loaded store.
      throw failure;
    }
  }

  private getCurrentLocation(): void {
    // The DOM types declare geolocation as present at all times; Partial makes the compiler accept
    // the check below.
    const { geolocation } = navigator as Partial<Navigator>;
    if (!geolocation) {
      this.toasts.warning('Geolocation is not supported by this browser.');
      return;
    }
    // Answers later through one of the two callbacks. A failure is merely logged, because the map
    // is useful without the shopper's place.
    geolocation.getCurrentPosition(
      ({ coords: { latitude: lat, longitude: lng } }) => this.currentLocation.set({ lat, lng }),
      (failure) => Logger.warn('The map goes without the place of the shopper', failure),
    );
  }

  /** "09:00" as "09:00 AM"; what is no time stays as the store has written it. */
  private clockTime(text: string): string {
    // A text that cannot be read as a time yields an invalid date, whose getTime is NaN.
    // Formatting such a date would throw a RangeError, hence the check first.
    const date = this.time.getDateObject(text);
    // Some browsers put a narrow no-break space before AM and PM. Replacing whatever white space
    // stands there gives the same text in all of them.
    return Number.isNaN(date.getTime()) ? text : CLOCK.format(date).replace(/\s/, ' ');
  }
}
