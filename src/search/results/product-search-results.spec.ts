/*
 * Checks how the grid of found products fills: where banners fall, what a longer list adds, and
 * what introduces a brand or group. The order is read back from the document by `placed`. Each
 * test gets a new grid, because a grid remembers the products it has placed and would skip them
 * the next time.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import type { ProductRecord } from '../../core/models/product';
import { openPage, type Shown, show } from '../../core/testing';
import { ProductSearchResultsComponent } from './product-search-results.component';

/**
 * Ids count from 1, so a longer list begins with the same products as a shorter one.
 */
const products = (count: number): ProductRecord[] =>
  Array.from({ length: count }, (_, index) => ({ id: String(index + 1), name: `Bottle ${index + 1}` }));
const banners = (count: number) => Array.from({ length: count }, (_, id) => ({ id, description: `offer ${id}` }));

let grid: Shown<ProductSearchResultsComponent>;

/** Products before each banner, and products in all. */
const placed = () => {
  const cells = Array.from(document.querySelectorAll('[data-hook=search-item]'), ({ className }) => className);
  const shown = (until?: number) => cells.slice(0, until).filter((type) => type === 'qz-product').length;
  // Six products, a banner and eight more products give [6, 'of 14'].
  return [...cells.flatMap((type, index) => (type === 'qz-promoBanner' ? [shown(index)] : [])), `of ${shown()}`];
};

beforeEach(() => {
  openPage();
  grid = show(ProductSearchResultsComponent);
});

// With filters the step is 6. For 14 products and one offer, index 5 gets a banner since 5 / 6 is
// below 1, but index 11 gets none since 11 / 6 is above 1. A setting left undefined counts as
// filters shown; without filters the step is 8.
it.each([
  { found: 14, offers: 1, filters: true, expected: [6, 'of 14'] },
  { found: 14, offers: 3, filters: undefined, expected: [6, 12, 'of 14'] },
  { found: 20, offers: 2, filters: false, expected: [8, 16, 'of 20'] },
  { found: 30, offers: 2, filters: true, expected: [6, 12, 'of 30'] },
  { found: 30, offers: 0, filters: true, expected: ['of 30'] },
])('places $offers banners among $found products (filters: $filters)', async ({ found, offers, filters, expected }) => {
  // The grid is already on show, but it reads the setting only when it places products, so this is
  // in time.
  openPage({ behaviorConfig: { show_search_filters: filters } });
  grid.give({ products: products(found), promoBanners: banners(offers) });
  await vi.waitFor(() => expect(placed()).toEqual(expected));
});

it('adds only what is new in a longer list, and draws nothing there is again', async () => {
  const [first, ...rest] = products(40);
  const page1 = [first!, first!, ...rest.slice(0, 19)];
  grid.give({ products: page1.slice(1), promoBanners: banners(5) });
  await vi.waitFor(() => expect(placed()).toEqual([6, 12, 18, 'of 20']));
  const before = [...document.querySelectorAll('[data-hook=search-item], qz-slider-wrapper, qz-product-item')];

  grid.give({ products: [first!, ...rest] });
  // Spacing follows the place in the whole list, so it goes on at 24 and 30. Nothing comes after
  // 36, as 35 / 6 is about 5.8 and there are 5 banners.
  await vi.waitFor(() => expect(placed()).toEqual([6, 12, 18, 24, 30, 'of 40']));
  // Elements drawn anew would leave the old ones detached from the document.
  expect(before.every((element) => element.isConnected)).toBe(true);
  grid.give({ displayType: 'list' });
  await vi.waitFor(() => expect(document.querySelectorAll('qz-product-item-row')).toHaveLength(40));
});

it('shows a product that comes twice once, and no banner for its second coming', async () => {
  const [first, ...rest] = products(6);
  // The repeated product stands at index 5, where a banner would be due, and is skipped together
  // with it. The sixth new product has index 6, which is no place for a banner.
  grid.give({ products: [first!, ...rest.slice(0, 4), first!, ...rest.slice(4)], promoBanners: banners(1) });
  await vi.waitFor(() => expect(placed()).toEqual(['of 6']));
});

it('introduces the brand and the product group without what they lack, and without scripts', async () => {
  // The image cannot load, so its handler would run if it were left in.
  const description = '<p>Since <b>1962</b><img src="x" onerror="window.stop()"></p>';
  grid.give({
    brand: { name: 'Orrowby', description },
    productGroup: { group_name: 'Peated', group_image: 'data:,phone' },
  });
  await expect.element(page.getByText('1962')).toBeVisible();
  expect(document.querySelector('[data-hook=brand-image]')).toBeNull();
  expect(document.querySelector('[data-hook=brand-description] [onerror]')).toBeNull();
  // The group lacks a desktop image, so its phone image is used on either kind of page.
  await expect.element(page.getByRole('img', { name: 'Peated' })).toHaveAttribute('src', 'data:,phone');
});
