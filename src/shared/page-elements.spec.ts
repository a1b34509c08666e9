/*
 * Fake time shows that postponed work still runs, once, on a page that stays incomplete.
 */
import { expect, it, vi } from 'vitest';
import { afterPageLoad } from './page-elements';

it('waits for the rest of a page, but not for ever', async () => {
  vi.useFakeTimers();
  vi.spyOn(document, 'readyState', 'get').mockReturnValue('interactive');
  const act = vi.fn();
  afterPageLoad(act);
  // Five seconds stay below the 15-second limit; the next sixty pass it.
  await vi.advanceTimersByTimeAsync(5_000);
  expect(act).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(60_000);
  expect(act).toHaveBeenCalledOnce();
});
