/*
 * Checks small display parts by what the page or a call gives back. The pipes are mostly called
 * directly through helpers, while the button and the directives are rendered and then clicked or
 * hovered. Two host components read signals that stand beside them, so a test can change a binding
 * from outside. The delivery window tests share a faked clock, on which the expected "Today" and
 * "Tomorrow" depend.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { openPage, show, STORE } from '../../core/testing';
import { storeDay, storeHour } from '../../shared/store-time';
import '../../styles/controls.css';
import { BeautifyKeyPipe } from './beautify-key.pipe';
import { OpenCloseButtonComponent } from './open-close-button.component';
import { StopEventDirective } from './stop-event.directive';
import { ScheduleDayPipe } from './schedule-day.pipe';
import { ScheduleTimePipe } from './schedule-time.pipe';
import { TooltipDirective, type TooltipSide } from './tooltip.directive';

it('opens and closes a widget, and says what that is, not what was asked for', async () => {
  // Keeps the handlers that the component registers, so that the test can speak as the widget.
  const served = new Map<string, () => void>();
  const call = vi.fn(() => Promise.resolve());
  const register = (name: string, handler: () => void) => served.set(name, handler);
  window.ostrelWidget = { utils: { remote_function: { call, register } } } as never;
  show(OpenCloseButtonComponent, { widgetName: 'Cart' });
  const button = page.getByRole('button');
  await button.click();
  // The click has only sent the request. The label turns when the widget reports that it has
  // opened, in the next step.
  await expect.element(button).toHaveTextContent('Open');
  served.get('Cart_opened')!();
  await expect.element(button).toHaveTextContent('Close');
  await button.click();
  // The second click asks to close, because the widget's report, not the first click, changed the
  // state.
  expect(call.mock.calls.map(([name]: unknown[]) => name)).toEqual(['Cart_openUs', 'Cart_closeUs']);
});

@Component({
  selector: 'qz-window',
  imports: [ScheduleDayPipe],
  template: '{{ window | scheduleDay }}',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class WindowComponent {
  /**
   * The window stays the same, so a new label can only come from the clock.
   */
  protected readonly window = { start: '2024-06-06T09:00:00' };
}

/**
 * Builds a new pipe for each question, in an injection context, so that it meets the page data set
 * just before.
 */
const dayText = (...question: Parameters<ScheduleDayPipe['transform']>) =>
  TestBed.runInInjectionContext(() => new ScheduleDayPipe()).transform(...question);
const timeText = (window: Parameters<ScheduleTimePipe['transform']>[0]) =>
  TestBed.runInInjectionContext(() => new ScheduleTimePipe()).transform(window);

describe('delivery windows', () => {
  // A Wednesday evening at eight. Neither this time nor the windows in the two tables name a zone,
  // so they are read alike as local time.
  beforeEach(() => vi.useFakeTimers({ now: new Date('2024-06-05T20:00:00') }));

  // Days are told by the calendar, not by hours: midnight is four hours away and already
  // "Tomorrow". A week ahead, the 12th is named by its weekday though today is a Wednesday too. An
  // empty string for short means the long form, and a date that can't be read gives no label.
  it.each([
    ['Now', undefined, 'Today, June 5th'],
    ['Now', true, 'Today, Jun 5th'],
    [{ start: '2024-06-05T21:00:00' }, '', 'Today, June 5th'],
    [{ start: '2024-06-06T00:00:00' }, 'short', 'Tomorrow, Jun 6th'],
    [{ start: new Date('2024-06-07T09:00:00') }, undefined, 'Friday, June 7th'],
    [{ start: '2024-06-12T09:00:00' }, undefined, 'Wednesday, June 12th'],
    [{ start: '2024-06-22T09:00:00' }, undefined, 'Saturday, June 22nd'],
    [{ start: 'soon' }, undefined, ''],
    [undefined, undefined, ''],
  ])('names the day of %j (short: %j) as "%s"', (window, short, label) => {
    expect(dayText(window, short)).toBe(label);
  });

  // Midnight and noon are both written as 12, with "am" and "pm". An end that can't be read gives
  // "Closed", whereas a missing end gives an empty text.
  it.each([
    [{ start: '2024-06-07T09:00:00', end: '2024-06-07T17:30:00' }, '09:00 am - 05:30 pm'],
    [{ start: '2024-06-07T00:05:00', end: '2024-06-07T12:00:00' }, '12:05 am - 12:00 pm'],
    [{ start: '2024-06-07T09:00:00', end: 'late' }, 'Closed'],
    [{ start: '2024-06-07T09:00:00' }, ''],
    ['Now', 'Now'],
    [undefined, ''],
  ])('gives the hours of %j as "%s"', (window, label) => {
    expect(timeText(window)).toBe(label);
  });

  it('calls the day of a window today once it has come', async () => {
    // Only the date is faked here, unlike in `beforeEach`, so timers go on running while the page
    // is drawn and watched.
    vi.useFakeTimers({ now: new Date('2024-06-05T20:00:00'), toFake: ['Date'] });
    show(WindowComponent);
    await expect.element(page.getByText('Tomorrow, June 6th')).toBeVisible();
    vi.setSystemTime(new Date('2024-06-06T08:00:00'));
    // Moving the faked date fires no event, so the test sends the one that browsers send when a
    // tab is hidden or shown again.
    document.dispatchEvent(new Event('visibilitychange'));
    await expect.element(page.getByText('Today, June 6th')).toBeVisible();
  });

  it('tells day and time as the store has them, wherever the shopper is', () => {
    // Ten in the evening at -04:00 is two in the morning in UTC, and five in Athens: still Friday
    // in New York, but already Saturday there.
    const late = { start: '2024-06-07T22:00:00.000-04:00', end: '2024-06-08T00:00:00.000-04:00' };
    openPage({ currentMerchant: { id: STORE, timezone: 'America/New_York' } });
    expect(dayText(late)).toBe('Friday, June 7th');
    expect(timeText(late)).toBe('10:00 pm - 12:00 am');
    openPage({ currentMerchant: { id: STORE, timezone: 'Europe/Athens' } });
    expect(dayText(late)).toBe('Saturday, June 8th');
  });
});

// On 14 March 2027 New York's clocks go forward at two in the morning. The day begins at -05:00,
// but ten o'clock is at -04:00, so an offset taken at midnight would be wrong.
it.each([
  ['2027-01-05', 10, 'America/New_York', '2027-01-05T10:00:00.000-05:00'],
  ['2027-03-14', 10, 'America/New_York', '2027-03-14T10:00:00.000-04:00'],
  ['2027-07-05', 18, 'America/Los_Angeles', '2027-07-05T18:00:00.000-07:00'],
  ['2027-07-05', 18, 'UTC', '2027-07-05T18:00:00.000+00:00'],
])('writes the hour of a store, also on the day when clocks change: %s %i %s', (day, hour, zone, text) => {
  expect(storeHour(day, hour, zone)).toBe(text);
  // The way back must give the same day in the store's zone, whatever zone the browser is in.
  expect(storeDay(new Date(text), zone)).toBe(day);
});

it('turns keys into labels', () => {
  // Covers each rule of the pipe: words split at underscores, capitals kept, an initialism raised,
  // inner capitals lowered, and a number turned into text.
  const labels = new BeautifyKeyPipe().transform(['payment_state', 'READY_NOW', 'upc', 'paymentState', 7]);
  expect(labels).toEqual(['Payment State', 'READY NOW', 'UPC', 'Paymentstate', '7']);
  expect(new BeautifyKeyPipe().transform('')).toBe('');
});

const passes = signal(false);

@Component({
  selector: 'qz-card',
  imports: [StopEventDirective],
  template: `<a href="#opened" (click)="heard.push('card')">
    <button type="button" qzStopEvent (click)="heard.push('bare')">1</button>
    <button type="button" [qzStopEvent]="!passes()" (click)="heard.push('bound')">2</button>
  </a>`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class CardComponent {
  /**
   * Listeners write here in the order they hear the click, the button before the card around it.
   */
  readonly heard: string[] = [];
  protected readonly passes = passes;
}

it('keeps a click of a control from the card around it, unless told otherwise', async () => {
  const { component, element, settled } = show(CardComponent);
  await settled();
  const [bare, bound] = element.querySelectorAll('button');
  bare!.click();
  bound!.click();
  expect(component.heard).toEqual(['bare', 'bound']);
  passes.set(true);
  // The binding must have reached the directive before the next click, or that click would still
  // be kept from the card.
  await settled();
  bound!.click();
  expect(component.heard).toEqual(['bare', 'bound', 'bound', 'card']);
});

const side = signal<TooltipSide>('above');
const place = signal('');

@Component({
  selector: 'qz-explained',
  imports: [TooltipDirective],
  template: `<button type="button" qzTooltip="Why" [qzTooltipSide]="side()" [style]="place()">Buy</button>`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class ExplainedComponent {
  protected readonly side = side;
  protected readonly place = place;
}

// Wanted side, position of the button, and the side where the tooltip ends up. At the left edge
// "left" gives way to "above"; in the top right corner neither right nor above has room, which
// leaves "below".
it.each<[TooltipSide, string, TooltipSide]>([
  ['left', 'left: 30%; top: 30%', 'left'],
  ['below', 'left: 30%; top: 30%', 'below'],
  ['left', 'left: 0; top: 30%', 'above'],
  ['right', 'right: 0; top: 0', 'below'],
])('stands %s of an element at "%s" where there is room: %s', async (wanted, where, found) => {
  side.set(wanted);
  place.set(`position: fixed; ${where}`);
  show(ExplainedComponent);
  const button = page.getByRole('button', { name: 'Buy' });
  await button.hover();
  const tooltip = page.getByRole('tooltip');
  await expect.element(tooltip).toBeVisible();
  const [bubble, target] = [tooltip, button].map((each) => each.element().getBoundingClientRect());
  // The gap between tooltip and button on each side. It is positive only where the tooltip lies
  // wholly beyond that edge, so an overlap fails as well as a wrong side.
  const free = {
    above: target!.top - bubble!.bottom,
    below: bubble!.top - target!.bottom,
    left: target!.left - bubble!.right,
    right: bubble!.left - target!.right,
  };
  expect(free[found]).toBeGreaterThan(0);
  await userEvent.unhover(button);
  // The tooltip has to leave the document, not merely turn invisible.
  await expect.element(tooltip).not.toBeInTheDocument();
});
