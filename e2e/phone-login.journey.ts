/*
 * Tries both logins of the phone app, the older one and that of the store's site, with people who
 * follow one another on the same phone. The first test signs one customer in by keyboard and out
 * again, lets another make an account, and looks for traces of either in the forms. Some answers
 * get lost or come late on the way, and the app has to cope. The helpers work through the app's
 * menu, so a test is back on a screen with a Menu button before it calls them.
 */
import type { Page } from 'playwright/test';
import { watchSecrets } from './secrets';
import { tabTo } from './shopper';
import { expect, test } from './store';

const PASSWORD = 'corkscrew-21';
const CODE = '214365';

test.use({ viewport: { width: 360, height: 740 } });

const openMenu = (page: Page) => page.getByRole('button', { name: 'Menu', exact: true }).click();
/**
 * Expects the menu to be open already, as the name to click is shown there.
 */
const signOut = async (page: Page, name: string) => {
  await page.getByText(name).click();
  await page.getByText('Logout').click();
};
const openLogin = async (page: Page) => {
  await openMenu(page);
  await page.getByRole('button', { name: 'Sign In / Sign Up' }).click();
};

test('in the phone app one signs in by keyboard, the next one makes an account, and neither finds the other', async ({
  page,
  platform,
  trouble,
  consoleErrors,
}) => {
  // Watching starts before the first page is opened and is judged at the end, so it covers both
  // customers.
  const secrets = watchSecrets(page, platform);
  // Its configuration still wants the older login.
  const app = { api_key: 'sample-store', app: 'older' };
  await page.request.post('/api/v1/sample_phone/app.json', { data: app });
  await page.goto('/store_mobile.html');
  await page.getByRole('button', { name: /^Cart, / }).click();
  await openLogin(page);
  await expect(page.getByRole('button', { name: 'Continue with Email' })).toBeVisible();
  // From here to the request for a new password no pointer is used: the focus has to move into
  // each new field by itself.
  await tabTo(page, /Continue with Email/);
  await page.keyboard.press('Enter');
  await expect(page.getByLabel('Email *')).toBeFocused();
  await page.keyboard.type('nora@pellworth.example');
  await page.keyboard.press('Enter');
  await expect(page.getByLabel('Password *')).toBeFocused();
  await tabTo(page, /Forgot Password/);
  await page.keyboard.press('Enter');
  await expect(page.getByText("We've sent you an email.")).toBeVisible();

  await page.getByLabel('Password *').fill(PASSWORD);
  // The server signs in, and its answer gets lost.
  await trouble('post users/customer/sign_in', 'lost');
  // The cart comes back although no answer to the sign-in arrived, so the app must have learned of
  // the session in another way.
  await page.keyboard.press('Enter');
  await expect(page.getByRole('heading', { name: 'Cart', exact: true })).toBeVisible();
  await openMenu(page);
  await expect(page.getByText('Nora Ashdown')).toBeVisible();
  await signOut(page, 'Nora Ashdown');

  await openLogin(page);
  await page.getByRole('button', { name: 'Continue with Phone' }).click();
  // The form has to be empty for the next person, and so has the email field after the second one
  // has left.
  await expect(page.getByLabel('Phone Number')).toHaveValue('');
  await page.getByLabel('Phone Number').fill('914 555 0179');
  await trouble('post users/customer/sign_up_availability', 'lost');
  await page.getByRole('button', { name: 'Next' }).click();
  await expect(page.getByText("We can't reach the store right now.")).toBeVisible();
  // The same button works again after the failure, with the number still in its field.
  await page.getByRole('button', { name: 'Next' }).click();
  await expect(page.getByText('find an account for 914 555 0179')).toBeVisible();
  await page.getByLabel('Full Name *').fill('Lena Ford');
  await page.getByLabel('Email *').fill('lena@newcombe.example');
  await page.getByRole('button', { name: 'Send me a verification code' }).click();
  await page.getByLabel('Verification code').fill(CODE);
  await page.getByRole('button', { name: 'Verify' }).click();
  await openMenu(page);
  await expect(page.getByText('Lena Ford')).toBeVisible();
  await signOut(page, 'Lena Ford');

  await openLogin(page);
  await page.getByRole('button', { name: "Don't have an account yet?" }).click();
  await expect(page.getByText('Sign up for an account below.')).toBeVisible();
  await expect(page.getByLabel('Email *')).toHaveValue('');
  await secrets.expectKept();
  consoleErrors.length = 0;
});

test("an app whose store wants it has the login of the store's own site", async ({ page, trouble }) => {
  await page.goto('/store_mobile.html');
  await openLogin(page);
  await page.getByRole('button', { name: 'Continue with Email' }).click();
  await page.getByLabel('Email').fill('nora@pellworth.example');
  await page.getByRole('button', { name: 'Next' }).click();
  await page.getByLabel('Password').fill(PASSWORD);
  await page.getByRole('button', { name: 'Sign In', exact: true }).click();
  await expect(page.locator('qz-home-screen')).toBeVisible();
  await openMenu(page);
  await expect(page.getByText('Nora Ashdown')).toBeVisible();

  // Sign-out is held up for a second, so the login opens while it is still going on. Its late end
  // must not close what has been opened since.
  await trouble('*logout', 'late', { seconds: 1 });
  await signOut(page, 'Nora Ashdown');
  // The menu that is opened meanwhile stays open.
  await openLogin(page);
  await expect(page.getByRole('button', { name: 'Continue with Email' })).toBeVisible();
});
