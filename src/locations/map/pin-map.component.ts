import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  computed,
  effect,
  input,
  output,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import type { Identifier } from '../../core/models/product-record';
import { sameId } from '../../core/models/same-id';
import { metresBetween } from '../../kit/maps/distance';
import type { Position } from '../../kit/maps/maps.service';
import { positionOf } from '../../kit/maps/position-of';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { drawnMap } from './drawn-map';
import { type MapPin, MapPins } from './map-pins';
import { MAP_STYLE } from './map-style';
import { groupPicture } from './marker-pictures';
import { groupPins, placeBeside } from './pin-groups';
import { pinNotes } from './pin-notes';

/** One street with its neighbours: a single place is shown like this. */
const NEAR = 15;
const GROUP_SIZE = 44;
/** Degrees around a place that can be seen in any case. */
const SURROUNDINGS = 0.005;
const ABOVE_PINS = 2_000_000;

/** What the map shows once it has come to rest. */
export interface MapView {
  readonly center: Position;
  readonly zoom: number;
  /** Metres from the middle to the upper right corner. */
  readonly radius: number;
  /** The page moved the map, not the shopper. */
  readonly isOwnMove: boolean;
}

/** Hundreds of pins on a map. Those that lie too close together stand as one with their number, which a click opens. */
@Component({
  selector: 'qz-pin-map',
  imports: [LoadFailureComponent],
  template: `
    <div #canvas class="qz-canvas"></div>
    @if (drawn.isSwitchedOff) {
      <p>There is no map here. The list has all stores.</p>
    } @else if (drawn.load.state() === 'failed') {
      <qz-load-failure reason="The map could not be loaded. The list works without it." (again)="drawn.load.retry()" />
    } @else if (drawn.load.state() !== 'ready') {
      <p class="qz-loading-bar" role="status"><span>Loading the map</span></p>
    }
  `,
  styleUrl: './map.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PinMapComponent {
  readonly pins = input<readonly MapPin[]>([]);
  /** Never becomes part of a group. */
  readonly selectedId = input<Identifier>();
  /** Where the map begins. Each new record moves it there. */
  readonly center = input.required<Position>();
  readonly zoom = input(6);
  readonly zoomControl = input(true);
  /** "cooperative" leaves one finger and the wheel to the page in which the map lies. */
  readonly gestureHandling = input<'greedy' | 'cooperative'>('greedy');
  /** What lies over the edges of the map, in pixels: places are shown between. */
  readonly padding = input<Required<google.maps.Padding>>({ top: 48, right: 48, bottom: 48, left: 48 });
  /** Of the groups, as any colour of a style sheet. */
  readonly color = input('#444');

  readonly pinClick = output<Identifier>();
  readonly pinDoubleClick = output<Identifier>();
  readonly mapClick = output();
  readonly moved = output<MapView>();

  private readonly canvas = viewChild<ElementRef<HTMLElement>>('canvas');
  protected readonly drawn = drawnMap(this.canvas, () => ({
    center: this.center(),
    zoom: this.zoom(),
    styles: MAP_STYLE,
    zoomControl: this.zoomControl(),
    fullscreenControl: false,
    streetViewControl: false,
    mapTypeControl: false,
    clickableIcons: false,
    gestureHandling: this.gestureHandling(),
  }));
  private readonly map = this.drawn.map;
  readonly isMissing = this.drawn.isMissing;

  /** Set by each move that the page makes, until the shopper touches the map. */
  private isOwnMove = true;
  private waiting?: (map: google.maps.Map) => void;
  /** The part of the world that can be seen, once the map has come to rest. */
  private readonly view = signal<
    { readonly zoom: number; readonly center: Position; readonly corner: Position } | undefined
  >(undefined);

  private readonly grouped = computed(() =>
    groupPins(this.pins(), this.view()?.zoom ?? this.zoom(), this.selectedId()),
  );
  private readonly groupMembers = computed(
    () => new Map(this.grouped().groups.map(({ id, members }) => [id, members])),
  );
  private readonly markers = computed(() => {
    const map = this.map();
    if (!map) return undefined;
    return new MapPins(map, {
      click: (id) => this.click(id),
      dblclick: (id) => {
        if (!this.membersOf(id)) this.pinDoubleClick.emit(id);
      },
    });
  });

  private readonly notes = computed(() => {
    const map = this.map();
    return map && pinNotes(map);
  });
  private readonly notedPins = computed(() => {
    const view = this.view();
    const isInView = ({ lat, lng }: Position) =>
      view !== undefined &&
      Math.abs(lat - view.center.lat) < view.corner.lat - view.center.lat &&
      Math.abs(lng - view.center.lng) < view.corner.lng - view.center.lng;
    return this.grouped().single.filter(({ note, position }) => note && isInView(position));
  });

  constructor() {
    effect(() => {
      const [center, zoom] = [this.center(), this.zoom()];
      // A new map begins there by itself.
      if (untracked(this.map)) untracked(() => this.focusOn(center, zoom));
    });
    effect((onCleanup) => {
      const map = this.map();
      if (!map) return;
      untracked(() => this.waiting?.(map));
      this.waiting = undefined;
      const area = map.getDiv();
      for (const touch of ['pointerdown', 'wheel', 'keydown']) {
        area.addEventListener(touch, () => (this.isOwnMove = false), { capture: true, passive: true });
      }
      map.addListener('idle', () => this.tellView(map));
      map.addListener('click', () => this.mapClick.emit());
      const markers = this.markers();
      const notes = this.notes();
      onCleanup(() => {
        markers?.clear();
        notes?.clear();
      });
    });
    effect(() => this.notes()?.show(this.notedPins()));
    effect(() => this.map()?.setOptions({ zoomControl: this.zoomControl() }));
    effect(() => {
      const { single, groups } = this.grouped();
      const color = this.color();
      const ofGroups = groups.map(({ id, members, position }) => ({
        ...{ id, position, size: GROUP_SIZE, zIndex: ABOVE_PINS },
        title: `${members.length} stores`,
        picture: groupPicture(members.length, color),
      }));
      const pins = single.map((pin) => (sameId(pin.id, this.selectedId()) ? { ...pin, zIndex: ABOVE_PINS + 1 } : pin));
      this.markers()?.show([...pins, ...ofGroups]);
    });
  }

  /** Shows all the places at once. Without any, the map stays where it is. */
  fit(places: readonly Position[]): void {
    const [first] = places;
    if (!first) return;
    // Bounds around one spot would lead to its doorstep.
    if (places.every(({ lat, lng }) => lat === first.lat && lng === first.lng)) return this.focusOn(first);
    this.move((map) => {
      const bounds = new google.maps.LatLngBounds();
      for (const place of places) bounds.extend(place);
      // Two neighbours alone would be shown as large as a garden.
      for (const way of [-SURROUNDINGS, SURROUNDINGS]) bounds.extend({ lat: first.lat + way, lng: first.lng + way });
      map.fitBounds(bounds, this.paddingOf(map));
    });
  }

  /** Shows a place in the middle of what can be seen of the map. */
  focusOn(place: Position, zoom = NEAR): void {
    this.move((map) => {
      const { top, right, bottom, left } = this.paddingOf(map);
      map.setZoom(zoom);
      map.panTo(placeBeside(place, zoom, (right - left) / 2, (bottom - top) / 2));
    });
  }

  /** The latest move that was asked for before there was a map is made once it is there. */
  private move(change: (map: google.maps.Map) => void): void {
    const map = this.map();
    this.isOwnMove = true;
    this.waiting = map ? undefined : change;
    if (map) change(map);
  }

  /** At most half of a low map. */
  private paddingOf(map: google.maps.Map): Required<google.maps.Padding> {
    const { top, right, bottom, left } = this.padding();
    const share = Math.min(1, map.getDiv().clientHeight / 2 / (top + bottom));
    return { top: top * share, right, bottom: bottom * share, left };
  }

  private click(id: Identifier): void {
    const members = this.membersOf(id);
    if (!members) return this.pinClick.emit(id);
    this.fit(members.map(({ position }) => position));
    // The shopper looks at another part of the country, as if he had zoomed in by hand.
    this.isOwnMove = false;
  }

  private membersOf(id: Identifier): readonly MapPin[] | undefined {
    return this.groupMembers().get(String(id));
  }

  private tellView(map: google.maps.Map): void {
    const [center, corner] = [positionOf(map.getCenter()), positionOf(map.getBounds()?.getNorthEast())];
    const zoom = map.getZoom();
    if (!center || !corner || zoom === undefined) return;
    this.view.set({ zoom, center, corner });
    this.moved.emit({ center, zoom, radius: metresBetween(center, corner) ?? 0, isOwnMove: this.isOwnMove });
  }
}
