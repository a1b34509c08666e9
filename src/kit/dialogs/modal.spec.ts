/*
 * Runs the modal service with real dialogs and the spinner service with a fake clock. The first
 * test walks one service through dismissal, a page that can't be dismissed, and a page hidden
 * before it had loaded, so its steps build on each other.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { afterEach, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { ModalService } from './modal.service';
import { SpinnerService } from './spinner.service';

@Component({ selector: 'qz-gift', template: '<h2>Gift</h2>', changeDetection: ChangeDetectionStrategy.OnPush })
class GiftComponent {}

@Component({ selector: 'qz-times', template: '<h2>Times</h2>', changeDetection: ChangeDetectionStrategy.OnPush })
class TimesComponent {}

// Fake timers left on would stall whatever waits on the clock in a later test.
afterEach(() => void vi.useRealTimers());

it('opens one page at a time, and the next one after the first was dismissed', async () => {
  const log = vi.spyOn(console, 'error').mockReturnValue();
  const modals = TestBed.inject(ModalService);
  modals.showModal(() => GiftComponent, {}, 'Gift');
  modals.showModal(() => TimesComponent, {}, 'Times');
  // No wait is needed: the first call holds its place before it awaits anything, so the second is
  // refused at once.
  expect(log).toHaveBeenCalledExactlyOnceWith('Only one modal can be opened!');
  await expect.element(page.getByRole('dialog', { name: 'Gift' })).toBeVisible();
  await userEvent.keyboard('{Escape}');
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument();
  // Dismissal ends only isShowing. The held entry stays, so isVisible is still true although the
  // next page may open.
  expect(modals.isVisible()).toBe(true);

  modals.showNonDissmisableModal(() => TimesComponent, {}, 'Times');
  await expect.element(page.getByRole('dialog', { name: 'Times' })).toBeVisible();
  await userEvent.keyboard('{Escape}');
  await expect.element(page.getByRole('dialog', { name: 'Times' })).toBeVisible();
  modals.hide();
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument();
  expect(modals.isVisible()).toBe(false);

  // The shopper changed his mind before its code was there.
  modals.showModal(() => Promise.resolve(GiftComponent), {}, 'Gift');
  // Nothing is open to close yet. Once Gift has loaded, it finds that it is no longer the held
  // page and closes itself, which leaves Times alone.
  modals.hide();
  modals.showModal(() => Promise.resolve(TimesComponent), {}, 'Times');
  await expect.element(page.getByRole('dialog', { name: 'Times' })).toBeVisible();
  expect(page.getByRole('dialog').elements()).toHaveLength(1);
});

it('covers the page once, until the first stop or the end of its time', () => {
  vi.useFakeTimers();
  const spinner = TestBed.inject(SpinnerService);
  const covers = () => document.querySelectorAll('qz-loading-overlay').length;
  spinner.start();
  spinner.start(60_000);
  vi.advanceTimersByTime(59_000);
  expect(covers()).toBe(1);
  // One stop is enough for both starts; they are not counted against each other.
  spinner.stop();
  expect(covers()).toBe(0);
  spinner.start(0);
  vi.advanceTimersByTime(15_000);
  expect(covers()).toBe(0);
});
