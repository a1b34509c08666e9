/*
 * Draws a filled area on a SampleMap as an SVG polygon. setMap moves the drawing from one map's
 * layer and overlays to another's, and draw turns the corners into pixels through the map's
 * pointOf.
 */
import { MapObject, type LatLngLike } from './map-events';
import type { SampleMap } from './map-view';

interface PolygonOptions {
  readonly paths?: readonly LatLngLike[];
  readonly map?: SampleMap | null;
  readonly strokeColor?: string;
  readonly strokeOpacity?: number;
  readonly strokeWeight?: number;
  readonly fillColor?: string;
  readonly fillOpacity?: number;
}

/** An area on the map, under its markers. */
export class Polygon extends MapObject {
  readonly #drawing = document.createElementNS('http://www.w3.org/2000/svg', 'svg');
  readonly #outline = document.createElementNS('http://www.w3.org/2000/svg', 'polygon');
  readonly #corners: readonly LatLngLike[];
  #map: SampleMap | null = null;

  constructor({ paths = [], map, ...look }: PolygonOptions = {}) {
    super();
    this.#corners = paths;
    // The svg is a mere 1px box at the layer's origin; visible overflow lets corners be drawn at
    // layer coordinates far outside it. Without pointer events, clicks reach what lies beneath.
    this.#drawing.style.cssText = 'position:absolute;overflow:visible;width:1px;height:1px;pointer-events:none';
    this.#outline.style.cssText = `stroke:${look.strokeColor ?? '#000'};stroke-opacity:${look.strokeOpacity ?? 1};stroke-width:${look.strokeWeight ?? 3}px;fill:${look.fillColor ?? '#000'};fill-opacity:${look.fillOpacity ?? 0.3}`;
    this.#drawing.append(this.#outline);
    this.setMap(map ?? null);
  }

  setMap(map: SampleMap | null): void {
    this.#map?.overlays.delete(this);
    this.#drawing.remove();
    this.#map = map;
    map?.overlays.add(this);
    // Markers append themselves to the layer, so going in at the front keeps pins painted above
    // the area.
    map?.layer.prepend(this.#drawing);
    this.draw();
  }
  draw(): void {
    const map = this.#map;
    // Two corners at 10,20 and 30,40 become "10,20 30,40".
    if (map) this.#outline.setAttribute('points', this.#corners.map((corner) => map.pointOf(corner).join()).join(' '));
  }
}
