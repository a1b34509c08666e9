/*
 * Fills in forms largely by key and checks that nothing typed gets lost and that the focus lands
 * where the shopper goes on. One form is refused, then cut off, then sent; another sits in a
 * popup, and a sign-up runs through several steps. Much of the text is typed into whatever has the
 * focus, so a focus that strays sends the following text to the wrong field.
 */
import { expect, test } from './store';
import { signIn } from './shopper';

test.use({ viewport: { width: 360, height: 740 } });

test('a form is filled in by key, with a field that only some see and a file, and keeps it all when the line breaks', async ({
  page,
  trouble,
  consoleErrors,
}) => {
  await signIn(page);
  await page.goto('/sites');
  await page.getByRole('link', { name: 'Forms that the store has defined' }).click();
  await page.getByRole('link', { name: 'A tasting at your place' }).click();
  await expect(page.getByLabel('Your name')).toHaveValue('Nora Ashdown');
  // Pages that send a form by themselves ask the element.
  const isValid = () =>
    page.evaluate(() => {
      const form = document.getElementsByTagName('qz-elements.form')[0];
      return (form as unknown as { submissionData: { isValid: boolean } }).submissionData.isValid;
    });
  expect(await isValid()).toBe(false);
  // Without a text it only moves on by one field.
  const next = async (text = '') => {
    await page.keyboard.press('Tab');
    await page.keyboard.type(text);
  };

  await page.getByLabel('Phone').focus();
  // Tab leaves Phone empty, and the date field takes the digits as month, day and year: 06, 21 and
  // 2030 become 2030-06-21.
  await next('06212030');
  await expect(page.getByLabel('Which day would suit you?')).toHaveValue('2030-06-21');
  await page.getByRole('radio', { name: 'A birthday' }).focus();
  // In a group of radio buttons the arrow key also checks the option it moves to, and the field
  // for the company is expected from then on.
  await page.keyboard.press('ArrowDown');
  const company = page.getByLabel('Which company?');
  await expect(company).toBeVisible();
  await page
    .getByLabel('Your menu')
    .setInputFiles({ name: 'menu.txt', mimeType: 'text/plain', buffer: Buffer.from('Soup') });
  await next();
  // The company is still empty, so this attempt has to end in an alert, with the focus on the
  // field that needs an answer.
  await page.getByRole('button', { name: 'Submit' }).press('Enter');
  await expect(page.getByRole('alert')).toBeVisible();
  await expect(company).toBeFocused();
  await page.keyboard.type('The Lantern Room');
  expect(await isValid()).toBe(true);

  // Has to be in place before Enter, which sends the form from within the text field.
  await trouble('post forms/*', 'cut');
  await page.keyboard.press('Enter');
  await expect(page.getByText("We can't reach the store")).toBeVisible();
  await expect(company).toHaveValue('The Lantern Room');
  await page.getByRole('button', { name: 'Submit' }).press('Enter');
  await expect(page.getByRole('heading', { name: 'THANK YOU!' })).toBeFocused();

  await page.goto('/forms');
  // Two attempts went out after the form had become valid, but only one may be listed.
  await expect(page.getByRole('heading', { name: /^#\d+/ })).toHaveCount(1);
  await expect(page.getByText('data:text/plain;base64,U291cA==')).toBeVisible();
  consoleErrors.length = 0;
});

test('a popup closes once its form has been sent', async ({ page }) => {
  await page.goto('/forms/2105');
  await page.getByRole('button', { name: 'Answer a question' }).click();
  const popup = page.getByRole('dialog');
  await popup.getByLabel('How did you hear about us?').selectOption('In a dream');
  await popup.getByRole('button', { name: 'Submit' }).click();
  await expect(popup).toHaveCount(0);
});

test('somebody signs up in the steps that the store chooses, and mends what it refuses', async ({ page }) => {
  await page.goto('/sign-up');
  await page.getByLabel('Email').fill('zoe@pellworth.example');
  await page.keyboard.press('Enter');
  await page.getByLabel('Code').fill('111111');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('alert')).toHaveText('This code is not correct. Please try again.');
  await expect(page.getByLabel('Code')).toBeFocused();
  // Selecting everything lets the new code replace what is left of the wrong one, instead of being
  // added to it.
  await page.keyboard.press('ControlOrMeta+a');
  await page.keyboard.type('214365');
  await page.keyboard.press('Enter');
  await expect(page.getByLabel('Name')).toBeFocused();
  await page.keyboard.type('Zoe Marsh');
  await page.getByRole('button', { name: 'Continue' }).press('Enter');
  await expect(page.getByRole('heading', { name: 'Welcome!' })).toBeVisible();
  await page.goto('/profile');
  await expect(page.getByText('Logged in as Zoe Marsh')).toBeVisible();
});
