/*
 * Renders the due date under a fixed clock and checks the day, the words of its tooltip on hover
 * and whether the overdue mark stands.
 */
import { expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { show } from '../../core/testing';
import { Invoice } from '../../lines';
import { InvoiceDueComponent } from './invoice-due.component';

it.each([
  ['2027-02-28', 'Feb 28, 2027', 'Overdue for 1 day', true],
  ['2027-03-01', 'Mar 01, 2027', 'Due today', false],
  ['2027-03-02', 'Mar 02, 2027', 'Due in 1 day', false],
])('in the evening of March 1, what is due on %s counts by the calendar', async (due, day, distance, isOverdue) => {
  // Months count from 0, so this is 20:00 on March 1: March 2 is four hours off and still has to
  // count as one day. Only Date is faked, so timers go on running.
  vi.useFakeTimers({ now: new Date(2027, 2, 1, 20), toFake: ['Date'] });
  try {
    const record = { id: '1', invoice_due_date: due, invoice_state: 'open', open_amount: 5 };
    show(InvoiceDueComponent, { invoice: Invoice.fromAPI(record) });
    await page.getByText(day).hover();
    await expect.element(page.getByRole('tooltip')).toHaveTextContent(distance);
    expect(page.getByText('OVERDUE', { exact: true }).elements()).toHaveLength(isOverdue ? 1 : 0);
  } finally {
    vi.useRealTimers();
  }
});
