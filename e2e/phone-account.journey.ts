/*
 * Walks through the account in the phone app on a small touch screen: a customer with his
 * addresses, a bar with an invoice, and a sales representative who changes stores. Each test first
 * posts the configuration of the sample app and then opens the app's page, because the app is to
 * start with it. From there on the tests go by what the screen shows, and wait for one screen
 * before they act on the next.
 */
import { signIn } from './shopper';
import { expect, test } from './store';

test.use({ viewport: { width: 360, height: 740 }, hasTouch: true });

test('in the phone app a customer adds, mends, chooses and removes addresses, and changes his name', async ({
  page,
  trouble,
  consoleErrors,
}) => {
  // A string has to be the whole name here, while exact has no effect on a regular expression.
  const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
  const deliverTo = page.getByRole('button', { name: /^Deliver to/ });
  await signIn(page);
  // Its configuration still wants the older checkout.
  await page.request.post('/api/v1/sample_phone/app.json', { data: { api_key: 'sample-store', app: 'older' } });
  await page.goto('/store_mobile.html');
  await page
    .getByRole('button', { name: /add .*to cart/i })
    .first()
    .tap();
  await expect(button(/^Cart, /)).toContainText('1');
  await button(/^Cart, /).tap();
  await button('Checkout').tap();

  await deliverTo.tap();
  await button('Add New Address').tap();
  // Typed key by key, as suggestions answer to typing; the whole address is then picked from them.
  await page.getByLabel("Enter recipient's address").pressSequentially('12 Weir');
  await page.getByText(/12 Weir Street/).tap();
  await page.getByLabel('Title (Optional)').fill('Studio');
  // The refusal is set up just before the save it is meant for. The form has to stay open with
  // what was typed, and the same save goes through the next time.
  await trouble('post users/customer/address', 'refused', { words: 'Not today' });
  await button('Save Address').tap();
  await expect(page.getByText('Not today')).toBeVisible();
  await expect(page.getByLabel('Title (Optional)')).toHaveValue('Studio');
  await button('Save Address').dblclick();
  await expect(deliverTo).toContainText('12 Weir Street');

  await deliverTo.tap();
  // Five with the new Studio among them. Had the double click saved it twice, there would be six.
  await expect(page.getByRole('article')).toHaveCount(5);
  await button('Edit Studio').tap();
  await page.getByLabel('APT/Suite (optional)').fill('4C');
  await button('Update Address').tap();
  await expect(page.getByRole('article', { name: 'Studio' })).toContainText('4C');
  // Updating closes the form, and the focus has to return to the button that opened it, or
  // keyboard and screen reader users lose their place.
  await expect(button('Edit Studio')).toBeFocused();
  await button('Select Work').tap();
  await expect(deliverTo).toContainText('90 Foundry Street');

  await button('Menu').tap();
  await page.locator('qz-side-menu').getByRole('button', { name: 'Profile', exact: true }).tap();
  await page.locator('qz-profile-page').getByRole('button', { name: 'Addresses' }).tap();
  const studio = page.getByRole('article', { name: 'Studio' });
  await studio.getByRole('button', { name: 'Set as default for delivery' }).tap();
  await expect(studio).toContainText('Default for delivery');
  await button('Delete Work').tap();
  await expect(page.getByRole('article')).toHaveCount(4);

  await button('Back to the menu').tap();
  await button('My Details').tap();
  await page.getByLabel('Name *').fill('Nora Vale');
  await button('Save Changes').tap();
  await expect(page.getByText('Changes updated')).toBeVisible();
  await button('Back to the menu').tap();
  await expect(page.getByText('Nora Vale').last()).toBeVisible();
  // The refusal was staged, so errors noted on its account are dropped. The array is emptied in
  // place because the fixture holds the same one.
  consoleErrors.length = 0;
});

test('a bar opens an invoice in the app of its distributor, pays it, and finds the list as it left it', async ({
  page,
}) => {
  const invoices = page.locator('[data-hook=invoice-link]');
  const pay = page.getByRole('link', { name: 'Pay', exact: true });
  const title = page.getByRole('heading', { name: /invoice #/i });
  // Stands for the phone's own Back button, which a shell such as Cordova reports as this event on
  // the document.
  const pressBack = () => page.evaluate(() => document.dispatchEvent(new Event('backbutton')));
  await signIn(page, 'theo@lanternroom.example');
  await page.request.post('/api/v1/sample_phone/app.json', { data: { api_key: 'sample-store', app: 'distributor' } });
  await page.goto('/store_mobile.html');
  await page.getByRole('button', { name: 'Menu', exact: true }).tap();
  await page.locator('[data-hook="side-menu-profile"]').tap();
  await page.getByRole('button', { name: 'Billing' }).tap();
  await page.getByRole('button', { name: 'Invoices' }).tap();
  await page.getByRole('searchbox').last().fill('INV-22');
  await expect(invoices).toHaveCount(1);
  await invoices.tap();
  await expect(title).toContainText('INV-22');

  await pay.tap();
  await expect(page.getByRole('textbox', { name: 'Amount to pay for #INV-22' })).toBeVisible();
  await expect(page.getByText('For The Lantern Room')).toBeVisible();
  // Going back without having paid must lead to the same invoice, still with its Pay link.
  await pressBack();
  await expect(title).toContainText('INV-22');
  await pay.tap();
  await page.getByRole('button', { name: 'Pay Invoice' }).tap();
  await page.getByRole('link', { name: /view payment/i }).tap();
  await expect(page.getByRole('heading', { name: /payment #/i })).toBeVisible();
  // The first step leaves the payment, the second has to end on the invoice and not on the form
  // that was just used.
  await pressBack();
  await pressBack();
  await expect(title).toContainText('INV-22');
  await expect(pay).toBeHidden();
  await pressBack();
  // The search text survives, but the list is up to date: INV-22 was one hit before it was paid
  // and is none now.
  await expect(page.getByRole('searchbox').last()).toHaveValue('INV-22');
  await expect(page.getByText('No search results found')).toBeVisible();
  await pressBack();
  await expect(page.getByRole('button', { name: 'Billing' })).toBeVisible();
});

test('nothing of a bar stays in the app when its representative goes on with another one', async ({ page }) => {
  const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
  const confirmed = page.getByRole('link', { name: /^Casa Velluro Prosecco.*X3/ });
  await page.request.post('/api/v1/sample_phone/app.json', { data: { api_key: 'sample-store', app: 'distributor' } });
  await page.goto('/store_mobile.html');
  await button('Menu').tap();
  await button(/Sign In \/ Sign Up/).tap();
  await button("I'm a Sales Rep").tap();
  await page.getByLabel('Email').fill('imani@northgate.example');
  await page.keyboard.press('Enter');
  await page.getByLabel('Password').fill('corkscrew-21');
  await page.keyboard.press('Enter');
  await expect(confirmed).toBeVisible();

  await button('Menu').tap();
  await page.locator('[data-hook="side-menu-profile"]').tap();
  await page.getByRole('link', { name: 'Switch Account' }).tap();
  await button(/Select this Store/).tap();
  await expect(button('Cart, 0 items')).toBeVisible();
  await button('Menu').tap();
  await button('Home').tap();
  // The amount of the second store is waited for first. Otherwise the count of zero below could
  // pass on a screen that has not loaded yet.
  await expect(page.getByRole('link', { name: /^Casa Velluro Prosecco.*X12/ })).toBeVisible();
  await expect(confirmed).toHaveCount(0);
});
