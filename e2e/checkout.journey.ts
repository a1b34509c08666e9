/*
 * Plays orders through the checkout: by keyboard on a narrow screen, over a line that fails or is
 * slow, as a gift to a new address, and from a product page whose scripts never load. The journeys
 * sign in first, and several put a bottle into the cart by a direct request instead of clicking
 * through the shop. Where the line is disturbed, the trouble is set just before Pay, and the
 * number of order requests is compared with what the page says afterwards.
 */
import type { Page } from 'playwright/test';
import { signIn, tabTo } from './shopper';
import { expect, test } from './store';

test.describe('with nothing but a keyboard, on a small phone', () => {
  test.use({ viewport: { width: 360, height: 740 } });

  test('a shopper gets from a bottle to the placed order', async ({ page }) => {
    test.slow();
    await signIn(page);
    await page.goto('/shop');
    await expect(page.getByRole('button', { name: 'Add to Cart' }).first()).toBeVisible();
    await tabTo(page, /^ ?Add to Cart/);
    await page.keyboard.press('Enter');
    await expect(page.getByRole('dialog', { name: 'Shopping Cart' })).toBeVisible();
    await tabTo(page, /Checkout/);
    await page.keyboard.press('Enter');

    await expect(page).toHaveURL(/\/checkout/);
    await expect(page.getByRole('heading', { name: 'Order Info' })).toBeVisible();
    await tabTo(page, /I'll pick it up/);
    await page.keyboard.press('Enter');
    // The focus goes where the checkout does.
    await expect(page.getByRole('button', { name: /^Available for pickup/ })).toBeFocused();
    await expect(page.getByText('How would you like to get your order?')).toBeHidden();
    const total = page.locator('[data-hook=price-descriptors-value-total_amount]');
    await expect(total).toBeVisible();
    // Read before Pay, because the checkout and its total are gone afterwards; the confirmation
    // has to show the same amount.
    const shown = await total.textContent();
    await tabTo(page, /^ ?Pay$/);
    await page.keyboard.press('Enter');

    await expect(page).toHaveURL(/\/order-confirmation\?order-id=\d+&order-context-type=products$/);
    await expect(page.getByRole('heading', { name: /we've received your/i })).toBeVisible();
    await expect(page.getByText(shown!)).toBeVisible();
  });
});

test.describe('whatever the line does', () => {
  // Brings a signed-in shopper to a pickup checkout that is ready to pay. The returned array is
  // live: the listener goes on adding to it, so a test reads it after its clicks.
  const openPickup = async (page: Page) => {
    await signIn(page);
    // The context's request shares its cookies with the page, so this has to come after signing in
    // for the bottle to land in this shopper's cart.
    await page.context().request.post('/cart', { form: { product_id: '6101', option_id: '610111' } });
    await page.goto('/checkout');
    await page.getByRole('button', { name: /I'll pick it up/ }).click();
    const orders: string[] = [];
    page.on('request', (request) => {
      if (request.method() === 'POST' && request.url().endsWith('/transactions')) orders.push(request.url());
    });
    const pay = page.getByRole('button', { name: 'Pay', exact: true });
    await expect(pay).toBeEnabled();
    return { orders, pay };
  };

  test('an order whose answer gets lost is found, and not placed again', async ({ page, trouble, consoleErrors }) => {
    const { orders, pay } = await openPickup(page);
    await trouble('post transactions', 'lost');
    await pay.dblclick();
    await expect(page).toHaveURL(/\/order-confirmation/);
    // This check does not retry, so it follows the wait for the confirmation. Two clicks and one
    // request mean that the second click sent nothing.
    expect(orders).toHaveLength(1);
    // Empties the array in place, for whoever else holds it; the lost answer may have left errors
    // in the console.
    consoleErrors.length = 0;
  });

  test('whoever does not wait for the answer reads on another page what became of his order', async ({
    page,
    trouble,
  }) => {
    const { orders, pay } = await openPickup(page);
    await trouble('post transactions', 'late', { seconds: 2 });
    await pay.click();
    // A page that is left takes along what has not reached the platform yet.
    const troubles = async () => (await page.context().request.get('/trouble')).text();
    await expect.poll(troubles).not.toContain('to come)');
    await page.goto('/about');
    await expect(page.getByText('Your earlier order has reached the store.')).toBeVisible();
    await expect(page.locator('[data-hook=qz-shopping-cart-counter]')).toHaveText('0');
    expect(orders).toHaveLength(1);
  });

  test('an order that never arrived can be placed again', async ({ page, trouble, consoleErrors }) => {
    test.slow();
    const { orders, pay } = await openPickup(page);
    await trouble('post transactions', 'cut');
    await pay.click();
    await expect(page.getByText('looking whether your order has reached the store')).toBeVisible();
    await expect(page.getByText('did not reach the store')).toBeVisible({ timeout: 30_000 });
    await pay.click();
    await expect(page).toHaveURL(/\/order-confirmation/);
    // The listener hears a request when it is issued, so the attempt that was cut off counts too:
    // one from the first click and one from the second make 2.
    expect(orders).toHaveLength(2);
    consoleErrors.length = 0;
  });
});

test('a gift goes to an address that is added on the way, which does not become the own one, for what the checkout says', async ({
  page,
}) => {
  test.slow();
  await signIn(page);
  await page.context().request.post('/cart', { form: { product_id: '6101', option_id: '610111' } });
  await page.goto('/checkout');
  await page.getByRole('button', { name: /Deliver it/ }).click();
  await page.getByRole('button', { name: /^Is it a gift/ }).click();
  await page.getByRole('button', { name: /Yes, it's a gift/ }).click();
  await page.getByLabel(/First name/).fill('Ines');
  await page.getByLabel(/Phone number \*/).fill('(914) 555-0199');
  await page.getByLabel(/Email address/).fill('ines@pellworth.example');

  await page.getByRole('button', { name: /^To Home/ }).click();
  await page.getByRole('button', { name: 'Add new address' }).click();
  // Keys are sent one by one, so that the field sees typing as it goes on; the part '61 Harb' is
  // enough to have 61 Harbor Street offered.
  await page.getByLabel("Enter recipient's address").pressSequentially('61 Harb');
  await page.getByText('61 Harbor Street').first().click();
  await page.getByRole('button', { name: 'Save Address' }).click();
  await expect(page.getByRole('button', { name: /^To .*61 Harbor Street/ })).toBeVisible();
  // What was typed before the address changed is still there.
  await expect(page.getByRole('button', { name: 'Recipient is Ines (this is a gift)' })).toBeVisible();

  await page.getByRole('button', { name: /^Tip/ }).click();
  // Typed with a decimal comma: read as 350, the tip alone would exceed the $40.80 expected below.
  await page.getByLabel('Custom tip').fill('3,50');
  const total = page.locator('[data-hook=price-descriptors-value-total_amount]');
  await expect(total).toHaveText('$40.80');
  await page.getByRole('button', { name: 'Pay', exact: true }).click();
  await expect(page.getByRole('heading', { name: /we've received your/i })).toBeVisible();
  await expect(page.getByText('$40.80')).toBeVisible();

  // The customer has not moved there, also when he says only after the address that it is a gift.
  await page.goto('/checkout/?wine-club-id=1503');
  await page.getByRole('button', { name: /Deliver it|Send it/ }).click();
  await page.getByRole('button', { name: /^To Home/ }).click();
  await page.getByRole('button', { name: 'Add new address' }).click();
  await page.getByLabel("Enter recipient's address").pressSequentially('12 Weir');
  await page.getByText('12 Weir Street').first().click();
  await page.getByRole('button', { name: 'Save Address' }).click();
  await expect(page.getByRole('button', { name: /^To 12 Weir Street/ })).toBeVisible();
  // Waiting starts before the clicks that cause the answer, or a quick one would be missed. It is
  // awaited before the next page is opened, since leaving could cut off the request that changes
  // the address.
  const isKept = page.waitForResponse((response) => /customer\/address\/\d+\.json$/.test(response.url()));
  await page.getByRole('button', { name: /^Is it a gift/ }).click();
  await page.getByRole('button', { name: /Yes, it's a gift/ }).click();
  await isKept;
  await page.goto('/checkout/?wine-club-id=1501');
  await page.getByRole('button', { name: /Deliver it|Send it/ }).click();
  await expect(page.getByRole('button', { name: /^To Home/ })).toBeVisible();
});

test('a bottle with a paid extra is sold with it, also to whoever was faster than the scripts', async ({ page }) => {
  await signIn(page);
  // The handler neither answers nor aborts, so the script requests stay open and the page has to
  // work with the server's markup alone.
  await page.route(/\.js/, () => undefined);
  // The load event would not come while scripts are pending, so this waits only until the response
  // has begun.
  await page.goto('/product/made-yours/6522', { waitUntil: 'commit' });
  await expect(page.getByText('with Wax seal')).toBeVisible();
  await page.getByLabel('Quantity').fill('2');
  await page.getByRole('button', { name: 'Add To Cart' }).click();
  await expect(page).toHaveURL(/\/cart$/);
  await page.unrouteAll({ behavior: 'ignoreErrors' });
  await page.goto('/checkout');
  await page.getByRole('button', { name: /Deliver it/ }).click();
  // Two bottles with their seal make $149.00, which is $74.50 for one, and 10% of the subtotal is
  // the $14.90 on the tip button.
  await expect(page.locator('[data-hook=price-descriptors-value-subtotal_amount]')).toHaveText('$149.00');
  await page.getByRole('button', { name: /^Tip/ }).click();
  await page.getByRole('button', { name: /^10%.*\$14\.90/ }).click();
  await page.getByRole('button', { name: 'Pay', exact: true }).click();
  await expect(page.getByRole('heading', { name: /we've received your/i })).toBeVisible();
});
