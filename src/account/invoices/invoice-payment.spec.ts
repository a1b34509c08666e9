/*
 * Plays the way from chosen invoices to the checkout against the real payment service and
 * selection, with only the leaving of the page replaced. Each test chooses records, starts pay,
 * answers its questions through the page and then reads the ids and amounts from the address that
 * would have been opened.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { openPage } from '../../core/testing';
import type { InvoiceRecord } from '../../core/rest/answers';
import { Invoice } from '../../lines';
import { pageExit } from '../../shared/leave-page';
import { ListSelection } from '../lists/list-selection';
import { SearchParamsService } from '../lists/search/search-params.service';
import { InvoicePaymentService } from './invoice-payment.service';

/**
 * The sign of the amount makes it a credit or not. What is passed as more comes last and so
 * overrides the rest.
 */
const bill = (id: string, open_amount: number, more: Partial<InvoiceRecord> = {}): InvoiceRecord => ({
  ...{ id, open_amount, total_amount: open_amount, invoice_state: 'open', is_credit: open_amount < 0 },
  ...more,
});

function choose(records: readonly InvoiceRecord[]) {
  openPage({}, '/profile');
  const selection = new ListSelection<Invoice>(
    TestBed.runInInjectionContext(() => new SearchParamsService([], 'text_cont')),
  );
  selection.choose(records.map(Invoice.fromAPI));
  // Without this the browser would leave the page that runs the tests.
  const leave = vi.spyOn(pageExit, 'leave').mockReturnValue(true);
  const paid = () => {
    const address = new URL(String(leave.mock.lastCall?.[0]), window.location.href);
    // Each pair of id and amount becomes one string such as 'invoice 100'; checkoutType is the one
    // parameter left out.
    return [...address.searchParams].filter(([key]) => key !== 'checkoutType').map((pair) => pair.join(' '));
  };
  // Puts an invoice in front that was not chosen, so a test can tell whether pay used this list or
  // the selection.
  const first = () => Promise.resolve([other, ...records].map(Invoice.fromAPI));
  // A count above the number of chosen records makes pay load the first ones instead of taking the
  // selection.
  const pay = (count = records.length) => TestBed.inject(InvoicePaymentService).pay(selection, count, first);
  return { selection, leave, paid, pay };
}

const answer = (name: string) => page.getByRole('button', { name, exact: true }).click();

const other = bill('other', 40);
const loaded = bill('loaded', -5, { open_invoices_for_credit: [other] });
const invoice = bill('invoice', 100, { open_credits_for_invoice: [bill('unloaded', -30)] });

it('pays an invoice with its credit, also after the question was closed once', async () => {
  const { selection, leave, paid, pay } = choose([invoice, loaded]);
  // Not awaited here: pay waits for the question, which is answered only further down.
  const first = pay();
  await expect.element(page.getByText('This credit is associated with the invoice #other')).toBeVisible();
  document.querySelector<HTMLElement>('.cdk-overlay-backdrop')!.click();
  await first;
  expect(leave).not.toHaveBeenCalled();
  // A question closed without an answer ends pay before it touches the selection.
  expect(selection.selectedResourceIds()).toEqual(['invoice', 'loaded']);

  const second = pay();
  await answer('Include invoices');
  await second;
  // Every credit follows its invoice: 'unloaded' comes from the record of 'invoice', and 'loaded'
  // moves behind 'other', which the answer brought in.
  expect(paid()).toEqual(['invoice 100', 'unloaded -30', 'other 40', 'loaded -5']);
  // The selection keeps its own order and takes the additions at its end, unlike the address.
  expect(selection.records().map(({ id }) => id)).toEqual(['invoice', 'loaded', 'unloaded', 'other']);
});

it('leaves a credit out when its invoice is not wanted', async () => {
  const { selection, paid, pay } = choose([loaded, invoice]);
  const going = pay();
  await answer('Proceed without credit');
  await going;
  // Refusing drops 'loaded' alone. The credit of 'invoice' was not asked about and still comes
  // off.
  expect(paid()).toEqual(['invoice 100', 'unloaded -30']);
  expect(selection.selectedResourceIds()).toEqual(['invoice', 'unloaded']);
});

it('counts credits among the 25 that can be paid at once, and parts none from its invoice', async () => {
  // Places 3, 13 and 23 bring a credit, so 24 bills make 27 documents. The first 23 bills with two
  // credits fill the 25 exactly.
  const bills = Array.from({ length: 24 }, (_, place) =>
    bill(`i${place}`, 10, place % 10 === 3 ? { open_credits_for_invoice: [bill(`c${place}`, -1)] } : {}),
  );
  const { paid, pay } = choose(bills);
  const going = pay();
  await expect.element(page.getByRole('dialog', { name: 'Too many invoices' })).toBeVisible();
  await answer('Proceed');
  await going;
  // The last invoice with a credit is the 24th, which would be the 26th document.
  expect(paid()).toEqual(
    bills.slice(0, 23).flatMap(({ id }) => (/3$/.test(id) ? [`${id} 10`, `c${id.slice(1)} -1`] : [`${id} 10`])),
  );
});

it('of all that was found, pays the first 25 of the list, also when fewer are loaded', async () => {
  const { selection, leave, paid, pay } = choose([invoice]);
  selection.chooseAll(selection.records());
  // One record is loaded but 120 count as chosen, so the three documents found plus the 118 others
  // exceed the limit and the question appears.
  const refused = pay(120);
  await answer('Change selection');
  await refused;
  expect(leave).not.toHaveBeenCalled();
  const going = pay(120);
  await answer('Proceed');
  await going;
  expect(paid()).toEqual(['other 40', 'invoice 100', 'unloaded -30']);
  // As not all were loaded, pay leaves the selection as it was.
  expect(selection.areAllResourcesChecked()).toBe(true);
});
