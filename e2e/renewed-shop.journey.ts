/*
 * Plays a release of the shop while a page is still open, by letting its script files vanish for a
 * while. One helper takes the files away, and another opens the cart, sees the notice, brings the
 * files back and loads the page again. The journeys then check what should survive the reload,
 * such as a typed name, and what should not, such as an outdated quantity or a secret number. The
 * pages are opened fully before the files vanish, as they must already be running by then.
 */
import type { Page } from 'playwright/test';
import { openFully, signIn } from './shopper';
import { expect, test } from './store';

/**
 * Stands for the moment when a page asks for files that the new release no longer has. It lasts
 * until the routes are taken off.
 */
const release = (page: Page) =>
  page.route('**/elements/*.js', (route) => route.fulfill({ status: 404, body: 'Not found' }));

/** The shop is renewed, which the shopper hears when he opens his cart. */
async function renew(page: Page): Promise<void> {
  await release(page);
  await page.getByRole('button', { name: 'Shopping Cart' }).click();
  await expect(page.getByText('This shop has just been renewed.')).toBeVisible();
  // A missing file must not be explained as a bad connection, which the shopper would try to mend
  // in vain.
  await expect(page.getByText('check your connection')).toHaveCount(0);
  // The files have to be back before the button is pressed, or the reloaded page would miss them
  // too.
  await page.unrouteAll();
  await page.getByRole('button', { name: 'Load Again' }).click();
  await expect(page.getByText('This shop has just been renewed.')).toBeHidden();
}

test('a page that was open during a release still fills the cart, and loads itself anew with what was typed', async ({
  page,
  consoleErrors,
}) => {
  await signIn(page);
  await openFully(page, '/shop');
  await release(page);
  const isSaved = page.waitForResponse(/update_carts/);
  // This is the first use of the cart since the files vanished, so adding must manage without
  // fetching any of them.
  await page.getByRole('button', { name: 'Add to Cart' }).first().click();
  await isSaved;
  await expect(page.locator('[data-hook=qz-shopping-cart-counter]')).toHaveText('1');
  await page.unrouteAll();

  await openFully(page, '/profile?section=my_details');
  const name = page.getByRole('textbox', { name: 'Name' });
  await name.fill('Nora A.');
  await renew(page);
  await expect(name).toHaveValue('Nora A.');
  consoleErrors.length = 0;
});

test('a release leaves the order of a bar as it was changed on a phone', async ({
  page,
  browser,
  baseURL,
  consoleErrors,
}) => {
  await signIn(page, 'theo@lanternroom.example');
  await page.goto('/?site=trade');
  await openFully(page, '/cart');
  // Leaving the field with Tab is what sends the new quantity. The listening starts before that,
  // and the caller goes on once the store has answered.
  const setQuantity = async (window: Page, quantity: string) => {
    const isSaved = window.waitForResponse(/update_carts/);
    await window.getByRole('spinbutton').first().fill(quantity);
    await window.keyboard.press('Tab');
    await isSaved;
  };
  await setQuantity(page, '5');
  // Copying the cookies and local storage makes the second context the same signed-in customer
  // with the same cart.
  const phone = await browser.newContext({ baseURL, storageState: await page.context().storageState() });
  const cart = await phone.newPage();
  await cart.goto('/cart');
  await setQuantity(cart, '7');
  await phone.close();
  await renew(page);
  await page.waitForLoadState('networkidle');
  // The open page still said 5 while the store held 7. Restoring typed fields must not bring the 5
  // back over the later change.
  await expect(page.getByRole('spinbutton').first()).toHaveValue('7');
  consoleErrors.length = 0;
});

// An ordinary field beside the secret one shows that typed words are kept at all. The gift card
// form has none, so the test branches on it.
for (const { what, address, lead, field, beside } of [
  {
    what: 'the number of a bank account',
    address: '/profile?section=payments&sub_section=banking&site=trade',
    lead: 'Continue',
    field: 'Bank Account Number *',
    beside: 'Principal Name *',
  },
  { what: 'the code of a gift card', address: '/gift-cards', lead: 'Redeem', field: 'Add E-Gift Card Code' },
]) {
  test(`a release keeps ${what} nowhere`, async ({ page, consoleErrors }) => {
    for (const email of ['theo@lanternroom.example', 'nora@pellworth.example']) await signIn(page, email);
    const open = () => page.getByText(lead, { exact: true }).first().click();
    const fieldOf = (name: string) => page.getByRole('textbox', { name, exact: true });
    await openFully(page, address);
    await open();
    await fieldOf(field).fill('000123454321');
    if (beside) await fieldOf(beside).fill('Theo Brandt');
    // Runs on the next load before the page's own scripts, so it records both storages before
    // anything can be restored from them or cleared away.
    await page.addInitScript(() => Object.assign(window, { kept: JSON.stringify([sessionStorage, localStorage]) }));
    await renew(page);
    const kept = await page.evaluate(() => Reflect.get(window, 'kept') as string);
    // Without this check the next one would pass on empty storage and prove nothing.
    expect(kept).toContain(beside ? 'Theo Brandt' : 'qz_typedForms');
    expect(kept).not.toContain('000123454321');
    await open();
    if (beside) await expect(fieldOf(beside)).toHaveValue('Theo Brandt');
    await expect(fieldOf(field)).toHaveValue('');
    consoleErrors.length = 0;
  });
}
