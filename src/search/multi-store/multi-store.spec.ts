/*
 * Covers the search across stores, from the plain function that builds the rows to the two
 * components that ask and show. Requests are answered by hand: where the order of answers matters,
 * each one is parked in a map under its words, so that a test can settle a later request before an
 * earlier one.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { AnalyticsManager } from '../../core/analytics/analytics-manager';
import { openPage, recordRequests, sampleProduct, show, success } from '../../core/testing';
import { MultiStoreProductSearchBoxComponent } from './multi-store-product-search-box.component';
import { MultiStoreProductSearchResultsComponent } from './multi-store-product-search-results.component';
import { storeRows } from './store-rows';

/**
 * The product itself names store A and shows the cart button, whichever stores sell it. The rows
 * have to override both, or the expectations for store B fail.
 */
const soldAt = (name: string, ...stores: string[]) => ({
  ...sampleProduct(name),
  merchant_id: 'A',
  show_add_to_cart: 1,
  merchants: stores.map((id) => ({ merchant_id: id, merchant_name: `Store ${id}` })),
});

it('has a row for each store, with its own offers and the way to all of them', () => {
  const [first, second] = [soldAt('Red', 'A', 'B'), soldAt('White', 'B')];
  const rows = storeRows([first, second], 'wine').containers!;
  expect(rows.map(({ params }) => params!.title)).toEqual(['Store A', 'Store B']);
  expect(rows[1]!.params!.actions).toEqual([
    { type: 'changeMerchant', params: { merchant_id: 'B' } },
    { type: 'openProductSearch', params: { text: 'wine' } },
  ]);
  // Red is sold by both stores and so appears in both rows, while White is in the row of B only.
  expect(rows[1]!.nodes!.map(({ params }) => params.product)).toEqual(
    [first, second].map((product) =>
      expect.objectContaining({
        name: product.name,
        merchant_id: 'B',
        show_add_to_cart: false,
        merchants: [{ merchant_id: 'B', merchant_name: 'Store B' }],
      }),
    ),
  );
  // The list of merchants is narrowed on a copy. The same product object serves the rows of A and
  // B, so changing it would spoil the other row.
  expect(first.merchants).toHaveLength(2);
});

it('searches once stores and words are there, shows the later of two searches, and offers another try', async () => {
  openPage();
  // Maps the words of a request to the function that answers it.
  const waiting = new Map<unknown, (answer: unknown) => void>();
  let isDown = false;
  const requests = recordRequests(({ query }) => {
    if (isDown) throw new Error('no line');
    return new Promise((answer) =>
      waiting.set(new Map(query).get('text'), (products) => answer(success({ products }))),
    );
  });
  const { give } = show(MultiStoreProductSearchResultsComponent, { query: 'gin' });
  // Words alone ask for nothing while the stores are missing.
  expect(requests).toHaveLength(0);
  give({ merchantIds: ['A', 'B'] });
  await vi.waitFor(() => expect(requests).toHaveLength(1));
  // The key for the stores comes once per store, and Object.fromEntries keeps the last value of a
  // repeated key, hence B alone.
  expect(Object.fromEntries(requests[0]!.query)).toMatchObject({ text: 'gin', limit: '5', 'merchant_ids[]': 'B' });

  give({ query: 'rum' });
  await vi.waitFor(() => expect(requests).toHaveLength(2));
  waiting.get('rum')!([]);
  await expect.element(page.getByText('No matching products :(')).toBeVisible();
  // Gin is answered after rum has taken its place, so the row of Store A must not appear, neither
  // now nor once the next search has failed.
  waiting.get('gin')!([{ product: soldAt('Gin', 'A') }]);
  // From here on each request throws, which makes the search for rye end in the offer to try
  // again.
  isDown = true;
  give({ query: 'rye' });
  await expect.element(page.getByRole('button', { name: /again/i })).toBeVisible();
  await expect.element(page.getByText('Store A')).not.toBeInTheDocument();
  // Without words the opening question replaces the failure, since there is nothing left to try
  // again.
  give({ query: '' });
  await expect.element(page.getByText('What can we get for you?')).toBeVisible();
});

it('hands a product that a screen has chosen to whoever changes the store, and reports it', () => {
  openPage();
  const report = vi.spyOn(TestBed.inject(AnalyticsManager), 'trackEvent');
  const onProductSelect = vi.fn();
  const product = soldAt('Red', 'A');
  show(MultiStoreProductSearchResultsComponent, { onProductSelect }).component.selectProduct(product);
  expect(onProductSelect).toHaveBeenCalledExactlyOnceWith('A', product);
  const event = { category: 'MultiStorePicker', action: 'productSelectFromSearch', label: 'A' };
  expect(report).toHaveBeenCalledExactlyOnceWith(event);
});

it('completes what is typed, with Tab, and drops an answer for fewer letters', async () => {
  openPage();
  const waiting = new Map<unknown, (rest: string) => void>();
  recordRequests(({ query }) => {
    const input = new Map(query).get('term');
    // The answer repeats the term because the service compares it with the last one asked for, and
    // rejects an answer whose term differs.
    return new Promise((answer) => waiting.set(input, (suggestion) => answer(success({ input, suggestion }))));
  });
  const search = show(MultiStoreProductSearchBoxComponent, { query: '' });
  const field = page.getByRole('searchbox');
  await field.fill('char');
  // The request for "char" has to be out before more is typed. Otherwise the next text would
  // overtake it within the pause, and there would be no older answer to drop.
  await vi.waitFor(() => expect(waiting.has('char')).toBe(true));
  await field.fill('chardon');
  await vi.waitFor(() => expect(waiting.has('chardon')).toBe(true));
  waiting.get('chardon')!('nay');
  await expect.element(page.getByText('nay', { exact: true })).toBeVisible();
  // This answer comes too late. If it were taken, Tab would make "chardoncoal" out of "chardon"
  // instead of "chardonnay".
  waiting.get('char')!('coal');
  await userEvent.keyboard('{Tab}');
  await expect.element(field).toHaveValue('chardonnay');
  await expect.element(field).toHaveFocus();
  await expect.element(page.getByText('coal')).not.toBeInTheDocument();
  expect(search.element.querySelector('.qz-completion')).toBeNull();
});
