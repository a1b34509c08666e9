/*
 * Walks one display of the last order through several options and a change of customer, against a
 * fake server that looks orders up by option. The same element is used throughout, so each step
 * also shows that the former text has gone.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { page } from 'vitest/browser';
import { CustomerManager } from '../../core/customer/customer-manager';
import { CustomerModel } from '../../core/models/customer';
import { openPage, recordRequests, refusal, show, stockUnit, success } from '../../core/testing';
import { LastSpoDetailsComponent } from './last-spo-details.component';

const created_at = '2026-03-05T12:00';
const orders: Readonly<Record<string, object>> = {
  cases: { created_at, quantity: 36, price: 120, stock_unit: stockUnit('Case', 12) },
  half: { created_at, quantity: 6, price: 120, stock_unit: stockUnit('Case', 12) },
  singles: { created_at, quantity: 2, price: 8.5 },
};

it('tells the last order of the option and of nobody else', async () => {
  openPage();
  recordRequests(({ path }) => {
    // The fourth piece of the path is the option's id. The id 'none' has no entry above and is
    // refused.
    const order = orders[path.split('/')[3]!];
    return order ? success({ single_product_order: order }) : refusal('Not today');
  });
  const customers = TestBed.inject(CustomerManager);
  customers.updateCustomer(new CustomerModel({ id: 7 }));
  const option = (option_id: string) => ({ option_id, merchant_id: 412 });
  const { element, give } = show(LastSpoDetailsComponent, { option: option('cases') });
  const text = () => element.textContent!.replace(/\s+/g, ' ').trim();
  await expect.poll(text).toBe('Last purchased 03/05/2026 3 Cases $120.00/Case');
  // 6 of 12 base units make 0.5, which is not above 1, so the unit has no plural s. The 36 before
  // made 3 Cases.
  give({ option: option('half') });
  await expect.poll(text).toContain('0.5 Case $120.00/Case');
  give({ option: option('singles') });
  await expect.poll(text).toContain('2 Items $8.50/Item');
  // The refusal must leave nothing behind, although the order of the singles stood here a moment
  // ago.
  give({ option: option('none') });
  await expect.poll(text).toBe('');
  give({ option: option('cases') });
  await expect.element(page.getByText('3 Cases')).toBeVisible();
  // A customer without an id has no last order, even while the option stays the same.
  customers.updateCustomer(new CustomerModel());
  await expect.poll(text).toBe('');
});
