/*
 * Walks through the embedded store locator as a shopper meets it on a merchant's page, looking
 * into its iframe for cards, rows and the map. Two journeys open it by address through one helper,
 * which waits for the first store's card before it hands back the frame; the third opens it with
 * the page's own button. Listeners on the page gather the requests that matter, so they are set up
 * before the page is opened.
 */
import type { FrameLocator, Page } from 'playwright/test';
import { expect, test } from './store';

test.use({ permissions: ['local-network-access'] });

const LARGE_CHAIN = 'chain=4300';

const openLocator = async (page: Page, address: string): Promise<FrameLocator> => {
  await page.goto(address);
  const locator = page.frameLocator('#ostrel-store-locator-iframe');
  // The card of the first store.
  await expect(locator.getByRole('group', { name: 'Store option' })).toBeVisible({ timeout: 20_000 });
  return locator;
};

test('on a phone, one finds a store among 500 by its name, and sees when it is open and how to get there', async ({
  page,
  platform,
}) => {
  await page.setViewportSize({ width: 360, height: 740 });
  const changes: string[] = [];
  // Page events cover the requests of its iframes too. Set up after the locator has opened, this
  // would miss whatever was sent while it loaded.
  page.on('request', (request) => {
    if (request.method() !== 'GET' && request.url().includes('cart')) changes.push(request.url());
  });
  const locator = await openLocator(page, `${platform.merchantAddress}/stores?${LARGE_CHAIN}`);
  const group = locator.getByRole('button', { name: /^\d+ stores$/ });
  await expect(group.first()).toBeVisible();

  await locator.getByRole('button', { name: 'Search store or address' }).click();
  await locator.getByRole('textbox').fill('vallejo 17');
  await locator.getByRole('textbox').press('Enter');
  const row = locator.getByRole('listitem').filter({ hasText: 'Vallejo Sands 17' });
  // The list is as high as the frame, whose end lies below what a phone shows of the page.
  await page.mouse.wheel(0, 400);
  await row.getByRole('button').click();
  // A name given as a string matches in part, so it is `expanded: false` that picks the card's
  // collapsed button here.
  const card = locator.getByRole('button', { name: 'Saltmarsh Vallejo Sands 17', expanded: false });
  await expect(card).toBeVisible();
  await expect(locator.getByRole('button', { name: 'Saltmarsh Vallejo Sands 17', exact: true }).first()).toBeVisible();

  await card.press('Enter');
  await expect(locator.getByRole('table', { name: 'Store Hours' })).toBeInViewport();
  // The name stands percent-encoded in the link, with its space as %20.
  await expect(locator.getByRole('link', { name: 'Directions' })).toHaveAttribute('href', /Vallejo%20Sands/);
  expect(changes, 'looking at stores changes no cart').toEqual([]);
});

test('who looks for a bottle sees the stores that have it, moves on with the map, and goes to buy it', async ({
  page,
  platform,
}) => {
  const asked: string[] = [];
  page.on('request', (request) => {
    // Suggestions are fewer.
    if (/supply_chain\/merchants.*limit=40/.test(request.url())) asked.push(request.url());
  });
  const locator = await openLocator(page, `${platform.merchantAddress}/stores?${LARGE_CHAIN}&product=6112`);
  const map = locator.getByRole('region', { name: 'Map' });
  await expect(locator.getByText('1 item')).toBeVisible();
  // The list is never emptied, so the counts add up: 1 on opening, 2 after the search around a
  // place, 3 after the drag. Polling is needed because a request may go out later than the text
  // appears.
  await expect.poll(() => asked.length).toBe(1);

  // Drawn up, the card can be closed again.
  const card = locator.getByRole('group', { name: 'Store option' }).getByRole('button').first();
  await card.click();
  await expect(card).toHaveAttribute('aria-expanded', 'true');
  await card.click();
  await expect(card).toHaveAttribute('aria-expanded', 'false');

  // Around a place.
  await locator.getByRole('textbox').fill('15 chapel');
  await locator.getByRole('button', { name: /15 Chapel Street/ }).click();
  await expect(locator.getByRole('button', { name: /^Saltmarsh Sutbury/, expanded: false })).toBeVisible();
  await expect.poll(() => asked.length).toBe(2);

  // One load for a whole drag, and none for what the page itself does.
  const { x, y } = (await map.boundingBox())!;
  // The box is measured from the main page's viewport, as the mouse is, so the corner of a map
  // inside the frame can be used as it stands. The drag goes 100 pixels left and 100 up, in 8
  // moves while the button is down.
  await page.mouse.move(x + 700, y + 300);
  await page.mouse.down();
  await page.mouse.move(x + 600, y + 200, { steps: 8 });
  await page.mouse.up();
  await expect.poll(() => asked.length).toBe(3);

  await locator
    .getByTitle(/^Saltmarsh Sutbury/)
    .first()
    .click();
  await expect(locator.getByRole('button', { name: /Whitlow Sound/ })).toBeVisible();
  // This looks once and does not wait: by the time the bottle is visible, opening a store from its
  // marker must have added no fourth request.
  expect(asked).toHaveLength(3);
  await locator.getByRole('button', { name: /Whitlow Sound/ }).click();
  // The dialog is looked for in the merchant's page and not in the frame, where the bottle was
  // chosen.
  await expect(page.getByRole('dialog', { name: 'Product' })).toContainText('Whitlow Sound Sauvignon Blanc');
});

test('the Escape key closes the locator from within its frame, and leads back to the button', async ({
  page,
  platform,
}) => {
  await page.goto(platform.merchantAddress);
  const opener = page.getByRole('button', { name: 'Find a store' });
  await opener.press('Enter');
  // Pressing a key on a control inside the frame puts the focus there first, so the key starts in
  // the frame's document and not in the page's.
  await page
    .frameLocator('#ostrel-store-locator-iframe')
    .getByRole('button', { name: 'Close', exact: true })
    .press('Escape');
  await expect(opener).toBeFocused();
});
