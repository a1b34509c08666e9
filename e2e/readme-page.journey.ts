/*
 * Tries the two ways in which a merchant's page sells: by itself, with the markup printed in the
 * README, and by leading visitors to the shop. The printed page is cut from the document, pointed
 * at the running platform and served under the merchant's address. The second journey starts
 * afresh from the sample merchant's page for each way of leaving it.
 */
import { readFile } from 'node:fs/promises';
import { serve } from './merchant-page';
import { expect, test } from './store';

// Pages that a journey serves itself count as pages of the internet, and the sample store is on this machine.
test.use({ permissions: ['local-network-access'] });

test('the page that the README prints sells a bottle', async ({ page, platform }) => {
  const readme = await readFile('README.md', 'utf8');
  // Captures the first html block that starts with a doctype, across line breaks, and leaves out
  // the fences.
  const [, printed] = /```html\n(<!doctype html>.*?)```/s.exec(readme)!;
  const address = `${platform.merchantAddress}/printed`;
  await serve(page, address, printed!.replaceAll('https://shop.example', platform.address));
  await page.goto(address);
  // Listening starts before the click, and the reload waits for the answer, so the bottle seen
  // afterwards comes from the saved cart.
  const sold = page.waitForResponse((response) => response.url().includes('update_carts'));
  await page.getByRole('button', { name: 'Add to cart' }).click();
  await sold;
  await page.reload();
  await expect(page.locator('qz-elements\\.cart-icon')).toContainText('1');
  await expect(page.locator('qz-elements\\.product')).toContainText('1 Bottle');
});

test("a merchant's page leads to the pages of the shop: from a card, a product with sizes and the search", async ({
  page,
  platform,
}) => {
  const cardOf = (name: string) => page.getByRole('listitem').filter({ hasText: name });
  // These are functions, so that each click happens in its own round of the loop, on a freshly
  // loaded page.
  const ways = [
    () => cardOf('Kellnerthal').getByRole('heading').click(),
    () => cardOf('Whitlow Sound').getByRole('button', { name: 'Add to Cart' }).click(),
    async () => {
      await page.getByLabel('Search for anything').fill('gin');
      await expect(page.getByRole('button', { name: 'Search' })).toBeEnabled();
      await page.keyboard.press('Enter');
    },
  ];
  for (const leave of ways) {
    await page.goto(platform.merchantAddress);
    // The button on a card shows that the products have been drawn, without which a click could
    // come too early.
    await expect(cardOf('Kellnerthal').getByRole('button', { name: 'Add to Cart' })).toBeVisible();
    await leave();
    // The pattern is open at the end, as the three ways lead to different pages below the same
    // path.
    await expect(page).toHaveURL(new RegExp(`^${platform.address}/shop`));
    await expect(page.getByRole('heading', { level: 1 })).toBeVisible();
  }
});
