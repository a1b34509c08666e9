import type { Identifier } from '../../core/models/product-record';
import type { Position } from '../../kit/maps/maps.service';

/** Something on a map, as it is to look. */
export interface MapPin {
  readonly id: Identifier;
  readonly position: Position;
  readonly title?: string;
  readonly label?: string;
  /** The address of its picture; without one it is the map's own pin. */
  readonly picture?: string;
  /** Pixels of the picture, which is as wide as it is high. */
  readonly size?: number;
  /** Never becomes part of a group. */
  readonly isAlone?: boolean;
  /** Pins with a higher one lie above the others. */
  readonly zIndex?: number;
  /** Stands in a box above it. */
  readonly note?: { readonly count: string; readonly text: string };
}

interface PinListeners {
  readonly click: (id: Identifier) => void;
  readonly dblclick?: (id: Identifier) => void;
}

interface ShownPin {
  readonly marker: google.maps.Marker;
  pin: MapPin;
}

const SIZE = 50;

const iconOf = ({ picture: url, size = SIZE }: MapPin): google.maps.Icon | null =>
  url ? { url, size: new google.maps.Size(size, size), scaledSize: new google.maps.Size(size, size) } : null;

/**
 * The pins on a map. Markers are plain objects of the map, hundreds of which cost less than a few components, and only
 * what has changed about them is told to the map.
 */
export class MapPins {
  private readonly shown = new Map<Identifier, ShownPin>();

  constructor(
    private readonly map: google.maps.Map,
    private readonly listeners: PinListeners,
  ) {}

  show(pins: readonly MapPin[]): void {
    const gone = new Set(this.shown.keys());
    for (const pin of pins) {
      gone.delete(pin.id);
      const present = this.shown.get(pin.id);
      if (present) change(present, pin);
      else this.add(pin);
    }
    for (const id of gone) this.remove(id);
  }

  markerOf(id: Identifier): google.maps.Marker | undefined {
    return this.shown.get(id)?.marker;
  }

  clear(): void {
    for (const id of this.shown.keys()) this.remove(id);
  }

  private add(pin: MapPin): void {
    const { id, position, title, label, zIndex } = pin;
    const { map, listeners } = this;
    const marker = new google.maps.Marker({
      ...{ map, position, title, label, zIndex, icon: iconOf(pin) },
      ...{ draggable: false, optimized: true },
    });
    marker.addListener('click', () => listeners.click(id));
    if (listeners.dblclick) marker.addListener('dblclick', () => listeners.dblclick!(id));
    this.shown.set(id, { marker, pin });
  }

  private remove(id: Identifier): void {
    const { marker } = this.shown.get(id) ?? {};
    if (!marker) return;
    google.maps.event.clearInstanceListeners(marker);
    marker.setMap(null);
    this.shown.delete(id);
  }
}

function change(shown: ShownPin, pin: MapPin): void {
  const { marker, pin: before } = shown;
  const { lat, lng } = pin.position;
  if (lat !== before.position.lat || lng !== before.position.lng) marker.setPosition(pin.position);
  if (pin.title !== before.title) marker.setTitle(pin.title);
  if (pin.label !== before.label) marker.setLabel(pin.label);
  if (pin.picture !== before.picture || pin.size !== before.size) marker.setIcon(iconOf(pin));
  if (pin.zIndex !== before.zIndex) marker.setZIndex(pin.zIndex);
  shown.pin = pin;
}
