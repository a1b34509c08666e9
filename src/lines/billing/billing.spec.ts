/*
 * Checks what an invoice and its lines work out from raw records, then drives the amount field in
 * a browser page. The early tables pass partial records through one helper that fills in an id and
 * an open state, so a row names just the fields that matter to it. Tests about overdue days pin
 * the clock, and those that depend on the store open a page with its settings before reading
 * anything. The last test clicks through the component and watches its callback.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import type { InvoiceRecord } from '../../core/rest/answers';
import { openPage, show } from '../../core/testing';
import { billingDay } from './billing-dates';
import { Invoice } from './invoice';
import { InvoiceAmountInputComponent } from './invoice-amount-input.component';
import { LineItem } from './line-item';

/**
 * The cents are rounded because a product such as -5.1 * 100 is not exactly -510 in floating
 * point, while the units stay as given.
 */
const money = (units: number) => ({ cents: Math.round(units * 100), currency: 'USD', units });
/**
 * The record is spread last, so a row can replace the open state, as the one with 'failed' does.
 */
const invoice = (record: Partial<InvoiceRecord>) =>
  Invoice.fromAPI({ id: 'a1b2c3d4e5', invoice_state: 'open', ...record });

// The limits follow the sign of the open amount: 40 may be paid from 0 to 40, a credit of -50 used
// from -50 to 0. Unapplied cash, a failed state or nothing open each rule out payment, yet the
// limits are still worked out.
it.each([
  [{ total_amount: 100, open_amount: 40 }, 'Invoice', 0, 40, true],
  [{ total_amount: 50, open_amount: -50 }, 'Credit', -50, 0, true],
  [{ open_amount: 0 }, 'Invoice', 0, 0, false],
  [{ open_amount: -5, is_unapplied_cash: true }, 'Credit', -5, 0, false],
  [{ open_amount: 5, invoice_state: 'failed' }, 'Invoice', 0, 5, false],
  [{ open_amount: -5, data_import_metadata: { friendly_invoice_name: 'Statement' } }, 'Statement', -5, 0, true],
])('an invoice says what may be paid of it: %j', (record, type, least, most, canBePaid) => {
  const { invoiceType, minimumAmountToPay, maximumAmountToPay, canBePaid: isPayable } = invoice(record);
  expect([invoiceType, minimumAmountToPay, maximumAmountToPay, isPayable]).toEqual([type, least, most, canBePaid]);
});

const due = (amount: number) => ({ date: '2027-02-03', amount });
// A state under way without planned amounts counts as fully covered. With amounts, the plan
// decides: 40 + 30 leave 30.1 of 100.1, and 120 against 100 leaves 0, not -20.
it.each([
  [{ open_amount: 100 }, 100],
  [{ open_amount: 100, invoice_state: 'scheduled' }, 0],
  [{ open_amount: 100, invoice_state: 'charging' }, 0],
  [{ open_amount: 100.1, invoice_state: 'scheduled', payments_scheduled_for_with_amount: [due(40), due(30)] }, 30.1],
  [{ open_amount: 100, payments_scheduled_for_with_amount: [due(120)] }, 0],
  [{ open_amount: -20 }, -20],
])('nobody pays unasked what a payment covers already: %j', (record, amount) => {
  // The exact comparison needs the rounding to cents, since 100.1 - 70 has a binary remainder.
  expect(invoice(record).uncoveredAmount).toBe(amount);
});

// An empty store number counts as none, so the next one is tried. The own id is cut to eight
// characters in the short form alone.
it.each([
  [{ external_invoice_id: '', external_resource_id: 'A-17' }, 'A-17', 'A-17'],
  [{}, 'a1b2c3d4e5', 'a1b2c3d4'],
])('it has the number of the store, else its own: %j', (record, whole, short) => {
  expect([invoice(record).displayableId, invoice(record).externalOrShortId]).toEqual([whole, short]);
});

describe('on New Year’s Day at noon', () => {
  beforeEach(() => {
    // Just Date is replaced, so real timers keep running. The date is built in local time, which
    // puts noon in whatever zone the tests run.
    vi.useFakeTimers({ now: new Date(2027, 0, 1, 12), toFake: ['Date'] });
    // Vitest runs the returned function after each test, which gives the real clock back.
    return () => vi.useRealTimers();
  });

  // Moments count full 24-hour spans: 36 hours ahead is 1, 12 hours ago is still 0, and 30 hours
  // ago is -1. Plain dates count calendar days, so tomorrow is 1 although its midnight is 12 hours
  // away.
  it.each([
    [new Date(2027, 0, 3, 0).toISOString(), 1, false],
    [new Date(2027, 0, 1, 0).toISOString(), 0, false],
    [new Date(2026, 11, 31, 6).toISOString(), -1, true],
    ['2027-01-02', 1, false],
    ['2027-01-01', 0, false],
    ['2026-12-31', -1, true],
  ])('an invoice due on %s counts whole days', (invoice_due_date, days, isOverdue) => {
    const due = invoice({ invoice_due_date, open_amount: 5 });
    expect([due.dueInDays, due.isOverdue]).toEqual([days, isOverdue]);
    expect(invoice({ invoice_due_date, invoice_state: 'paid' }).isOverdue).toBe(false);
  });
});

// At 10:30 UTC it is 00:30 on the 12th at UTC+14 and 23:30 on the 10th at UTC-11, so one moment
// falls on either side of the plain day.
it.each([
  ['Pacific/Kiritimati', 'Jan 12, 2027'],
  ['Pacific/Pago_Pago', 'Jan 10, 2027'],
])('a moment has the day of the store’s calendar, in %s too, and a day is itself everywhere', (timezone, day) => {
  openPage({ currentMerchant: { id: 1, timezone } });
  expect([billingDay('2027-01-11T10:30:00Z'), billingDay('2027-01-11')]).toEqual([day, 'Jan 11, 2027']);
});

it('lists the orders that it bills, each product once', () => {
  // The quantity of 9 must not turn up in the result: the products of an order come from the
  // billed lines.
  const mpo = { id: 'order-000001', state: 'closed', single_product_orders: [{ quantity: 9 }] };
  const line = (quantity: number, price: number, tax?: number) => ({
    subtotal_amount: money(quantity * price),
    referenced_item: { single_product_order: { mpo, quantity, price, tax } },
  });
  const { orders, debitLineItems, creditLineItems } = invoice({
    invoice_items: [line(2, 10, 1.5), { subtotal_amount: money(4) }, line(1, -5.1)],
  });
  // 20 and -5.1 make 14.9, and the tax of 1.5 brings it to 16.4. The line of 4 names no order and
  // stays out.
  expect(orders).toEqual([
    expect.objectContaining({ short_id: 'order-00', subtotal_amount: 14.9, tax_amount: 1.5, total_amount: 16.4 }),
  ]);
  expect(orders[0]!.single_product_orders.map(({ quantity }) => quantity)).toEqual([2, 1]);
  expect([debitLineItems.length, creditLineItems.length]).toEqual([1, 1]);
});

it('lines add up, and show what is open of them beside what they came to', () => {
  const lines = [10, 5.5].map((units, place) =>
    LineItem.fromAPI({ unique_identifier: `${place}`, number_of_units: 2 + place, subtotal_amount: money(units) }),
  );
  // The sum is taken in cents, 1000 + 550, and then divided into units.
  expect(LineItem.mergeLineItems(lines)).toMatchObject({ number_of_units: 5, subtotal_amount: money(15.5) });

  // Just line '0' has an open amount, so line '1' keeps its 5.5.
  const partlyPaid = invoice({ line_items_with_open_amounts: [{ unique_identifier: '0', subtotal_amount: money(4) }] });
  const open = partlyPaid.openAmountsForLineItems(lines);
  expect(open.map(({ totalAmount }) => totalAmount)).toEqual([4, 5.5]);
  expect(open.map((line) => line.isOriginalSubtotalDifferentThanTotalAmount)).toEqual([true, false]);

  // A paid invoice hands the lines back untouched, so the first shows 10 again and not 4.
  const paid = invoice({ ...partlyPaid, invoice_state: 'paid' });
  expect(paid.openAmountsForLineItems(lines).map(({ totalAmount }) => totalAmount)).toEqual([10, 5.5]);
});

it('an amount in a list is changed once it is confirmed, and only where a part can be paid', async () => {
  const onChangeCallback = vi.fn();
  // No value is passed, so the field starts from the open 5, which is also the most it accepts.
  const half = { invoice: invoice({ total_amount: 100, open_amount: 5 }), alwaysInEditMode: false, onChangeCallback };
  openPage({ supplyLinkData: { b2b_payment_settings: {} } });
  const fixed = show(InvoiceAmountInputComponent, half);
  await expect.element(page.getByText('$05.00')).toBeVisible();
  await expect.element(page.getByText('Out of $100.00')).toBeVisible();
  expect(page.getByRole('button').elements()).toEqual([]);
  // The first copy has to go, or the page would hold two components when the next queries run.
  fixed.remove();

  openPage({ supplyLinkData: { b2b_payment_settings: { allow_partial_payments: true } } });
  show(InvoiceAmountInputComponent, half);
  await page.getByRole('button', { name: '$05.00' }).click();
  await page.getByRole('textbox').fill('6');
  await page.getByRole('button', { name: 'Accept' }).click();
  // 6 is above the open 5, so accepting it reports no change and leaves the field open for the
  // next entry.
  expect(onChangeCallback).not.toHaveBeenCalled();
  await page.getByRole('textbox').fill('2.5');
  await page.getByRole('button', { name: 'Accept' }).click();
  expect(onChangeCallback.mock.calls).toEqual([[2.5]]);
  await expect.element(page.getByRole('button', { name: '$02.50' })).toBeVisible();
});
