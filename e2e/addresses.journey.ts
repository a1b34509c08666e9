/*
 * Enters delivery addresses on a screen of a phone's size: in the dialog of the marketplace, in
 * the same dialog without its map, and as a guest at the checkout. The site parameter in the
 * address chooses the shop for each test. Steps that depend on an answer from the page first wait
 * for something visible, because a key pressed too early would be lost.
 */
import { expect, test } from './store';

// Without hasTouch, Playwright refuses every tap() below.
test.use({ viewport: { width: 360, height: 640 }, hasTouch: true });

test('a marketplace asks where one shops, by key alone, and says where nobody delivers', async ({ page }) => {
  const dialog = page.getByRole('dialog', { name: 'Recipient Location' });
  await page.goto('/?site=marketplace');
  await expect(dialog.getByRole('combobox')).toBeFocused();
  await page.keyboard.type('27 light');
  // The arrow key needs a list to move in, so the suggestion has to be there first.
  await expect(page.getByRole('option', { name: /^27 Lighthouse Lane/ })).toBeVisible();
  await page.keyboard.press('ArrowDown');
  await page.keyboard.press('Enter');
  await expect(dialog.getByRole('combobox')).toHaveValue(/10987/);
  // The first Enter took the suggestion into the field, and this one confirms it. The button that
  // then shows the zip code opens the dialog again.
  await page.keyboard.press('Enter');
  await page.getByRole('button', { name: /10987/ }).press('Enter');

  await dialog.getByRole('combobox').fill('44 salt');
  // The list lies over the dialog, and over what the dialog covers.
  await page.getByRole('option').tap();
  await dialog.getByRole('button', { name: 'Apply' }).tap();
  await expect(dialog.getByText(/^No store delivers to 44 Salt Flat Road/)).toBeVisible();
  await dialog.getByRole('button', { name: 'Cancel' }).tap();
  await expect(dialog).toBeHidden();
});

test('without a map an address is typed in full', async ({ page, consoleErrors }) => {
  // This has to be in place before the page opens, or the script would already be loaded.
  await page.route('**/outside/maps.js*', (route) => route.abort());
  await page.goto('/?site=marketplace');
  const dialog = page.getByRole('dialog', { name: 'Recipient Location' });
  await dialog.getByRole('combobox').fill('27 Lighthouse Lane');
  await expect(page.getByText('Please type the whole address.')).toBeVisible();
  await page.keyboard.press('Enter');
  await expect(dialog.getByText(/with its zip code/)).toBeVisible();
  await dialog.getByRole('combobox').fill('27 Lighthouse Lane, Ellery Harbor, NY 10987');
  // The page opens anew for the place, and is not to be closed in the middle of it.
  const opened = page.waitForEvent('load');
  // The wait above starts before the key is pressed, since a quick load could otherwise be over
  // before anyone listens.
  await page.keyboard.press('Enter');
  await opened;
  await expect(page.getByRole('button', { name: /10987/ })).toBeVisible();
  // The blocked script leaves errors in the console that belong to this test. Setting the length
  // empties the same array that the fixture handed out, where a new array would not reach it.
  consoleErrors.length = 0;
});

test('a guest gives his address by key alone, and types on while the checkout makes use of it', async ({ page }) => {
  // An init script runs at each navigation before the page's own scripts, so both the shop and the
  // checkout find the entry.
  await page.addInitScript(() => localStorage.setItem('QZ_isGuestCustomerCheckout', 'true'));
  await page.goto('/shop?site=guests');
  await page.getByRole('button', { name: 'Add to Cart' }).first().tap();
  await expect(page.getByLabel(/^You have 1 item/)).toBeVisible();
  await page.goto('/checkout');
  await page.getByText('Deliver it').tap();
  await page.getByLabel('Address', { exact: true }).focus();
  await page.keyboard.type('27 light');
  await expect(page.getByRole('option')).toBeVisible();
  await page.keyboard.press('ArrowDown');
  await page.keyboard.press('Enter');
  await page.keyboard.press('Tab');
  // 27 characters with 60 ms for each take about 1.6 seconds, long enough for the checkout to take
  // in the address meanwhile. The field must hold the whole text afterwards, so no key may get
  // lost when the page changes.
  await page.keyboard.type('Second floor, the blue door', { delay: 60 });
  await expect(page.getByRole('heading', { name: 'Your Delivery Address' })).toBeVisible();
  await expect(page.getByLabel(/^Apartment/)).toHaveValue('Second floor, the blue door');

  // The wrong zip code is that of another town.
  await page.getByLabel('Zip Code').fill('02134');
  await expect(page.getByRole('button', { name: 'Sutbury' })).toBeVisible();
  await page.getByLabel('Zip Code').fill('10987');
  await expect(page.getByText('Did you mean')).toHaveCount(0);
});

test('a guest corrects his address and pays at once, or hears what is wrong with it', async ({ page }) => {
  await page.goto('/?site=guests');
  // Storage belongs to an origin, so a page of the shop has to be open before this can be written.
  await page.evaluate(() => localStorage.setItem('QZ_isGuestCustomerCheckout', 'true'));
  // Requests made through the page share its cookies, so the item lands in the cart of this
  // visitor.
  await page.request.post('/cart', { form: { product_id: '6101', option_id: '610111' } });
  await page.goto('/checkout');
  await page.getByLabel('Email Address').fill('ines@pellworth.example');
  await page.getByLabel('Phone Number').fill('(914) 555-0199');
  await page.getByText('Deliver it').tap();
  // The labels must match exactly, because "Address" is also a part of "Email Address".
  const type = async (address: Readonly<Record<string, string>>) => {
    for (const [field, text] of Object.entries(address)) await page.getByLabel(field, { exact: true }).fill(text);
  };
  await type({ Address: '27 Lighthouse Lane', City: 'Ellery Harbor', State: 'NY', 'Zip Code': '10987' });
  const pay = page.getByRole('button', { name: 'Pay With Apple Pay', exact: true });
  await expect(pay).toBeEnabled();
  // Read before the street changes: the wallet must show the same total for the corrected address.
  const price = await page.locator('[data-hook=price-descriptors-value-total_amount]').textContent();

  await type({ Address: '3 Quay Row' });
  // The wait for the popup starts before the tap that opens it, or the event could be missed.
  const opened = page.waitForEvent('popup');
  await pay.tap();
  const wallet = await opened;
  await expect(wallet.getByText(price!)).toBeVisible();
  await wallet.close();
  await expect(page.getByText(/^Payment window/)).toBeVisible();

  // A locator is looked up anew at each use, so this waits until the button can be used again
  // after the closed wallet.
  await expect(pay).toBeEnabled();
  await type({ 'Zip Code': '02134' });
  await pay.tap();
  await expect(page.getByRole('button', { name: 'Please check your delivery address' })).toBeVisible();

  // A parcel has another price.
  await expect(pay).toBeEnabled();
  await type({ Address: '8 Far Shore Drive', City: 'Montrell', 'Zip Code': '11990' });
  await pay.tap();
  await expect(page.getByText(/^Your total has changed, and nothing was charged/)).toBeVisible();
});
