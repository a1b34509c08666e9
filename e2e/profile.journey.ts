/*
 * Goes through a customer's profile on a phone-sized screen: sections and details by key,
 * addresses, a forgotten password and a change of email. Sign-in and tabbing come from shared
 * helpers, while a fixture makes chosen requests fail so that the same form can be sent again.
 * What was saved is then looked for after going back, reloading or signing in anew. Journeys that
 * cause failures on purpose empty the shared list of console errors once they have seen the
 * expected message.
 */
import type { Page } from 'playwright/test';
import { signIn, tabTo } from './shopper';
import { expect, test } from './store';

test.use({ viewport: { width: 360, height: 740 } });

const title = (page: Page) => page.locator('[data-hook=profile-title]');

/**
 * Reaches the control by tabbing and not by setting the focus, so a control that the Tab key can't
 * reach fails the journey.
 */
async function pressOn(page: Page, name: RegExp): Promise<void> {
  await tabTo(page, name);
  await page.keyboard.press('Enter');
}

test('by key alone: from the icon to the sections and back, details changed after a refusal, signed out', async ({
  page,
  trouble,
  consoleErrors,
}) => {
  await signIn(page);
  await page.goto('/');
  await expect(page.locator('[data-hook=qz-customer-profile-icon-loggedin]')).toBeVisible();
  await pressOn(page, /^Customer Profile/);
  await expect(page.getByRole('button', { name: 'My Details' })).toBeVisible();
  await pressOn(page, /^My Details/);
  await expect(page).toHaveURL(/\/profile\?section=my_details$/);

  await page.getByLabel('Name *').fill('Nora Vale');
  // The failure has to be set up before the form is sent. It meets the first Enter alone: the
  // second, with the same name still in the field, is accepted.
  await trouble('post users/customer*', 'refused', { words: 'Not today' });
  await page.getByLabel('Name *').press('Enter');
  await expect(page.getByText('Not today')).toBeVisible();
  await expect(page.getByLabel('Name *')).toHaveValue('Nora Vale');
  await page.getByLabel('Name *').press('Enter');
  await expect(page.getByText('Changes updated')).toBeVisible();
  await expect(page.getByText('Nora Vale /')).toBeVisible();
  // Setting the length empties the very array that the fixture handed over. A new array would
  // leave the fixture's own one as it was.
  consoleErrors.length = 0;

  await page.getByRole('button', { name: 'PROFILE', exact: true }).focus();
  await page.keyboard.press('Enter');
  await pressOn(page, /^Settings/);
  await pressOn(page, /^Newsletter Preferences/);
  // After a section opens, the focus must be on its title, so that someone using keys starts at
  // the top of the new content.
  await expect(title(page)).toBeFocused();
  await expect(page).toHaveURL(/section=settings&sub_section=newsletter_preferences$/);
  await page.getByRole('button', { name: 'Unsubscribe All' }).press('Enter');
  await expect(page.getByText('Updated notification preferences')).toBeVisible();

  // Each section is an entry in the browser's history, so going back shows the details with the
  // saved name, and going forward the newsletter choices.
  await page.goBack();
  await expect(title(page)).toContainText('my details');
  await expect(page.getByLabel('Name *')).toHaveValue('Nora Vale');
  await page.goForward();
  // Unsubscribing from all has to be kept: coming back, the button for email is no longer pressed.
  await expect(page.getByRole('button', { name: 'Email', exact: true })).toHaveAttribute('aria-pressed', 'false');

  await page.getByRole('button', { name: 'PROFILE', exact: true }).focus();
  await pressOn(page, /^ Logout/);
  await expect(page.getByRole('button', { name: 'Continue with Email' })).toBeVisible();
});

test('an address is added, edited, made the default and removed', async ({ page }) => {
  await signIn(page, 'priya@pellworth.example');
  await page.goto('/profile?section=addresses');
  await expect(title(page)).toContainText('(1)');

  await page.getByRole('button', { name: 'Add New Address' }).click();
  // Typed key by key, as the suggestions depend on what has been entered so far. The full address
  // is then picked from them.
  await page.getByLabel("Enter recipient's address").pressSequentially('90 Found');
  await page.getByText(/90 Foundry Street/).click();
  await page.getByLabel('Title (Optional)').fill('Studio');
  await page.getByRole('button', { name: 'Save Address' }).click();
  await expect(title(page)).toContainText('(2)');
  // The new address stands first in the list, ahead of the one that was there.
  await expect(page.getByRole('article').first()).toContainText('Studio');

  await page.getByRole('button', { name: 'Edit Studio' }).click();
  await page.getByLabel('APT/Suite (optional)').fill('4C');
  await page.getByRole('button', { name: 'Update Address' }).click();
  const studio = page.getByRole('article', { name: 'Studio' });
  await expect(studio).toContainText('4C');

  await page
    .getByRole('article', { name: 'Home' })
    .getByRole('button', { name: 'Set as default for delivery' })
    .click();
  // The offer to become the default appears on the address that isn't it, so seeing it on Studio
  // shows that Home has taken over.
  await expect(studio.getByRole('button', { name: 'Set as default for delivery' })).toBeVisible();
  // The pressed button has done its work, and the focus must land on a control of the same address
  // instead of being lost.
  await expect(page.getByRole('button', { name: 'Edit Home' })).toBeFocused();
  await studio.getByRole('button', { name: 'Delete Studio' }).click();
  await expect(title(page)).toContainText('(1)');
  // The reload shows that the removal reached the store and not just the page.
  await page.reload();
  await expect(page.getByRole('article')).toHaveCount(1);
});

test('who has forgotten his password chooses a new one, once, and signs in with it', async ({
  page,
  trouble,
  consoleErrors,
}) => {
  const links: string[] = [];
  // The original function is kept and put back right after the request, so that the output of
  // later steps is not swallowed.
  const { log } = console;
  // The sample store writes its messages to the console.
  console.log = (text: string) => links.push(text.split(': ')[1] ?? '');
  await page.request.get('/api/v1/users/customer/send_password.json?api_key=sample-store&email=sam@pellworth.example');
  console.log = log;

  await page.goto(links[0]!);
  const [password, again] = [page.getByLabel('New Password *', { exact: true }), page.getByLabel('Confirm New')];
  await expect(password).toBeVisible();
  // The address ends without any query, so what the link carried is no longer in it. The form must
  // nevertheless survive the reload that follows.
  await expect(page).toHaveURL(/\/reset-password$/);
  // As phones do by themselves.
  await page.reload();
  await password.fill('a-new-corkscrew');
  // One letter differs from the first entry, which has to be caught before any password is
  // changed.
  await again.fill('a-new-corkscrow');
  await again.press('Enter');
  await expect(page.getByRole('alert')).toHaveText('The two passwords are not the same.');
  await again.fill('a-new-corkscrew');
  // A link serves once.
  await trouble('post users/customer/new_password', 'lost');
  // The first sending ends in the message about the connection, and the same entries are sent once
  // more. Signing in with the new password below proves that it took effect.
  await again.press('Enter');
  await expect(page.getByRole('alert')).toContainText("We can't reach the store right now.");
  await again.press('Enter');
  await page.getByRole('link', { name: 'Login' }).last().click();
  await page.getByRole('button', { name: 'Continue with Email' }).click();
  await page.getByLabel('Email').fill('sam@pellworth.example');
  await page.getByLabel('Email').press('Enter');
  await page.getByLabel('Password').fill('a-new-corkscrew');
  await page.getByLabel('Password').press('Enter');
  // The way back ends on the page from before, which has to stand before the browser is closed.
  await expect(page).not.toHaveURL(/login/);
  await page.waitForLoadState('networkidle');
  await expect(page.locator('[data-hook=qz-customer-profile-icon-loggedin]')).toBeVisible();
  consoleErrors.length = 0;
});

test('another email address is taken once it can be meant', async ({ page }) => {
  await signIn(page);
  await page.goto('/profile?section=my_details');
  await page.getByRole('button', { name: 'Change email' }).click();
  const entry = page.getByRole('dialog').getByRole('textbox', { name: 'Email' });
  // Sent before anything is typed, the request is refused as being for the same address.
  await entry.press('Enter');
  await expect(page.getByRole('alert')).toHaveText(/You cannot use the same e-mail address/);
  await entry.fill('nora@home.example');
  await entry.press('Enter');
  await expect(page.getByText(/Your request has been/)).toBeVisible();
  // The exact label keeps longer labels that also contain the word from matching.
  await expect(page.getByLabel('Email', { exact: true })).toHaveValue('nora@home.example');
});
