/*
 * Fixes the clock and checks the texts of the status in both forms, then the tile as a whole. The
 * rendered text is compared, so the hours, the status and the preview are tested together.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { show } from '../../core/testing';
import { listedStore } from '../store/listed-store';
import { MerchantListItemComponent } from './merchant-list-item.component';
import { MerchantStatusComponent } from './merchant-status.component';

const DAY = { opening: '09:00', closing: '17:00' };
/**
 * Without a zone the time is read as local, so the day is a Monday wherever the test runs.
 */
const MONDAY = (time: string) => new Date(`2026-03-02T${time}`);

// Only Date is faked. Real timers go on, which waiting for the page may depend on.
beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'] }));

// At 01:00 on Monday, Sunday's span from 16:00 to 02:00 is still running. With delivery hours
// only, the label appears without a time.
it.each([
  ['open', '10:00', { business_hours: { mon: DAY } }, 'Open', 'Open Now: 9:00 am - 5:00 pm'],
  [
    'open since yesterday',
    '01:00',
    { business_hours: { sun: { opening: '16:00', closing: '02:00' }, mon: DAY } },
    'Open',
    'Open Now: 4:00 pm - 2:00 am',
  ],
  ['before it opens', '08:00', { business_hours: { mon: DAY } }, 'Opens at 9:00', 'Opens at: 9:00'],
  ['deliveries only', '10:00', { delivery_hours: { mon: DAY } }, 'Opens at', 'Opens at:'],
  ['no hours', '10:00', {}, '', ''],
])('says whether a store is open: %s', async (_case, time, hours, short, full) => {
  vi.setSystemTime(MONDAY(time));
  const merchant = listedStore({ id: 1, ...hours });
  const { element, give, settled } = show(MerchantStatusComponent, { merchant });
  // Templates leave line breaks and spaces between elements, so these are folded before comparing.
  const text = () => element.textContent.replace(/\s+/g, ' ').trim();
  await settled();
  expect(text()).toBe(short);
  give({ fullStatus: true });
  await settled();
  expect(text()).toBe(full);
});

it('shows a store as a tile that can be chosen', async () => {
  vi.setSystemTime(MONDAY('10:00'));
  const onSelect = vi.fn();
  // The distance is given as text, and the single product makes "1 item" in the button's name.
  const store = { ...listedStore({ id: 1, name: 'Corner Wines' }, [{ id: 5 }]), distance_from_user: '1234.25' };
  show(MerchantListItemComponent, { merchant: store, onSelect });
  await page.getByRole('button', { name: '1,234.3 mi 1 item Corner Wines' }).click();
  expect(onSelect).toHaveBeenCalledWith(store);
});
