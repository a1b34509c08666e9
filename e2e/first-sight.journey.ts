/*
 * Compares what a page shows before its scripts run with what it shows afterwards, so that text
 * neither changes nor jumps. The product list is measured in a context without JavaScript and
 * again when fully opened; other pages are judged by the layout shifts that the browser records.
 */
import type { Page } from 'playwright/test';
import { openFully } from './shopper';
import { expect, test } from './store';

interface Placed {
  readonly text: string;
  readonly place: readonly [left: number, top: number];
}

const placed = (page: Page, selector: string): Promise<Placed[]> =>
  page.locator(selector).evaluateAll((elements) =>
    elements.map((element) => {
      const { left, top } = element.getBoundingClientRect();
      return { text: element.textContent!.replace(/\s+/g, ' ').trim(), place: [left, top] as const };
    }),
  );

/**
 * PLAIN and LIVE have to find the same products in the same document order, since the two lists
 * are compared index by index.
 */
const PLAIN = '.plain-trail a:last-child, .plain-card-price, .plain-card-name';
const LIVE = 'h1 .current-item, .qz-product-price, [data-hook=qz-product-name]';

for (const width of [360, 1280]) {
  test(`at ${width} pixels, products say the same in the same place before and after they come alive`, async ({
    page,
    browser,
    baseURL,
  }) => {
    const viewport = { width, height: 800 };
    const plainContext = await browser.newContext({ baseURL: baseURL!, viewport, javaScriptEnabled: false });
    const plainPage = await plainContext.newPage();
    await plainPage.goto('/shop?category=wine');
    const plain = await placed(plainPage, PLAIN);
    await plainContext.close();

    await page.setViewportSize(viewport);
    await openFully(page, '/shop?category=wine');
    const live = await placed(page, LIVE);
    expect(live.map(({ text }) => text)).toEqual(plain.map(({ text }) => text));
    // Up to 3 pixels in either direction are let pass: from 100 to 103 is fine, to 104 is not. The
    // texts were compared first, so plain has an entry for each index.
    const moved = live.filter(({ place }, index) =>
      place.some((value, side) => Math.abs(value - plain[index]!.place[side]!) > 3),
    );
    expect(moved).toEqual([]);
  });
}

for (const path of ['/login', '/selections', '/events/smoke-on-the-water-1201', 'a merchant’s page']) {
  test(`nothing moves under the thumb while ${path} comes alive`, async ({ page, platform }) => {
    await page.setViewportSize({ width: 390, height: 800 });
    await openFully(page, path.startsWith('/') ? path : platform.merchantAddress);
    const moved = await page.evaluate(
      () =>
        new Promise<number>((resolve) => {
          const sum = (list: PerformanceObserverEntryList) =>
            resolve(
              list.getEntries().reduce((total, shift) => total + (shift as unknown as { value: number }).value, 0),
            );
          // With buffered set, the observer also gets the shifts from before it existed, which are
          // those of loading. The promise keeps whichever result comes first.
          new PerformanceObserver(sum).observe({ type: 'layout-shift', buffered: true });
          // Without any shift nobody calls back.
          setTimeout(() => resolve(0), 500);
        }),
    );
    expect(moved).toBeLessThan(0.05);
  });
}
