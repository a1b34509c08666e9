/*
 * Listens to what a merchant's trackers are told while a bottle, tickets and a club are bought in
 * the shop's frame on his page. Functions put in place of the trackers send each call out of the
 * browser into one list, in which the events of the page land as well. The recording must be set
 * up before the page is opened, since it works only on what loads afterwards. At the end, the list
 * is searched for traces of the buyer.
 */
import type { Page } from 'playwright/test';
import type { AnalyticsManager } from '../src/core/analytics/analytics-manager';
import { signInWith } from './shopper';
import { expect, test } from './store';

type Shop = Window & { readonly ostrelElements: { readonly analyticsManager: AnalyticsManager } };
type Recorder = Window & { note(kind: string, text: string): void; gtag?: unknown; fbq?: unknown };

/** Gives the merchant's page trackers, and notes what they and the page's own scripts get. */
async function recordTrackers(page: Page) {
  const reports: { readonly by: string; readonly data: readonly unknown[] }[] = [];
  // The binding exists in every frame of the page and outlasts navigation. Its first argument
  // tells where the call came from, which is not needed here.
  await page.exposeBinding('note', (_, by: string, text: string) => {
    reports.push({ by, data: JSON.parse(text) as unknown[] });
  });
  // Runs in each frame before the scripts of the page, so the shop finds the trackers already
  // there.
  await page.addInitScript(() => {
    const shop = window as unknown as Recorder;
    // Keeps all arguments of a call in one array: gtag('event', 'purchase', more) is noted by
    // "google" with the data ['event', 'purchase', more].
    const noteAs =
      (by: string) =>
      (...data: unknown[]) =>
        shop.note(by, JSON.stringify(data));
    Object.assign(shop, { gtag: noteAs('google'), fbq: noteAs('facebook') });
    for (const name of ['QZ_addToCart', 'QZ_removeFromCart', 'QZ_purchase', 'QZ_productPage']) {
      // Only the topmost window is its own parent. The events are thus noted on the merchant's
      // page alone, and their detail becomes data[0].
      if (window.parent === window) addEventListener(name, (event) => noteAs(name)((event as CustomEvent).detail));
    }
  });
  await page.route(/web_data/, async (route) => {
    const answer = await route.fetch();
    // Only `analytics` is replaced; the rest of the real answer, with its status and headers, goes
    // through as it came.
    const { data, ...envelope } = (await answer.json()) as { data: object };
    const analytics = { google_tracker_ids: ['G-1'], facebook_pixel_ids: ['P-1'] };
    await route.fulfill({ response: answer, json: { ...envelope, data: { ...data, analytics } } });
  });
  return {
    reports,
    /** What Google hears of goods: the event, and of each sort how many. */
    sales: () =>
      reports.flatMap(({ data: [, event, more] }) => {
        // The list holds the page's events and Facebook's calls too. They drop out here, as their
        // second argument is none of these names.
        if (!/^(add_to_cart|begin_checkout|purchase)$/.test(String(event))) return [];
        const { items = [] } = more as { items?: { name: string; quantity: number }[] };
        // Two tickets give "purchase 2 Coffee and Cognac"; an event without items is just its
        // name, as for the club.
        return [event, ...items.map(({ name, quantity }) => `${quantity} ${name}`)].join(' ');
      }),
  };
}

test("a merchant's trackers hear once of what was sold on his page, and not to whom", async ({ page, platform }) => {
  test.slow();
  const { reports, sales } = await recordTrackers(page);
  await page.goto(`${platform.merchantAddress.replace('localhost', '127.0.0.1')}/lantern#/bar`);
  const inside = page.frameLocator('#ostrel-cart-iframe');
  const pay = async () => {
    // Two clicks must still make one order and one report.
    await inside.getByRole('button', { name: 'Pay', exact: true }).dblclick();
    await expect(inside.getByRole('heading', { name: /we've received your/i })).toBeVisible();
  };

  await page.getByRole('button', { name: 'Add to cart' }).click();
  await page.getByRole('button', { name: /^Cart/ }).click();
  await inside.getByRole('button', { name: 'Increase quantity' }).click();
  await inside.getByRole('button', { name: 'Checkout' }).click();
  await signInWith(page.getByRole('dialog', { name: 'Profile' }));
  await inside.getByRole('button', { name: /I'll pick it up/ }).click();
  // Were the shop to give its frame the same trackers, the page would still be the one that reports.
  const frame = page.frames().find((one) => one.url().includes('widget_mobile'))!;
  // The recording functions exist in the frame too, so a report sent from there would turn up as a
  // surplus entry in the list.
  await frame.evaluate(() => {
    const { analyticsManager } = (window as unknown as Shop).ostrelElements;
    analyticsManager.addGoogleTrackers(['G-1']);
    analyticsManager.addFacebookPixels(['P-1']);
  });
  await pay();
  // Putting the bottle into the cart and raising its quantity are each reported as 1 more, while
  // the checkout and the purchase name the 2 together.
  const bottle = ['add_to_cart 1 Kellnerthal Riesling Trocken', 'add_to_cart 1 Kellnerthal Riesling Trocken'];
  const bottles = ['begin_checkout 2 Kellnerthal Riesling Trocken', 'purchase 2 Kellnerthal Riesling Trocken'];
  await expect.poll(sales).toEqual([...bottle, ...bottles]);

  await inside.getByRole('button', { name: 'Close' }).click();
  await page.getByRole('button', { name: 'Events' }).click();
  await page.getByRole('button', { name: /^Get Tickets .* for Coffee and Cognac/ }).click();
  await inside.getByRole('button', { name: 'Increase number of tickets to 2' }).click();
  await pay();
  await inside.getByRole('button', { name: 'Close' }).click();

  await page.getByRole('button', { name: 'Our Clubs' }).click();
  await page.getByRole('dialog', { name: 'Our Clubs' }).getByRole('button', { name: 'Subscribe Now' }).first().click();
  await pay();
  // The checkout for the tickets begins with 1, and the second is added only there, so the
  // purchase says 2.
  const others = [
    'begin_checkout 1 Coffee and Cognac',
    'purchase 2 Coffee and Cognac',
    'begin_checkout 1 The Fireside Two',
    'purchase',
  ];
  await expect.poll(sales).toEqual([...bottle, ...bottles, ...others]);
  const heard = reports.filter(({ by }) => by === 'QZ_purchase').map(({ data }) => data[0]);
  // Equality covers the whole object, so a further field, such as one about the buyer, would fail
  // here.
  expect(heard.at(-1)).toEqual({ order_id: expect.any(String), affiliation: '4101', total_amount: expect.any(Number) });
  expect(heard).toHaveLength(3);
  // Facebook's calls carry the event's name as their third argument, Google's as their second.
  const sold = reports.filter(({ by, data }) => by === 'facebook' && /Purchase|Subscribe/.test(String(data[2])));
  expect(sold.map(({ data }) => data[2])).toEqual(['Purchase', 'Purchase', 'Subscribe']);
  // A port may be any number.
  const words = JSON.stringify(reports).replace(/(?::|%3A)\d+\b(?=[/%])/g, '');
  // A port such as 55512 would match though nothing had been told, so the ports are cut out of the
  // addresses first.
  expect(words).not.toMatch(/nora|ashdown|lighthouse|foundry|4242|555|@/i);
});
