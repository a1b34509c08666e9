/*
 * Uses fake timers to check how refresh calls are merged.
 */
import { expect, it, vi } from 'vitest';
import { HomePageService } from './home-page.service';

it('asks the home page once for a burst of calls, with the last value', () => {
  vi.useFakeTimers();
  const home = new HomePageService();
  const heard: unknown[] = [];
  home.pullPage.subscribe((value) => heard.push(value));
  for (const store of [1, 2, 3]) {
    home.refreshHomPage(store);
    // 900 ms is less than the quiet 1000, so each call cancels the timer before it.
    vi.advanceTimersByTime(900);
  }
  expect(heard).toEqual([]);
  vi.advanceTimersByTime(100);
  expect(heard).toEqual([3]);
  vi.useRealTimers();
});
