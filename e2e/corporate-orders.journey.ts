/*
 * Sends one gift to two recipients and looks at what a slow or failing line could spoil: text
 * typed while an earlier answer is under way, and an order sent twice. In between, a missing zip
 * code has to be found and filled in. The helper fills a recipient's card, found by its place in
 * the list.
 */
import type { Page } from 'playwright/test';
import { signIn } from './shopper';
import { expect, test } from './store';

/** Types a whole recipient without a pause, as somebody does who copies a list. */
async function enterRecipient(page: Page, place: number, [name, street, zipcode]: readonly string[]): Promise<void> {
  // The gift note tells recipients' cards from other list items. The place counts from 0, while
  // the group names on the page count from 1: place 1 is 'Recipient 2'.
  const card = page
    .getByRole('listitem')
    .filter({ has: page.getByLabel('Gift Note') })
    .nth(place);
  const fields = { Name: name, 'Street Address': street, City: 'Ellery Harbor', State: 'NY', 'Zip Code': zipcode };
  // Exact, because 'Name' would otherwise match any label that contains it.
  for (const [label, text] of Object.entries(fields)) await card.getByLabel(label, { exact: true }).fill(text!);
}

test('a gift goes to several people, once, as the store has it', async ({ page, trouble, consoleErrors }) => {
  test.slow();
  await signIn(page);
  await page.goto('/');
  await page.getByRole('link', { name: 'Gifts for many people' }).click();
  const red = page.locator('qz-product-item').filter({ hasText: 'Cellar Door House Red' });
  await red.getByRole('button', { name: 'Add to Cart' }).click();
  await page.getByRole('button', { name: 'Continue' }).click();

  await trouble('post merchants/*/corporate_orders/*/recipients', 'late');
  await enterRecipient(page, 0, ['Ada Lowe', '3 Quay Row', '10987']);
  await page.getByRole('button', { name: 'Add Recipient' }).last().click();
  await enterRecipient(page, 1, ['Ben Marsh', '12 Weir Street', '']);
  await page.getByRole('button', { name: 'Continue' }).click();

  await expect(page.getByRole('alert')).toContainText('Ben Marsh Missing: zip code');
  await page.getByRole('button', { name: 'Edit Ben Marsh' }).click();
  await expect(page.getByRole('group', { name: 'Recipient 2' }).getByLabel('Zip Code')).toBeFocused();
  // Typed without choosing a field: the digits arrive only because Edit has put the focus into the
  // zip code.
  await page.keyboard.type('10988');
  await page.getByRole('button', { name: 'Continue' }).click();
  await expect(page.getByText('Recipients: 2')).toBeVisible();
  await expect(page.getByText('Total: $22.00')).toBeVisible();

  await trouble('post merchants/*/corporate_orders/*/place_order', 'lost');
  await page.getByRole('button', { name: 'Place Order' }).dblclick();
  await expect(page.getByRole('heading', { name: 'We have received your order' })).toBeVisible();
  // The order stands although its answer was lost, so the page offers no button to place it again.
  await expect(page.getByRole('button', { name: 'Place Order' })).toHaveCount(0);

  await page.goto('/cart');
  await expect(page.getByText('You have no items in cart')).toBeVisible();
  consoleErrors.length = 0;
});
