/*
 * Goes through the messages and dialogs of one page with keys alone: a notice, a signature, a
 * confirmation and an age question. The helper brings the focus to a control and presses Enter;
 * between the steps the journey checks where the focus lands when a dialog opens or closes.
 */
import type { Locator, Page } from 'playwright/test';
import { expect, test } from './store';

/** Presses Tab until the control has the focus, and then Enter, as someone without a mouse does. */
const chooseByKey = async (page: Page, control: Locator): Promise<void> => {
  await expect(control).toBeVisible();
  const hasFocus = () => control.evaluate((element) => element === document.activeElement);
  // The focus is tested before each Tab, so a control that has it already gets Enter at once. The
  // limit of 60 ends the search, and the check after it fails before Enter could reach something
  // else.
  for (let steps = 0; steps < 60 && !(await hasFocus()); steps++) await page.keyboard.press('Tab');
  await expect(control).toBeFocused();
  await page.keyboard.press('Enter');
};

test('messages and dialogs are opened, answered and left by key alone', async ({ page }) => {
  const button = (name: string | RegExp) => page.getByRole('button', { name });
  await page.goto('/elements');

  await chooseByKey(page, button(/^Copy link/));
  await expect(page.getByText('Link copied')).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(page.getByText('Link copied')).toHaveCount(0);
  await expect(button(/^Copy link/)).toBeFocused();

  await chooseByKey(page, button('Ask for a signature'));
  const signature = page.getByRole('dialog', { name: 'Add Signature' });
  await expect(signature.getByRole('heading')).toBeFocused();
  await page.keyboard.press('Tab');
  await page.keyboard.type('Ada Lovelace');
  await chooseByKey(page, button('Confirm'));
  await expect(page.getByRole('img', { name: 'Your signature' })).toBeVisible();
  await expect(button('Ask for a signature')).toBeFocused();

  const question = page.getByRole('dialog', { name: 'Clear this page?' });
  await chooseByKey(page, button('Ask for a confirmation'));
  // Cancel has the focus first, so a hasty Enter clears nothing.
  await expect(question.getByRole('button', { name: 'Cancel' })).toBeFocused();
  await page.keyboard.press('Escape');
  await expect(page.getByText('Nothing was cleared.')).toBeVisible();
  await chooseByKey(page, button('Ask for a confirmation'));
  await chooseByKey(page, question.getByRole('button', { name: 'Clear it' }));
  // Without exact, the earlier 'Nothing was cleared.' would match as well, since text is found by
  // part and regardless of case.
  await expect(page.getByText('Cleared.', { exact: true })).toBeVisible();

  const age = page.getByRole('dialog', { name: 'Are you 21 or older?' });
  await chooseByKey(page, button('Ask for the age'));
  await expect(age.getByRole('link', { name: 'No' })).toBeFocused();
  await page.keyboard.press('Escape');
  // The question is not opened again: Escape does not answer it, so Yes is still there.
  await chooseByKey(page, button(/^Yes$/));
  await expect(page.getByText('Welcome in!')).toBeVisible();
  await chooseByKey(page, button('Ask for the age'));
  await chooseByKey(page, age.getByRole('link', { name: 'No' }));
  await expect(page).toHaveURL(/under-age-drinking/);
});
