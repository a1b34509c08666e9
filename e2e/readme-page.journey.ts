import { readFile } from 'node:fs/promises';
import { serve } from './merchant-page';
import { expect, test } from './store';

// Pages that a journey serves itself count as pages of the internet, and the sample store is on this machine.
test.use({ permissions: ['local-network-access'] });

test('the page that the README prints sells a bottle', async ({ page, platform }) => {
  const readme = await readFile('README.md', 'utf8');
  const [, printed] = /```html\n(<!doctype html>.*?)```/s.exec(readme)!;
  const address = `${platform.merchantAddress}/printed`;
  await serve(page, address, printed!.replaceAll('https://shop.example', platform.address));
  await page.goto(address);
  const sold = page.waitForResponse((response) => response.url().includes('update_carts'));
  await page.getByRole('button', { name: 'Add to cart' }).click();
  await sold;
  await page.reload();
  await expect(page.locator('qz-elements\\.cart-icon')).toContainText('1');
  await expect(page.locator('qz-elements\\.product')).toContainText('1 Bottle');
});
