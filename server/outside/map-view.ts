/*
 * Draws a movable map from a repeated street tile and keeps overlays at their true places on it. A
 * Mercator projection turns places into points of a world 256 pixels wide, which the zoom then
 * scales up. Moving only shifts the layer that holds the overlays; zooming sets a new origin and
 * has each overlay draw itself again. Pointers, wheel, keys and buttons all end in setCenter or
 * setZoom, which draw first, then tell the listeners, then start the wait for "idle".
 */
import { coordinatesOf, LatLng, MapObject, type LatLngLike } from './map-events';
import { STREETS } from './streets';

/** Pixels of the whole world at zoom 0. */
const WORLD = 256;
const NEAREST = 19;
const KEY_STEP = 80;
const REST_MS = 100;
const KEYS: Readonly<Record<string, readonly [x: number, y: number]>> = {
  ArrowLeft: [-KEY_STEP, 0],
  ArrowRight: [KEY_STEP, 0],
  ArrowUp: [0, -KEY_STEP],
  ArrowDown: [0, KEY_STEP],
};

type Point = readonly [x: number, y: number];

/**
 * Latitude 0, longitude 0 lands on [128, 128]. The y axis points down, so north has the smaller y,
 * and it runs off to infinity at the poles.
 */
const project = (place: LatLngLike): Point => {
  const [latitude, longitude] = coordinatesOf(place);
  const sine = Math.sin((latitude * Math.PI) / 180);
  return [WORLD * (0.5 + longitude / 360), WORLD * (0.5 - Math.log((1 + sine) / (1 - sine)) / (4 * Math.PI))];
};

const unproject = ([x, y]: Point): LatLng => {
  const latitude = (Math.atan(Math.sinh(Math.PI * (1 - (2 * y) / WORLD))) * 180) / Math.PI;
  return new LatLng(latitude, (x / WORLD - 0.5) * 360);
};

type Padding = Readonly<Partial<Record<'top' | 'right' | 'bottom' | 'left', number>>>;

interface MapOptions {
  readonly center?: LatLngLike;
  readonly zoom?: number;
  readonly zoomControl?: boolean;
  /** "cooperative" leaves one finger and the plain wheel to the page. */
  readonly gestureHandling?: string;
}

/**
 * Encoded because a raw "#" or quote in the drawing would end the address early.
 */
const TILE = `url("data:image/svg+xml,${encodeURIComponent(
  `<svg xmlns="http://www.w3.org/2000/svg" width="${STREETS.size}" height="${STREETS.size}">${STREETS.drawing}</svg>`,
)}")`;

/** A map without a country: invented streets, with everything else where it belongs. Fingers, wheel and keys move it. */
export class SampleMap extends MapObject {
  readonly overlays = new Set<{ draw(): void }>();
  readonly layer = document.createElement('div');
  /** Above all markers. */
  readonly floatPane = document.createElement('div');
  #center: LatLngLike;
  #zoom: number;
  /** Where the overlays were drawn: while the map only moves, they move with their layer. */
  #origin: Point;
  /**
   * Built before the constructor's body runs, so the buttons may read the zoom only when clicked.
   */
  readonly #zoomButtons = this.#makeZoomButtons();
  readonly #isCooperative: boolean;
  /**
   * The last known spot of each pressed pointer. While it holds any, "idle" is held back.
   */
  readonly #pointers = new Map<number, Point>();
  #rest?: ReturnType<typeof setTimeout>;

  constructor(
    readonly element: HTMLElement,
    options: MapOptions = {},
  ) {
    super();
    this.#center = options.center ?? { lat: 41.0412, lng: -73.8741 };
    this.#zoom = options.zoom ?? 13;
    this.#origin = project(this.#center);
    element.style.overflow = 'hidden';
    this.#isCooperative = options.gestureHandling === 'cooperative';
    // "pan-x pan-y" leaves scrolling by finger to the browser, "none" hands every touch to the
    // map.
    element.style.touchAction = this.#isCooperative ? 'pan-x pan-y' : 'none';
    // The layer is placed absolutely and needs a positioned parent. A position the page chose
    // itself is kept.
    if (getComputedStyle(element).position === 'static') element.style.position = 'relative';
    // Makes the element focusable, without which it would get no key events.
    element.tabIndex = 0;
    element.setAttribute('role', 'region');
    element.setAttribute('aria-label', 'Map');
    this.layer.style.cssText = 'position:absolute;left:50%;top:50%;will-change:transform';
    this.floatPane.style.cssText = 'position:absolute;z-index:4000000';
    this.layer.append(this.floatPane);
    element.append(this.layer);
    element.append(this.#zoomButtons);
    this.#zoomButtons.hidden = options.zoomControl === false;
    this.#listen();
    this.#draw();
    this.#restSoon();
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
  getBounds(): Bounds {
    const { clientWidth: width, clientHeight: height } = this.element;
    // Takes -1 or 1 for each axis. As y points down, (-1, 1) is the south-west corner.
    const corner = (x: number, y: number): LatLng => this.#placeAt([(x * width) / 2, (y * height) / 2]);
    return new Bounds().extend(corner(-1, 1)).extend(corner(1, -1));
  }
  setCenter(center: LatLngLike): void {
    this.#center = center;
    this.#moved('center_changed');
  }
  panTo(center: LatLngLike): void {
    this.setCenter(center);
  }
  panBy(x: number, y: number): void {
    this.setCenter(this.#placeAt([x, y]));
  }
  setZoom(zoom: number): void {
    this.#zoom = Math.min(NEAREST, Math.max(1, zoom));
    // Must come before the overlays draw, because pointOf measures from the origin at the new
    // scale.
    this.#origin = project(this.#center);
    for (const overlay of this.overlays) overlay.draw();
    this.#moved('zoom_changed');
  }
  setOptions(options: MapOptions): void {
    // The center goes first, so that setZoom takes its origin from the new one.
    if (options.center) this.setCenter(options.center);
    if (options.zoom !== undefined) this.setZoom(options.zoom);
    if (options.zoomControl !== undefined) this.#zoomButtons.hidden = !options.zoomControl;
  }
  /** As near as the bounds allow, with room for what the padding says. */
  fitBounds(bounds: Bounds, padding: Padding | number = {}): void {
    // A number pads all four sides; an object pads the sides it names and leaves the others at 0.
    const [all, sides] = typeof padding === 'number' ? [padding, {}] : [0, padding];
    const { top = all, right = all, bottom = all, left = all } = sides;
    const [[east, north], [west, south]] = [project(bounds.getNorthEast()), project(bounds.getSouthWest())];
    const room = [this.element.clientWidth - left - right, this.element.clientHeight - top - bottom] as const;
    // The largest whole zoom at which the span still fits: 600 pixels of room for a span of 0.1 is
    // a scale of 6000, whose log2 is about 12.6, so 12.
    const zooms = [room[0] / (east - west), room[1] / (south - north)].map((scale) => Math.floor(Math.log2(scale)));
    // A single place has no span and gives Infinity, which the nearest zoom caps at 19. NaN, as
    // from no room and no span, is left out, since it would spoil the minimum.
    const zoom = Math.min(...zooms.filter((value) => !Number.isNaN(value)), NEAREST);
    // Uneven padding moves the center: with 200 on the right and 0 on the left it goes 100 screen
    // pixels east, and the places appear that much further left.
    const [x, y] = [(right - left) / 2 ** zoom / 2, (bottom - top) / 2 ** zoom / 2];
    this.setCenter(unproject([(east + west) / 2 + x, (north + south) / 2 + y]));
    this.setZoom(zoom);
  }

  /** Where a place lies on the layer, in pixels. */
  pointOf(place: LatLngLike): Point {
    const [x, y] = project(place);
    return [(x - this.#origin[0]) * this.#scale, (y - this.#origin[1]) * this.#scale];
  }

  get #scale(): number {
    return 2 ** this.#zoom;
  }

  /** The place so many pixels from the middle. */
  #placeAt([x, y]: Point): LatLng {
    const [centerX, centerY] = project(this.#center);
    return unproject([centerX + x / this.#scale, centerY + y / this.#scale]);
  }

  #moved(event: string): void {
    // Drawn before the events, so that listeners who measure find the layer in its new position.
    this.#draw();
    this.trigger(event);
    this.trigger('bounds_changed');
    this.#restSoon();
  }

  /** Once for all that was changed in one go, and for a whole drag. */
  #restSoon(): void {
    clearTimeout(this.#rest);
    // Each change starts the wait again. If a pointer is still down when it ends, nothing is told,
    // and lifting the pointer after a drag starts a new wait.
    this.#rest = setTimeout(() => this.#pointers.size === 0 && this.trigger('idle'), REST_MS);
  }

  #draw(): void {
    const [x, y] = this.pointOf(this.#center);
    this.layer.style.transform = `translate(${-x}px, ${-y}px)`;
    // The pattern repeats, so the remainder looks the same as the full offset, which can reach
    // millions of pixels at a near zoom.
    const [left, top] = project(this.#center).map((value) => (-value * this.#scale) % STREETS.size);
    this.element.style.background = `${TILE} ${left}px ${top}px`;
  }

  #makeZoomButtons(): HTMLElement {
    const buttons = document.createElement('div');
    buttons.style.cssText = 'position:absolute;right:10px;bottom:24px;width:40px;box-shadow:0 1px 4px #0004';
    for (const [sign, name, step] of [
      ['+', 'Zoom in', 1],
      ['−', 'Zoom out', -1],
    ] as const) {
      const button = document.createElement('button');
      button.type = 'button';
      button.textContent = sign;
      button.setAttribute('aria-label', name);
      button.style.cssText = 'width:40px;height:40px;border:0;background:#fff;color:#444;font:24px/1 sans-serif';
      button.addEventListener('click', () => this.setZoom(this.#zoom + step));
      buttons.append(button);
    }
    return buttons;
  }

  #listen(): void {
    const { element } = this;
    let isDragged = false;
    const pointers = this.#pointers;
    element.addEventListener('pointerdown', (event) => {
      // Only the first pointer clears this. It outlasts the lifting, so the click that follows a
      // drag can be told from a real one.
      if (pointers.size === 0) isDragged = false;
      pointers.set(event.pointerId, [event.clientX, event.clientY]);
    });
    element.addEventListener('pointermove', (event) => {
      const last = pointers.get(event.pointerId);
      if (!last || event.buttons === 0) return;
      if (this.#isCooperative && event.pointerType === 'touch' && pointers.size < 2) return;
      const [x, y] = [last[0] - event.clientX, last[1] - event.clientY];
      // Less than 5 pixels may be an unsteady click. The last spot isn't updated here, so a slow
      // drag adds up until it counts.
      if (!isDragged && Math.hypot(x, y) < 5) return;
      isDragged = true;
      // Keeps the drag going outside the element. Done only once it is a drag, because a captured
      // pointer would take clicks away from the buttons.
      element.setPointerCapture(event.pointerId);
      pointers.set(event.pointerId, [event.clientX, event.clientY]);
      // Each finger counts for its share: two fingers that both move 10 pixels move the map 10,
      // not 20.
      this.setCenter(this.#placeAt([x / pointers.size, y / pointers.size]));
    });
    const lift = ({ pointerId }: PointerEvent): void => {
      pointers.delete(pointerId);
      if (isDragged) this.#restSoon();
    };
    // On the window, because a press may end outside the map before it was captured.
    for (const name of ['pointerup', 'pointercancel'] as const) window.addEventListener(name, lift);
    element.addEventListener('click', (event) => {
      if (!isDragged && event.target instanceof Element && !event.target.closest('button')) this.trigger('click');
    });
    element.addEventListener('wheel', (event) => {
      if (this.#isCooperative && !event.ctrlKey) return;
      event.preventDefault();
      // One level for each wheel event, however far it turned; setZoom keeps it within 1 and 19.
      this.setZoom(this.#zoom - Math.sign(event.deltaY));
    });
    element.addEventListener('keydown', (event) => {
      const step = KEYS[event.key];
      // Other keys, Tab among them, keep their usual effect.
      if (!step) return;
      event.preventDefault();
      this.setCenter(this.#placeAt(step));
    });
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
  getNorthEast(): LatLng {
    return this.#corner(Math.max);
  }
  getSouthWest(): LatLng {
    return this.#corner(Math.min);
  }
  getCenter(): LatLng {
    const [north, south] = [this.getNorthEast(), this.getSouthWest()];
    // The middle in degrees. fitBounds takes the middle of the projected points instead, which
    // differs a little in latitude.
    return new LatLng((north.lat() + south.lat()) / 2, (north.lng() + south.lng()) / 2);
  }

  #corner(most: (...values: number[]) => number): LatLng {
    // Each axis is judged by itself: (41, -74) and (40, -73) have their north-east corner at (41,
    // -73), which neither of them is. Without places the result is infinite, so ask isEmpty first.
    return new LatLng(most(...this.#places.map(([lat]) => lat)), most(...this.#places.map(([, lng]) => lng)));
  }
}
