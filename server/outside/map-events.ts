/**
 * Gives map objects named events and loose properties, and gives places one form of coordinates.
 * Setting a property stores it first and then triggers its "_changed" event, so listeners already
 * read the new value. Places may come as LatLng or as plain objects, and coordinatesOf turns both
 * into a pair with the latitude first.
 */
type Listener = (...values: never[]) => void;

/** What all objects of the maps have in common: listeners and loose properties. */
export class MapObject {
  readonly #listeners = new Map<string, Set<Listener>>();
  readonly #values = new Map<string, unknown>();

  addListener(name: string, listener: Listener): { remove: () => void } {
    const listeners = this.#listeners.get(name) ?? new Set();
    // A set holds a listener once however often it is added, so one remove ends it.
    this.#listeners.set(name, listeners.add(listener));
    return { remove: () => void listeners.delete(listener) };
  }

  get(name: string): unknown {
    return this.#values.get(name);
  }

  set(name: string, value: unknown): void {
    this.#values.set(name, value);
    this.trigger(`${name}_changed`);
  }

  trigger(name: string, ...values: unknown[]): void {
    for (const listener of this.#listeners.get(name) ?? []) listener(...(values as never[]));
  }

  clearListeners(name?: string): void {
    if (name) this.#listeners.delete(name);
    else this.#listeners.clear();
  }
}

export class LatLng {
  readonly #latitude: number;
  readonly #longitude: number;

  constructor(latitude: number | LatLngLike, longitude = 0) {
    // The second argument counts only when the first is a number.
    const [lat, lng] = typeof latitude === 'number' ? [latitude, longitude] : coordinatesOf(latitude);
    this.#latitude = lat;
    this.#longitude = lng;
  }
  lat(): number {
    return this.#latitude;
  }
  lng(): number {
    return this.#longitude;
  }
  equals(other: LatLng): boolean {
    return other.lat() === this.lat() && other.lng() === this.lng();
  }
  /**
   * Private fields don't show up in JSON, so without this a place would be written as an empty
   * object.
   */
  toJSON(): { lat: number; lng: number } {
    return { lat: this.lat(), lng: this.lng() };
  }
}

export type LatLngLike = LatLng | { readonly lat: number; readonly lng: number };

export const coordinatesOf = (place: LatLngLike): [latitude: number, longitude: number] =>
  place instanceof LatLng ? [place.lat(), place.lng()] : [place.lat, place.lng];
