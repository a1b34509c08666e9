import type { Page } from 'playwright/test';
import { signIn, signInWith } from './shopper';
import { expect, test } from './store';

// A merchant's page on another domain has the shop in frames.
test.use({ permissions: ['local-network-access'] });

const MILL = 'Pellworth Cellars Mill Park';
const header = (page: Page) => page.getByRole('banner').getByRole('link', { name: 'Shopping at' });
const pay = (page: Page) => page.getByRole('button', { name: 'Pay', exact: true });

test('a ticket is for the place that one has chosen, and known at every store of the chain', async ({ page }) => {
  await signIn(page);
  await page.goto('/events/rum-past-midnight-1208?store=4101');
  await page.getByRole('combobox', { name: 'Store selector' }).selectOption(MILL);
  await page.getByRole('button', { name: /^Get Tickets/ }).click();
  await expect(page.getByRole('group', { name: 'Event details' })).toContainText('402 Mill Park Avenue');
  await pay(page).click();
  const details = page.locator('qz-confirmation-details');
  await expect(details).toContainText(`From ${MILL} On`);
  await expect(details).toContainText('At 402 Mill Park Avenue');

  await page.goto('/events/gin-from-your-sofa-1213');
  await page.getByRole('button', { name: /^Get Tickets/ }).click();
  await expect(page.getByRole('group', { name: 'Event details' })).toContainText('Online');
  await pay(page).click();
  await expect(details.getByRole('link', { name: 'https://tastings.pellworth.example/gin' })).toBeVisible();
  await expect(details).not.toContainText('Harbor Street,');

  await page.goto('/events/gin-from-your-sofa-1213?store=4103');
  await expect(header(page)).toContainText('Orchard Hill');
  await expect(page.getByRole('button', { name: 'View Your Tickets' })).toBeVisible();
});

test('on a merchant’s page of another domain, the store sells under whose pin, or in whose cart, the button stands', async ({
  page,
  platform,
}) => {
  test.slow();
  const site = platform.merchantAddress.replace('localhost', '127.0.0.1');
  const panel = page.getByRole('dialog', { name: 'Shopping Cart' });
  await page.goto(site);
  const riesling = page.getByRole('listitem').filter({ hasText: 'Kellnerthal' });
  await riesling.getByRole('button', { name: 'Add to Cart' }).click();
  await expect(panel.getByRole('listitem')).toBeVisible();

  await page.goto(`${site}/stores?product=6112`);
  const locator = page.frameLocator('#ostrel-store-locator-iframe');
  await locator.getByTitle(/Mill Park/).click();
  const proceed = locator.getByRole('button', { name: 'Proceed To Checkout' });
  await expect(proceed, 'what lies in another store’s cart').toBeDisabled();
  await locator.getByRole('button', { name: /Whitlow Sound/ }).click();
  const product = page.getByRole('dialog', { name: 'Product' });
  await product.getByRole('button', { name: 'Add to cart' }).first().click();
  await product.getByRole('button', { name: 'Close', exact: true }).click();
  await proceed.click();
  await signInWith(page.getByRole('dialog', { name: 'Profile' }));
  const inside = page.frameLocator('#ostrel-cart-iframe');
  const pickUp = inside.getByRole('button', { name: `I'll pick it up from ${MILL}` });
  await expect(pickUp).toBeVisible();

  await page.goto(`${site}/cellar?as=cart`);
  await page.getByRole('main').getByRole('button', { name: 'Checkout' }).last().click();
  await pickUp.click();
  await expect(inside.getByText(`Ostrel Inc. and ${MILL}`)).toBeVisible();
  await inside.getByRole('button', { name: 'Pay', exact: true }).click();
  await expect(inside.getByRole('heading', { name: /we've received your/i })).toBeVisible();
  await expect(inside.getByText('402 Mill Park Avenue').first()).toBeVisible();
  await expect(page.getByRole('main').getByRole('heading', { name: /\(1 Item\)/ })).toHaveText(/Harbor Street/);
});
