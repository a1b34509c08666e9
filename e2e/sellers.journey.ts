import type { Page } from 'playwright/test';
import { signIn } from './shopper';
import { expect, test } from './store';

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
