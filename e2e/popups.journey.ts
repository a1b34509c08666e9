/*
 * Journeys through what a store lays over or beneath its pages: the question of age, an
 * announcement with a form, an offer of discounts and the newsletter. In the first, each popup is
 * answered before the next page is opened, since a later page must show only what hasn't been
 * settled yet. The second follows one address through a refusal to a welcome.
 */
import { openFully } from './shopper';
import { expect, test } from './store';

test('a store asks, tells and offers once each, and then leaves the visitor alone', async ({ page }) => {
  const popup = page.locator('.qz-dialog');
  // The query picks the site with popups; the later addresses don't repeat it.
  await page.goto('/?site=popups');
  await page.getByRole('link', { name: 'No', exact: true }).click();
  await expect(page).toHaveURL(/under-age-drinking/);

  // The No settled nothing, so the question comes again and is answered with Yes this time.
  await page.goto('/');
  await page.getByRole('button', { name: 'Yes' }).click();
  await expect(popup).toBeHidden();

  // Answers for the film's host, so the journey needs no outside network; it must stand before the
  // page with the frame is opened.
  await page.route('https://films.example/**', (route) => route.fulfill({ contentType: 'text/html', body: 'A film' }));
  await page.goto('/shop');
  await expect(popup.getByRole('heading', { name: 'Come to our next tasting' })).toBeVisible();
  await expect(popup.locator('iframe')).toHaveCount(1);
  // Asks only that the attribute is there, whatever its value.
  await expect(popup.getByTitle('Last week’s tasting')).toHaveAttribute('sandbox');
  // Nothing that the popup brings along may change the title of the page around it.
  await expect(page).not.toHaveTitle('Taken over');
  await popup.getByRole('combobox').selectOption('In a dream');
  await popup.getByRole('button', { name: 'Submit' }).click();
  await expect(popup).toBeHidden();

  await page.goto('/events');
  await popup.getByLabel('Email').fill('ann@wines.example');
  await popup.getByLabel('Phone').fill('9145550114');
  await popup.getByLabel('Date of birth').fill('1990-06-15');
  await popup.getByRole('button', { name: 'Get Discounts' }).click();
  await popup.getByRole('button', { name: 'Got it' }).click();
  await expect(popup).toBeHidden();

  await openFully(page, '/popups');
  // The page shows what was typed into the offer, which proves that it reached the store.
  await expect(page.getByText('ann@wines.example · 9145550114')).toBeVisible();
  await expect(popup).toBeHidden();
});

test('a shopper finds the newsletter at the foot of the page, and is told what the store makes of his address', async ({
  page,
  trouble,
}) => {
  await page.goto('/shop');
  await page.getByRole('link', { name: 'Newsletter' }).click();
  const form = page.getByRole('form', { name: 'Newsletter form' });
  await form.getByLabel('Email').fill('ann@wines.example');
  // Set before the first press, which meets the refusal. The second press goes through with the
  // address still in its field, as it isn't typed again.
  await trouble('post */prospective_customer', 'refused', { words: 'Our list is full today.' });
  await form.getByRole('button', { name: 'Subscribe' }).click();
  await expect(page.getByRole('alert')).toHaveText('Our list is full today.');
  await form.getByRole('button', { name: 'Subscribe' }).click();
  await expect(page.getByText('Thank you for signing up!')).toBeVisible();
});
