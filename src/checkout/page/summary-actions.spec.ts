/*
 * Follows codes from their fields into the requests that the checkout sends. Most of it runs
 * against a whole checkout with a sample server, whose recorded requests show which coupon a total
 * or an order carried. The last test draws the gift card's field alone and drives it by its
 * inputs.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { CouponStoreService } from '../../core/cart/order/coupon-store.service';
import { type SentRequest, refusal, show } from '../../core/testing';
import { pageExit } from '../../shared/leave-page';
import { openCheckout, orderIn } from '../testing/open-checkout';
import { RedeemGiftCardComponent } from './redeem-gift-card.component';

const button = (name: string | RegExp) => page.getByRole('button', { name });
/**
 * Exact, since a name given as a plain string also matches parts of longer names, such as a button
 * that begins with "Payment".
 */
const pay = page.getByRole('button', { name: 'Pay', exact: true });
const total = page.getByRole('definition').last();

/**
 * Compared as a whole, because other paths begin with the same word, such as
 * `transactions/pickup_days.json`.
 */
const isOrder = ({ path }: SentRequest) => path === 'transactions';
const isTotal = ({ path }: SentRequest) => path.includes('get_total');

// Stubbed for all tests here, so that placing an order doesn't take the browser away from the test
// page.
beforeEach(() => {
  vi.spyOn(pageExit, 'leave').mockReturnValue(true);
});

it('counts with a promo code that the cart beside it takes', async () => {
  const { server } = await openCheckout();
  await button(/^I'll pick it up/).click();
  await expect.element(total).toHaveTextContent('$40.00');
  TestBed.inject(CouponStoreService).stowCoupon('SPRING');
  await expect.element(page.getByPlaceholder('Add promo code')).toHaveValue('SPRING');
  // The latest total counts: those asked for before the coupon was stowed went without it.
  await vi.waitFor(() => expect(orderIn(server.requests.findLast(isTotal)!).coupon).toBe('SPRING'));
});

it('counts with a code that was only typed before anybody pays', async () => {
  const { server } = await openCheckout();
  await button(/^I'll pick it up/).click();
  await expect.element(pay).toBeEnabled();
  await page.getByPlaceholder('Add promo code').fill('SPRING');
  // The first press applies the typed code and has the total counted anew, but places no order;
  // the second one, below, orders at the new price.
  await pay.click();
  await vi.waitFor(() => expect(orderIn(server.requests.findLast(isTotal)!).coupon).toBe('SPRING'));
  await expect.element(pay).toBeEnabled();
  expect(server.requests.some(isOrder)).toBe(false);
  await pay.click();
  await vi.waitFor(() => expect(server.requests.some(isOrder)).toBe(true));
  expect(orderIn(server.requests.find(isOrder)!).coupon).toBe('SPRING');
});

it('redeems a gift card that was only typed before anybody pays, and lets him pay whose code is refused', async () => {
  const credit = { allow_store_credit_use: true, user_defined_store_credit: true };
  const { server } = await openCheckout(undefined, false, credit);
  // Refused whenever it is asked, so the count at the end shows how often the code was sent.
  const redeemed = vi.fn(() => refusal('We don’t know this gift code.'));
  server.answers['gifts/gift_cards/redeem.json'] = redeemed;
  await button(/^I'll pick it up/).click();
  await expect.element(pay).toBeEnabled();
  await page.getByPlaceholder('Add eGift Card code').fill('FIRESIDE');
  // The press takes the focus out of the field, and leaving it redeems a code that hasn't been
  // tried yet.
  await pay.click();
  await expect.element(page.getByText('We don’t know this gift code.')).toBeVisible();
  await expect.element(pay).toBeEnabled();
  expect(server.requests.some(isOrder)).toBe(false);
  await pay.click();
  await vi.waitFor(() => expect(server.requests.some(isOrder)).toBe(true));
  // The refused code is remembered as the latest one, so the second press doesn't send it again
  // and goes through to the order.
  expect(redeemed).toHaveBeenCalledOnce();
});

it('gives the focus back to the code of a gift card once the store has refused it', async () => {
  const { give } = show(RedeemGiftCardComponent, { loading: false });
  const code = page.getByRole('textbox', { name: 'Add eGift Card code' });
  await code.fill('NOPE');
  give({ loading: true });
  await expect.element(code).toBeDisabled();
  // Disabling the field drops its focus to the body. Waiting for that matters, because the field
  // takes the focus back only if nothing else holds it.
  await expect.poll(() => document.activeElement).toBe(document.body);
  give({ loading: false });
  await expect.element(code).toHaveFocus();
});
