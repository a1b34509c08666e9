/*
 * Signs shoppers in by password, phone code, Google and as a known guest, on a screen 360 pixels
 * wide. Several journeys fill a cart first and expect it to be there afterwards. Those that handle
 * a password, code or token start a watch before they open a page and ask it at the end whether
 * the secrets were kept. Others cover a forgotten password, a browser that refuses storage, and
 * typing before the page is alive.
 */
import type { Page } from 'playwright/test';
import { watchSecrets } from './secrets';
import { cartCount, clickLast, tabTo } from './shopper';
import { expect, test } from './store';

const PASSWORD = 'corkscrew-21';
const CODE = '214365';

/**
 * The request goes through the browser context and shares its cookies, so the page later finds
 * this cart without having opened the shop.
 */
const fillCart = (page: Page) =>
  page.context().request.post('/cart', { form: { product_id: '6101', option_id: '610111' } });
/**
 * The journeys ask only that the greeting is attached, which holds even if a narrow header keeps
 * it out of sight.
 */
const greeting = (page: Page, name: string) => page.getByText(`Hi, ${name}`);

test.use({ viewport: { width: 360, height: 740 } });

test('a shopper signs in with nothing but a keyboard and finds the cart from before', async ({ page, platform }) => {
  const secrets = watchSecrets(page, platform);
  await fillCart(page);
  // The referer tells where the shopper came from, and signing in has to lead back there, to
  // /shop.
  await page.goto('/login', { referer: `${platform.address}/shop` });
  await expect(page.getByRole('button', { name: 'Continue with Email' })).toBeVisible();
  await tabTo(page, /Continue with Email/);
  await page.keyboard.press('Enter');
  await expect(page.getByLabel('Email')).toBeFocused();
  await page.keyboard.type('otis@pellworth.example');
  await page.keyboard.press('Enter');
  await expect(page.getByLabel('Password')).toBeFocused();
  await page.keyboard.type('not this one');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('alert')).toHaveText('The email address or the password is not correct.');
  await expect(page.getByLabel('Password')).toBeFocused();
  // The wrong password may still be in the field, so it is selected for the next typing to replace
  // it.
  await page.keyboard.press('ControlOrMeta+A');
  await page.keyboard.type(PASSWORD);
  await page.keyboard.press('Enter');

  await expect(page).toHaveURL('/shop');
  await expect(greeting(page, 'Otis')).toBeAttached();
  await expect(cartCount(page)).toHaveText('1');
  await secrets.expectKept();
});

test('a new shopper makes an account with an e-mail address', async ({ page, platform }) => {
  const secrets = watchSecrets(page, platform);
  // Chooses the site first, since /login is then opened without the parameter.
  await page.goto('/?site=captcha');
  await page.goto('/login');
  await page.getByRole('button', { name: 'Continue with Email' }).click();
  await page.getByLabel('Email').fill('lena@newcombe.example');
  await page.getByRole('button', { name: 'Next' }).click();
  await page.getByLabel('Full Name *').fill('Lena Ford');
  // Exact, because "Password *" is also part of "Confirm Password *".
  await page.getByLabel('Password *', { exact: true }).fill(PASSWORD);
  await page.getByLabel('Confirm Password *').fill(PASSWORD);
  await page.getByLabel('I am a person').check();
  await page.getByRole('button', { name: 'Create Account' }).click();
  await expect(greeting(page, 'Lena Ford')).toBeAttached();
  await secrets.expectKept();
});

test('a phone number and its code are enough: a late one is replaced, and one sent in a tunnel serves', async ({
  page,
  platform,
  trouble,
  consoleErrors,
}) => {
  const secrets = watchSecrets(page, platform);
  await page.goto('/login');
  await page.getByRole('button', { name: 'Continue with Phone' }).click();
  await page.getByLabel('Phone number').fill('(914) 555-0199');
  await page.getByRole('button', { name: 'Next' }).click();
  await page.getByLabel('Full name').fill('Lena Ford');
  await page.getByLabel('Email').fill('lena@newcombe.example');
  await page.getByRole('button', { name: 'Sign In' }).click();
  await page.getByLabel('Verification code').fill(CODE);
  await page.getByRole('button', { name: 'Login' }).click();
  await expect(page.getByRole('alert')).toHaveText('This code has expired. Please ask for a new one.');
  await page.getByRole('button', { name: 'Send a new code' }).click();
  await expect(page.getByText("We've sent it again.")).toBeVisible();
  // The sign-up goes out but its answer is lost, and the question who is signed in is cut too. So
  // the page can't tell whether it worked, and has to say that the store is out of reach.
  await trouble('post users/customer/token_sign_up', 'lost');
  await trouble('get users/customer/current', 'cut');
  await page.getByRole('button', { name: 'Login' }).click();
  await expect(page.getByRole('alert')).toContainText("We can't reach the store right now.");
  // No code is typed again: the field has to keep it, and a second attempt with the same code has
  // to succeed.
  await page.getByRole('button', { name: 'Login' }).click();
  await expect(greeting(page, 'Lena Ford')).toBeAttached();
  await secrets.expectKept();
  consoleErrors.length = 0;
});

test('Google signs a shopper in once, however often he looked at the other ways', async ({ page, platform }) => {
  const secrets = watchSecrets(page, platform);
  await page.goto('/login');
  // Each look takes the Google button away and brings it back. Anything left over from an earlier
  // look could show as a second token, and exactly one is expected.
  for (let look = 0; look < 2; look++) {
    await page.getByRole('button', { name: 'Continue with Email' }).click();
    await page.getByRole('button', { name: 'Go Back' }).click();
  }
  // Waiting for the window starts before the click that opens it, or it could be missed.
  const opened = page.waitForEvent('popup');
  await page.frameLocator('[title="Continue with Google or Facebook"]').getByText('Continue with Google').click();
  await clickLast((await opened).getByRole('button', { name: /^Nora/ }));
  await expect(greeting(page, 'Nora')).toBeAttached();
  expect(secrets.tokens).toHaveLength(1);
  await secrets.expectKept();
});

test('who forgot the password gets an e-mail and goes on to sign in', async ({ page }) => {
  await page.goto('/login');
  await page.getByRole('button', { name: 'Continue with Email' }).click();
  await page.getByLabel('Email').fill('marlo@pellworth.example');
  await page.getByRole('button', { name: 'Next' }).click();
  await page.getByRole('button', { name: 'here' }).click();
  await page.getByLabel('Email *').fill('marlo@pellworth.example');
  await page.getByRole('button', { name: 'Reset Password' }).click();
  // The focus moves to the message because the form that held it has done its work; a screen
  // reader reads the message out this way.
  await expect(page.getByText("We've sent you an email (marlo@pellworth.example)")).toBeFocused();
  await page.getByRole('button', { name: 'Sign In' }).click();
  await expect(page.getByLabel('Email')).toBeFocused();
});

test('a guest whom the store knows signs in with a code and goes on with his order', async ({ page, platform }) => {
  const secrets = watchSecrets(page, platform);
  await page.goto('/?site=guests');
  await fillCart(page);
  await page.goto('/checkout');
  await page.getByRole('button', { name: 'Continue as Guest' }).click();
  await page.getByLabel('Email Address').fill('nora@pellworth.example');
  const dialog = page.getByRole('dialog', { name: "Confirm it's you" });
  await expect(dialog).toBeVisible();
  // A tap beside it closes it, but not for good.
  await page.mouse.click(3, 3);
  await expect(dialog).toBeHidden();
  // The page has a button with the same name as the dialog, so closing the dialog by accident
  // doesn't end the sign-in.
  await page.getByRole('button', { name: "Confirm it's you" }).click();
  await dialog.getByRole('button', { name: 'Send me the code' }).click();
  await dialog.getByLabel('Verification code').fill('000000');
  await page.keyboard.press('Enter');
  await expect(dialog.getByRole('alert')).toHaveText('This code is not correct. Please try again.');
  // Here a wrong code is cleared away, so the next one can be typed without selecting anything
  // first.
  await expect(dialog.getByLabel('Verification code')).toHaveValue('');
  await dialog.getByLabel('Verification code').fill(CODE);
  await page.keyboard.press('Enter');
  await expect(page.getByText('Logged in as')).toContainText('Nora Ashdown');
  // The cart that the guest filled has to survive his becoming a known customer.
  await expect(cartCount(page)).toHaveText('1');
  await secrets.expectKept();
});

test('a guest goes on to his order where the browser keeps nothing for the shop', async ({ page }) => {
  await page.goto('/?site=guests');
  await fillCart(page);
  // An init script works only on pages opened after it, so the home page above still had its
  // storage and the checkout is the first to be refused.
  await page.addInitScript(() => {
    const blocked = {
      get: () => {
        throw new DOMException('Access is denied for this document.', 'SecurityError');
      },
    };
    Object.defineProperties(window, { localStorage: blocked, sessionStorage: blocked });
  });
  await page.goto('/checkout');
  await page.getByRole('button', { name: 'Continue as Guest' }).click();
  await expect(page.getByLabel('Email Address')).toBeVisible();
});

test('what somebody types before the page is alive stays, and signs in too', async ({ page }) => {
  let arrive = (): void => undefined;
  const arrival = new Promise<void>((resolve) => (arrive = resolve));
  // The script is held until arrive is called, so the fields that the shopper sees first are those
  // of the plain page.
  await page.route('**/ostrel-elements-es2015.js', async (route) => {
    await arrival;
    await route.continue();
  });
  // Waits only until the navigation is committed. Waiting for the load event would never end,
  // since the script is still held back at this point.
  await page.goto('/login', { waitUntil: 'commit' });
  await page.getByLabel('Email').pressSequentially('otis@pell');
  arrive();
  // The dot belongs to the element's name and has to be escaped, or the selector would take it for
  // a class.
  await page.waitForFunction(() => document.querySelector('qz-elements\\.login-page[qz-element]'));
  await page.keyboard.type('worth.example');
  await page.keyboard.press('Tab');
  await page.keyboard.type(PASSWORD);
  await page.keyboard.press('Enter');
  await expect(greeting(page, 'Otis')).toBeAttached();
});
