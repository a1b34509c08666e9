import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { afterEach, expect, it, vi } from 'vitest';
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

const pause = (ms: number) => new Promise((over) => setTimeout(over, ms));
const scrollIn = () => document.querySelector('[data-name=held]')!.scrollIntoView({ block: 'center' });
const scrollOut = () => window.scrollTo(0, 0);

function show() {
  isThere.set(true);
  const watched = TestBed.createComponent(WatchedComponent);
  document.body.append(watched.nativeElement as HTMLElement);
  const { seen } = watched.componentInstance;
  return { times: (name: string) => seen.mock.calls.filter(([called]) => called === name).length };
}

afterEach(() => {
  scrollOut();
  TestBed.resetTestingModule();
});

it('counts what stays in view: once, or each time that it comes back', async () => {
  const { times } = show();
  await pause(100);
  expect(times('once')).toBe(0);

  scrollIn();
  await vi.waitFor(() => expect([times('once'), times('often')]).toEqual([1, 1]));
  scrollOut();
  await pause(100);
  // It has rushed past.
  expect(times('held')).toBe(0);

  scrollIn();
  await vi.waitFor(() => expect([times('once'), times('often'), times('held')]).toEqual([1, 2, 1]), 5000);
  expect(times('never')).toBe(0);
});

it('says nothing of an element that has left the page meanwhile', async () => {
  const { times } = show();
  await pause(100);
  scrollIn();
  await vi.waitFor(() => expect(times('once')).toBe(1));
  isThere.set(false);
  await pause(1000);
  expect(times('held')).toBe(0);
});
