/*
 * Lays one small HTML label over the map for each pin it is given. A call of show builds all the
 * boxes anew and places them at once, while the map calls draw itself when its projection changes,
 * for example on zoom. The boxes live in a single layer, which enters the map's float pane with
 * the overlay and leaves it with clear.
 */
import type { MapPin } from './map-pins';

/**
 * The translation centres a box on its pin and puts its lower edge 40 pixels above the point.
 * Without pointer events, clicks reach the map below.
 */
const BOX =
  'position:absolute;padding:2px 8px;border-radius:8px;background:#fff;box-shadow:0 1px 4px #0005;color:#1d1d24;font:12px/1.4 system-ui,sans-serif;text-align:center;white-space:nowrap;transform:translate(-50%,calc(-100% - 40px));pointer-events:none';

/**
 * The pin must have a note. Its texts go in as text nodes, so markup in them stays plain text.
 */
function boxOf({ note }: MapPin): HTMLElement {
  const box = document.createElement('div');
  box.style.cssText = BOX;
  const count = document.createElement('b');
  count.style.color = 'var(--qz-main-alt)';
  count.textContent = note!.count;
  box.append(count, ` ${note!.text}`);
  return box;
}

/** Small boxes above pins that have something to say. */
export function pinNotes(map: google.maps.Map): { show(pins: readonly MapPin[]): void; clear(): void } {
  const layer = document.createElement('div');
  let boxes: readonly { readonly pin: MapPin; readonly box: HTMLElement }[] = [];
  const overlay = new google.maps.OverlayView();
  overlay.onAdd = () => overlay.getPanes()?.floatPane.append(layer);
  overlay.onRemove = () => layer.remove();
  overlay.draw = () => {
    // There is no projection until the map has taken up the overlay. Boxes shown before then are
    // placed by the map's first own call of draw.
    const projection = overlay.getProjection() as google.maps.MapCanvasProjection | undefined;
    for (const { pin, box } of boxes) {
      const point = projection?.fromLatLngToDivPixel(new google.maps.LatLng(pin.position));
      if (point) Object.assign(box.style, { left: `${point.x}px`, top: `${point.y}px` });
    }
  };
  overlay.setMap(map);
  return {
    show: (pins) => {
      boxes = pins.map((pin) => ({ pin, box: boxOf(pin) }));
      layer.replaceChildren(...boxes.map(({ box }) => box));
      overlay.draw();
    },
    clear: () => overlay.setMap(null),
  };
}
