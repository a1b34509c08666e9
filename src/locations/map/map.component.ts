/*
 * Shows stores as pins on a Google map, or as a still picture of it when staticMap is set. Three
 * effects carry the input signals to the map: one attaches listeners, one moves the centre, and
 * one lays out the pins, again after each change of zoom. What the user does comes back as
 * outputs, clicks at once, zooming and moving only after a pause. The effects do nothing until the
 * map signal has a value, and run again when it gets one.
 */
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  computed,
  effect,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import type { Identifier } from '../../core/models/product-record';
import { sameId } from '../../core/models/same-id';
import { metresBetween } from '../../kit/maps/distance';
import type { Position } from '../../kit/maps/maps.service';
import { positionOf } from '../../kit/maps/position-of';
import { debounced } from '../../kit/state/debounced';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import type { StoreRecord } from '../store/store-record';
import { BusinessIconService } from './business-icon.service';
import { drawnMap } from './drawn-map';
import { type MapPin, MapPins } from './map-pins';
import { MAP_STYLE } from './map-style';
import { standApart } from './pin-groups';
import { staticMap } from './static-map';

/**
 * Dragging fires center_changed many times in a row, so a report waits for this much quiet.
 */
const PAUSE_MS = 750;
const ZOOM = 12;

/**
 * The comparison is exact, so a centre slightly off a store does not match it. A place without a
 * position matches nothing.
 */
const isAt = (place: unknown, { lat, lng }: Position): boolean => {
  const position = positionOf(place);
  return position?.lat === Number(lat) && position.lng === Number(lng);
};

/** Stores on a map that one can move, or on a picture of it. */
@Component({
  selector: 'qz-map',
  imports: [LoadFailureComponent],
  templateUrl: './map.component.html',
  styleUrl: './map.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MapComponent {
  readonly businesses = input<readonly StoreRecord[]>([]);
  /** Moves the map whenever another record is given, even one of the same place. */
  readonly center = input<Position>();
  readonly zoom = input<number>();
  readonly staticMap = input(false);
  /** The store whose marker stands out. */
  readonly currentStoreId = input<Identifier>();
  /** Markers are numbered, in place of pictures of the kind of store. */
  readonly doMarkersHaveLabels = input(false);

  readonly markerClick = output<StoreRecord>();
  /** How far one sees from the middle of the map, in metres, after it was zoomed. */
  readonly radiusChanged = output<number>();
  readonly generalMapClick = output();
  readonly centerChanged = output<Position>();

  private readonly icons = inject(BusinessIconService);
  private readonly canvas = viewChild<ElementRef<HTMLElement>>('canvas');
  /**
   * Zoom and staticMap are read inside functions, because inputs have no values from the parent
   * yet while fields are initialised.
   */
  protected readonly drawn = drawnMap(
    this.canvas,
    () => ({
      zoom: this.zoom() ?? ZOOM,
      styles: MAP_STYLE,
      fullscreenControl: false,
      streetViewControl: false,
      mapTypeControl: false,
    }),
    () => !this.staticMap(),
  );
  private readonly map = this.drawn.map;
  /**
   * Depends on the map alone: the stores are read only when a pin is clicked. New stores therefore
   * keep the same MapPins, and a click still finds the current record.
   */
  private readonly markers = computed(() => {
    const map = this.map();
    return (
      map &&
      new MapPins(map, { click: (id) => this.handleMarkerClick(this.businesses().find((one) => one.id === id)!) })
    );
  });
  private readonly shownZoom = signal(ZOOM);
  private details?: google.maps.InfoWindow;

  readonly isMissing = this.drawn.isMissing;

  protected readonly lostPicture = signal<string | undefined>(undefined);
  protected readonly staticMapImageUrl = computed(() => {
    const center = this.center();
    if (!center) return undefined;
    const index = this.businesses().findIndex(
      ({ address }) => isAt(address?.address_properties, center) || isAt(address, center),
    );
    // The number is the store's place in the list, counted from 1: a match at index 1 gives 2, and
    // no match gives a marker without a number.
    return staticMap(center, index < 0 ? undefined : index + 1);
  });

  private readonly tellRadius = debounced(PAUSE_MS, () => {
    const map = this.map();
    // Measured to the north-east corner rather than to an edge. Google Maps has no bounds until
    // the map has been laid out, and then nothing is reported.
    const [center, corner] = [map?.getCenter(), map?.getBounds()?.getNorthEast()];
    const radius = center && corner && metresBetween(center, corner);
    if (radius) this.radiusChanged.emit(radius);
  });
  private readonly tellCenter = debounced(PAUSE_MS, () => {
    const center = positionOf(this.map()?.getCenter());
    if (center) this.centerChanged.emit(center);
  });

  constructor() {
    effect((onCleanup) => {
      const map = this.map();
      if (!map) return;
      const readZoom = () => this.shownZoom.set(map.getZoom() ?? ZOOM);
      // Read once by hand, as zoom_changed tells only of later changes; a map opened at another
      // zoom would otherwise have its pins spaced for 12.
      readZoom();
      map.addListener('zoom_changed', readZoom);
      map.addListener('zoom_changed', this.tellRadius);
      map.addListener('center_changed', this.tellCenter);
      map.addListener('click', () => this.generalMapClick.emit());
      // Held here so that the cleanup clears the pins of this map; by then this.markers() may
      // already belong to the next one.
      const markers = this.markers();
      onCleanup(() => {
        markers?.clear();
        this.details?.close();
      });
    });
    effect(() => {
      const center = this.center();
      if (center) this.map()?.setCenter(center);
    });
    effect(() => {
      // Stores without a position get no pin but still count, so the numbers stay those of the
      // list: if the second store has no place, the third is still labelled 3.
      const pins = this.businesses().flatMap((business, index) => this.pinOf(business, index));
      this.markers()?.show(standApart(pins, this.shownZoom()));
    });
  }

  /** Shows the store's name and address at its marker. */
  handleMarkerClick(business: StoreRecord): void {
    // A store without a pin opens no window, but markerClick is still emitted for it.
    const marker = this.markers()?.markerOf(business.id);
    if (marker) {
      // Created at the first click, when google.maps is surely loaded, and then reused, so that
      // only one window is open at a time.
      this.details ??= new google.maps.InfoWindow();
      this.details.setContent(describe(business));
      this.details.open(this.map(), marker);
    }
    this.markerClick.emit(business);
  }

  private pinOf(business: StoreRecord, index: number): MapPin[] {
    const position = positionOf(business);
    if (!position) return [];
    const pin = { id: business.id, position, title: business.name };
    if (this.doMarkersHaveLabels()) return [{ ...pin, label: String(index + 1) }];
    const kind = sameId(business.id, this.currentStoreId()) ? 'clickedMap' : 'map';
    // A kind of store without a picture of its own falls back to the local store's, in the same
    // state: mapIcon or clickedMapIcon.
    const picture = this.icons.getIconUrl(business, kind) ?? this.icons.getBusinessTypes().localStore[`${kind}Icon`];
    return [{ ...pin, label: '', picture }];
  }
}

/** Names come from the stores: they are text, never markup. */
function describe({ name, address }: StoreRecord): HTMLElement {
  // Built as an element because an InfoWindow would read a string as HTML.
  const description = document.createElement('div');
  const title = document.createElement('h2');
  title.textContent = name ?? '';
  const place = document.createElement('p');
  place.textContent = address?.full_address ?? '';
  description.append(title, place);
  return description;
}
