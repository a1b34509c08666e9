/*
 * Rebuilds the body of a page under the shop's elements and checks that they go on working. A
 * table holds the ways of rebuilding, each run inside the browser, and each gets a test that buys
 * a bottle after it. Two further journeys look at what could be lost on the way: words being
 * typed, and requests still waiting for their answer.
 */
import type { Page } from 'playwright/test';
import { callFrom, openMerchantPage, untilReady } from './merchant-page';
import { openFully } from './shopper';
import { expect, test } from './store';

// Pages that a journey serves itself count as pages of the internet, and the sample store is on this machine.
test.use({ permissions: ['local-network-access'] });

/** What scripts of merchants' pages do to the body, mostly without a word to anyone. */
const REBUILDINGS: Readonly<Record<string, () => void>> = {
  'takes everything out and puts it back later': () => {
    // The list of child nodes is live and would be empty after the next line, so it is copied into
    // an array first.
    const parts = [...document.body.childNodes];
    document.body.replaceChildren();
    setTimeout(() => document.body.append(...parts), 50);
  },
  'writes its own markup again': () => void (document.body.innerHTML += '<p>One more thing.</p>'),
  'takes a new body and only what it knows': () => {
    const next = document.createElement('body');
    // Header and main are moved into the new body, and whatever else the old one held leaves the
    // document with it.
    next.append(...document.querySelectorAll('header, main'));
    document.body.replaceWith(next);
  },
};

const riesling = (page: Page) => page.getByRole('listitem').filter({ hasText: 'Kellnerthal' });

for (const [name, rebuild] of Object.entries(REBUILDINGS)) {
  test(`a page that ${name} still sells`, async ({ page, platform }) => {
    await page.goto(platform.merchantAddress);
    const add = riesling(page).getByRole('button', { name: 'Add to cart' });
    await expect(add).toBeVisible();
    // The function is sent to the browser as source text, so the ones in the table may use nothing
    // from this module.
    await page.evaluate(rebuild);
    const sold = page.waitForResponse((response) => response.url().includes('update_carts'));
    await add.click();
    // The origin is compared in its encoded form, app%3A%2F%2F, as it stands in the body of the
    // request.
    expect((await sold).request().postData()).toContain(`client_origin=${encodeURIComponent('app://')}`);
    await page.reload();
    await expect(riesling(page)).toContainText('1 Bottle');
  });
}

test('what somebody was typing is there again once a page has put it back', async ({ page }) => {
  await openFully(page, '/#newsletter');
  const [search, email] = [page.getByLabel('Search for anything'), page.getByLabel('Email *')];
  await email.fill('ida@pellworth.example');
  await search.fill('a wine for fish');
  await page.evaluate(REBUILDINGS['takes everything out and puts it back later']!);
  await expect(search).toHaveValue('a wine for fish');
  await expect(email).toHaveValue('ida@pellworth.example');
});

test('what a rebuilt page was asking is asked again, but nothing is done twice', async ({ page, platform }) => {
  await openMerchantPage(page, platform);
  await untilReady(page);
  const asked: string[] = [];
  await page.route('**/api/v1/web_data/**', async (route) => {
    asked.push(route.request().method());
    // The first two requests are noted and left hanging, so they are still open when the page is
    // rebuilt. From the third on they go through.
    if (asked.length > 2) await route.continue();
  });
  const call = (method: string) => callFrom(page, 'SDK_doJSON', { method, url: 'web_data/3101.json' });
  // Neither call is awaited here, since both can finish only after the rebuilding below.
  const answers = [call('GET'), call('POST')];
  await expect.poll(() => asked).toHaveLength(2);
  // Appending nodes that are already there takes each out and puts it in again, which is enough to
  // disconnect the elements for a moment.
  await page.evaluate(() => document.body.append(...document.body.childNodes));
  // The GET gets its answer from a second request. The POST fails with status 0, because repeating
  // it might do the same thing twice.
  expect(await Promise.all(answers)).toMatchObject([{ result: 0 }, { reason: { status: 0 } }]);
  // Which of the first two leaves the browser first is its own affair.
  expect(asked.sort()).toEqual(['GET', 'GET', 'POST']);
});
