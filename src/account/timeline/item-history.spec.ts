/*
 * Feeds entries to `ItemHistoryComponent` and reads the list items, buttons and title from the
 * rendered page. One case covers times, people, state words and the cut of long descriptions, the
 * other an empty list.
 */
import { expect, it } from 'vitest';
import { page } from 'vitest/browser';
import { show } from '../../core/testing';
import { ItemHistoryComponent } from './item-history.component';

it('tells what happened, when and by whom; a long description opens on request', async () => {
  // Built from local parts, so the page shows 3:07 PM in whatever time zone the test runs; month 2
  // is March.
  const date = new Date(2026, 2, 5, 15, 7).toISOString();
  // With its two quotes this makes 373 characters, one above the limit; the 370 of the first entry
  // make exactly 372 and get no button.
  const long = 'x'.repeat(371);
  const items = [
    { date, msg: 'partially_paid', user: 'Theo - Web', additional_info: 'x'.repeat(370) },
    { date, msg: 'created', additional_info: long },
  ];
  show(ItemHistoryComponent, { title: 'Payment History', items });
  const [first, second] = [page.getByRole('listitem').nth(0), page.getByRole('listitem').nth(1)];
  await expect.element(first).toHaveTextContent(/^Thursday, Mar 5, 2026 3:07 PM\s*Theo - Web\s*Partially paid/);
  await expect.element(second).toHaveTextContent(/System\s*Created/);
  // The quotes around a text count.
  await expect.element(first.getByRole('button')).not.toBeInTheDocument();
  await second.getByRole('button', { name: '... Show more' }).click();
  await expect.element(second).toHaveTextContent(`"${long}"`);
  await expect.element(second.getByRole('button', { name: 'Show less' })).toBeVisible();
});

it('shows nothing without entries', async () => {
  const shown = show(ItemHistoryComponent, { title: 'Payment History', items: [] });
  await shown.settled();
  await expect.element(page.getByText('Payment History')).not.toBeInTheDocument();
});
