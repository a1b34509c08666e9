/*
 * Checks product pages for what a buyer sees and can do: the layout before and after scripts run,
 * the choice of a size, engravings, and forced system colours. The layout tests measure the same
 * elements twice, once in a context without JavaScript and once on the live page, and compare
 * texts and positions. The other journeys add to the cart and follow the result through a reload
 * or onto the cart page.
 */
import type { Page } from 'playwright/test';
import { openFully, tabTo } from './shopper';
import { expect, test } from './store';

const WORDS = ['.qz-name', '.qz-line', '.qz-now', '.cart-actions-container .qz-button-solid'];
/**
 * The picture is measured but has no text to compare, so it is in this list alone.
 */
const PLACES = [...WORDS, '.qz-product-page-picture img'];

/**
 * The function runs inside the browser, where the constants of this module don't exist, so the
 * selectors are handed over as an argument. Results come back in the order of the lists, which
 * lets two looks be compared by index. A selector that finds nothing makes it throw.
 */
const look = (page: Page) =>
  page.evaluate(
    ([words, places]) => {
      const find = (selector: string) => document.querySelector(`.qz-product-page ${selector}`)!;
      // White space is dropped, so that a different line break or indent in the markup doesn't
      // count as another text.
      const text = (selector: string) => find(selector).textContent!.replace(/\s/g, '');
      const place = (selector: string) => {
        const { left, top, bottom } = find(selector).getBoundingClientRect();
        return [left, top, bottom];
      };
      return { texts: words!.map(text), places: places!.map(place) };
    },
    [WORDS, PLACES],
  );

for (const [width, height, address] of [
  [360, 640, '/shop?product-id=6101'],
  [360, 640, '/product/bourbon/6201'],
  [1280, 800, '/product/lakeside/6521'],
] as const) {
  test(`at ${width} pixels on ${address}, all that one needs to buy shows at once, and stays in its place`, async ({
    page,
    browser,
    baseURL,
  }) => {
    const viewport = { width, height };
    // Without JavaScript the page shows just what the server sent, which is the measure for the
    // live one.
    const plainContext = await browser.newContext({ baseURL: baseURL!, viewport, javaScriptEnabled: false });
    const plainPage = await plainContext.newPage();
    await plainPage.goto(address);
    const plain = await look(plainPage);
    await plainContext.close();

    await page.setViewportSize(viewport);
    await openFully(page, address);
    const live = await look(page);
    expect(live.texts).toEqual(plain.texts);
    // A place counts as moved when its left, top or bottom edge is off by more than 3 pixels: a
    // top of 120 against 122 passes, 120 against 124 does not.
    const moved = live.places.filter((place, at) =>
      place.some((value, side) => Math.abs(value - plain.places[at]![side]!) > 3),
    );
    expect(moved).toEqual([]);
    // The lowest bottom edge decides whether all fits: on a screen 640 pixels high it may be at
    // 640 but not below, since nothing has been scrolled.
    const lowest = Math.max(...live.places.map(([, , bottom]) => bottom!));
    expect(lowest).toBeLessThanOrEqual(height);
  });
}

test('a shopper who wants one of several sizes is led to the choice, and gets what he chose', async ({ page }) => {
  await page.setViewportSize({ width: 360, height: 640 });
  await page.goto('/shop?qz-query=ximorra');
  await page.getByRole('button', { name: 'Add to Cart' }).first().click();
  const sizes = page.getByRole('button', { name: / Bottle Available/ });
  await expect(sizes.first()).toBeFocused();
  // The focus is on the first size already, so one Tab reaches the second and Enter chooses it.
  await page.keyboard.press('Tab');
  await page.keyboard.press('Enter');
  const price = page.getByRole('note', { name: /^Product price/ });
  await expect(price).toHaveText('$41.00');
  await page.getByRole('button', { name: 'Increase quantity' }).click();
  await page.getByRole('button', { name: 'Add To Cart' }).click();
  await expect(page.getByText('In Cart: 2 Bottles')).toBeVisible();

  await page.reload();
  await expect(page.getByText('In Cart: 2 Bottles')).toBeVisible();
  // The price of the chosen size returns as well, so the reload has not fallen back to another
  // one.
  await expect(price).toHaveText('$41.00');
  await expect(page.locator('[data-hook=qz-shopping-cart-counter]')).toHaveText('2');
});

test('an engraving goes into the cart as it was typed, also twice, with its price', async ({ page }) => {
  await page.goto('/product/made-yours/6522');
  await page.getByRole('button', { name: 'Wax seal $2.50' }).click();
  // The engraving takes the place of the wax seal chosen just before, which is why the cart must
  // not name the seal at the end.
  await page.getByRole('button', { name: 'Engraving $15.00' }).click();
  await page.getByLabel('First line').fill('For Anna');
  await expect(page.getByRole('note', { name: /^Product price/ })).toHaveText('$87.00');
  await page.getByRole('button', { name: 'Add To Cart' }).click();
  // The button changes its name after the first click, and a second click adds another bottle with
  // the same engraving: 2 × $87.00 = $174.00.
  await page.getByRole('button', { name: 'Added To Cart' }).click();
  await expect(page.getByText('In Cart: 2 Bottles')).toBeVisible();
  await page.goto('/cart');
  await expect(page.getByRole('main')).toContainText('For Anna');
  await expect(page.getByRole('main')).toContainText('$174.00');
  await expect(page.getByRole('main')).not.toContainText('Wax seal');
});

test('where the system chooses the colours, one sees what has the focus and which size is chosen', async ({ page }) => {
  // Forced colours replace those of the style sheet, so focus and choice have to be told apart by
  // what is left, here an outline and a system background.
  await page.emulateMedia({ forcedColors: 'active' });
  await page.goto('/product/ximorra-reserva/6103');
  const sizes = page.getByRole('button', { name: / Bottle Available/ });
  await expect(sizes.first()).toHaveAttribute('aria-pressed', 'true');
  await tabTo(page, /Bottle Available/);
  await expect(sizes.first()).toHaveCSS('outline-style', 'solid');
  // The first size is the pressed one, so the first two backgrounds compare a chosen with an
  // unchosen button.
  const [chosen, other] = await sizes.evaluateAll((all) => all.map((size) => getComputedStyle(size).backgroundColor));
  expect(chosen).not.toBe(other);
});
