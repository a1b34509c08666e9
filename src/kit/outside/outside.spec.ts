import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { openPage, show } from '../../core/testing';
import { settings } from '../../shared/settings';
import { CaptchaElementComponent } from './captcha-element.component';
import { GoogleMapsAutocompleteDirective, PlaceResult } from './google-maps-autocomplete.directive';
import { MapsApiLoader } from '../maps/maps-api-loader';

const configure = (changes: object) => Object.assign(settings, changes);
const script = (code: string) => `data:text/javascript,${code}//`;
const pause = (ms: number) => new Promise((done) => setTimeout(done, ms));

class Places {
  static all: Places[] = [];
  place: PlaceResult = {};
  readonly searches: string[] = [];
  readonly list = document.body.appendChild(document.createElement('div'));
  private changed = () => undefined as void;

  constructor(
    field: HTMLInputElement,
    readonly options: google.maps.places.AutocompleteOptions,
  ) {
    this.list.className = 'pac-container';
    field.addEventListener('input', () => this.searches.push(field.value));
    Places.all.push(this);
  }

  addListener(_event: string, listener: () => void) {
    this.changed = listener;
  }

  getPlace = () => this.place;

  choose(place: object) {
    this.place = place as PlaceResult;
    this.changed();
  }
}

Object.assign(window, { google: { maps: { places: { Autocomplete: Places } } } });

it('loads maps once, and tries again after a failure', async () => {
  const loader = TestBed.inject(MapsApiLoader);
  configure({ mapsScript: 'http://127.0.0.1:1/maps.js' });
  await expect(firstValueFrom(loader.load())).rejects.toThrow('could not be loaded');

  configure({ mapsScript: script('window.mapLoads=(window.mapLoads||0)+1;window.qzMapsLoaded()') });
  expect(await Promise.all([firstValueFrom(loader.load()), firstValueFrom(loader.load())])).toEqual([true, true]);
  expect(await firstValueFrom(loader.load())).toBe(true);
  expect(Reflect.get(window, 'mapLoads')).toBe(1);
});

@Component({
  selector: 'qz-address',
  imports: [GoogleMapsAutocompleteDirective],
  template: `<input
    matGoogleMapsAutocomplete
    aria-label="Address"
    [country]="country()"
    [types]="['geocode']"
    [address]="address()"
    (onAutocompleteSelected)="heard.push($event.place_id)"
    (onLocationSelected)="heard.push($event)"
  />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class AddressComponent {
  readonly country = signal<string | undefined>('us');
  readonly address = signal<{ formatted_address?: string }>({ formatted_address: '3 Quay Row' });
  readonly heard: unknown[] = [];
}

describe('address field', () => {
  // Under an address of its own, since a script is loaded once for each.
  let visit = 0;
  beforeEach(() => configure({ mapsScript: script(`${++visit};window.qzMapsLoaded()`) }));

  async function open(country?: string) {
    const earlier = Places.all.length;
    const { component, element, settled, remove } = show(AddressComponent);
    component.country.set(country);
    await vi.waitFor(() => expect(Places.all).toHaveLength(earlier + 1));
    return { component, settled, remove, field: element.querySelector('input')!, places: Places.all.at(-1)! };
  }

  it('shows its address, offers places and tells which was chosen', async () => {
    const { component, settled, field, places } = await open('us');
    expect(field.value).toBe('3 Quay Row');
    expect(places.options).toMatchObject({ componentRestrictions: { country: 'us' }, types: ['geocode'] });

    places.choose({ name: 'nowhere' });
    places.choose({
      place_id: 'p1',
      formatted_address: '18 Harbor Street',
      geometry: { location: { lat: () => 41, lng: () => -73 } },
    });
    expect(component.heard).toEqual(['p1', { latitude: 41, longitude: -73 }]);
    expect(field.value).toBe('18 Harbor Street');
    component.country.set('ca');
    await settled();
    expect(field.value).toBe('18 Harbor Street');

    expect((await open()).places.options.types).toBeUndefined();
  });

  it('searches at once, then for the last text only', async () => {
    const { field, places } = await open('us');
    for (const text of ['1', '1 D', '1 De', '1 Dep']) {
      field.value = text;
      field.dispatchEvent(new InputEvent('input', { bubbles: true }));
    }
    expect(places.searches).toEqual(['1']);
    await expect.poll(() => places.searches).toEqual(['1', '1 Dep']);
    await pause(600);
    expect(places.searches).toHaveLength(2);
  });

  it('takes each field its own list of suggestions away, and marks what is touched in the phone app', async () => {
    openPage({ isMobileApp: true });
    const first = await open('us');
    const second = await open('us');
    await pause(200);
    const marked = vi.fn();
    second.places.list.innerHTML = '<div class="pac-item"><b>3 Quay Row</b></div>';
    second.places.list.firstElementChild!.addEventListener('mouseover', marked);
    second.places.list.querySelector('b')!.dispatchEvent(new Event('touchstart', { bubbles: true }));
    expect(marked).toHaveBeenCalledOnce();
    first.remove();
    expect([first.places.list.isConnected, second.places.list.isConnected]).toEqual([false, true]);
  });
});

it('hands over the token of its challenge, asks anew, and offers another try when it did not load', async () => {
  configure({ captchaScript: 'http://127.0.0.1:1/captcha.js' });
  const { component } = show(CaptchaElementComponent, { category: 'signup-verification' });
  const { captchaToken, captchaError } = component;
  await expect.element(page.getByRole('alert')).toBeVisible();

  interface Challenge {
    action: string;
    callback(token: string): void;
    'error-callback'(code: string): void;
  }
  const challenges: Challenge[] = [];
  const reset = vi.fn();
  window.turnstile = { render: (_: string, options) => challenges.push(options as unknown as Challenge), reset };
  configure({ captchaScript: script('') });
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect.poll(() => challenges.length).toBe(1);
  expect(challenges[0]!.action).toBe('signup-verification');

  challenges[0]!['error-callback']('300010');
  expect(captchaError()).toBe('300010');
  challenges[0]!.callback('token');
  expect([captchaToken(), captchaError()]).toEqual(['token', '']);
  component.resetCaptcha();
  expect([captchaToken(), reset.mock.calls.length]).toEqual(['', 1]);
});
