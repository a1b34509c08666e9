/*
 * Offers store addresses under an input field and looks them up by text, id or point. Typing
 * filters PLACES, the list shows up to five hits, and choosing one by mouse or key stores its
 * record and triggers place_changed, after which getPlace returns it. Geocoder and
 * AutocompleteService search the same list without a field. They share ids made from an address's
 * index in PLACES, so a suggestion's id can be geocoded.
 */
import { distanceBetween, PLACES } from '../stores/places';
import type { StoreAddress } from '../stores/stores';
import { coordinatesOf, LatLng, MapObject, type LatLngLike } from './map-events';

const component = (type: string, long: string, short = long) => ({ long_name: long, short_name: short, types: [type] });

/**
 * The address must be the very object from PLACES, because indexOf compares by identity. Its
 * coordinates come longitude first and are turned round for LatLng.
 */
const placeRecord = (address: StoreAddress) => {
  const [number = '', ...street] = address.street_address.split(' ');
  const [longitude, latitude] = address.location.coordinates;
  return {
    place_id: `place-${PLACES.indexOf(address)}`,
    formatted_address: `${address.full_address}, USA`,
    address_components: [
      component('street_number', number),
      component('route', street.join(' ')),
      component('locality', address.city),
      component('administrative_area_level_1', 'New York', 'NY'),
      component('country', 'United States', 'US'),
      component('postal_code', address.zipcode),
    ],
    geometry: { location: new LatLng(latitude, longitude) },
    types: ['street_address'],
  };
};

type Place = ReturnType<typeof placeRecord>;

const placesLike = (text: string): StoreAddress[] => {
  const words = text
    .toLowerCase()
    .split(/[\s,]+/)
    .filter(Boolean);
  // No words means no hits; otherwise "every" would accept the whole list.
  return words.length === 0
    ? []
    : PLACES.filter((place) => words.every((word) => place.full_address.toLowerCase().includes(word)));
};

/** Suggestions under an address field, for the mouse and for the keyboard. */
export class Autocomplete extends MapObject {
  readonly #list = document.createElement('div');
  /**
   * An empty object until the first choice, so callers must check for a geometry. Later typing
   * leaves the last choice in place.
   */
  #place: Place | Record<string, never> = {};
  #found: StoreAddress[] = [];
  /**
   * The index of the highlighted row in the found addresses, or -1 for none.
   */
  #marked = -1;

  constructor(private readonly field: HTMLInputElement) {
    super();
    this.#list.className = 'pac-container';
    this.#list.style.cssText =
      'position:absolute;z-index:9999999999;display:none;overflow:hidden;border-radius:8px;background:#fff;color:#1d1d24;box-shadow:0 4px 16px #0003';
    document.body.append(this.#list);
    // Keeps the browser's own suggestions from covering this list.
    field.autocomplete = 'off';
    field.addEventListener('input', () => this.#show(placesLike(field.value).slice(0, 5)));
    field.addEventListener('keydown', (event) => this.#onKey(event));
    field.addEventListener('blur', () => this.#show([]));
  }

  getPlace(): Place | Record<string, never> {
    return this.#place;
  }

  setFields(): void {
    // Places always come with all of their fields.
  }

  /**
   * An empty list closes the box. The mark is reset because its index belonged to the previous
   * rows.
   */
  #show(found: StoreAddress[]): void {
    this.#found = found;
    this.#marked = -1;
    // The rectangle is measured from the window, but the box is placed on the page, so the scroll
    // distance is added. With a bottom of 300 and 500 scrolled, the top is 804px.
    const { left, bottom, width } = this.field.getBoundingClientRect();
    Object.assign(this.#list.style, {
      display: found.length > 0 ? 'block' : 'none',
      left: `${left + scrollX}px`,
      top: `${bottom + scrollY + 4}px`,
      width: `${width}px`,
    });
    this.#list.replaceChildren(...found.map((address, index) => this.#row(address, index)));
  }

  #row(address: StoreAddress, index: number): HTMLElement {
    const row = document.createElement('div');
    row.className = 'pac-item';
    row.style.cssText = 'padding:10px 12px;cursor:pointer';
    row.textContent = address.full_address;
    row.addEventListener('mouseover', () => this.#mark(index));
    // Before the field loses its focus, which closes the list.
    row.addEventListener('mousedown', (event) => {
      // Keeps the focus in the field, so no blur removes the row in the middle of the click.
      event.preventDefault();
      this.#choose(address);
    });
    return row;
  }

  #mark(index: number): void {
    this.#marked = index;
    [...this.#list.children].forEach((row, place) => row.classList.toggle('pac-item-selected', place === index));
    for (const row of this.#list.children) {
      (row as HTMLElement).style.background = row.classList.contains('pac-item-selected') ? '#eee' : '';
    }
  }

  #onKey(event: KeyboardEvent): void {
    const count = this.#found.length;
    // With the list closed, keys keep their usual effect, such as Enter sending a form.
    if (count === 0) return;
    const chosen = this.#found[this.#marked];
    // The remainder wraps round. With five rows, down from 4 gives 5 % 5 = 0, and up from 0 gives
    // 4 % 5 = 4. Adding the count before subtracting keeps that step from going below zero.
    if (event.key === 'ArrowDown') this.#mark((this.#marked + 1) % count);
    else if (event.key === 'ArrowUp') this.#mark((this.#marked + count - 1) % count);
    else if (event.key === 'Enter' && chosen) this.#choose(chosen);
    else if (event.key === 'Escape') this.#show([]);
    else return;
    // Reached just for keys that were used here: it stops the cursor from jumping and Enter from
    // sending the form.
    event.preventDefault();
  }

  /**
   * The place must be stored before the event, since listeners call getPlace. Setting the value
   * from code fires no input event, so the list stays closed.
   */
  #choose(address: StoreAddress): void {
    this.#place = placeRecord(address);
    this.field.value = this.#place.formatted_address;
    this.#show([]);
    this.trigger('place_changed');
  }
}

interface GeocoderRequest {
  readonly address?: string;
  readonly placeId?: string;
  readonly location?: LatLngLike;
}

type GeocoderCallback = (results: Place[], status: string) => void;

/** Finds the sample addresses by text, by id, and by a point near them. */
export class Geocoder {
  async geocode(request: GeocoderRequest, callback?: GeocoderCallback): Promise<{ results: Place[] }> {
    const results = this.#find(request).map(placeRecord);
    callback?.(results, results.length > 0 ? 'OK' : 'ZERO_RESULTS');
    // Finding nothing rejects only when there is no callback; with one, the status tells it and
    // the promise resolves to an empty list.
    if (results.length === 0 && !callback) throw Object.assign(new Error('ZERO_RESULTS'), { code: 'ZERO_RESULTS' });
    return { results };
  }

  #find({ address, placeId, location }: GeocoderRequest): StoreAddress[] {
    if (placeId) return PLACES.filter((_, index) => `place-${index}` === placeId);
    // Takes off the country that placeRecord adds, so that a formatted address finds its place
    // again. More than one address can fit, and all of them are returned.
    if (address) return placesLike(address.replace(/,? USA$/, ''));
    if (!location) return [];
    const [latitude, longitude] = coordinatesOf(location);
    const distance = (place: StoreAddress): number =>
      distanceBetween([longitude, latitude], place.location.coordinates);
    // The copy protects the order of PLACES, on which the ids depend.
    return [...PLACES].sort((first, second) => distance(first) - distance(second)).slice(0, 1);
  }
}

/** Suggestions without a field of their own. */
export class AutocompleteService {
  async getPlacePredictions(
    request: { readonly input: string },
    callback?: (predictions: unknown[], status: string) => void,
  ): Promise<{ predictions: unknown[] }> {
    const predictions = placesLike(request.input)
      .slice(0, 5)
      .map((address) => ({ description: address.full_address, place_id: `place-${PLACES.indexOf(address)}` }));
    callback?.(predictions, predictions.length > 0 ? 'OK' : 'ZERO_RESULTS');
    return { predictions };
  }
}
