/*
 * Takes one signed-in shopper from the calendar through an RSVP to his profile, and out of it
 * again. The steps build on one another: the card in the profile comes from the RSVP, and the link
 * on that card leads to the page where it is cancelled. Going back at the end has to show the same
 * card as cancelled.
 */
import { signIn } from './shopper';
import { expect, test } from './store';

test('a shopper finds a tasting in the calendar, says that he comes, and gives his place back', async ({ page }) => {
  test.slow();
  await signIn(page, 'sam@pellworth.example');
  await page.goto('/');
  await page.getByRole('link', { name: 'Tastings' }).click();
  await page.getByRole('tab', { name: 'Upcoming' }).focus();
  // End jumps to the last tab, and the address then proves that the calendar was chosen by key
  // alone.
  await page.keyboard.press('End');
  await expect(page).toHaveURL(/filter=calendar/);
  // In the evening it goes on after midnight, and stands on two days.
  await page
    .getByRole('link', { name: /^Open Cellar/ })
    .first()
    .click();
  await page.getByRole('button', { name: 'RSVP Here!' }).click();
  await page.getByRole('button', { name: 'RSVP Now' }).click();
  await expect(page).toHaveURL(/\/order-confirmation/);

  await page.goto('/profile?section=my_events');
  const card = page.getByRole('article');
  await expect(card).toContainText('1 Ticket');
  await expect(card).toContainText('Happening now');
  await card.getByRole('link', { name: /^View Event Details/ }).click();
  await page.getByRole('button', { name: "RSVP'd" }).click();
  await page.getByRole('button', { name: 'Cancel RSVP' }).click();
  await expect(page.getByRole('button', { name: 'RSVP Again' })).toBeVisible();
  await page.getByRole('button', { name: 'Close', exact: true }).click();
  await expect(page.getByRole('button', { name: "RSVP'd" })).toBeHidden();
  await page.goBack();
  await expect(card).toContainText('Cancelled');
});
