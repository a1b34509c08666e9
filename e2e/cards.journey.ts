/*
 * Pays for pickup orders with new cards, saved cards and wallets, at sites that differ in payment
 * processor. Setup goes through plain requests that share the browser's cookies, after which the
 * page opens at the checkout with the payment step next. Card fields sit in frames, so the helpers
 * type by keyboard, wait for the focus after each Tab and rely on being called in the form's
 * order: card first, then owner. Around this, the tests watch where the card's digits turn up,
 * compare the amounts asked for with those shown, and count stored cards and purchase events.
 */
import type { Locator, Page } from 'playwright/test';
import { clickLast, EXPIRY } from './shopper';
import { expect, test } from './store';

const CARD = '4242424242424242';

/**
 * Signs in, picks the site and fills the cart by requests in that order, so that the product goes
 * in once customer and site are settled. Pickup is chosen here, so the callers don't deal with a
 * delivery address. On return the checkout is open with the payment step still to do.
 */
async function openCheckout(page: Page, site: string, email = 'sam@pellworth.example'): Promise<void> {
  const { request } = page.context();
  await request.post('/login', { form: { email, password: 'corkscrew-21' } });
  await request.get(`/?site=${site}`);
  await request.post('/cart', { form: { product_id: '6101', option_id: '610111' } });
  await page.goto('/checkout');
  await page.getByRole('button', { name: /I'll pick it up/ }).click();
}

const frameField = (page: Page, title: string) => page.frameLocator(`iframe[title="${title}"]`).getByRole('textbox');
const numberField = (page: Page) => frameField(page, 'Card number');

/** Between frames the focus takes a moment, as it does for people. */
async function typeNext(page: Page, field: Locator, text: string): Promise<void> {
  // The keyboard types into whatever has the focus, so without the wait the first characters could
  // land in the field before.
  await page.keyboard.press('Tab');
  await expect(field).toBeFocused();
  await page.keyboard.type(text);
}

/**
 * The order is that of the tab stops in the form. The second address line is empty but still
 * listed, because the focus passes through it: one Tab, one check, nothing typed.
 */
const NAME_AND_ADDRESS = [
  ['cc-name', 'Sam Reed'],
  ['billing street-address', '12 Weir Street'],
  ['billing address-line2', ''],
  ['billing address-level2', 'Sutbury'],
  ['billing address-level1', 'NY'],
  ['billing postal-code', '10988'],
] as const;
const ZIP_AND_NAME = [
  ['billing postal-code', '10987'],
  ['cc-name', 'Sam Reed'],
] as const;

/**
 * Each step starts with a Tab, so the focus must be in the field just before the owner's, where
 * typeCard leaves it. The purpose has to equal the whole autocomplete value, 'billing postal-code'
 * and not just 'postal-code'.
 */
async function typeOwner(page: Page, fields: typeof NAME_AND_ADDRESS | typeof ZIP_AND_NAME): Promise<void> {
  const form = page.locator('qz-new-credit-card-form');
  for (const [purpose, text] of fields) await typeNext(page, form.locator(`[autocomplete="${purpose}"]`), text);
}

const paymentStep = (page: Page) => page.locator('[data-hook=step-header-credit_card]');
const selection = (page: Page) => page.getByRole('dialog', { name: 'Select Payment Method' });
const newMethod = (page: Page) => page.getByRole('dialog', { name: 'Add New Payment Method' });

const newCard = (page: Page) => selection(page).getByRole('button', { name: /ending in 4242/ });
/** The new card takes a moment to stand among the others. */
const expectChosen = (page: Page) => expect(newCard(page)).toHaveAttribute('aria-pressed', 'true');

/** A customer with nothing to pay with is asked for a card at once. Where there are wallets, he chooses first. */
async function openForm(page: Page, hasWallets = false): Promise<void> {
  await paymentStep(page).click();
  if (hasWallets) await selection(page).getByRole('button', { name: 'Add New Payment Method' }).click();
  await expect(numberField(page)).toBeFocused();
}

/** Everything of the store's that ever holds the digits: requests, messages, lines of the console, storage. */
async function watchFor(page: Page, digits: string): Promise<() => Promise<string[]>> {
  // Places are collected here by name, and an empty list means that the digits were not seen. The
  // watch must be set before the first page opens, as the script added below takes effect from the
  // next load on.
  const found: string[] = [];
  const look = (place: string, text: string) => {
    // Both ways of writing count: as typed, and in groups of four, '4242 4242 4242 4242'. The
    // lookahead keeps a blank from being added after the last group.
    const encoded = [digits, digits.replace(/(.{4})(?=.)/g, '$1 ')];
    if (encoded.some((form) => text.includes(form))) found.push(place);
  };
  page.on('request', (request) => {
    const { hostname, pathname } = new URL(request.url());
    // Decoding turns %20 back into a blank, so the grouped form is found in an address too.
    if (hostname === 'localhost') look(pathname, decodeURIComponent(request.url()) + (request.postData() ?? ''));
  });
  page.on('console', (message) => look('console', message.text()));
  // Code that runs in the page can't reach the list here, so it hands each message over through
  // this function.
  await page.exposeFunction('lookAtMessage', (text: string) => look('message', text));
  await page.addInitScript(() => {
    // Added scripts run in frames as well, and messages inside frames of other hosts are not the
    // store's.
    if (location.hostname !== 'localhost') return;
    window.addEventListener('message', ({ data }) => Reflect.get(window, 'lookAtMessage')(JSON.stringify(data)));
  });
  return async () => {
    // Storage is read when the result is asked for, from the page that is open by then.
    look('storage', await page.evaluate(() => JSON.stringify([{ ...localStorage }, { ...sessionStorage }])));
    return found;
  };
}

/** Types a card into the processor's own fields, by key alone. */
async function typeCard(page: Page, number = CARD): Promise<void> {
  // Focus is set by code just for this first field; from here on Tab leads, and the security code
  // has the focus at the end.
  await numberField(page).focus();
  await expect(numberField(page)).toBeFocused();
  await page.keyboard.type(number);
  await typeNext(page, frameField(page, 'Expiration date'), EXPIRY);
  await typeNext(page, frameField(page, 'Security code'), '123');
  const place = page.locator('.qz-field', { has: page.locator('iframe[title="Security code"]') });
  await expect(place, 'the field with the focus').not.toHaveCSS('box-shadow', 'none');
}

test.describe('a new card, on a small phone', () => {
  test.use({ viewport: { width: 360, height: 740 } });

  const SITES = [
    ['store', 'Braintree', false],
    ['guests', 'Adyen, with a billing address', true],
    ['stripe', 'Stripe', false],
  ] as const;
  // The loop declares three tests, one for each processor; the site also decides which owner
  // fields follow.
  for (const [site, processor, hasWallets] of SITES) {
    test(`is entered by keyboard, saved and paid with: ${processor}`, async ({ page }) => {
      const leaks = await watchFor(page, CARD);
      await openCheckout(page, site);
      await openForm(page, hasWallets);
      await typeCard(page);
      await typeOwner(page, site === 'guests' ? NAME_AND_ADDRESS : ZIP_AND_NAME);
      await page.keyboard.press('Enter');
      await page.keyboard.press('Enter');
      if (hasWallets) {
        await expectChosen(page);
        // Else a late second Enter would open the form anew.
        await expect(newCard(page)).toBeFocused();
        await selection(page).getByRole('button', { name: 'Save' }).press('Enter');
      }
      await expect(page.getByRole('button', { name: /^Payment: .*4242/ })).toBeVisible();
      // An exact name is needed, since a loose 'Pay' also matches the button that begins with
      // 'Payment:'.
      await page.getByRole('button', { name: 'Pay', exact: true }).click();
      await expect(page.getByRole('heading', { name: /we've received your/i })).toBeVisible();
      expect(await leaks()).toEqual([]);
    });
  }
});

/**
 * The button's name has no blank in the wallet: 'Google Pay' is looked for as 'Pay with
 * GooglePay'. The choice is confirmed with Save.
 */
const choose = async (page: Page, wallet: string) => {
  await paymentStep(page).click();
  await selection(page)
    .getByRole('button', { name: `Pay with ${wallet.replace(' ', '')}` })
    .click();
  await selection(page).getByRole('button', { name: 'Save' }).click();
};

test.describe('a wallet', () => {
  const total = (page: Page) => page.locator('[data-hook=price-descriptors-value-total_amount]');

  for (const [site, processor] of [
    ['wallets', 'Braintree'],
    ['guests', 'Adyen'],
  ] as const) {
    for (const wallet of ['Google Pay', 'Apple Pay']) {
      test(`pays once and exactly the total shown: ${wallet} through ${processor}`, async ({ page, baseURL }) => {
        await openCheckout(page, site);
        await choose(page, wallet);
        await expect(total(page)).toBeVisible();
        // The text is read once and then sought in the popup as it stands, so a total that differs
        // by a cent fails.
        const shown = (await total(page).textContent())!;
        const opened = page.waitForEvent('popup');
        await page.locator('[data-hook=checkout-button]').click();
        const popup = await opened;
        await expect(popup.getByText(shown)).toBeVisible();
        await popup.getByRole('button', { name: `Buy with ${wallet}` }).click();
        await expect(popup.getByText(`Pay ${shown} to`)).toBeVisible();
        await clickLast(popup.getByRole('button', { name: 'Pay now' }));
        await expect(page.getByRole('heading', { name: /we've received your/i })).toBeVisible();
        // What the processor's library would have charged by itself.
        expect(await (await fetch(`${baseURL}/outside/session-payments`)).json()).toEqual([]);
      });
    }
  }
});

test('a guest types a card, changes a quantity, pays once with that card, and keeps his confirmation', async ({
  page,
}) => {
  const sales: unknown[] = [];
  // The exposed function and the listener outlast page loads, so a purchase told again after the
  // reload below would count as a second one.
  await page.exposeFunction('noteSale', (sale: unknown) => sales.push(sale));
  await page.addInitScript("addEventListener('QZ_purchase', ({ detail }) => noteSale(detail))");
  await page.setViewportSize({ width: 360, height: 740 });
  await page.goto('/?site=guests');
  // Storage belongs to an origin, so a page of the store must be open before the mark can be set.
  await page.evaluate(() => localStorage.setItem('QZ_isGuestCustomerCheckout', 'true'));
  await page.context().request.post('/cart', { form: { product_id: '6101', option_id: '610111' } });
  await page.goto('/checkout');
  await page.getByLabel('Email Address').fill('ines@pellworth.example');
  await page.getByLabel('Phone Number').fill('(914) 555-0199');
  await page.getByRole('button', { name: /I'll pick it up/ }).click();
  await page.getByRole('button', { name: 'Enter Credit Card details' }).click();
  await typeCard(page);
  await typeOwner(page, NAME_AND_ADDRESS);
  const total = page.locator('[data-hook=price-descriptors-value-total_amount]');
  await expect(total).toHaveText('$30.35');
  await page.getByRole('button', { name: /^(Increase|Add one)/ }).click();
  // Twice $30.35 would be $60.70. The cent less shows that the total isn't got by doubling the
  // rounded figure. The card was typed before the change and is not typed again.
  await expect(total).toHaveText('$60.69');
  await page.getByRole('button', { name: 'Pay', exact: true }).click();
  await expect(page.getByRole('heading', { name: /we've received your/i })).toBeVisible();
  await expect(page.getByText('$60.69')).toBeVisible();

  // The key to the order has left the address, and this tab still has it.
  await expect(page).toHaveURL(/order-id=\d+&order-context-type=products$/);
  await page.reload();
  await expect(page.getByRole('heading', { name: /we've received your/i })).toBeVisible();
  expect(sales).toHaveLength(1);
});

test('whoever closes the form for a new card pays as he had chosen before', async ({ page }) => {
  await openCheckout(page, 'store', 'nora@pellworth.example');
  // No wallets are meant here: this customer already has a card ending in 4242, so the selection
  // comes first as well.
  await openForm(page, true);
  await newMethod(page).getByRole('button', { name: 'Close' }).click();
  await expectChosen(page);
  await selection(page).getByRole('button', { name: 'Save' }).click();
  await expect(page.getByRole('button', { name: /^Payment: .*4242/ })).toBeFocused();
  await page.getByRole('button', { name: 'Pay', exact: true }).click();
  await expect(page.getByRole('heading', { name: /we've received your/i })).toBeVisible();
});

test.describe('what can go wrong with a card', () => {
  const alert = (page: Page) => page.locator('qz-new-credit-card-form [role=alert]');
  const fill = async (page: Page, number?: string) => {
    await typeCard(page, number);
    await page.getByLabel('Zip Code').fill('10987');
    await page.getByLabel('Name on card').fill('Sam Reed');
    await page.getByRole('button', { name: 'Save', exact: true }).click();
  };
  const stored = async (page: Page) => {
    const answer = await page
      .context()
      .request.get('/api/v1/payments/customers/payment_methods?api_key=a&payment_receiver=4101_merchant');
    return ((await answer.json()) as { data: object[] }).data.length;
  };

  test('a blocked script ends in words and another try', async ({ page, consoleErrors }) => {
    await page.route('**/outside/braintree/**', (route) => route.abort());
    await openCheckout(page, 'store');
    await paymentStep(page).click();
    await expect(page.getByText('The payment form could not be loaded.')).toBeVisible();
    await page.unroute('**/outside/braintree/**');
    await page.getByRole('button', { name: 'Try again' }).click();
    await expect(numberField(page)).toBeFocused();
    await fill(page);
    await expect(page.getByRole('button', { name: /^Payment: .*4242/ })).toBeVisible();
    consoleErrors.length = 0;
  });

  test('a refused card leaves the form as it is, and the bank may ask first', async ({ page }) => {
    await openCheckout(page, 'store');
    await openForm(page);
    await fill(page, '4000000000000002');
    await expect(alert(page)).toHaveText('The bank declined this card.');
    const number = numberField(page);
    await expect(number).toHaveValue('4000 0000 0000 0002');
    // Just the number is replaced. The rest of the form has to be intact for the next Save to
    // reach the bank's question.
    await number.fill('4000000000003220');
    await page.getByRole('button', { name: 'Save', exact: true }).click();
    await page.getByRole('button', { name: 'Refuse' }).click();
    await expect(alert(page)).toHaveText('Invalid payment method information.');
    await page.getByRole('button', { name: 'Save', exact: true }).click();
    await page.getByRole('button', { name: 'Approve' }).click();
    await expect(page.getByRole('button', { name: /^Payment: .*3220/ })).toBeVisible();
  });

  test('a digit taken away leaves no card to store', async ({ page }) => {
    await openCheckout(page, 'guests');
    await openForm(page, true);
    await typeCard(page);
    await typeOwner(page, NAME_AND_ADDRESS);
    // End puts the caret behind the last digit, so Backspace leaves 15 of 16.
    await numberField(page).press('End');
    // The promise is wrapped in an object because a bare one would be awaited right here, before
    // the key that settles it is pressed. The listener has to be in place before that key.
    const frame = await page.evaluateHandle(() => ({
      hasTold: new Promise((told) => addEventListener('message', ({ data }) => data?.event === 'change' && told(true))),
    }));
    await page.keyboard.press('Backspace');
    await expect(numberField(page)).toHaveValue('4242 4242 4242 424');
    // No hand gets to the button sooner than the frame's word to the page.
    await frame.evaluate(({ hasTold }) => hasTold);
    await newMethod(page).getByRole('button', { name: 'Save', exact: true }).click();
    await expect(alert(page)).toHaveText('Invalid payment method information.');
    expect(await stored(page)).toBe(0);
  });

  test('a lost answer stores the card once', async ({ page, trouble, consoleErrors }) => {
    await openCheckout(page, 'store');
    await openForm(page);
    // Opening the form a second time shows whether the first opening left something behind that
    // would store the card as well.
    await page.getByRole('button', { name: 'Close' }).click();
    await openForm(page);
    await trouble('post payments/customers/payment_methods', 'lost');
    await fill(page);
    await expect(page.getByRole('button', { name: /^Payment: .*4242/ })).toBeVisible();
    expect(await stored(page)).toBe(1);
    consoleErrors.length = 0;
  });

  test('a payment window that is closed, canceled or opened by a stranger charges nothing', async ({
    page,
    context,
  }) => {
    await openCheckout(page, 'wallets');
    await choose(page, 'Google Pay');
    const pay = page.locator('[data-hook=checkout-button]');
    for (const [act, words] of [
      [(popup: Page) => clickLast(popup.getByRole('button', { name: 'Cancel' })), 'Payment canceled, please try again'],
      [(popup: Page) => popup.close(), /Payment window (was )?closed, please try again/],
    ] as const) {
      // In the second round this also proves that a canceled payment gives the button back.
      await expect(pay).toBeEnabled();
      const opened = page.waitForEvent('popup');
      await pay.click();
      const popup = await opened;
      await expect(popup.getByRole('button', { name: 'Buy with Google Pay' })).toBeVisible();
      // Words of other windows change nothing.
      await page.evaluate(() => window.postMessage(JSON.stringify({ type: 'cancel' }), '*'));
      await act(popup);
      await expect(page.getByText(words)).toBeVisible();
    }
    const stranger = await context.newPage();
    const data = { price_descriptors: [], wallet_type: 'google_pay', origin: 'https://stranger.example' };
    // Percent encoding comes first, since btoa takes no characters beyond Latin-1.
    const address = `/unified_payments_braintree.html?payment-data=${btoa(encodeURIComponent(JSON.stringify(data)))}`;
    await stranger.goto(address);
    await expect(stranger.getByText('Please start your payment from the checkout of a store.')).toBeVisible();
  });
});
