/*
 * Shows the component with a spy as its output and ends the session break by hand, to check that
 * each new sign-in asks for another try.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { show } from '../../core/testing';
import { LoadFailureComponent } from './load-failure.component';
import { SessionBreak } from './session-break';

it('tries by itself once the customer has signed in again', async () => {
  const again = vi.fn();
  show(LoadFailureComponent, { reason: 'Please sign in first.', again });
  await expect.element(page.getByText('Please sign in first.')).toBeVisible();
  expect(again).not.toHaveBeenCalled();
  // The second round proves that it keeps listening after the first sign-in.
  for (const times of [1, 2]) {
    TestBed.inject(SessionBreak).end();
    await expect.poll(() => again.mock.calls).toHaveLength(times);
  }
});
