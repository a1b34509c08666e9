import { PLACES } from '../records/places';
import type { StoreAddress } from '../records/stores';

/**
 * Runs in the browser in place of the maps service: suggests the sample addresses while one is typed, and calls the
 * function that its own address names once it is ready.
 */
const LONGEST_LIST = 5;

const component = (text: string, ...types: string[]) => ({ long_name: text, short_name: text, types });

const placeOf = (address: StoreAddress) => {
  const [number = '', ...street] = address.street_address.split(' ');
  const [longitude, latitude] = address.location.coordinates;
  return {
    place_id: `place-${PLACES.indexOf(address) + 1}`,
    formatted_address: `${address.full_address}, USA`,
    address_components: [
      component(number, 'street_number'),
      component(street.join(' '), 'route'),
      component(address.city, 'locality', 'political'),
      { ...component(address.state, 'administrative_area_level_1', 'political'), long_name: 'New York' },
      { ...component('US', 'country', 'political'), long_name: 'United States' },
      component(address.zipcode, 'postal_code'),
    ],
    geometry: { location: { lat: () => latitude, lng: () => longitude } },
  };
};

type Place = Partial<ReturnType<typeof placeOf>> & { readonly name?: string };

class Autocomplete {
  private readonly list = document.createElement('div');
  private readonly listeners: (() => void)[] = [];
  private matches: readonly StoreAddress[] = [];
  private marked = -1;
  private place: Place = {};

  constructor(private readonly field: HTMLInputElement) {
    this.list.className = 'pac-container';
    this.list.hidden = true;
    document.body.append(this.list);
    field.addEventListener('input', () => this.suggest());
    field.addEventListener('keydown', (event) => this.steer(event));
    field.addEventListener('blur', () => (this.list.hidden = true));
    this.list.addEventListener('mouseover', (event) => this.mark(this.rowOf(event)));
    this.list.addEventListener('mousedown', (event) => {
      event.preventDefault();
      this.choose(this.rowOf(event));
    });
    // A touch takes what is marked: the page has to mark it first.
    this.list.addEventListener('touchend', () => this.choose(this.marked));
  }

  addListener(event: string, listener: () => void): void {
    if (event === 'place_changed') this.listeners.push(listener);
  }

  getPlace(): Place {
    return this.place;
  }

  private rowOf(event: Event): number {
    return [...this.list.children].indexOf((event.target as Element).closest('.pac-item')!);
  }

  private suggest(): void {
    const typed = this.field.value.trim().toLowerCase();
    this.matches = typed ? PLACES.filter((place) => place.full_address.toLowerCase().includes(typed)) : [];
    this.matches = this.matches.slice(0, LONGEST_LIST);
    this.list.replaceChildren(
      ...this.matches.map((place) => {
        const row = document.createElement('div');
        row.className = 'pac-item';
        row.textContent = place.full_address;
        return row;
      }),
    );
    this.mark(-1);
    const { left, bottom, width } = this.field.getBoundingClientRect();
    Object.assign(this.list.style, {
      left: `${left + window.scrollX}px`,
      top: `${bottom + window.scrollY}px`,
      width: `${width}px`,
    });
    this.list.hidden = this.matches.length === 0;
  }

  private steer(event: KeyboardEvent): void {
    if (event.key === 'ArrowDown') this.mark(Math.min(this.marked + 1, this.matches.length - 1));
    else if (event.key === 'ArrowUp') this.mark(Math.max(this.marked - 1, -1));
    else if (event.key === 'Enter') this.choose(this.marked);
    else return;
    event.preventDefault();
  }

  private mark(index: number): void {
    this.marked = index;
    [...this.list.children].forEach((row, at) => row.classList.toggle('pac-item-selected', at === index));
  }

  /** Without a suggestion the service gives only what was typed. */
  private choose(index: number): void {
    const match = this.matches[index];
    this.place = match ? placeOf(match) : { name: this.field.value };
    if (match) this.field.value = this.place.formatted_address!;
    this.list.hidden = true;
    this.listeners.forEach((listener) => listener());
  }
}

const style = document.createElement('style');
style.textContent = `
  .pac-container { position: absolute; z-index: 1000; overflow: hidden; border-radius: 4px; background: #fff;
    box-shadow: 0 2px 10px rgb(0 0 0 / 30%); color: #222; font: 14px/1.4 system-ui, sans-serif }
  .pac-item { padding: 10px 12px; cursor: default }
  .pac-item + .pac-item { border-top: 1px solid #eee }
  .pac-item-selected { background: #eef1f6 }`;
document.head.append(style);

const self = document.currentScript as HTMLScriptElement;
Object.assign(window, { google: { maps: { places: { Autocomplete } } } });
const callback = new URL(self.src).searchParams.get('callback');
if (callback) (Reflect.get(window, callback) as () => void)();
