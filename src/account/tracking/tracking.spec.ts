/*
 * Runs the delivery dialog's component and the order status through the rendered page, with
 * recorded requests and no maps loaded. Each test starts from the same merchant in New York, and
 * the changed settings are put back afterwards. Time moves only when a test advances it, which
 * makes the number of requests exact.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import type { DeliveryStatus } from '../../core/rest/answers';
import { openPage, recordRequests, show, success } from '../../core/testing';
import { settings } from '../../shared/settings';
import { DeliveryTrackingModalComponent } from './delivery-tracking-modal.component';
import { OrderStatusComponent } from './order-status.component';

/**
 * Remembered before any test changes it, since `settings` is one object shared by all who import
 * it.
 */
const mapsScript = settings.mapsScript;

beforeEach(() => {
  openPage({ currentMerchant: { id: 4, name: 'Quay Wines', timezone: 'America/New_York' } });
  Object.assign(settings, { mapsScript: '' });
  Reflect.deleteProperty(window, 'google');
  // Only the intervals are faked, so other timers, such as those behind the waiting assertions, go
  // on by themselves. It has to happen before the component sets its interval.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
});
afterEach(() => {
  vi.useRealTimers();
  Object.assign(settings, { mapsScript });
});

const underway: DeliveryStatus = {
  state: 'ongoing',
  picked_up: true,
  dropoff_eta: { time: '3:20 PM', minutes: 45 },
  driver_name: 'Tobias',
  multiple_product_order_id: '77',
};

it('follows a delivery without a map, keeps what a later answer leaves out, and ends when it has arrived', async () => {
  // The recorder reads this variable at each request, so a new value takes effect with the next
  // tick.
  let answer: DeliveryStatus = underway;
  const requests = recordRequests(() => success(answer));
  const { give, settled, element } = show(DeliveryTrackingModalComponent);
  await settled();
  // Without an id nothing is asked; the first request follows only when one is given.
  expect(requests).toHaveLength(0);
  give({ deliveryId: 'secret-1' });
  await expect.element(page.getByRole('heading', { name: 'ORDER #77 IN TRANSIT' })).toBeVisible();
  // Picked up: half of the way is done, whatever the clock says.
  expect(element.querySelector('ol')!.style.getPropertyValue('--done')).toBe('50%');
  await expect.element(page.getByText('missing')).toBeVisible();
  expect(element.querySelector('a[href^="tel:"]')).toBeNull();

  // Leaves out `picked_up` and the order number and gives null for the driver; all three must
  // survive from the first answer. The minutes, -5, are shown as 0 and fill the bar.
  answer = { state: 'ongoing', dropoff_eta: { time: '3:20 PM', minutes: -5 }, driver_name: null! };
  vi.advanceTimersByTime(30_000);
  await expect.element(page.getByText('0 Min')).toBeVisible();
  await expect.element(page.getByText('Tobias')).toBeVisible();
  expect(element.querySelector('ol')!.style.getPropertyValue('--done')).toBe('100%');

  answer = { state: 'delivered' };
  vi.advanceTimersByTime(30_000);
  await expect.element(page.getByRole('heading', { name: 'ORDER #77 DELIVERED!' })).toBeVisible();
  // Ten more intervals pass, but only the first still asks. That makes four requests: at the start
  // and after 30, 60 and 90 seconds.
  vi.advanceTimersByTime(300_000);
  await settled();
  expect(requests).toHaveLength(4);
});

it('shows how far an order is, on the store’s clock', async () => {
  // New York is five hours behind UTC on this day, so 19:05 reads 14:05. The other steps cover an
  // unlisted status, a failed one and one still to come.
  const steps = [
    { status: 'Order Placed', timestamp: '2026-03-02T19:05:00Z' },
    { status: 'Packed by hand', timestamp: '2026-03-02T20:00:00Z' },
    { status: 'Refund', timestamp: null },
    { status: 'Delivered', timestamp: null },
  ];
  const { element } = show(OrderStatusComponent, { paymentConfirmationDetailsItem: { orderStatusLog: steps } });
  await expect.element(page.getByText('Mar 2, 2026 14:05')).toBeVisible();
  const shown = [...element.querySelectorAll('li')].map((step) => [step.className, step.querySelector('svg') !== null]);
  expect(shown).toEqual([
    ['visited', true],
    ['visited', false],
    ['declined', false],
    ['', false],
  ]);
});
