/*
 * Runs the phone app's product list against a mocked product search and checks what it asks for
 * and shows. The page is set up without a query before each test, so nothing is requested until a
 * test gives `queryParams`. Each request is recorded in `asked`, and its position there picks the
 * reply from `answers`. The tests cover paging with a retry, starting over when query or customer
 * changes, and stored goods that wait for the customer's terms.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { CustomerManager } from '../../core/customer/customer-manager';
import { CustomerModel } from '../../core/models/customer';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { Outcome } from '../../core/state/outcome';
import { type Shown, openPage, show } from '../../core/testing';
import { MobileAppSearchPageComponent } from './mobile-app-search-page.component';

const asked: Record<string, unknown>[] = [];
let answers: Outcome<unknown>[];
let results: Shown<MobileAppSearchPageComponent>;

/**
 * `first` shifts ids and names, so that a second page holds other products: `found(16, 20)` makes
 * Wine 20 to Wine 35.
 */
const found = (count: number, first = 0) =>
  Outcome.of({
    products: Array.from({ length: count }, (_, place) => ({ id: first + place, name: `Wine ${first + place}` })),
  });
const cards = () => document.querySelectorAll('[data-hook=search-item]').length;
const scrollToEnd = async () => {
  // `waitFor` repeats the callback while it throws, so the marker may turn up late.
  const end = await vi.waitFor(() => {
    const marker = document.querySelector('[data-hook=products-results-scroll-observer]');
    expect(marker).not.toBeNull();
    return marker!;
  });
  end.scrollIntoView();
};

beforeEach(() => {
  // Emptied in place, because the mock and the tests share this one array.
  asked.length = 0;
  vi.spyOn(TestBed.inject(VornNetService), 'productsSearch').mockImplementation(((
    criteria: Record<string, unknown>,
  ) => {
    asked.push(criteria);
    // The request is recorded first, so the first one reads `answers[0]`. A request beyond the
    // list gets a promise that never settles and leaves the page loading.
    return answers[asked.length - 1] ?? new Promise(() => undefined);
  }) as never);
  results = show(MobileAppSearchPageComponent);
});

it('loads more as one scrolls, tries a failed page again on demand and skips none', async () => {
  answers = [found(20), new Outcome(Promise.reject(new Error('No line'))), found(16, 20), found(0)];
  results.give({ queryParams: { text: 'wine' } });
  await vi.waitFor(() => expect(cards()).toBe(20));
  await scrollToEnd();
  await expect.element(page.getByRole('alert')).toHaveTextContent('No line');
  expect(cards()).toBe(20);

  await page.getByRole('button', { name: 'Try again' }).click();
  await vi.waitFor(() => expect(cards()).toBe(36));
  await scrollToEnd();
  await expect.element(page.getByText('No More Results')).toBeVisible();
  // The failed request for 20 is repeated with the same `skip`. The next one starts at 40 although
  // only 36 products came, because `skip` moves by the page size and not by what was received.
  expect(asked.map(({ text, skip, limit }) => [text, skip, limit])).toEqual([
    ['wine', 0, 20],
    ['wine', 20, 20],
    ['wine', 20, 20],
    ['wine', 40, 20],
  ]);
});

it('starts over for another search only, and a customer’s own list for whoever signs in', async () => {
  answers = [found(3), found(0)];
  results.give({ queryParams: { list_name: 'favorites' } });
  await expect.element(page.getByText('No More Results')).toBeVisible();
  // A new object with equal contents must not cause a second request.
  results.give({ queryParams: { list_name: 'favorites' } });
  await results.settled();
  expect([asked.length, cards()]).toEqual([1, 3]);

  results.give({ queryParams: '{"text":"nothing"}' });
  await expect.element(page.getByText('No Product Matched Your Search')).toBeVisible();

  // The mock picks its answer at the moment of the call, so this one has to be there before the
  // query changes.
  answers.push(found(0));
  results.give({ queryParams: { list_name: 'favorites' } });
  TestBed.inject(CustomerManager).updateCustomer();
  await expect.element(page.getByText('Log in to see your favorites')).toBeVisible();
  // The first search had moved `skip` on to 20; the 0 here shows that another query resets it.
  expect([asked[1]!['skip'], cards()]).toEqual([0, 0]);

  answers.push(found(2));
  TestBed.inject(CustomerManager).updateCustomer(new CustomerModel({ id: 1 }));
  await vi.waitFor(() => expect(cards()).toBe(2));
});

it('offers to take goods out of storage, and not to buy them again, once the terms are known', async () => {
  answers = [found(0), found(2)];
  openPage({ portfolioMode: true, isMobileApp: true });
  const customers = TestBed.inject(CustomerManager);
  customers.updateCustomer();
  results.give({ queryParams: { list_name: 'stored_items' } });
  // A visitor has none.
  await expect.element(page.getByText('No Product Matched Your Search')).toBeVisible();

  customers.updateCustomer(new CustomerModel({ id: 1 }));
  await expect.element(page.getByRole('status', { name: 'Loading products' })).toBeVisible();
  // For a signed-in customer the request is held back until the terms are known, so the visitor's
  // is still the only one.
  expect(asked).toHaveLength(1);
  window.qzGlobalConfig!.supplyLinkData = { entity_metadata: { allow_bill_and_store_release: true } };
  await expect.element(page.getByRole('button', { name: 'Release from storage' })).toBeVisible();
  await vi.waitFor(() => expect(document.querySelectorAll('qz-product-item-row')).toHaveLength(2));
});
