/*
 * Drives the balance page through a refusal and a retry against recorded requests. The balance
 * request is refused until the test flips a flag, so the first render must show the alert, and the
 * Try again button must fetch anew. Afterwards the texts of the list items are checked in order.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { page } from 'vitest/browser';
import { CustomerManager } from '../../core/customer/customer-manager';
import { CustomerModel } from '../../core/models/customer';
import { openPage, recordRequests, refusal, show, success } from '../../core/testing';
import { ProfileBalanceComponent } from './profile-balance.component';

it('without credits there is no minus before nothing; a failed look can be repeated', async () => {
  const balance = {
    ...{ credits_sum: 0, credits_count: 0, regular_sum: 1250.5, regular_invoices_count: 2 },
    balance_history: [null, { state: 'pending', time: '2026-03-05T12:00:00Z' }],
  };
  let isOpen = false;
  openPage({ portfolioMode: true }, '/profile');
  // The handler reads isOpen at each request, so setting it before the click is enough for the
  // retry to succeed.
  recordRequests(({ path }) => {
    if (!path.includes('open_balance_sent')) return success({});
    return isOpen ? success(balance) : refusal('The books are closed');
  });
  TestBed.inject(CustomerManager).updateCustomer(new CustomerModel({ id: 1, merchant: { id: 9 } }));
  show(ProfileBalanceComponent);
  await expect.element(page.getByRole('alert')).toHaveTextContent('The books are closed');
  isOpen = true;
  await page.getByRole('button', { name: 'Try again' }).click();
  const [credits, invoices, entry] = [0, 1, 2].map((place) => page.getByRole('listitem').nth(place));
  // The pattern is anchored at its start, so a minus sign before $0.00 would fail it.
  await expect.element(credits!).toHaveTextContent(/^\$0\.00\s*No Open Credits$/);
  await expect.element(invoices!).toHaveTextContent(/^\$1,250\.50\s*2 Open Invoices$/);
  // The history holds a null beside the pending entry, yet the third list item must be the pending
  // one, worded as Created by System.
  await expect.element(entry!).toHaveTextContent(/System\s*Created$/);
});
