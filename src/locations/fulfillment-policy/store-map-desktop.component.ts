/*
 * Draws a store's markers and delivery outlines on a Google map and prepares the texts and buttons
 * around it. The parent passes in the store, its areas and ready-made map options, and hears
 * through two outputs which area to focus on. Once drawnMap has a map, effects place the overlays
 * and replace them when their inputs change. The same areas are also prepared as a list with reach
 * and cost.
 */
import {
  ChangeDetectionStrategy,
  Component,
  type ElementRef,
  computed,
  effect,
  inject,
  input,
  output,
  viewChild,
} from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import type { DeliveryArea } from '../../core/rest/answers';
import { metresBetween, milesText } from '../../kit/maps/distance';
import { foundPlaces } from '../../kit/maps/map-pages';
import type { Position } from '../../kit/maps/maps.service';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { leavePage } from '../../shared/leave-page';
import { drawnMap } from '../map/drawn-map';
import type { StoreRecord } from '../store/store-record';
import { formatCoords, getAreaDetails } from './delivery-areas';

export type ShownArea = DeliveryArea & { readonly active: boolean };

/** Where a store delivers, on a map, and what it takes for it. Without a map the areas are listed. */
@Component({
  selector: 'qz-store-map-desktop',
  imports: [LoadFailureComponent],
  templateUrl: './store-map-desktop.component.html',
  styleUrl: './store-map-desktop.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StoreMapDesktopComponent {
  readonly merchant = input.required<StoreRecord>();
  readonly areas = input.required<readonly ShownArea[]>();
  /** All of them, or the one that somebody looks at. */
  readonly activeAreas = input.required<readonly ShownArea[]>();
  readonly areaDetails = input('');
  readonly mapOptions = input.required<google.maps.MapOptions>();
  readonly center = input<Position>();
  readonly storeLocationMarkerOptions = input<google.maps.MarkerOptions>();
  readonly currentLocationMarkerOptions = input<google.maps.MarkerOptions>();
  readonly polygonOptions = input.required<google.maps.PolygonOptions>();
  readonly areasCoordinates = input.required<readonly (readonly Position[])[]>();

  readonly focusOnArea = output<ShownArea>();
  readonly focusOnAllAreas = output();

  private readonly isMobileApp = inject(ConfigManagerService).isMobileApp;
  private readonly canvas = viewChild<ElementRef<HTMLElement>>('canvas');
  /**
   * The centre is spread in last and wins over one in the map options, even while it is still
   * undefined.
   */
  protected readonly drawn = drawnMap(this.canvas, () => ({ ...this.mapOptions(), center: this.center() }));
  protected readonly mapReady = computed(() => this.drawn.map() !== undefined);

  /**
   * With a single area there is nothing to choose between, and without a map nothing to focus.
   */
  protected readonly hasButtons = computed(
    () => Boolean(this.merchant().delivery) && this.areas().length > 1 && !this.drawn.isMissing(),
  );
  protected readonly address = computed(() => this.merchant().address?.full_address ?? '');
  /**
   * Stays an empty string when the store has no address, so no search page is built for nothing.
   */
  protected readonly mapsPage = computed(() => this.address() && foundPlaces(this.address()));
  /** What the map would have shown, in words. */
  protected readonly listedAreas = computed(() =>
    this.merchant().delivery
      ? this.areas().map((area) => ({ id: area.id, reach: this.reachOf(area), details: getAreaDetails(area) }))
      : [],
  );

  constructor() {
    // Markers and outlines get an effect each, so choosing another area does not redraw the
    // markers. The google.maps classes are touched only inside these callbacks, which run once a
    // map exists.
    this.keepOnMap(() =>
      [this.storeLocationMarkerOptions(), this.currentLocationMarkerOptions()].flatMap((options) =>
        options ? new google.maps.Marker(options) : [],
      ),
    );
    this.keepOnMap(() =>
      this.merchant().delivery
        ? this.areasCoordinates().map((path) => new google.maps.Polygon({ ...this.polygonOptions(), paths: [...path] }))
        : [],
    );
  }

  protected openMapsPage(): void {
    leavePage(this.mapsPage(), { newWindow: this.isMobileApp ? '_system' : true });
  }

  /** Puts new ones in their place whenever something about them changes. */
  private keepOnMap(make: () => readonly (google.maps.Marker | google.maps.Polygon)[]): void {
    // Signals read inside make are tracked as well, so a change in any of them runs this again.
    // The cleanup comes before the next run and on destruction; without it old overlays would pile
    // up on the map.
    effect((onCleanup) => {
      const map = this.drawn.map();
      // Returning here still leaves the map signal tracked, so the effect runs again when the map
      // arrives.
      if (!map) return;
      const shown = make();
      for (const one of shown) one.setMap(map);
      onCleanup(() => shown.forEach((one) => one.setMap(null)));
    });
  }

  /** How far the store goes at most, in miles. */
  private reachOf(area: DeliveryArea): string {
    // Measures from the centre to each corner and keeps the largest: corners 800 and 2,000 metres
    // away give the text for 2,000. A distance that can't be told counts as 0. Without a centre or
    // corners the text is empty, as Math.max of nothing would be -Infinity.
    const center = this.center();
    const distances = center ? formatCoords(area).map((place) => metresBetween(center, place) ?? 0) : [];
    return distances.length ? milesText(Math.max(...distances)) : '';
  }
}
