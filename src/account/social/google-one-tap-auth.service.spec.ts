/*
 * Sends messages to the window and checks that the service signs in only for the expected origin
 * and key, and that a refusal ends in a toast.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { CustomerManager } from '../../core/customer/customer-manager';
import { Outcome } from '../../core/state/outcome';
import { ToastService } from '../../core/toasts/toast.service';
import { GoogleOneTapAuthService } from './google-one-tap-auth.service';

it('signs in only what its own frame reports', async () => {
  const customers = TestBed.inject(CustomerManager);
  // Injecting the service creates it, and its constructor starts the listening.
  TestBed.inject(GoogleOneTapAuthService);
  const signIn = vi.spyOn(customers, 'googleSignIn').mockReturnValue(Outcome.of({ id: 1 }));
  const toast = vi.spyOn(TestBed.inject(ToastService), 'error').mockReturnValue({ close: vi.fn() });
  const success = { key: 'googleOneTapAuthSuccess', token: 'jwt' };
  const say = (origin: string, data: object | null = success) =>
    window.dispatchEvent(new MessageEvent('message', { origin, data }));

  // Each of these three fails one condition: the origin, the key, the data. The check can follow
  // at once, because the service decides before its first await.
  say('https://elsewhere.test');
  say(window.location.origin, { key: 'other', token: 'jwt' });
  say(window.location.origin, null);
  expect(signIn).not.toHaveBeenCalled();

  say(window.location.origin);
  await expect.poll(() => customers.getCustomer().id).toBe(1);
  signIn.mockReturnValue(new Outcome(Promise.reject('refused')));
  say(window.location.origin);
  await expect.poll(() => toast.mock.calls).toEqual([['error signing in, please try again']]);
});
