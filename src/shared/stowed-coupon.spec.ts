/*
 * Checks with a fake cart how often a stowed coupon is handed over.
 */
import { expect, it, vi } from 'vitest';
import { stowedCoupon } from './stowed-coupon';

it('a coupon gets into a frame’s cart once, and again when it is asked for again after it was taken out there', () => {
  const useCoupon = vi.fn();
  const openNextPage = () => stowedCoupon.giveToCart({ useCoupon });
  openNextPage();
  stowedCoupon.stow('WELCOME5');
  openNextPage();
  openNextPage();
  expect(useCoupon.mock.calls).toEqual([['WELCOME5']]);
  // Stowing clears the mark of the given code, so the same code passes again.
  stowedCoupon.stow('WELCOME5');
  openNextPage();
  expect(useCoupon).toHaveBeenCalledTimes(2);
});
