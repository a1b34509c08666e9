/*
 * Plays a second window by writing the shared shopper record in localStorage, and checks that this
 * window follows it or refuses to save until it has. A recorded fake server answers as whoever
 * `signedIn` holds, so a test changes the server's session by assigning that variable, usually
 * before it writes the record.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it, vi } from 'vitest';
import { errorText } from '../../shared/error-text';
import { pageExit } from '../../shared/leave-page';
import { openPage, recordRequests, refusal, type SentRequest, success } from '../testing';
import { VornNetService } from '../rest/vorn-net.service';
import { CustomerManager } from './customer-manager';
import { SameShopperInTabs } from './same-shopper-in-tabs';
import { SHOPPER } from './shopper-mark';

const NORA = { id: 1, name: 'Nora' };
const SAM = { id: 2, name: 'Sam' };

let signedIn: typeof NORA | undefined;
let requests: SentRequest[];
let customers: CustomerManager;

/** What another window writes, of which this one may hear late or never. */
const writeElsewhere = (shopper: object, isTold = true) => {
  // Merged over what is there, so that a test changes one field and leaves the others as this
  // window wrote them.
  const before = JSON.parse(localStorage.getItem(SHOPPER) ?? '{}') as object;
  localStorage.setItem(SHOPPER, JSON.stringify({ ...before, ...shopper }));
  // Browsers send storage events only to the other windows, so the test has to dispatch its own.
  if (isTold) window.dispatchEvent(new StorageEvent('storage', { key: SHOPPER }));
};
/**
 * Gives the error's text instead of rejecting, so that a test can compare both outcomes as plain
 * values.
 */
const save = () =>
  TestBed.inject(VornNetService)
    .postJSON('details.json')
    .then(
      () => 'saved',
      (failure: unknown) => errorText(failure),
    );

beforeEach(async () => {
  openPage();
  signedIn = NORA;
  requests = recordRequests(({ path }) => {
    if (path.includes('payment_methods')) return success([]);
    if (!signedIn) return refusal('Please sign in first.');
    return success({ ...signedIn, customer_user: { customer_info: signedIn } });
  });
  customers = TestBed.inject(CustomerManager);
  // Nora is loaded before the following starts, so each test begins with her signed in.
  await customers.refreshCustomer();
  TestBed.inject(SameShopperInTabs).start();
});

it('has whoever signs in or out elsewhere, without a word of its own', async () => {
  writeElsewhere({ customer: '' });
  expect(customers.loggedIn).toBe(false);
  expect(localStorage.getItem(SHOPPER)).toContain('"customer":""');
  signedIn = SAM;
  writeElsewhere({ customer: '2' });
  await expect.poll(() => customers.getCustomer().name).toBe('Sam');
  expect(await save()).toBe('saved');
});

it('does not take a customer for a stranger who has signed in elsewhere and presses at once', async () => {
  writeElsewhere({ customer: '' });
  signedIn = SAM;
  writeElsewhere({ customer: '2' });
  // The load of Sam is still under way here, so whenKnown has to wait for it instead of answering
  // with nobody.
  expect(customers.loggedIn).toBe(false);
  expect((await customers.whenKnown()).name).toBe('Sam');
});

// The last column counts page reloads: another customer is taken over in place, another business
// or store needs the page anew.
it.each([
  ['customer', { customer: '2' }, 0],
  ['business', { business: '8' }, 1],
  ['store', { store: '413' }, 1],
])('changes nothing on the server for another %s before it has followed', async (_, shopper, reloads) => {
  const reload = vi.spyOn(pageExit, 'reload').mockReturnValue();
  // Gives Nora a business with id 7, from which the 8 written next differs.
  if ('business' in shopper) customers.updateCustomer(Object.assign(customers.getCustomer(), { merchant: { id: 7 } }));
  signedIn = SAM;
  // Without the event this window hears nothing, so the save itself has to notice the change.
  writeElsewhere(shopper, false);
  expect(await save()).toContain('changed in another window');
  expect(requests.filter(({ method }) => method === 'POST')).toEqual([]);
  expect(reload).toHaveBeenCalledTimes(reloads);
});

it('asks the server when it is looked at again after a while: another site may have signed somebody else in', async () => {
  signedIn = SAM;
  // Holds the clock one minute ahead, so that the focus counts as coming after a while.
  vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 60_000);
  window.dispatchEvent(new Event('focus'));
  expect(await save()).toContain('changed in another window');
  expect(customers.getCustomer().name).toBe('Sam');
});

it('keeps working in an app that learns late that businesses buy there, whatever store they had last', async () => {
  const reload = vi.spyOn(pageExit, 'reload').mockReturnValue();
  localStorage.setItem(`${SHOPPER}_business`, '{"store":"412"}');
  // Set only after beforeEach has started everything, so the mode changes under running services.
  window.qzGlobalConfig!.portfolioMode = true;
  expect(await save()).toBe('saved');
  expect(reload).not.toHaveBeenCalled();
});
