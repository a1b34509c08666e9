/*
 * Plays the trade side of the shop, where bars and a sales representative order from a
 * distributor, release goods from storage and pay bills. Most journeys sign in and choose the
 * trade site through one helper, and several end in another that orders and compares the sums. The
 * site is named once, and the addresses after it rely on that choice. Where an answer is lost or
 * refused on purpose, the journey empties the list of console errors before it ends.
 */
import type { Page } from 'playwright/test';
import { laterDay, storeDay, storeTime } from '../src/shared/store-time';
import { openFully, signIn } from './shopper';
import { expect, test } from './store';

const NEW_YORK = 'America/New_York';
const THEO = 'theo@lanternroom.example';
const IMANI = 'imani@northgate.example';

const order = (page: Page) => page.getByRole('button', { name: 'Place Order' });
const total = (page: Page) => page.locator('[data-hook=price-descriptors-value-total_amount]');

/**
 * Signs in first and then opens the trade site, which the later addresses of a journey no longer
 * name.
 */
async function openTrade(page: Page, email: string): Promise<void> {
  await signIn(page, email);
  await page.goto('/?site=trade');
}

/** Orders, and holds what the distributor has booked against what the checkout said. */
async function placeOrder(page: Page): Promise<void> {
  // The button is enabled only when the checkout is ready; a sum read earlier might not be the one
  // that gets ordered.
  await expect(order(page)).toBeEnabled();
  // Read before the click, because the confirmation takes the place of the checkout. The same text
  // has to appear there again.
  const shown = (await total(page).textContent())!;
  await order(page).click();
  await expect(page.getByRole('heading', { name: /we've received your/i })).toBeVisible();
  await expect(page.getByText(shown)).toBeVisible();
}

test('a bar orders from its distributor, and nothing that it has chosen gets lost on the way', async ({ page }) => {
  await openTrade(page, THEO);
  await page.goto('/shop');
  await page.getByRole('button', { name: 'Add to Cart' }).first().click();
  await page.getByRole('button', { name: 'Shopping Cart' }).click();
  await page.getByRole('dialog', { name: 'Shopping Cart' }).getByRole('button', { name: 'Checkout' }).click();
  await expect(page.getByText('The order will be delivered to 3 Quay Row')).toBeVisible();
  // Either day will do, as it depends on when the journey runs.
  await expect(page.getByText(/^Expected delivery time: (Tuesday|Friday), /)).toBeVisible();
  await page.getByPlaceholder(/^Order notes/).fill('Through the yard, please');
  await page.getByRole('button', { name: /^Add PO Number/ }).click();
  await page.getByPlaceholder('PO Number').fill('LR-2027/1');
  await page.getByRole('button', { name: /^Tip/ }).click();
  await page.getByRole('button', { name: /^10%/ }).click();
  await page.getByRole('button', { name: /^Payment: Visa/ }).click();
  await page.getByRole('button', { name: /^Pay with ACH Direct Debit/ }).click();
  await page.getByRole('button', { name: 'Save' }).click();

  // Remembered so that the journey can wait for a different sum. Only then has the checkout taken
  // in the new quantity, and only then does it mean something that payment and tip are still as
  // chosen.
  const before = await total(page).textContent();
  await page
    .getByRole('button', { name: /^Increase/ })
    .first()
    .click();
  await expect(total(page)).not.toHaveText(before!);
  await expect(page.getByRole('button', { name: /^Payment: ACH Direct Debit \*\*\*\* 6789/ })).toBeVisible();
  await expect(page.getByRole('button', { name: /^Tip: 10%/ })).toBeVisible();
  // Loading the page anew clears its memory, so the notes and the number must come back from where
  // they were kept.
  await page.reload();
  await expect(page.getByPlaceholder(/^Order notes/)).toHaveValue('Through the yard, please');
  // After the reload the field is folded away again and has to be opened before its value can be
  // read.
  await page.getByRole('button', { name: /^Add PO Number/ }).click();
  await expect(page.getByPlaceholder('PO Number')).toHaveValue('LR-2027/1');
  await placeOrder(page);
});

test('a bar that comes too late for the van that it has read of is told so before it orders', async ({ page }) => {
  // Next Monday. The van goes on Tuesdays and Fridays, for orders until four.
  const today = storeDay(new Date(), NEW_YORK);
  // Sunday counts as 7 and not 0, so the step is from 1 to 7 days: from a Wednesday 8 - 3 = 5,
  // from a Sunday 1, and from a Monday 7, never the same day. The weekday is taken in UTC because
  // a plain date is read as midnight there.
  const monday = laterDay(today, 8 - (new Date(today).getUTCDay() || 7));
  // A time on the store's clock that Monday, whatever time zone the journey runs in.
  const at = (time: string) => new Date(storeTime(monday, time, NEW_YORK));
  // Installed before the first page opens, so that its scripts start out with this time, ten
  // minutes before the van's deadline.
  await page.clock.install({ time: at('15:50') });
  await openTrade(page, THEO);
  await page.goto('/shop');
  await page.getByRole('button', { name: 'Add to Cart' }).first().click();
  await page.getByRole('button', { name: 'Shopping Cart' }).click();
  await page.getByRole('dialog', { name: 'Shopping Cart' }).getByRole('button', { name: 'Checkout' }).click();
  await expect(page.getByText(/^Expected delivery time: Tuesday, /)).toBeVisible();
  await expect(order(page)).toBeEnabled();
  // This changes what the clock says without setting off any timers, so the page gets no nudge and
  // still shows Tuesday when the button is pressed.
  await page.clock.setSystemTime(at('16:01'));
  // This click must not order. It only brings the new day and the notice; the order follows with
  // the second click, in the helper.
  await order(page).click();
  await expect(page.getByText(/^Expected delivery time: Friday, /)).toBeVisible();
  await expect(page.getByRole('status').getByText(/^It is too late for Tuesday/)).toBeVisible();
  await placeOrder(page);
});

test('what a bar takes out of storage costs nothing more', async ({ page, trouble, consoleErrors }) => {
  await openTrade(page, THEO);
  // The same wine is to be bought as well.
  await openFully(page, '/shop?type=wine');
  // Waiting begins before the click, as the answer could otherwise arrive unnoticed. It is awaited
  // before the page is left, since leaving could break off the call.
  const isSaved = page.waitForResponse(/update_carts/);
  await page.getByRole('button', { name: 'Add to Cart' }).first().click();
  await isSaved;
  await page.goto('/cart');
  await expect(page.getByRole('button', { name: 'Release From Storage', exact: true })).toBeEnabled();
  // Goods to buy and goods in storage are both on this page, but only one of them has a subtotal.
  await expect(page.getByLabel('Estimated subtotal is')).toHaveCount(1);
  await page.goto('/checkout?cart-id=2005');
  const release = page.getByRole('button', { name: 'Release from storage' });
  // Comes before the check for the sum: something not yet drawn also counts as hidden, so that
  // check would pass on an empty page.
  await expect(release).toBeEnabled();
  await expect(total(page)).toBeHidden();
  // The release is carried out but its answer gets lost, and the confirmation must appear all the
  // same.
  await trouble('post transactions', 'lost');
  await release.click();
  await expect(page.getByRole('heading', { name: /we've received your/i })).toBeVisible();
  await expect(page.getByText('Casa Velluro Prosecco')).toBeVisible();
  await page.goto('/shop?list_name=stored_items');
  await expect(page.getByText('Cases out of: 2', { exact: true })).toBeVisible();
  consoleErrors.length = 0;
});

test('what a bar leaves in storage is promised for no day, and a tip on taking it out is in the sum', async ({
  page,
}) => {
  await openTrade(page, THEO);
  await page.goto('/checkout');
  await page.getByRole('checkbox', { name: 'I would like to send this order to storage' }).check();
  await expect(page.getByText('The order will stay in storage at Northgate')).toBeVisible();
  await expect(page.getByText(/^Expected delivery time: once you release it/)).toBeVisible();
  // The order goes to storage under a button of its own name, so the helper that presses Place
  // Order does not fit here.
  await page.getByRole('button', { name: 'Send To Storage' }).click();
  await expect(page.getByText('Stays in storage at Northgate')).toBeVisible();

  await page.goto('/checkout?cart-id=2005');
  await page.getByRole('button', { name: /^Tip/ }).click();
  await page.getByRole('button', { name: /^10%/ }).click();
  // Without a tip this cart shows no sum at all, as the journey before this one checks. The sum is
  // therefore the tip alone, 10% of about $112.80.
  await expect(total(page)).toHaveText('$11.28');
  await page.getByRole('button', { name: 'Release from storage' }).click();
  await expect(page.getByRole('heading', { name: /we've received your/i })).toBeVisible();
  // The confirmation must repeat the sum with the tip in it.
  await expect(total(page)).toHaveText('$11.28');
});

test('whoever takes the last case out of his order is not led to buy another cart', async ({ page }) => {
  await openTrade(page, THEO);
  await page.goto('/checkout');
  // Waits until the checkout is ready, so that the deletion meets a loaded cart.
  await expect(order(page)).toBeEnabled();
  await page.getByRole('button', { name: 'Delete item from the cart' }).click();
  await expect(page.getByText('Please add products to your cart')).toBeVisible();
  // This button belongs to the cart of stored goods. It is looked for after the message about the
  // empty cart, when the page has settled.
  await expect(page.getByRole('button', { name: 'Release from storage' })).toBeHidden();
});

test('the cases of a bar are no cart of the shop where people buy their wine', async ({ page }) => {
  await signIn(page, THEO);
  // The same customer has cases in his cart on the trade site, which must not show up here.
  await page.goto('/?site=store');
  await page.goto('/cart');
  await expect(page.getByText('You have no items in cart')).toBeVisible();
});

test.describe('a sales representative', () => {
  test('orders for the first of his stores, or for the one that he has chosen', async ({ page }) => {
    await openTrade(page, IMANI);
    await page.goto('/checkout');
    await expect(page.getByText('The order will be delivered to 3 Quay Row')).toBeVisible();
    await placeOrder(page);

    // The choice is written in two places: the storage holds the whole store for the scripts of
    // the page, while the cookie holds just its number and kind and travels with each request.
    // Storage belongs to an origin, so this has to run on an open page of the shop, and the next
    // page loaded is the first to start with it.
    await page.evaluate(() => {
      const store = { id: '5202', name: 'Juniper & Oak Kitchen', address: { full_address: '55 Foundry Street' } };
      localStorage.setItem('qz_actingAsEntity', JSON.stringify({ ...store, user_id: '9301', entity_type: 'merchant' }));
      document.cookie = 'qz_actingAsEntity=5202_merchant; path=/';
    });
    await page.goto('/shop');
    await page.getByRole('button', { name: 'Add to Cart' }).first().click();
    await page.goto('/checkout');
    await expect(page.getByText('The order will be delivered to 55 Foundry Street')).toBeVisible();
    await expect(page.getByText('Payment terms: N/A')).toBeVisible();
    await placeOrder(page);
  });

  test('is not asked for a bank account to pay the bills of his stores', async ({ page }) => {
    await openTrade(page, IMANI);
    // The bill to be paid and its amount are part of the address.
    await page.goto('/checkout?checkoutType=invoices&INV-31=59.90');
    await expect(page.getByText('The Lantern Room pays its bills itself')).toBeVisible();
    await page.goto('/profile?section=payments&sub_section=banking');
    await expect(page.getByText('Bank accounts are connected by the business itself.')).toBeVisible();
    // Checked after the explanation is visible, as a page that is still loading would have no such
    // text either.
    await expect(page.getByText('Connect a bank account')).toHaveCount(0);
  });

  test('without a store is told to choose one', async ({ page, trouble, consoleErrors }) => {
    await openTrade(page, IMANI);
    // Nothing chosen earlier may be left, or the checkout would have a store to go by.
    await page.evaluate(() => localStorage.removeItem('qz_actingAsEntity'));
    // Refused up to nine times and not just once, so that asking again does not bring the list of
    // stores after all.
    await trouble('get distributor_users/associations/merchants', 'refused', { times: 9 });
    await page.goto('/checkout');
    await expect(page.getByText('Please choose the store that you are buying for.')).toBeVisible();
    consoleErrors.length = 0;
  });
});

test('a new bar finds what it chose before it signed in, and says where it stands before it orders', async ({
  page,
}) => {
  const person = { email: 'mona@coppertap.example', password: 'corkscrew-21' };
  // Calls the shop's interface directly, with the cookies of the page. What a caller passes is
  // added to the key and the distributor, and would replace them under the same name.
  const call = (name: string, data: object = {}) =>
    page.request.post(`/api/v1/merchant_app_users/${name}`, {
      data: { api_key: 'a', distributor_id: '7001', ...data },
    });
  await page.goto('/?site=trade-open');
  const names = { first_name: 'Mona', last_name: 'Reed', phone_number: '9145550188' };
  // The order counts: the account has to exist before the login, and the login comes before the
  // link, which names no person and so depends on the session. The logout then makes the page a
  // visitor's again.
  await call('wholesale_sign_up', { ...names, ...person, password_confirmation: person.password });
  await page.request.post('/login', { form: person });
  await call('wholesale_link_creation');
  await page.request.post('/logout');
  await openFully(page, '/shop');
  const isSaved = page.waitForResponse(/update_carts/);
  await page.getByRole('button', { name: 'Add to Cart' }).first().click();
  // The bottle must be saved in the visitor's cart before the checkout opens, for the sign-in
  // there has to find it.
  await isSaved;

  await page.goto('/checkout');
  await page.getByRole('button', { name: "I'm a Customer" }).click();
  await page.getByLabel('Email').fill(person.email);
  await page.keyboard.press('Enter');
  await page.getByLabel('Password').fill(person.password);
  await page.keyboard.press('Enter');
  // After the sign-in the focus moves on to what is still needed, so whoever works by keys need
  // not search for it.
  await expect(page.getByRole('button', { name: 'Add the address of your store' }).first()).toBeFocused();
  // The account has no address yet, and without one there is nothing to order for. The helper at
  // the end waits until the saved address has enabled the button.
  await expect(order(page)).toBeDisabled();
  // Only the beginning of an address is typed; the full one comes from the first suggestion.
  await page.getByLabel("Enter recipient's address").fill('33 Cider');
  await page.getByRole('option').first().click();
  await page.getByRole('button', { name: 'Save Address' }).click();
  await placeOrder(page);
});
