/*
 * Drives the filter in a browser page with canned answers and checks the title and query it hands
 * to `openProducts`. The navigation service is replaced by a mock, so a choice opens no list and
 * the component on screen keeps the query it started with. Each test clicks as a customer would,
 * then reads the mock's calls.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { openPage, recordRequests, show, success } from '../../core/testing';
import { States } from '../../screens';
import { ProductsNavigationService } from '../navigation/products-navigation.service';
import { FilterComponent } from './filter.component';

/**
 * Shared by all tests, so it is emptied before each: the last test counts calls and would
 * otherwise count those of its forerunners.
 */
const openProducts = vi.fn();
/**
 * Mixes what a clear must keep, `views`, with what it must drop: the `additional_properties` key
 * goes by its prefix, `order` by its full name.
 */
const LIST = {
  title: 'Picnic',
  queryParams: { views: ['wine'], list_name: 'picnic', 'additional_properties[type][]': ['Wine'], order: 'name asc' },
};

beforeEach(async () => {
  openProducts.mockClear();
  openPage({ isMobileApp: true });
  await page.viewport(390, 800);
  recordRequests(() =>
    success([
      {
        display: 'Price Range',
        values: [],
        limits: [
          { key: 'min_price', value: 5 },
          { key: 'max_price', value: 90 },
        ],
      },
      {
        display: 'Type',
        values: [
          { display: 'Wine', count: 3, active: true, query: { type: 'wine' } },
          { display: 'Beer', count: 2, active: false, query: { type: 'beer' } },
        ],
      },
    ]),
  );
  TestBed.configureTestingModule({ providers: [{ provide: ProductsNavigationService, useValue: { openProducts } }] });
  // Has to stand before `show`, since the component reads the current list once, while its fields
  // are set up.
  vi.spyOn(TestBed.inject(States), 'current').mockReturnValue({ name: 'core.products', params: LIST });
  show(FilterComponent, {});
});

// The removal and the bare amount both leave `titleOf` without a name, so the fallback title is
// used; the choice of Beer brings its own, 'beer'. The limit 90 of the answer comes back as the
// text '90'.
it('names a list by what it has, not by what was taken away or by a bare amount', async () => {
  await page.getByRole('button', { name: 'Remove Wine' }).click();
  expect(openProducts).toHaveBeenLastCalledWith('Filtered Results', expect.anything());
  await page.getByRole('button', { name: 'Price Range' }).click();
  await page.getByRole('button', { name: 'Go' }).click();
  expect(openProducts).toHaveBeenLastCalledWith('Filtered Results', expect.objectContaining({ max_price: '90' }));
  await page.getByRole('button', { name: 'Back to all filters' }).click();
  await page.getByRole('button', { name: 'Type' }).click();
  await page.getByText('Beer').click();
  expect(openProducts).toHaveBeenLastCalledWith('beer', expect.anything());
});

// The list is swapped before a second `show`, as the component shown in `beforeEach` has already
// read `LIST`. A range from '0' to '30' is offered as 'up to $30', and one click must take both of
// its ends away.
it('takes a price range back, also on a phone that lies on its side', async () => {
  await page.viewport(844, 390);
  vi.spyOn(TestBed.inject(States), 'current').mockReturnValue({
    name: 'core.products',
    params: { queryParams: { views: ['wine'], min_price: '0', max_price: '30' } },
  });
  show(FilterComponent, {});
  await page.getByRole('button', { name: 'Remove up to $30' }).click();
  expect(openProducts.mock.lastCall![1]).not.toHaveProperty('max_price');
  expect(openProducts.mock.lastCall![1]).not.toHaveProperty('min_price');
  await expect.element(page.getByRole('checkbox', { name: 'Price: Low to High' }).last()).toBeVisible();
});

// `include_price_range` stays although `LIST` lacks it: the component adds it and it is no filter
// key. The change handed on is empty, so the lost `order` doesn't pass for a new sorting, which
// would have kept the title 'Picnic'.
it('clears all that was chosen, also a list of his own, and leaves where the customer was', async () => {
  await page.getByRole('button', { name: 'Clear all filters' }).click();
  const query = { views: ['wine'], include_price_range: true };
  expect(openProducts).toHaveBeenCalledExactlyOnceWith('Filtered Results', query);
});
