import type { Page } from 'playwright/test';
import { signIn } from './shopper';
import { expect, test } from './store';

test.use({ viewport: { width: 360, height: 740 } });

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const pressBack = (page: Page) => page.evaluate(() => document.dispatchEvent(new Event('backbutton')));
const shown = (page: Page) => page.locator('.qz-screen:visible').last();

async function openFromMenu(page: Page, line: string) {
  await button(page, 'side-menu-button').click();
  await page.locator(`[data-hook="side-menu-${line}"]`).click();
}

/** Each line of the menu, with something that only its page says. */
const PAGES: Readonly<Record<string, string | RegExp>> = {
  events: 'Open Cellar',
  wineClub: 'The Fireside Two',
  orderHistory: 'Order Number',
  favorites: 'Coastal Gin',
  addressForm: 'Add New Address',
  giftCard: 'E-Gift Card',
  recipes: 'Harbor Spritz',
  messages: 'The Winter Release',
  share: 'Tell your friends',
  newsletterSignup: 'Be the first to know',
  store: 'Store Hours',
  settings: 'Save Preferences',
  about: 'Policies',
  profile: 'Logout',
};

test('every page of the phone app is one tap from where somebody shops, and one step back', async ({ page }) => {
  const pages: string[] = [];
  page.on('request', (request) => {
    if (request.isNavigationRequest() && request.frame() === page.mainFrame()) pages.push(request.url());
  });
  await signIn(page, 'nora@pellworth.example');
  await page.goto('/store_mobile.html');
  pages.length = 0;

  await page.getByRole('combobox').fill('whiskey');
  await page.keyboard.press('Enter');
  await expect(shown(page)).toContainText('Corriemar Peated 12');
  for (const [line, words] of Object.entries(PAGES)) {
    await openFromMenu(page, line);
    await expect(shown(page)).toContainText(words);
  }
  // Clubs and events are part of the shopping; all others are left in one step.
  for (const words of ['The Fireside Two', 'Open Cellar', 'Corriemar Peated 12']) {
    await pressBack(page);
    await expect(shown(page)).toContainText(words);
  }

  await button(page, 'filter-products').click();
  await expect(page.getByRole('dialog')).toContainText('Country');
  await pressBack(page);
  await expect(page.getByRole('dialog')).toBeHidden();
  await expect(shown(page)).toContainText('Corriemar Peated 12');
  await pressBack(page);
  await expect(page.locator('qz-home-screen')).toBeVisible();
  await pressBack(page);
  await expect(page.getByRole('dialog')).toContainText('Are you sure you want to exit the app?');
  expect(pages).toEqual([]);
});
