/*
 * Checks where the app leads once it is known who uses it, and what remains in storage after
 * signing out. The first test runs the real guards and history, so the order of its steps matters:
 * history and session must listen before the first screen opens.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { CustomerManager } from '../core/customer/customer-manager';
import { CustomerModel } from '../core/models/customer';
import { openPage, recordRequests } from '../core/testing';
import { ScreenHistory } from '../screens';
import { AppSession } from './app-session';
import { openTable } from './testing/app-table';

it.each([
  ['profile', { id: 7 }, 'profile'],
  ['profile', {}, 'login'],
  ['login', { id: 7 }, 'core.views'],
  ['login', {}, 'login'],
])('opens %s before anybody is known, and leads %o to %s then', async (wanted, customer, shown) => {
  openPage();
  recordRequests();
  const states = openTable();
  TestBed.inject(ScreenHistory).follow();
  TestBed.inject(AppSession).start();
  // Gives the history an entry to return to beneath the wanted screen.
  states.go('core.views');
  states.go(wanted);
  // The customer is not known yet, so even the profile opens.
  expect(states.current().name).toBe(wanted);
  TestBed.inject(CustomerManager).updateCustomer(new CustomerModel(customer));
  // Polled, because the session goes on from the login only after a promise has resolved.
  await expect.poll(() => states.current().name).toBe(shown);
  TestBed.inject(ScreenHistory).back();
  // Going back must not meet a login or a profile that was left behind.
  expect(states.current().name).toBe('core.views');
});

it('drops what the phone holds of a session when it ends, and keeps by what the phone itself is known', () => {
  recordRequests();
  const kept = ['_VornNet_session', '_VornNet_uuid', 'user_id', 'remember_token'];
  for (const name of kept) localStorage.setItem(name, 'a');
  TestBed.inject(AppSession).afterSignOut();
  expect(kept.filter((name) => localStorage.getItem(name))).toEqual(['_VornNet_uuid']);
});
