/*
 * Draws marked places on a Google map and keeps them in sight until the map is moved by hand. The
 * canvas appears once the map script is ready; `start` then builds the map and stores it in a
 * signal, which sets off the effects that mark and fit. Marking follows `places` for good, whereas
 * fitting stops as soon as `isMoved` is set. `isFitting` tells the component's own movements from
 * those of the customer.
 */
import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  computed,
  effect,
  inject,
  input,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import type { Position } from '../../kit/maps/maps.service';
import { MAP_STYLE, mapMarkerIcons } from '../../locations';
import { wordsOn } from '../../shared/legible';
import { sameData } from '../../shared/same-data';
import { mapReadiness } from './map-readiness';

export interface MarkedPlace {
  readonly marker: keyof typeof mapMarkerIcons;
  readonly title: string;
  readonly position: Position;
}

const ZOOM = 14;
const MARGIN = 56;

/** A few places on a map, which follows them until the customer moves it. Without maps there is nothing. */
@Component({
  selector: 'qz-places-map',
  template: '@if (isReady()) { <div #canvas></div> }',
  styles: `
    :host,
    div {
      display: block;
      height: 100%;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PlacesMapComponent {
  readonly places = input.required<readonly MarkedPlace[]>();
  /** What has to be seen of them; without it all. */
  readonly view = input<readonly Position[]>();
  /** How many pixels at its left side lie under something else. */
  readonly covered = input(0);

  private readonly colors = inject(ConfigManagerService).colorScheme;
  private readonly canvas = viewChild<ElementRef<HTMLElement>>('canvas');
  private readonly map = signal<google.maps.Map | undefined>(undefined);
  private markers: readonly google.maps.Marker[] = [];
  /**
   * True from the start of a fit until the map comes to rest; movements in between don't count as
   * the customer's.
   */
  private isFitting = false;
  private isMoved = false;

  protected readonly isReady = mapReadiness();
  /**
   * Compared by content, since a parent that polls hands in new arrays with the same positions;
   * without this each answer would fit the map again.
   */
  private readonly seen = computed(() => this.view() ?? this.places().map(({ position }) => position), {
    equal: sameData,
  });

  constructor() {
    effect(() => {
      const canvas = this.canvas()?.nativeElement;
      if (canvas) untracked(() => this.start(canvas));
    });
    effect(() => {
      const map = this.map();
      if (map) this.mark(map, this.places());
    });
    effect(() => {
      const map = this.map();
      // Once the map was moved, `seen` is no longer read and new positions only shift the markers.
      // `fit` also reads `covered`, so a change there fits anew.
      if (map && !this.isMoved) this.fit(map, this.seen());
    });
    inject(DestroyRef).onDestroy(() => {
      // Without a map the script may never have loaded, and touching `google` would throw.
      const map = untracked(this.map);
      if (map) google.maps.event.clearInstanceListeners(map);
    });
  }

  private start(canvas: HTMLElement): void {
    const map = new google.maps.Map(canvas, {
      zoom: ZOOM,
      styles: MAP_STYLE,
      fullscreenControl: false,
      streetViewControl: false,
      mapTypeControl: false,
    });
    const move = () => (this.isMoved ||= !this.isFitting);
    map.addListener('center_changed', move);
    map.addListener('zoom_changed', move);
    map.addListener('idle', () => (this.isFitting = false));
    // Set last, so that the listeners are in place before the effects fit the map for the first
    // time.
    this.map.set(map);
  }

  private mark(map: google.maps.Map, places: readonly MarkedPlace[]): void {
    // Old markers have to be taken off the map one by one, or each change of places would leave
    // another set behind.
    for (const marker of this.markers) marker.setMap(null);
    // Encoded because the color goes into a URL, where a bare # would begin the fragment: `#444`
    // becomes `%23444`.
    const color = encodeURIComponent(wordsOn('#ffffff', this.colors?.qz_main_alt ?? '#444'));
    this.markers = places.map(({ marker, title, position }) => {
      const url = mapMarkerIcons[marker].replaceAll('{qz-main-alt}', color);
      return new google.maps.Marker({ map, title, position, icon: { url } });
    });
  }

  private fit(map: google.maps.Map, [first, ...others]: readonly Position[]): void {
    if (!first) return;
    this.isFitting = true;
    // A single place is only centered and keeps the zoom; bounds around one point would zoom in as
    // far as the map allows.
    if (!others.length) return map.setCenter(first);
    const bounds = new google.maps.LatLngBounds();
    for (const position of [first, ...others]) bounds.extend(position);
    // With 300 covered pixels the left margin is 356, which keeps the places out from under
    // whatever lies there.
    map.fitBounds(bounds, { top: MARGIN, right: MARGIN, bottom: MARGIN, left: MARGIN + this.covered() });
  }
}
