/*
 * Checks in a real page when the directive reports its element. Four paragraphs with different
 * inputs lie between two tall spacers, so scrolling decides whether they are in view.
 * Intersections come with real frames while pauses run on fake timers, so a step has to move both
 * on before the reports are counted by name.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { afterEach, expect, it, vi } from 'vitest';
import { show } from '../../core/testing';
import { ObserveVisibilityDirective } from './observe-visibility.directive';

const isThere = signal(true);

@Component({
  selector: 'qz-watched',
  imports: [ObserveVisibilityDirective],
  template: `<div style="height: 3000px"></div>
    @if (isThere()) {
      <p data-name="once" observeVisibility (visible)="seen('once')"></p>
      <p
        data-name="often"
        observeVisibility
        [persistObservation]="true"
        [threshold]="0.5"
        (visible)="seen('often')"
      ></p>
      <p data-name="held" observeVisibility [debounceTime]="800" (visible)="seen('held')"></p>
      <p data-name="never" observeVisibility [preventObservation]="true" (visible)="seen('never')"></p>
    }
    <div style="height: 3000px"></div>`,
  styles: 'p { height: 40px; margin: 0 }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class WatchedComponent {
  protected readonly isThere = isThere;
  readonly seen = vi.fn<(name: string) => void>();
}

/** The browser reports what is in view at the end of a frame. */
const frames = () => new Promise((drawn) => requestAnimationFrame(() => requestAnimationFrame(drawn)));
/** The directive's pauses pass at the test's word, however slow the machine is. */
const holdTime = () => vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
/**
 * The paragraphs are 40 pixels high without margins, so centring one brings its neighbours into
 * view too.
 */
const scrollIn = () => document.querySelector('[data-name=held]')!.scrollIntoView({ block: 'center' });
const scrollOut = () => window.scrollTo(0, 0);

function open() {
  // The signal outlives a component, and the last test leaves it false.
  isThere.set(true);
  const { seen } = show(WatchedComponent).component;
  return { times: (name: string) => seen.mock.calls.filter(([called]) => called === name).length };
}

afterEach(() => {
  scrollOut();
});

it('counts what stays in view: once, or each time that it comes back', async () => {
  holdTime();
  const { times } = open();
  const counted = () => ['once', 'often', 'held', 'never'].map(times);
  // The first frames let a sighting start its pause, the clock ends it, and the last frames let
  // the second check of the ratio answer.
  const pass = async (ms: number) => {
    await frames();
    await vi.advanceTimersByTimeAsync(ms);
    await frames();
  };
  await pass(0);
  expect(counted()).toEqual([0, 0, 0, 0]);

  scrollIn();
  await pass(700);
  expect(counted()).toEqual([1, 1, 0, 0]);
  scrollOut();
  // The held paragraph had 100 of its 800 ms left: its pause ends here, but the ratio is now 0.
  await pass(1000);
  // It has rushed past.
  expect(counted()).toEqual([1, 1, 0, 0]);

  scrollIn();
  await pass(800);
  expect(counted()).toEqual([1, 2, 1, 0]);
});

it('says nothing of an element that has left the page meanwhile', async () => {
  holdTime();
  const { times } = open();
  await frames();
  scrollIn();
  await frames();
  await vi.advanceTimersByTimeAsync(700);
  expect(times('held')).toBe(0);
  // This stops the watching but not the running timer, which still fires at 800 ms and must then
  // report nothing.
  isThere.set(false);
  await expect.poll(() => document.querySelector('[data-name=held]')).toBeNull();
  await vi.advanceTimersByTimeAsync(1000);
  await frames();
  expect(times('held')).toBe(0);
});
