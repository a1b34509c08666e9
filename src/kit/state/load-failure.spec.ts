import { expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { show } from '../../core/testing';
import { LoadFailureComponent, SIGNED_IN_AGAIN } from './load-failure.component';

it('tries by itself once the customer has signed in again', async () => {
  const again = vi.fn();
  show(LoadFailureComponent, { reason: 'Please sign in first.', again });
  await expect.element(page.getByText('Please sign in first.')).toBeVisible();
  expect(again).not.toHaveBeenCalled();
  window.dispatchEvent(new Event(SIGNED_IN_AGAIN));
  expect(again).toHaveBeenCalledOnce();
});
