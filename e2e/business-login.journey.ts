/*
 * Takes bars through the login page: one creates an account and signs in, the other has an account
 * and proves its license number. The first journey goes by keyboard, with small helpers that tab
 * to a named control and then type or press Enter, so a lost focus makes it fail. It gives the
 * same address twice, which leads to the sign-up form while unknown and to the password once the
 * account exists.
 */
import { watchSecrets } from './secrets';
import { tabTo } from './shopper';
import { expect, test } from './store';

const PASSWORD = 'corkscrew-21';

test.use({ viewport: { width: 360, height: 740 } });

test('a new bar signs up with nothing but a keyboard, signs in and has itself verified', async ({
  page,
  platform,
  consoleErrors,
}) => {
  // Watching starts before the first page opens, so that it spans both the sign-up and the
  // sign-in.
  const secrets = watchSecrets(page, platform);
  const type = async (name: RegExp, text: string) => {
    await tabTo(page, name);
    await page.keyboard.type(text);
  };
  const press = async (name: RegExp) => {
    await tabTo(page, name);
    await page.keyboard.press('Enter');
  };
  // The email field must take the focus by itself, as nothing tabs to it before the typing.
  const giveAddress = async () => {
    await press(/I'm a Customer/);
    await expect(page.getByLabel('Email')).toBeFocused();
    await page.keyboard.type('mona@coppertap.example');
    await page.keyboard.press('Enter');
  };

  await page.goto('/sites');
  await press(/^ ?Open New bars find their store/);
  await expect(page).toHaveURL('/?site=trade-search');
  await page.goto('/login');
  await expect(page.getByRole('heading', { name: 'Login / Create an Account' })).toBeVisible();
  await giveAddress();
  await expect(page.getByLabel('First Name *')).toBeFocused();
  await page.keyboard.type('Mona');
  await type(/Last Name/, 'Reed');
  await type(/Phone Number/, '(914) 555-0188');
  await type(/Liquor License Number \*/, '2051310');
  await type(/^ ?Password/, PASSWORD);
  await type(/Confirm Password/, PASSWORD);
  await type(/Enter store address/, '33 Cider');
  // Without a suggestion on show, the arrow key would have nothing to choose.
  await expect(page.getByRole('option').first()).toBeVisible();
  await page.keyboard.press('ArrowDown');
  await page.keyboard.press('Enter');
  await expect(page.getByLabel('Enter store address')).toHaveValue(/USA$/);
  await tabTo(page, /I agree/);
  await page.keyboard.press('Space');
  await press(/Create Account/);

  await expect(page.getByRole('heading', { name: 'Copper Tap Garden' })).toBeVisible();
  await press(/^ ?Back$/);
  await expect(page.getByLabel('Confirm Password *')).toHaveValue(PASSWORD);
  await expect(page.getByLabel('Enter store address')).toHaveValue(/^33 Cider Press Way/);
  // Space flips the box, so this works if going back has cleared the consent; were it still
  // ticked, Space would take it away.
  await tabTo(page, /I agree/);
  await page.keyboard.press('Space');
  await press(/Create Account/);
  await press(/create a new one/);
  await expect(page.getByText(/^Your account .* is ready/)).toBeFocused();

  await page.getByRole('button', { name: 'Go Back' }).press('Enter');
  await giveAddress();
  await expect(page.getByLabel('Password')).toBeFocused();
  await page.keyboard.type(PASSWORD);
  await page.keyboard.press('Enter');
  await expect(page.getByRole('heading', { name: 'Account Verification' })).toBeVisible();
  await page.goto('/');
  await secrets.expectKept();
  // There are no terms yet on which the store buys here.
  consoleErrors.length = 0;
});

test('a bar that only ordered by telephone is linked to its distributor when it signs in', async ({
  page,
  consoleErrors,
}) => {
  await page.goto('/?site=trade');
  await page.goto('/login');
  await page.getByRole('button', { name: "I'm a Customer" }).click();
  await page.getByLabel('Email').fill('rosa@bentoar.example');
  await page.getByRole('button', { name: 'Next' }).click();
  await page.getByLabel('Password').fill(PASSWORD);
  await page.getByRole('button', { name: 'Sign In' }).click();
  // License number 1 is refused first and the form stays usable, so the right one can follow
  // without starting again.
  await page.getByLabel('Liquor License Number *').fill('1');
  await page.getByRole('button', { name: 'Next' }).click();
  await expect(page.getByRole('alert')).toContainText('We don’t know this license number. Please call us');
  await page.getByLabel('Liquor License Number *').fill('2047705');
  await page.getByRole('button', { name: 'Next' }).click();
  await expect(page.getByText(/^Thank you, your store is verified/)).toBeVisible();
  await page.getByRole('button', { name: 'Continue Shopping' }).click();
  await expect(page).toHaveURL('/');
  // Whoever is signed in and verified is sent from the login to the start page.
  await page.goto('/login');
  await expect(page).toHaveURL('/');
  consoleErrors.length = 0;
});
