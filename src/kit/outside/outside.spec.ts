/*
 * Checks in a real browser how the maps loader and the captcha element deal with scripts that
 * fail, load and are asked for again. Instead of the real services, small `data:` scripts and a
 * fake `turnstile` object answer. Both tests change the shared `settings` object, and each sets
 * the script address it needs before it loads.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { show } from '../../core/testing';
import { settings } from '../../shared/settings';
import { CaptchaElementComponent } from './captcha-element.component';
import { MapsApiLoader } from '../maps/maps-api-loader';

const configure = (changes: object) => Object.assign(settings, changes);
/**
 * The closing `//` turns whatever is added to the address into a comment, such as the
 * `?render=explicit` of the captcha.
 */
const script = (code: string) => `data:text/javascript,${code}//`;

it('loads maps once, and tries again after a failure', async () => {
  const loader = TestBed.inject(MapsApiLoader);
  configure({ mapsScript: 'http://127.0.0.1:1/maps.js' });
  await expect(firstValueFrom(loader.load())).rejects.toThrow('could not be loaded');

  configure({ mapsScript: script('window.mapLoads=(window.mapLoads||0)+1;window.qzMapsLoaded()') });
  expect(await Promise.all([firstValueFrom(loader.load()), firstValueFrom(loader.load())])).toEqual([true, true]);
  expect(await firstValueFrom(loader.load())).toBe(true);
  // One run served all three calls: the two made together and the one after them.
  expect(Reflect.get(window, 'mapLoads')).toBe(1);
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
  // The empty script below defines nothing, so the fake must stand ready before the retry. It
  // keeps the options, through which the test then plays the service's part.
  window.turnstile = { render: (_: string, options) => challenges.push(options as unknown as Challenge), reset };
  configure({ captchaScript: script('') });
  await page.getByRole('button', { name: 'Try again' }).click();
  // The challenge is rendered only after the script has loaded, some time after the click.
  await expect.poll(() => challenges.length).toBe(1);
  expect(challenges[0]!.action).toBe('signup-verification');

  challenges[0]!['error-callback']('300010');
  expect(captchaError()).toBe('300010');
  challenges[0]!.callback('token');
  expect([captchaToken(), captchaError()]).toEqual(['token', '']);
  component.resetCaptcha();
  expect([captchaToken(), reset.mock.calls.length]).toEqual(['', 1]);
});
