/*
 * Journeys through the app's menu and its way back, on a phone-sized page served by the store.
 * `openFromMenu` opens a page by its menu line, `shown` finds the screen on top, and `pressBack`
 * sends the event of the phone's back button. The first journey checks the order in which screens
 * are left, the second that nothing of an earlier store or customer stays behind.
 */
import type { Page } from 'playwright/test';
import { signIn } from './shopper';
import { expect, test } from './store';

test.use({ viewport: { width: 360, height: 740 } });

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const pressBack = (page: Page) => page.evaluate(() => document.dispatchEvent(new Event('backbutton')));
/**
 * Of the visible screens the last in the document is taken as the one on top.
 */
const shown = (page: Page) => page.locator('.qz-screen:visible').last();

async function openFromMenu(page: Page, line: string) {
  await button(page, 'Menu').click();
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
    // Counts full loads of the main page alone; calls for data and pages in frames pass by.
    if (request.isNavigationRequest() && request.frame() === page.mainFrame()) pages.push(request.url());
  });
  await signIn(page, 'nora@pellworth.example');
  await page.goto('/store_mobile.html');
  // Emptied after the first load, so that the empty list at the end means the whole walk went
  // without loading the page anew.
  pages.length = 0;

  await page.getByRole('combobox').fill('whiskey');
  await page.keyboard.press('Enter');
  await expect(shown(page)).toContainText('Corriemar Peated 12');
  // The entries come in the order written above, and the steps back rely on `events` and
  // `wineClub` being opened first.
  for (const [line, words] of Object.entries(PAGES)) {
    await openFromMenu(page, line);
    await expect(shown(page)).toContainText(words);
  }
  // Clubs and events are part of the shopping; all others are left in one step.
  for (const words of ['The Fireside Two', 'Open Cellar', 'Corriemar Peated 12']) {
    await pressBack(page);
    await expect(shown(page)).toContainText(words);
  }

  await button(page, 'Filters').click();
  await expect(page.getByRole('dialog')).toContainText('Country');
  // The filters lie on top of the results, so this press closes them and must not leave the
  // search.
  await pressBack(page);
  await expect(page.getByRole('dialog')).toBeHidden();
  await expect(shown(page)).toContainText('Corriemar Peated 12');
  await pressBack(page);
  await expect(page.locator('qz-home-screen')).toBeVisible();
  await pressBack(page);
  await expect(page.getByRole('dialog')).toContainText('Are you sure you want to exit the app?');
  // One link that loaded a page instead of changing the screen would have left its address here.
  expect(pages).toEqual([]);
});

test('another store and another customer find nothing of the one before', async ({ page }) => {
  // Skips the question for a zip code, so the cards of all stores are listed and one is found by
  // its name.
  const chooseStore = async (name: string) => {
    await button(page, 'Choose my store').click();
    await button(page, 'Skip - show me all the stores').click();
    await page.locator('qz-business-card').filter({ hasText: name }).getByText('Shop this Store').click();
  };
  await signIn(page, 'nora@pellworth.example');
  await page.request.post('/api/v1/sample_phone/app.json', { data: { api_key: 'sample-store', app: 'stores' } });
  await page.goto('/store_mobile.html');
  await chooseStore('Harbor Street');
  // The price tells the stores apart: $28.00 here, $27.50 at Mill Park.
  await expect(page.locator('qz-home-screen')).toContainText('$28.00');
  await openFromMenu(page, 'store');
  await expect(shown(page)).toContainText('18 Harbor Street');
  await openFromMenu(page, 'core');

  await page.locator('header [data-hook="change-store"]').click();
  await chooseStore('Mill Park');
  await expect(page.locator('qz-home-screen')).toContainText('$27.50');
  await openFromMenu(page, 'store');
  await expect(shown(page)).not.toContainText('18 Harbor Street');
  await openFromMenu(page, 'share');
  // The code must have been on the screen once, else its absence after the sign-out would prove
  // nothing.
  await expect(shown(page)).toContainText('NORA-10');

  await openFromMenu(page, 'profile');
  await page.getByText('Logout').click();
  // Signing out drops the customer but not the store, so the price of Mill Park stays.
  await expect(page.locator('qz-home-screen')).toContainText('$27.50');
  await openFromMenu(page, 'share');
  await expect(shown(page)).toContainText('Log in to get your code');
  // Counts hidden elements too, so a kept screen that still held the name or the code would be
  // found.
  await expect(page.getByText(/NORA-10|Nora Ashdown/)).toHaveCount(0);
});
