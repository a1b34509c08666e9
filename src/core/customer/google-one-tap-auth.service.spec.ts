/*
 * Checks which window messages the one-tap service turns into a sign-in, with googleSignIn
 * replaced by a spy so that no request is needed.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { ToastService } from '../toasts/toast.service';
import { Outcome } from '../state/outcome';
import { CustomerManager } from './customer-manager';
import { GoogleOneTapAuthService } from './google-one-tap-auth.service';

it('signs in only what its own frame reports', async () => {
  const customers = TestBed.inject(CustomerManager);
  const oneTap = TestBed.inject(GoogleOneTapAuthService);
  const signIn = vi.spyOn(customers, 'googleSignIn').mockReturnValue(Outcome.of({ id: 1 }));
  const toast = vi.spyOn(TestBed.inject(ToastService), 'error').mockReturnValue({ close: vi.fn() });
  const data = { key: 'googleOneTapAuthSuccess', token: 'jwt' };
  const say = (origin: string, message: object | null = data) =>
    oneTap.handleMessage(new MessageEvent('message', { origin, data: message as typeof data }), customers);

  // Each of these three breaks one condition: a foreign origin, another key, and no data at all,
  // which must be ignored without throwing.
  await say('https://elsewhere.test');
  await say(window.location.origin, { key: 'other', token: 'jwt' });
  await say(window.location.origin, null);
  expect(signIn).not.toHaveBeenCalled();

  await say(window.location.origin);
  expect(customers.getCustomer().id).toBe(1);
  // From here the sign-in fails. The toast is counted over the whole test, so exactly one also
  // proves that the ignored messages and the successful one showed none.
  signIn.mockReturnValue(new Outcome(Promise.reject('refused')));
  await say(window.location.origin);
  expect(toast).toHaveBeenCalledExactlyOnceWith('error signing in, please try again');
});
