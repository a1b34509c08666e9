/*
 * Checks pages made of the store's own content: that the first page does not move when its code
 * takes over, that its rows lead to products and the cart, and that buttons in the store's markup
 * do what they announce. The first check compares two loads, one with the scripts blocked and one
 * with them.
 */
import { openFully } from './shopper';
import { expect, test } from './store';

for (const width of [360, 768, 1280]) {
  test(`the first page stands still while it comes alive, at ${width} pixels`, async ({ page, consoleErrors }) => {
    await page.setViewportSize({ width, height: 800 });
    // Runs in every new document before its own scripts, so the second load starts with an empty
    // list; buffered also reports shifts from before the observer.
    await page.addInitScript(() => {
      const shifts: number[] = [];
      Object.assign(window, { shifts });
      new PerformanceObserver((list) => {
        for (const entry of list.getEntries()) shifts.push((entry as PerformanceEntry & { value: number }).value);
      }).observe({ type: 'layout-shift', buffered: true });
    });
    const places = async () => {
      // Also what lies far below has to be drawn.
      await page.addStyleTag({ content: '.home-part { content-visibility: visible !important }' });
      return page
        .locator('main :is(h1, .container-title-text, .home-promise h2)')
        .evaluateAll((titles) => titles.map((title) => [title.textContent!.trim(), title.getBoundingClientRect().top]));
    };

    // Without its code the page is as the server wrote it.
    const code = '**/*.js';
    await page.route(code, (route) => route.abort());
    await page.goto('/', { waitUntil: 'load' });
    const before = await places();
    await page.unroute(code);
    // Blocked scripts leave errors in the console. They are dropped here, so that those of the
    // load with code remain.
    consoleErrors.length = 0;
    await openFully(page, '/');
    await expect(page.locator('main [data-hook=qz-product-wrapper]').first()).toBeVisible();
    // Taken before the scrolling and before the style is added again, since both may move the
    // layout.
    const shifts = await page.evaluate(() => (window as unknown as { shifts: number[] }).shifts);
    expect(shifts.reduce((sum, value) => sum + value, 0)).toBeLessThan(0.01);
    // What lies far below comes alive when somebody gets there.
    for (const part of await page.locator('.home-part').all()) {
      await part.scrollIntoViewIfNeeded();
      await expect(part.locator('.node-content-wrapper').first()).toBeVisible();
    }
    // The tops are measured from the edge of the window, so both measurements need the same scroll
    // position.
    await page.evaluate(() => window.scrollTo(0, 0));
    const after = await places();
    // Equal titles in equal order come first, because the next line pairs by index. A top that
    // goes from 400 to 403 passes, one at 404 is listed.
    expect(after.map(([title]) => title)).toEqual(before.map(([title]) => title));
    const moved = after.filter(([, top], index) => Math.abs(Number(top) - Number(before[index]![1])) > 3);
    expect(moved).toEqual([]);
  });
}

test('the first page leads to a selection, to a product and into the cart', async ({ page }) => {
  await page.goto('/');
  await page.getByRole('button', { name: 'Winter warmers' }).click();
  await expect(page.getByRole('heading', { name: 'Winter warmers', level: 1 })).toBeVisible();
  await page.goBack();

  const row = page.locator('.home-part', { has: page.getByRole('heading', { name: 'In the window this week' }) });
  await row
    .getByRole('button', { name: /add .*to cart/i })
    .first()
    .click();
  await expect(page.locator('[data-hook=qz-shopping-cart-counter]')).toHaveText('1');
  await row.getByText('Sablewick Single Barrel').click();
  await expect(page).toHaveURL(/\/shop\/.*sablewick/);
  await expect(page.getByRole('heading', { level: 1 })).toContainText('Sablewick Single Barrel');
});

test('markup of the store does what its buttons say, and nothing else', async ({ page }) => {
  await openFully(page, '/content');
  const title = await page.title();
  await expect(page.getByText('Free gin')).toBeVisible();
  // Neither has an address to follow.
  for (const name of ['Win a bottle', 'Win a case']) await page.getByText(name).click();
  expect(await page.title()).toBe(title);
  await page.getByRole('button', { name: 'Rosé & gifts' }).click();
  await expect(page).toHaveURL(/\/shop\?category=gifts$/);
});

test('a button of the store sends a field of the page and says what came of it', async ({ page }) => {
  const messages: string[] = [];
  // Once there is a listener, a dialog has to be answered, or the page stays blocked and the click
  // never ends.
  page.on('dialog', (dialog) => {
    messages.push(dialog.message());
    void dialog.accept();
  });
  await page.goto('/content');
  const button = page.getByRole('button', { name: 'Write me down' });
  await button.click();
  await expect.poll(() => messages).toEqual(['Tell us where to write to.']);
  await page.getByLabel('Your email').fill('ana@wines.test');
  await button.click();
  // The first message is still in the list, so the newest is looked at.
  await expect.poll(() => messages.at(-1)).toBe('You are number 12 on our tasting list.');
});
