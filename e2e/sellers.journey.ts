/*
 * Follows the chain's stores through purchases in which more than one of them is in play, and
 * checks that the store one has chosen is the one that sells. It covers event tickets, a shop in
 * frames on a merchant's page, and the second of two carts. The last is a table: PLACES holds just
 * the way to an open checkout, and one loop makes a test of each entry, with the same carts before
 * it and the same pickup, credit and card steps behind it. Cookies carry the chosen store from
 * request to request, so their order matters.
 */
import type { Page } from 'playwright/test';
import { EXPIRY, signIn, signInWith } from './shopper';
import { expect, test } from './store';

// A merchant's page on another domain has the shop in frames.
test.use({ permissions: ['local-network-access'] });

/**
 * Serves as an option's label, as a region's name and as a piece of longer sentences, so it has to
 * match the pages letter for letter.
 */
const MILL = 'Pellworth Cellars Mill Park';
/** The same bottle, as each of two stores sells it. */
const OPTIONS = { 4102: '610112', 4101: '610111' };
/**
 * Pairs of a field's id and what is typed there, in the order of typing. The id may belong to the
 * input itself or to a box around a frame.
 */
const CARD = [
  ['card-number', '4111111111111111'],
  ['expiration-date', EXPIRY],
  ['cvv', '123'],
] as const;
/**
 * The keys are whole autocomplete values, "billing" included, because the selector below compares
 * the entire attribute.
 */
const OWNER = [
  ['cc-name', 'Nora Ashdown'],
  ['billing street-address', '12 Weir Street'],
  ['billing address-level2', 'Sutbury'],
  ['billing address-level1', 'NY'],
  ['billing postal-code', '10988'],
] as const;
const header = (page: Page) => page.getByRole('banner').getByRole('link', { name: 'Shopping at' });
/**
 * Without exact, the name would also match a button such as "Payment: ... 1111", which the
 * checkout shows once a card is saved.
 */
const pay = (page: Page) => page.getByRole('button', { name: 'Pay', exact: true });

test('a ticket is for the place that one has chosen, and known at every store of the chain', async ({ page }) => {
  await signIn(page);
  await page.goto('/events/rum-past-midnight-1208?store=4101');
  // The address has just asked for store 4101, so the choice made here must outweigh it.
  await page.getByRole('combobox', { name: 'Store selector' }).selectOption(MILL);
  await page.getByRole('button', { name: /^Get Tickets/ }).click();
  await expect(page.getByRole('group', { name: 'Event details' })).toContainText('402 Mill Park Avenue');
  await pay(page).click();
  const details = page.locator('qz-confirmation-details');
  await expect(details).toContainText(`From ${MILL} On`);
  await expect(details).toContainText('At 402 Mill Park Avenue');
  // It begins there when it is ten at Harbor Street.
  await expect(details).toContainText(/, 9:00 PM - .* C[DS]T/);

  await page.goto('/events/gin-from-your-sofa-1213');
  await page.getByRole('button', { name: /^Get Tickets/ }).click();
  await expect(page.getByRole('group', { name: 'Event details' })).toContainText('Online');
  await pay(page).click();
  await expect(details.getByRole('link', { name: 'https://tastings.pellworth.example/gin' })).toBeVisible();
  // Comes after the link has been seen: on details that are still empty, this would pass without
  // proving anything.
  await expect(details).not.toContainText('Harbor Street,');

  // A third store, neither the one of the first ticket nor named when this one was bought. The
  // header shows that the page has really changed stores before the ticket is looked for.
  await page.goto('/events/gin-from-your-sofa-1213?store=4103');
  await expect(header(page)).toContainText('Orchard Hill');
  await expect(page.getByRole('button', { name: 'View Your Tickets' })).toBeVisible();
});

test('on a merchant’s page of another domain, the store sells under whose pin, or in whose cart, the button stands', async ({
  page,
  platform,
}) => {
  test.slow();
  const site = platform.merchantAddress.replace('localhost', '127.0.0.1');
  const panel = page.getByRole('dialog', { name: 'Shopping Cart' });
  await page.goto(site);
  const riesling = page.getByRole('listitem').filter({ hasText: 'Kellnerthal' });
  await riesling.getByRole('button', { name: 'Add to Cart' }).click();
  // Waits for the bottle to lie in the cart, since leaving the page earlier could cut off the
  // request that puts it there.
  await expect(panel.getByRole('listitem')).toBeVisible();

  await page.goto(`${site}/stores?product=6112`);
  const locator = page.frameLocator('#ostrel-store-locator-iframe');
  await locator.getByTitle(/Mill Park/).click();
  const proceed = locator.getByRole('button', { name: 'Proceed To Checkout' });
  await expect(proceed, 'what lies in another store’s cart').toBeDisabled();
  await locator.getByRole('button', { name: /Whitlow Sound/ }).click();
  const product = page.getByRole('dialog', { name: 'Product' });
  await product.getByRole('button', { name: 'Add to cart' }).first().click();
  await product.getByRole('button', { name: 'Close', exact: true }).click();
  await proceed.click();
  await signInWith(page.getByRole('dialog', { name: 'Profile' }));
  // A frame locator is looked up anew at each use, so this one and pickUp also work on the next
  // page, which has a frame of its own with the same id.
  const inside = page.frameLocator('#ostrel-cart-iframe');
  const pickUp = inside.getByRole('button', { name: `I'll pick it up from ${MILL}` });
  await expect(pickUp).toBeVisible();

  await page.goto(`${site}/cellar?as=cart`);
  await page.getByRole('main').getByRole('link', { name: 'Whitlow Sound Sauvignon Blanc' }).click();
  await expect(product, 'its price at Mill Park').toContainText('$15.50');
  await product.getByRole('button', { name: 'Close', exact: true }).click();
  await page.getByRole('main').getByRole('button', { name: 'Checkout' }).last().click();
  await pickUp.click();
  await expect(inside.getByText(`Ostrel Inc. and ${MILL}`)).toBeVisible();
  await inside.getByRole('button', { name: 'Pay', exact: true }).click();
  await expect(inside.getByRole('heading', { name: /we've received your/i })).toBeVisible();
  await expect(inside.getByText('402 Mill Park Avenue').first()).toBeVisible();
  // The purchase must empty Mill Park's cart alone: the Riesling from the beginning still lies in
  // the one of Harbor Street.
  await expect(page.getByRole('main').getByRole('heading', { name: /\(1 Item\)/ })).toHaveText(/Harbor Street/);
});

/** Where somebody shops at Harbor Street, and buys what he has put into the cart of Mill Park. */
const PLACES: Readonly<Record<string, (page: Page) => Promise<void>>> = {
  'the store’s site, also when another tab looks at the first store': async (page) => {
    await page.goto('/cart');
    await page.getByRole('region', { name: MILL }).getByRole('button', { name: 'Checkout' }).click();
    await page.getByRole('button', { name: `Continue shopping from ${MILL}` }).click();
    // Only once the address names the cart is the choice made. The next address leaves it out, so
    // the checkout has to know it from elsewhere.
    await expect(page).toHaveURL(/cart-id=/);
    await page.goto('/checkout');
    await expect(page.getByRole('button', { name: /I'll pick it up/ })).toContainText('Mill Park');
    // A tab of the same context shares cookies and local storage with the first, so the store it
    // opens could reach over into the checkout there.
    const other = await page.context().newPage();
    await other.goto('/?store=4101');
    await expect(header(other)).toContainText('Harbor Street');
    await page.bringToFront();
    await expect(header(page)).toContainText('Harbor Street');
  },
  'the phone app': async (page) => {
    await page.request.post('/api/v1/sample_phone/app.json', { data: { api_key: 'sample-store', app: 'store' } });
    await page.goto('/store_mobile.html?lacks=review,push&phone=android');
    await page.getByRole('button', { name: /^Cart, / }).click();
    await page.getByRole('region', { name: MILL }).getByRole('button', { name: 'Checkout' }).click();
  },
};

for (const [place, openCheckout] of Object.entries(PLACES)) {
  test(`the second cart is bought on the terms of its own store: on ${place}`, async ({ page }) => {
    test.slow();
    await signIn(page);
    // Keys that look like whole numbers come in ascending order, however they are written above:
    // 4101, 4102. Reversed, Mill Park's bottle goes first and Harbor Street is the store visited
    // last, which is where the shopper then stands.
    for (const [store, option_id] of Object.entries(OPTIONS).reverse()) {
      // The form names no store, so this visit has to come first and be awaited.
      await page.request.get(`/?store=${store}`);
      await page.request.post('/cart', { form: { product_id: '6101', option_id } });
    }
    await openCheckout(page);

    // Listens before the click, or a quick answer could be missed.
    const times = page.waitForResponse(/pickup_days/);
    await page.getByRole('button', { name: /I'll pick it up/ }).click();
    const { data } = (await (await times).json()) as { data: readonly { start: string }[] };
    // The zone is fixed, so the result doesn't depend on the machine. English times may have a
    // narrow no-break space before AM or PM, which becomes a plain one: "09:00 PM" turns into
    // "09:00 pm", as the button writes it.
    const hour = { hour: '2-digit', minute: '2-digit', timeZone: 'America/Chicago' } as const;
    const first = new Date(data[0]!.start).toLocaleTimeString('en-US', hour).replace(/\s/g, ' ').toLowerCase();
    await expect(page.getByRole('button', { name: /^Available for pickup/ })).toContainText(first);

    const total = page.locator('[data-hook=price-descriptors-value-total_amount]');
    await expect(total).toHaveText('$29.49');
    await page.getByRole('button', { name: 'Use Cellar Credit' }).click();
    // The credit pays 8.00 of the 29.49.
    await expect(total).toHaveText('$21.49');
    await expect(page.getByText('Is this order a gift?')).toHaveCount(0);
    // A card that another store's processor keeps would be refused there. This one wants to know the address, too.
    await page.locator('[data-hook=step-header-credit_card]').click();
    await page.getByRole('button', { name: 'Add New Payment Method' }).click();
    const form = page.locator('qz-new-credit-card-form');
    for (const [id, text] of CARD) {
      // Browsers have the processor's frame there, and the phone app a field of its own.
      const place = form.locator(`#${id}`);
      const own = form.locator(`input#${id}`);
      // Counting doesn't wait, so one of the two kinds of field must be there before the next line
      // decides between them.
      await place.locator('iframe').or(own).waitFor();
      const field = (await own.count()) ? own : place.frameLocator('iframe').getByRole('textbox');
      await field.pressSequentially(text);
    }
    for (const [purpose, text] of OWNER) await form.locator(`[autocomplete="${purpose}"]`).fill(text);
    await form.getByRole('button', { name: 'Save' }).click();
    // The form has a Save button too. Until it is gone, the next locator would find two and fail.
    await expect(form).toHaveCount(0);
    await page.getByRole('button', { name: 'Save' }).click();
    await expect(page.getByRole('button', { name: /^Payment: .*1111/ })).toBeVisible();

    await pay(page).click();
    await expect(page.locator('qz-confirmation-details')).toContainText(`From ${MILL}`);
    await expect(page.getByText(/just earned \d+ points/)).toBeVisible();
  });
}
