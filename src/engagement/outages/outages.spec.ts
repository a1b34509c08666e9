/*
 * Presses the buttons of the two pages that replace the app during an outage, and checks that the
 * callbacks handed in are called and the customer gets a sign of it.
 */
import { expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { show } from '../../core/testing';
import { OfflinePageComponent } from './offline-page.component';
import { SystemDownPageComponent } from './system-down-page.component';

it('starts the app again when asked', async () => {
  const resetAppCallback = vi.fn();
  show(SystemDownPageComponent, { resetAppCallback });
  await expect.element(page.getByRole('alert')).toHaveTextContent('2+2=5¯\\_(ツ)_/¯We are having some issues.');
  await page.getByRole('button', { name: 'Try again' }).click();
  expect(resetAppCallback).toHaveBeenCalledOnce();
});

// The second press comes while the icon may still be turning, and must reach the callback all the
// same.
it('looks for the network at each press, and shows for a while that it does', async () => {
  const checkConnectionCallback = vi.fn();
  const { element } = show(OfflinePageComponent, { checkConnectionCallback });
  const reload = page.getByRole('button', { name: 'Reload' });
  await reload.click();
  await expect.poll(() => element.querySelector('.qz-turning')).not.toBeNull();
  await reload.click();
  expect(checkConnectionCallback).toHaveBeenCalledTimes(2);
  // The icon turns for three seconds of real time, hence the longer timeout.
  await expect.poll(() => element.querySelector('.qz-turning'), { timeout: 10_000 }).toBeNull();
});
