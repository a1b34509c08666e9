/*
 * Buys what is not a bottle, namely tickets and gift cards, and turns the code of a gift card into
 * store credit. The journeys hold the sum at the checkout against the confirmation, or look at
 * what is left afterwards. The last ones lose an answer on purpose, and press buttons twice, to
 * see that nothing is booked a second time.
 */
import type { Page } from 'playwright/test';
import { signIn } from './shopper';
import { expect, test } from './store';

const total = (page: Page) => page.locator('[data-hook=price-descriptors-value-total_amount]');
/**
 * Matched in part, the name would also find longer ones that contain "Pay".
 */
const pay = (page: Page) => page.getByRole('button', { name: 'Pay', exact: true });

test('a visitor signs in on the way to his tickets, and pays for as many as he sees', async ({ page }) => {
  test.slow();
  await page.goto('/');
  await page.getByRole('link', { name: 'Tastings' }).click();
  await page.getByRole('button', { name: /^Get Tickets .* for Smoke on the Water/ }).click();
  await expect(page.getByText('$35.00')).toBeVisible();
  await page.getByRole('button', { name: 'Increase number of tickets to 2' }).click();
  await page.getByRole('button', { name: 'Continue with Email' }).click();
  await page.getByLabel('Email').fill('nora@pellworth.example');
  await page.keyboard.press('Enter');
  await page.getByLabel('Password').fill('corkscrew-21');
  await page.keyboard.press('Enter');
  await expect(page.getByText(/Nora Ashdown \//)).toBeVisible();

  // The second ticket was chosen before the sign-in, so 2 x $35.00 = $70.00 shows that the number
  // has outlived it.
  await expect(total(page)).toHaveText('$70.00');
  await pay(page).click();
  await expect(page).toHaveURL(/\/order-confirmation\?order-id=\d+&order-context-type=event$/);
  await expect(page.getByRole('heading', { name: /we've received your event ticket order/i })).toBeVisible();
  await expect(page.getByText('2 x $35.00')).toBeVisible();
  await expect(total(page)).toHaveText('$70.00');
});

test('a gift card of a chosen price goes to a friend', async ({ page }) => {
  test.slow();
  await signIn(page);
  await page.goto('/');
  await page.getByRole('link', { name: 'Gift cards' }).click();
  await page.getByRole('button', { name: 'Custom gift card' }).click();
  await page.getByRole('textbox', { name: 'Amount (between $25 - $2,000)' }).fill('80');
  await page.getByRole('button', { name: 'Buy', exact: true }).click();
  await page.getByRole('button', { name: /^Are you purchasing a gift/ }).click();
  await page.getByRole('button', { name: /^Is this order a gift/ }).click();
  // With the gift opened and nobody named, the order cannot be paid. The click further down waits
  // until the button is enabled.
  await expect(pay(page)).toBeDisabled();
  await page.getByRole('textbox', { name: /^First name/ }).fill('Ann');
  await page.getByRole('textbox', { name: /^Email address/ }).fill('ann@friends.example');
  // Markup in the note must not keep the order from going through.
  await page.getByRole('textbox', { name: /gift note/ }).fill('For <b>you</b>');
  await expect(total(page)).toHaveText('$80.00');
  await pay(page).click();
  await expect(page.getByRole('heading', { name: /we've received your egift card order/i })).toBeVisible();
  await expect(page.getByText('1 x $80.00')).toBeVisible();
});

test('the code of a gift card becomes credit once, also when the answer gets lost', async ({
  page,
  trouble,
  consoleErrors,
}) => {
  await signIn(page);
  await page.goto('/gift-cards');
  await page.getByRole('tab', { name: 'Redeem' }).click();
  const redeem = async (code: string) => {
    await page.getByRole('textbox', { name: 'Add E-Gift Card Code' }).fill(code);
    // The second click may come while the first is still under way. Were the code sent twice, the
    // second answer could say that it has been used, as it does at the end of this journey.
    await page.getByRole('button', { name: 'Redeem' }).dblclick();
  };
  await redeem('fireside-25');
  await expect(page.getByText('$25.00 is now in your store credit.')).toBeVisible();
  await trouble('post gifts/gift_cards/redeem', 'lost');
  await redeem('HARBOR-100');
  // Without the answer the page cannot tell the amount, so this message names none, unlike the one
  // with $25.00.
  await expect(page.getByText('Your gift card is now in your store credit.')).toBeVisible();
  // Now the answer arrives, and it shows that the code was booked although the earlier answer was
  // lost.
  await redeem('HARBOR-100');
  await expect(page.getByText('This gift code has been used.')).toBeVisible();
  consoleErrors.length = 0;
});

// After the second, the browser sends the order again by itself.
for (const kind of ['lost', 'closed'] as const) {
  // The kind belongs in the title, because Playwright wants titles within a file to differ.
  test(`tickets whose answer never comes are found, and not bought again: ${kind}`, async ({
    page,
    trouble,
    consoleErrors,
  }) => {
    await signIn(page);
    await page.goto('/checkout/?event-id=1204');
    await expect(total(page)).toHaveText('$42.50');
    await trouble('post payments/customers/orders', kind);
    await pay(page).dblclick();
    // The page has to find the order by itself after the answer failed to come, which takes longer
    // than the usual wait allows for.
    await expect(page.getByText('1 x $42.50')).toBeVisible({ timeout: 20_000 });
    await page.goto('/events/oysters-and-muscadet-1204');
    // Had the order been booked twice, fewer tickets would be left.
    await expect(page.getByText('1 Remaining Tickets')).toBeVisible();
    consoleErrors.length = 0;
  });
}
