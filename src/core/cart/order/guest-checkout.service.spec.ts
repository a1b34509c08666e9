/*
 * Tests how guest checkout is switched, what it keeps and where, and whom it asks to sign in, with
 * the coupon store at the end. The reload is mocked, so the tests play the next page load
 * themselves by clearing PendingReload.
 */
import { TestBed } from '@angular/core/testing';
import { type MockInstance, beforeEach, expect, it, vi } from 'vitest';
import { pageExit } from '../../../shared/leave-page';
import { openPage } from '../../testing';
import { CouponStoreService } from './coupon-store.service';
import { GuestCheckoutService } from './guest-checkout.service';

let reload: MockInstance<typeof pageExit.reload>;
let guests: GuestCheckoutService;

beforeEach(() => {
  reload = vi.spyOn(pageExit, 'reload').mockReturnValue(undefined);
  // This state belongs to the module, not to an Angular injector, so a fresh test bed would not
  // reset it.
  GuestCheckoutService.PendingReload = undefined;
  // The text '12' here and the number 12 below still match, since the ids are compared as strings.
  window.ostrelWidgetLoaderConfig = { webIdsForGuestCheckout: ['12'] };
  openPage({ webId: 12, behaviorConfig: { allow_google_pay: true } });
  guests = TestBed.inject(GuestCheckoutService);
});

it('is switched by a reload, and shows the old state until then', () => {
  guests.enableGuestCheckout();
  expect([guests.isGuestCheckoutEnabled(), reload.mock.calls.length]).toEqual([false, 1]);

  GuestCheckoutService.PendingReload = undefined;
  expect(guests.isGuestCheckoutEnabled()).toBe(true);

  guests.disableGuestCheckout();
  // The stored flag is already gone; the pending 'disable' alone keeps the answer at true.
  expect(guests.isGuestCheckoutEnabled()).toBe(true);
  GuestCheckoutService.PendingReload = undefined;
  expect(guests.isGuestCheckoutEnabled()).toBe(false);
});

it('needs a listed store that takes wallets', () => {
  localStorage.setItem('QZ_isGuestCustomerCheckout', 'true');
  expect(guests.isGuestCheckoutEnabled()).toBe(true);
  // The configuration is read at each call, so taking the wallets away shows without a new
  // service.
  window.qzGlobalConfig!.behaviorConfig = {};
  expect(guests.isGuestCheckoutEnabled()).toBe(false);
  openPage({ webId: 13, behaviorConfig: { allow_google_pay: true } });
  expect(guests.isGuestCheckoutEnabled()).toBe(false);
});

it('keeps the token out of lasting storage, and the address beyond the guest', () => {
  guests.storeLatestGuestToken({ guestCustomerToken: 'secret' });
  guests.storeLatestGuestDetails({ emailAddress: 'a@b.test' });
  guests.storeLatestAddressDetails({ city: 'Albany' });
  expect(JSON.stringify(localStorage)).not.toContain('secret');
  expect(guests.getLatestGuestToken()).toEqual({ guestCustomerToken: 'secret' });

  guests.removeGuestCheckoutData();
  expect([guests.getLatestGuestToken(), guests.getLatestGuestDetails()]).toEqual([undefined, undefined]);
  expect(guests.getLatestAddressDetails()).toEqual({ city: 'Albany' });
});

it('asks for each phone number once', () => {
  const ask = (phone_number: string, next_action = 'mobile_2fa') =>
    guests.getPhoneNumberForLoginIfRelevant({ next_action, next_action_details: { phone_number } });
  // The e-mail step returns nothing and does not use up the number, so '1' is still given once.
  // The set of numbers is static and is not cleared between tests.
  expect([ask('1', 'email_2fa'), ask('1'), ask('1'), ask('2')]).toEqual([undefined, '1', undefined, '2']);
});

it('keeps one coupon until it is used', () => {
  const coupons = TestBed.inject(CouponStoreService);
  coupons.stowCoupon('WINTER');
  expect(coupons.getStowedCoupon()).toBe('WINTER');
  coupons.stowCoupon('');
  expect(coupons.getStowedCoupon()).toBeUndefined();
});
