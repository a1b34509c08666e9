/*
 * Takes shoppers from one store to the other while they have goods in their carts, and checks
 * which store, cart and checkout they end up with. The link in the header tells the current store,
 * so the journeys wait for it after a change before they go on. Visitors, customers and a chain
 * with one shared cart each get their own rules, and one journey loses an answer in the middle of
 * the move.
 */
import type { Page } from 'playwright/test';
import { signIn, tabTo } from './shopper';
import { expect, test } from './store';

const HARBOR = 'Pellworth Cellars Harbor Street';
const MILL = 'Pellworth Cellars Mill Park';

/**
 * The name matches in part, so the link is found whichever store it goes on to name.
 */
const header = (page: Page) => page.getByRole('banner').getByRole('link', { name: 'Shopping at' });

test.describe('on a small phone', () => {
  // Without touch, Playwright refuses to tap.
  test.use({ viewport: { width: 360, height: 740 }, hasTouch: true });

  test('a shopper changes stores with a full cart by finger, and hears what the other one lacks', async ({ page }) => {
    // Triples the time that the journey may take.
    test.slow();
    for (const [product_id, option_id] of [
      ['6101', '610111'],
      ['6507', '650711'],
    ] as const) {
      // These requests share their cookies with the page, so the goods lie in the cart that the
      // page shows afterwards.
      await page.request.post('/cart', { form: { product_id, option_id } });
    }
    await page.goto('/');
    await expect(header(page)).toContainText('Harbor Street');
    await page.getByRole('link', { name: 'Change store' }).tap();
    await page.getByRole('article', { name: MILL }).getByRole('button', { name: 'Shop this Store' }).tap();
    await expect(header(page)).toContainText('Mill Park');

    await page.goto('/shop');
    await page.getByRole('button', { name: 'Add to Cart' }).first().tap();
    const panel = page.getByRole('dialog', { name: 'Shopping Cart' });
    await expect(panel.getByText('2 Carts')).toBeVisible();
    await expect(panel.getByRole('heading', { name: 'Other Carts (1)' })).toBeVisible();
    // The last Checkout is that of the other cart, filled at Harbor Street. This is why the
    // question is about what Mill Park lacks of it.
    await panel.getByRole('button', { name: 'Checkout' }).last().tap();
    const question = page.getByRole('dialog', { name: 'Switch Cart Location?' });
    await expect(question).toContainText(`Missing at ${MILL}: Made-to-Measure Wine Crate`);
    await expect(question).toContainText(`Price at ${MILL}: $27.50`);
    await question.getByRole('button', { name: 'Yes, switch location' }).tap();

    await expect(page).toHaveURL(/\/checkout\?cart-id=/);
    // The count in the region's name is of lines and the status is of bottles: one moved here and
    // one added before make a single item with a quantity of 2.
    await page.goto('/cart');
    // The shopper had put another bottle of the same wine into the new cart.
    await expect(page.getByRole('region', { name: `${MILL} (1 Item)` }).getByRole('status')).toHaveText('2');
    // A visitor has no list for later, so what is missing stays where it was.
    await expect(page.getByRole('region', { name: HARBOR }).getByRole('listitem').first()).toContainText('Wine Crate');
  });

  test('a customer buys elsewhere what one store lacks, by keys alone', async ({ page, trouble, consoleErrors }) => {
    test.slow();
    await signIn(page, 'priya@pellworth.example');
    await page.goto('/cart');
    await expect(page.getByRole('button', { name: 'Checkout' })).toHaveCount(2);
    // Tabbing goes on from the focus, so starting in this region leads to the Checkout of Mill
    // Park and not to that of the other cart.
    await page.getByRole('region', { name: MILL }).focus();
    // The pattern allows for a space before the word, but not for names that merely contain it.
    await tabTo(page, /^ ?Checkout/);
    await page.keyboard.press('Enter');
    await tabTo(page, /Continue shopping from/);
    await page.keyboard.press('Enter');
    await expect(header(page)).toContainText('Mill Park');

    await tabTo(page, /I'll pick it up/);
    await page.keyboard.press('Enter');
    await expect(page.getByRole('dialog', { name: 'Missing Products' })).toContainText('Casa Velluro Prosecco');
    await tabTo(page, /Change Location/);
    await page.keyboard.press('Enter');
    await expect(page.getByRole('heading', { name: 'Select Store' })).toBeFocused();
    // Nothing may be marked as missing at the store that the customer is about to choose.
    await expect(page.getByRole('article', { name: HARBOR })).not.toContainText('Not in stock here');
    await tabTo(page, /Shop this Store/);
    // The goods move, though nobody hears of it.
    await trouble('post */update_carts', 'lost');
    // The trouble is set up before this key, since it meets the next call that fits. It goes out
    // beside the page and so leaves the focus where it was.
    await page.keyboard.press('Enter');

    await expect(header(page)).toContainText('Harbor Street');
    // The lost answer shows up as an error in the console. Setting the length empties the very
    // array that the fixture compares at the end, and doing it here lets later errors still fail
    // the journey.
    consoleErrors.length = 0;
    await expect(page.getByText('Casa Velluro Prosecco')).toBeVisible();
    await tabTo(page, /I'll pick it up/);
    await page.keyboard.press('Enter');
    await expect(page.locator('[data-hook=price-descriptors-value-total_amount]')).toBeVisible();
    await page.goto('/cart');
    await expect(page.getByRole('region', { name: `${HARBOR} (3 Items)` })).toContainText('18');
    // Of the two carts at the start one is left: the goods of Mill Park have joined those of
    // Harbor Street.
    await expect(page.getByRole('button', { name: 'Checkout' })).toHaveCount(1);
  });
});

test('the carts of two stores each lead to a checkout of their own', async ({ page }) => {
  await signIn(page, 'priya@pellworth.example');
  for (const [store, product] of [
    [HARBOR, 'Thimblerigg Coastal Gin'],
    [MILL, 'Fenwhistle Harbor Pale Ale'],
  ] as const) {
    await page.goto('/cart');
    await page.getByRole('region', { name: store }).getByRole('button', { name: 'Checkout' }).click();
    const question = page.getByRole('button', { name: /Continue shopping from/ });
    // Only the cart of Mill Park brings up the question. On the round for Harbor Street, waiting
    // for this button would run into the timeout.
    if (store === MILL) await question.click();
    await expect(page.getByRole('heading', { name: 'Order Summary' })).toBeVisible();
    await expect(page.getByRole('listitem').filter({ hasText: product })).toBeVisible();
    await expect(page.locator('[data-hook=cart-line]')).toHaveCount(store === MILL ? 2 : 1);
  }
});

test('a chain whose stores share one cart sells each bottle at the store where it was chosen', async ({ page }) => {
  await signIn(page);
  // The addresses that follow do not name the site again, so the choice has to last beyond this
  // page.
  await page.goto('/?site=one-cart');
  await page.request.post('/cart', { form: { product_id: '6101', option_id: '610111' } });
  await page.goto('/checkout?store=4102');
  await expect(header(page)).toContainText('Mill Park');
  await page.getByRole('button', { name: /I'll pick it up/ }).click();
  // The header says Mill Park, yet the pick-up is at Harbor Street: the bottle stays with the
  // store where it was put into the cart.
  await expect(page.getByRole('button', { name: /^You're picking up/ })).toContainText('18 Harbor Street');

  await page.goto('/shop');
  await page.getByRole('button', { name: 'Add to Cart' }).first().click();
  const panel = page.getByRole('dialog', { name: 'Shopping Cart' });
  await expect(panel.getByText('2 Carts')).toBeVisible();
  await panel.getByRole('button', { name: 'Checkout' }).last().click();
  await page.getByRole('button', { name: `Continue shopping from ${HARBOR}` }).click();
  await page.getByRole('button', { name: 'Pay', exact: true }).click();
  await expect(page.getByText(`From ${HARBOR} at 18 Harbor Street`)).toBeVisible();
  await page.goto('/cart');
  // Paying takes only the goods of Harbor Street; the bottle added at Mill Park is still waiting
  // in its own cart.
  await expect(page.getByRole('region', { name: MILL })).toBeVisible();
  await expect(page.getByRole('region', { name: HARBOR })).toHaveCount(0);
});
