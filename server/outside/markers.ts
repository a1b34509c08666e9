/*
 * Shows pins, cards above pins and a page's own drawings as HTML elements on a SampleMap. To go on
 * a map, an object with a draw method joins the map's overlays, and pins and cards also put their
 * element into its layer. Their draw asks the map's pointOf for pixels and writes them to left and
 * top. A card keeps no position of its own but reads that of its marker. Changing maps means
 * leaving the old one first, so a thing is on one map at a time.
 */
import { LatLng, MapObject, type LatLngLike } from './map-events';
import type { SampleMap } from './map-view';

interface Icon {
  readonly url: string;
  readonly scaledSize?: Size;
}

interface MarkerOptions {
  readonly position?: LatLngLike;
  readonly map?: SampleMap | null;
  readonly title?: string;
  readonly label?: string;
  readonly icon?: Icon | string | null;
  readonly zIndex?: number;
}

export class Size {
  constructor(
    readonly width: number,
    readonly height: number,
  ) {}
}

const PIN = `data:image/svg+xml,${encodeURIComponent(
  '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 40 40"><path d="M20 38S7 25 7 15a13 13 0 0 1 26 0c0 10-13 23-13 23Z" fill="#ea4335" stroke="#b31412" stroke-width="1"/></svg>',
)}`;

export class Marker extends MapObject {
  readonly pin = document.createElement('button');
  #position?: LatLngLike;
  #map: SampleMap | null = null;
  #zIndex?: number;

  /**
   * setMap comes last: until then the draw calls inside the setters return early, and the pin
   * enters the page with its look complete.
   */
  constructor({ position, map, title, label, icon, zIndex }: MarkerOptions = {}) {
    super();
    this.#position = position;
    this.pin.type = 'button';
    this.setTitle(title);
    // As on the real map, one reaches the markers by pointer; keys move the map.
    this.pin.tabIndex = -1;
    this.pin.addEventListener('click', () => this.trigger('click'));
    this.pin.addEventListener('dblclick', () => this.trigger('dblclick'));
    this.setIcon(icon);
    this.setLabel(label);
    this.setZIndex(zIndex);
    this.setMap(map ?? null);
  }

  getPosition(): LatLng | undefined {
    return this.#position && new LatLng(this.#position);
  }
  setPosition(position: LatLngLike): void {
    this.#position = position;
    this.draw();
  }
  setTitle(title = 'Place on the map'): void {
    this.pin.title = title;
    this.pin.setAttribute('aria-label', title);
  }
  /**
   * The number is kept beside the style because setIcon rewrites the whole style and must put it
   * back. Undefined clears the inline value, while 0 stays 0.
   */
  setZIndex(zIndex?: number): void {
    this.#zIndex = zIndex;
    this.pin.style.zIndex = String(zIndex ?? '');
  }
  setLabel(label = ''): void {
    this.pin.textContent = label;
  }
  /**
   * An icon without a scaledSize, such as a plain address, gets 40 by 40. The margins are then
   * -40px and -20px, so the middle of the lower edge stands on the position.
   */
  setIcon(icon?: Icon | string | null): void {
    const { url, scaledSize } =
      typeof icon === 'string' ? { url: icon } : (icon ?? { url: PIN, scaledSize: undefined });
    const { width, height } = scaledSize ?? new Size(40, 40);
    // Replacing cssText also wipes left, top and z-index, hence the two calls after it. Double
    // quotes in the address would end the url("...") early, so they become single ones.
    this.pin.style.cssText = `position:absolute;width:${width}px;height:${height}px;margin:${-height}px 0 0 ${-width / 2}px;padding:0 0 10px;border:0;background:url("${url.replaceAll('"', "'")}") center/contain no-repeat;color:#300;font:600 14px sans-serif;display:grid;place-content:center;white-space:nowrap;cursor:pointer`;
    this.setZIndex(this.#zIndex);
    this.draw();
  }
  getMap(): SampleMap | null {
    return this.#map;
  }
  /**
   * Null just takes the pin off. The old map must be left before the field changes, or its
   * overlays would keep this marker.
   */
  setMap(map: SampleMap | null): void {
    this.#map?.overlays.delete(this);
    this.pin.remove();
    this.#map = map;
    map?.overlays.add(this);
    map?.layer.append(this.pin);
    this.draw();
  }
  draw(): void {
    if (!this.#map || !this.#position) return;
    const [x, y] = this.#map.pointOf(this.#position);
    Object.assign(this.pin.style, { left: `${x}px`, top: `${y}px` });
  }
}

/** A card above a marker. */
export class InfoWindow extends MapObject {
  readonly #card = document.createElement('div');
  readonly #content = document.createElement('div');
  #place?: { readonly map: SampleMap; readonly marker: Marker };

  constructor({ content }: { readonly content?: Node | string } = {}) {
    super();
    // The transform centres the card and lifts it by its own height plus 56px, which leaves 16px
    // above a pin of 40px.
    this.#card.style.cssText =
      'position:absolute;z-index:3000000;width:220px;padding:12px 40px 12px 16px;border-radius:8px;background:#fff;box-shadow:0 2px 8px #0004;transform:translate(-50%,calc(-100% - 56px))';
    const close = document.createElement('button');
    close.type = 'button';
    close.textContent = '×';
    close.setAttribute('aria-label', 'Close');
    close.style.cssText =
      'position:absolute;top:0;right:0;width:40px;height:40px;border:0;background:none;font-size:22px';
    close.addEventListener('click', () => this.close());
    this.#card.append(this.#content, close);
    this.setContent(content);
  }

  setContent(content: Node | string = ''): void {
    this.#content.replaceChildren(content);
  }
  /**
   * Closing first takes the card out of the overlays of the map where it was open before.
   */
  open(map: SampleMap, marker: Marker): void {
    this.close();
    this.#place = { map, marker };
    map.overlays.add(this);
    map.layer.append(this.#card);
    this.draw();
  }
  close(): void {
    this.#place?.map.overlays.delete(this);
    this.#card.remove();
    this.#place = undefined;
  }
  /**
   * The marker's position is read anew here, so a card follows a moved marker at its own next
   * draw, not at the marker's.
   */
  draw(): void {
    const position = this.#place?.marker.getPosition();
    if (!this.#place || !position) return;
    const [x, y] = this.#place.map.pointOf(position);
    Object.assign(this.#card.style, { left: `${x}px`, top: `${y}px` });
  }
}

/** What a page itself puts on the map. It says how in `onAdd`, `draw` and `onRemove`. */
export class OverlayView extends MapObject {
  /**
   * One lasting object, so that delete gets the same one that add got. It looks up draw when
   * called, since a page may leave it out or assign it late.
   */
  readonly #redraw = { draw: () => this.draw?.() };
  #map: SampleMap | null = null;

  onAdd?(): void;
  draw?(): void;
  onRemove?(): void;

  /**
   * onRemove runs while the old map is still set, so getPanes and getProjection still work inside
   * it.
   */
  setMap(map: SampleMap | null): void {
    if (this.#map) {
      this.#map.overlays.delete(this.#redraw);
      this.onRemove?.();
    }
    this.#map = map;
    if (!map) return;
    map.overlays.add(this.#redraw);
    // The real map does so a moment later as well.
    setTimeout(() => {
      // The map may have changed or gone before the timer fires; then this call has nothing more
      // to do.
      if (this.#map !== map) return;
      this.onAdd?.();
      this.draw?.();
    });
  }
  getPanes(): { readonly floatPane: HTMLElement } | null {
    return this.#map && { floatPane: this.#map.floatPane };
  }
  getProjection() {
    return {
      fromLatLngToDivPixel: (place: LatLngLike) => {
        const [x, y] = this.#map!.pointOf(place);
        return { x, y };
      },
    };
  }
}
