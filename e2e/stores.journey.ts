/*
 * Checks how stores are found around a place: buying from one by keys alone, how often a moving
 * map asks for stores, and the page of a single store. The journey with the moving map turns each
 * request for stores into a short text, such as a latitude and a radius, and compares the list of
 * them at the end.
 */
import type { Page } from 'playwright/test';
import { expect, test } from './store';

const AROUND = '/stores/around/7301';

/** The places around which the page asks for stores, in their order. */
const askedFor = (page: Page): string[] => {
  // Callers get this array while it is still empty, and it goes on filling, so it must be called
  // before the page is opened.
  const asked: string[] = [];
  page.on('request', (request) => {
    const { pathname, searchParams } = new URL(request.url());
    if (!pathname.endsWith('supply_chain/merchants')) return;
    const [lat, radius] = ['lat', 'radius'].map((key) => Number(searchParams.get(`entities_params[${key}]`)));
    // Rounding keeps small shifts out of the comparison: a latitude of 41.0389 and a radius of
    // 15,200 metres become "41.04 within 15 km".
    asked.push(`${lat!.toFixed(2)} within ${Math.round(radius! / 1000)} km`);
  });
  return asked;
};

test('a shopper finds a maker’s bottles around him and buys one, by keys alone on a small phone', async ({ page }) => {
  await page.setViewportSize({ width: 360, height: 640 });
  await page.goto('/stores');
  await page.getByRole('link', { name: 'Who has something from Thimblerigg?' }).press('Enter');
  await page.getByRole('button', { name: 'Store list' }).press('Enter');
  const card = page.getByRole('article', { name: 'Pellworth Cellars Mill Park' });
  const name = card.getByRole('button', { name: 'Business name' });
  await expect(card).toContainText('mi');
  await name.press('Enter');
  await expect(name).toHaveAttribute('aria-expanded', 'true');
  const gin = card.getByRole('listitem').filter({ hasText: 'Thimblerigg Coastal Gin' });
  await gin.getByRole('button', { name: 'Add To Cart' }).press('Enter');
  await expect(page.getByRole('dialog', { name: 'Shopping Cart' })).toContainText('Thimblerigg Coastal Gin');
  await page.keyboard.press('Escape');

  // The map has moved to the store and sorts the list anew; whoever works by keys goes on where he was.
  await name.focus();
  // The button is looked up through its card's label, so it stands for the same store wherever the
  // sorting puts it.
  await expect(page.getByRole('article').first()).toHaveAttribute('aria-label', 'Pellworth Cellars Mill Park');
  await expect(name).toBeFocused();
});

test('a map that moves asks once for each place, and for nothing when it comes nearer', async ({ page }) => {
  const asked = askedFor(page);
  await page.goto(AROUND);
  const map = page.getByRole('region', { name: 'Map' });
  await expect(map.getByRole('button', { name: 'The Lantern Room' })).toBeVisible();
  // Absent at first, this store can only appear once the map covers more ground.
  await expect(map.getByRole('button', { name: 'The Far Lamp' })).toHaveCount(0);

  const zoomOut = map.getByRole('button', { name: 'Zoom out' });
  await zoomOut.click();
  await zoomOut.click();
  await expect(map.getByRole('button', { name: 'The Far Lamp' })).toBeVisible();
  await map.press('ArrowUp');
  // One request on opening, one for both clicks on Zoom out together, and one for the move north.
  await expect.poll(() => asked).toHaveLength(3);
  await map.getByRole('button', { name: 'Zoom in' }).click();
  // That nothing is sent cannot be polled for, so the journey waits a fixed time and then compares
  // the whole list.
  await page.waitForTimeout(3500);
  // The second entry keeps the latitude and takes a radius from 20 to 99 km; the third may be any,
  // as the arrow key moves the centre.
  expect(asked).toEqual([
    '41.04 within 15 km',
    expect.stringMatching(/^41\.04 within [2-9]\d km$/),
    expect.any(String),
  ]);
});

test('the header leads to the store’s page with its hours, telephone and map', async ({ page }) => {
  await page.goto('/');
  await page.getByRole('link', { name: 'Shopping at Harbor Street' }).click();
  await expect(page.getByRole('link', { name: 'Store Phone Number: (914) 555 - 0141' })).toBeVisible();
  await expect(page.getByRole('table', { name: 'Business Hours Table' })).toBeVisible();
  await expect(page.frameLocator('iframe').getByRole('heading')).toHaveText(
    '18 Harbor Street, Ellery Harbor, NY 10987',
  );
});
