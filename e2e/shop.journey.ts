/*
 * Walks through the shop's list in one go: filter, sorting, list view, second page, a bottle for
 * the cart, and back. Each step builds on the address and view left by the one before.
 */
import type { Page } from 'playwright/test';
import { expect, test } from './store';

const prices = async (page: Page): Promise<number[]> => {
  const texts = await page.locator('[data-hook=search-item] qz-product-item-row .qz-actions').allTextContents();
  // The last amount counts: "$19.99 $15.50" gives 15.5.
  return texts.map((text) => Number(text.match(/\d+\.\d\d/g)?.at(-1)));
};

test('a shopper narrows, sorts, changes the view, turns the page, takes a bottle and comes back to it', async ({
  page,
}) => {
  const products = page.locator('[data-hook=search-item].qz-product');
  await page.goto('/shop');
  await expect(products).toHaveCount(18);

  await page.getByRole('link', { name: /^Filter Type with Wine/ }).click();
  await expect(page.getByRole('heading', { level: 1 })).toContainText('Wine');
  await page.getByRole('button', { name: /^Sort By/ }).click();
  await page.getByRole('link', { name: 'Price: Low to High' }).click();
  await expect(page).toHaveURL(/order=price/);
  await page.getByRole('button', { name: 'Display items as list' }).click();
  await expect(page.locator('qz-product-item-row')).toHaveCount(18);
  let cheapest: number[] = [];
  // Reading texts doesn't wait for the new order, so it is retried. The copy matters, as sort
  // changes its array and would make the comparison pass anyway.
  await expect(async () => {
    cheapest = await prices(page);
    expect(cheapest).toEqual([...cheapest].sort((a, b) => a - b));
  }).toPass({ timeout: 20_000 });

  await page.getByRole('link', { name: 'Next page' }).click();
  await expect(page.getByText('No more products')).toBeVisible();
  // Equal prices may straddle the two pages.
  expect((await prices(page))[0]).toBeGreaterThanOrEqual(cheapest.at(-1)!);
  await expect(page.getByRole('link', { name: 'Page 2' })).toHaveAttribute('aria-current', 'page');

  const bottle = products.filter({ has: page.getByRole('button', { name: 'Add to Cart' }) }).first();
  // Read before the click: bottle means the first product that still has the button, so afterwards
  // it would be a different one.
  const name = await bottle.getByRole('heading').innerText();
  await bottle.getByRole('button', { name: 'Add to Cart' }).click();
  const taken = products.filter({ hasText: name });
  await expect(taken.getByRole('button', { name: 'Add to Cart' })).toHaveCount(0);
  await taken.getByRole('heading').click();
  await expect(page).not.toHaveURL(/skip=/);

  await page.goBack();
  await expect(taken.getByRole('button', { name: 'Add to Cart' })).toHaveCount(0);
  await page.goto('/shop');
  // A fresh visit keeps the list view.
  await expect(page.locator('qz-product-item-row')).toHaveCount(18);
});
