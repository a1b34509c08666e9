import { coordinatesOf, LatLng, MapObject, type LatLngLike } from './map-events';

/** Pixels of the whole world at zoom 0. */
const WORLD = 256;

const project = (place: LatLngLike): [x: number, y: number] => {
  const [latitude, longitude] = coordinatesOf(place);
  const sine = Math.sin((latitude * Math.PI) / 180);
  return [WORLD * (0.5 + longitude / 360), WORLD * (0.5 - Math.log((1 + sine) / (1 - sine)) / (4 * Math.PI))];
};

interface MapOptions {
  readonly center?: LatLngLike;
  readonly zoom?: number;
}

const STREETS = `url("data:image/svg+xml,${encodeURIComponent(
  '<svg xmlns="http://www.w3.org/2000/svg" width="240" height="240"><rect width="240" height="240" fill="#eef0ea"/><rect x="130" y="20" width="80" height="70" rx="8" fill="#d3e3c8"/><path d="M0 110h240M110 0v240M0 205h240M30 110v130M185 110v95" stroke="#fff" stroke-width="10"/></svg>',
)}")`;

/** A map without a country: invented streets, with everything else where it belongs. */
export class SampleMap extends MapObject {
  readonly overlays = new Set<{ draw(): void }>();
  readonly layer = document.createElement('div');
  #center: LatLngLike;
  #zoom: number;

  constructor(
    readonly element: HTMLElement,
    options: MapOptions = {},
  ) {
    super();
    this.#center = options.center ?? { lat: 41.0412, lng: -73.8741 };
    this.#zoom = options.zoom ?? 13;
    element.style.overflow = 'hidden';
    if (getComputedStyle(element).position === 'static') element.style.position = 'relative';
    this.layer.style.cssText = 'position:absolute;inset:0';
    element.append(this.layer);
    this.#draw();
    setTimeout(() => this.trigger('idle'));
  }

  getDiv(): HTMLElement {
    return this.element;
  }
  getCenter(): LatLng {
    return new LatLng(this.#center);
  }
  getZoom(): number {
    return this.#zoom;
  }
  setCenter(center: LatLngLike): void {
    this.#center = center;
    this.#moved('center_changed');
  }
  panTo(center: LatLngLike): void {
    this.setCenter(center);
  }
  setZoom(zoom: number): void {
    this.#zoom = zoom;
    this.#moved('zoom_changed');
  }
  setOptions(options: MapOptions): void {
    if (options.center) this.setCenter(options.center);
    if (options.zoom !== undefined) this.setZoom(options.zoom);
  }
  fitBounds(bounds: Bounds): void {
    this.setCenter(bounds.getCenter());
  }

  /** Where a place lies, in pixels from the top left corner. */
  pointOf(place: LatLngLike): [x: number, y: number] {
    const scale = 2 ** this.#zoom;
    const [x, y] = project(place);
    const [centerX, centerY] = project(this.#center);
    return [
      (x - centerX) * scale + this.element.clientWidth / 2,
      (y - centerY) * scale + this.element.clientHeight / 2,
    ];
  }

  #moved(event: string): void {
    this.#draw();
    this.trigger(event);
    setTimeout(() => this.trigger('idle'));
  }

  #draw(): void {
    const [x, y] = project(this.#center).map((value) => -value * 2 ** this.#zoom);
    this.layer.style.background = `${STREETS} ${x}px ${y}px`;
    for (const overlay of this.overlays) overlay.draw();
  }
}

interface MarkerOptions {
  readonly position?: LatLngLike;
  readonly map?: SampleMap | null;
  readonly title?: string;
}

export class Marker extends MapObject {
  readonly #pin = document.createElement('button');
  #position?: LatLngLike;
  #map: SampleMap | null = null;

  constructor({ position, map, title = 'Place on the map' }: MarkerOptions = {}) {
    super();
    this.#position = position;
    this.#pin.type = 'button';
    this.#pin.title = title;
    this.#pin.setAttribute('aria-label', title);
    this.#pin.style.cssText =
      'position:absolute;width:40px;height:40px;padding:0;border:0;background:none;transform:translate(-50%,-100%);cursor:pointer';
    this.#pin.innerHTML =
      '<svg viewBox="0 0 40 40" aria-hidden="true"><path d="M20 38S7 25 7 15a13 13 0 0 1 26 0c0 10-13 23-13 23Z" fill="#7a1f3d" stroke="#fff" stroke-width="2"/><circle cx="20" cy="15" r="5" fill="#fff"/></svg>';
    this.#pin.addEventListener('click', () => this.trigger('click'));
    this.setMap(map ?? null);
  }

  getPosition(): LatLng | undefined {
    return this.#position && new LatLng(this.#position);
  }
  setPosition(position: LatLngLike): void {
    this.#position = position;
    this.draw();
  }
  getMap(): SampleMap | null {
    return this.#map;
  }
  setMap(map: SampleMap | null): void {
    this.#map?.overlays.delete(this);
    this.#pin.remove();
    this.#map = map;
    map?.overlays.add(this);
    map?.layer.append(this.#pin);
    this.draw();
  }
  draw(): void {
    if (!this.#map || !this.#position) return;
    const [x, y] = this.#map.pointOf(this.#position);
    Object.assign(this.#pin.style, { left: `${x}px`, top: `${y}px` });
  }
}

export class Bounds {
  readonly #places: [latitude: number, longitude: number][] = [];

  extend(place: LatLngLike): this {
    this.#places.push(coordinatesOf(place));
    return this;
  }
  isEmpty(): boolean {
    return this.#places.length === 0;
  }
  getCenter(): LatLng {
    const middle = (values: number[]): number => (Math.min(...values) + Math.max(...values)) / 2;
    return new LatLng(middle(this.#places.map(([lat]) => lat)), middle(this.#places.map(([, lng]) => lng)));
  }
}
