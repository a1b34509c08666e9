/*
 * Checks the deals list in a browser against a made-up server that pages its own titles, and then
 * its recovery from a refused request. The titles carry kind and position, so a heading proves
 * which query was sent.
 */
import { expect, it } from 'vitest';
import { page } from 'vitest/browser';
import { openPage, recordRequests, refusal, show, success } from '../../core/testing';
import { DealsComponent } from './deals.component';

it('shows each kind of deal from its first page on', async () => {
  openPage();
  recordRequests(({ query }) => {
    const asked = Object.fromEntries(query);
    const kinds = query.filter(([key]) => key.startsWith('reflected_discounts')).map(([, kind]) => kind);
    const count = kinds.length === 2 ? 20 : kinds[0] === 'coupons' ? 3 : 0;
    const skip = Number(asked['skip']);
    // At skip 16 of 20 this gives min(8, 4) = 4 deals, numbered 16 to 19.
    const promotions = Array.from({ length: Math.min(8, count - skip) }, (_, index) => ({
      title: `${kinds.join(' and ')} ${skip + index}`,
      theme_params: { button_label: 'Take it' },
    }));
    return success({ promotion_count: count, promotions });
  });
  show(DealsComponent);
  await page.getByRole('link', { name: '3' }).click();
  await expect.element(page.getByRole('heading', { name: 'coupons and rules 19' })).toBeVisible();
  await page.getByRole('tab', { name: 'Coupons' }).click();
  // The third page was open before; had its skip of 16 been kept, 3 - 16 would be negative and no
  // coupon would show.
  await expect.element(page.getByRole('heading', { name: 'coupons 0' })).toBeVisible();
  await page.getByRole('tab', { name: 'Discounts' }).click();
  await expect.element(page.getByText('There are no deals available right now.')).toBeVisible();
});

it('says that the deals could not be loaded, and asks again', async () => {
  openPage();
  const answers = [refusal('No line'), success({ promotion_count: 1, promotions: [{ title: 'Half a case' }] })];
  recordRequests(() => answers.shift()!);
  show(DealsComponent);
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect.element(page.getByRole('heading', { name: 'Half a case' })).toBeVisible();
});
