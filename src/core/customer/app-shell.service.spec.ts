/*
 * Checks that social logins reach the phone's plugins with the right options, and that nothing
 * happens outside the phone app.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import type { NativeBridge } from '../../shared/native-bridge';
import { openPage } from '../testing';
import { AppShellService } from './app-shell.service';

type Callback = (answer: unknown) => void;

it('signs in through the phone, with a free choice of the Google account', async () => {
  // One mock serves all three providers, so its calls show their order and number.
  const login = vi.fn((_options: unknown, success: Callback) => success('signed in'));
  const bridge: NativeBridge = {
    googleLogin: { disconnect: (_, failure) => failure('was not connected'), login },
    facebookLogin: { login },
    appleLogin: { signIn: login },
  };
  window.ostrelNativeBridge = bridge;
  window.ostrelWidget = { appServices: { googleClientId: 'client' } };
  const shell = TestBed.inject(AppShellService);
  const done = vi.fn();

  shell.socialLoginWith('google', done);
  // The bridge is there, but the configuration does not name a mobile app yet.
  expect(login).not.toHaveBeenCalled();
  expect(shell.isNativeApp()).toBeUndefined();

  openPage({ isMobileApp: true });
  shell.socialLoginWith('unknown', done);
  for (const [place, provider] of ['google', 'facebook', 'apple'].entries()) {
    shell.socialLoginWith(provider, done);
    // The login code is loaded on demand, so each call is awaited before the next provider's turn.
    await vi.waitFor(() => expect(login).toHaveBeenCalledTimes(place + 1));
  }
  expect(login.mock.calls.map(([options]) => options)).toEqual([
    { scopes: 'email profile', webClientId: 'client', offline: true },
    ['email', 'public_profile'],
    { requestedScopes: [0, 1] },
  ]);
  expect(done.mock.calls).toEqual([['signed in'], ['signed in'], ['signed in']]);
  expect(shell.isNativeApp()).toBe(true);
});
