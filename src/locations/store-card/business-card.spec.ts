/*
 * Renders the card in a real browser page and checks it by what a shopper can see, click and read.
 * Each test mounts the card with `show` and then changes inputs through `give`, so the later steps
 * of a test build on the inputs set earlier. Network answers are played by `recordRequests`, which
 * also lets a test count what was asked.
 */
import { expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { openPage, recordRequests, refusal, sampleProduct, show, success } from '../../core/testing';
import { BusinessCardComponent } from './business-card.component';

/**
 * Only Monday gets these hours in the store below; one open day is enough for the card to show
 * hours.
 */
const DAY = { opening: '10:00', closing: '21:00' };
/**
 * The coordinates are longitude first, then latitude, the reverse of how `nearTo` is written in
 * the first test.
 */
const business = {
  id: 7,
  name: 'Pellworth',
  merchant_type: 'Beer, Wine, and Liquor Stores',
  address: { street_address: '1 Pier #5', city: 'Ellery', location: { coordinates: [-73.87, 41.04] } },
  phone_number: '914 555 0141',
  business_hours: { mon: DAY },
  accept_orders: true,
  offer_types: ['pickup', 'delivery'],
};

it('shows at a glance how far a store is, when it opens and what it offers', async () => {
  const { element, give } = show(BusinessCardComponent, {
    business: { ...business, display_name: 'The Pier' },
    index: 0,
    shouldShowBusinessHours: true,
    nearTo: { lat: 41.05, lng: -73.87 },
  });
  await expect.element(page.getByRole('heading', { name: 'Business name: The Pier' })).toBeVisible();
  // Both points share a longitude and lie 0.01 degrees of latitude apart (41.05 and 41.04), which
  // is about 1.11 km or 0.69 miles.
  await expect.element(page.getByText('0.69 mi')).toBeVisible();
  // The word for the day is left open, so the check doesn't depend on the weekday on which the
  // test runs.
  await expect.element(page.getByLabelText(/^Open \w+ 10:00 AM - 9:00 PM$/)).toBeVisible();
  expect([...element.querySelectorAll('.qz-offers li')].map((offer) => offer.textContent)).toEqual([
    'Pick up',
    'Delivery',
  ]);
  // The store has no map link of its own yet, so this one is a search for the address. The `#` has
  // to arrive as `%23`: unescaped it would start the fragment and cut the query off after "1
  // Pier".
  const directions = page.getByRole('link', { name: 'Directions to The Pier' });
  await expect
    .element(directions)
    .toHaveAttribute('href', expect.stringMatching(/\?api=1&query=1%20Pier%20%235%2C%20/));

  // Without a phone number the directions are the only link left, which lets the next check ask
  // for a link without naming it.
  give({
    business: { ...business, reviews_services: { google_map_url: 'https://maps.example/p' }, phone_number: null },
  });
  await expect.element(page.getByRole('link')).toHaveAttribute('href', 'https://maps.example/p');
  // A day that opens and closes at 00:00 counts as closed, and since it is the only day, the card
  // drops the hours.
  give({ business: { ...business, business_hours: { mon: { opening: '00:00', closing: '00:00' } } } });
  await expect.element(page.getByLabelText(/^Open /)).not.toBeInTheDocument();
});

it('tells which part of it was clicked', async () => {
  const told: string[] = [];
  const { give } = show(BusinessCardComponent, {
    business,
    index: 1,
    withStoreDetailsExpansion: true,
    onSelect: () => told.push('select'),
    onPeek: () => told.push('peek'),
    onFocusLocation: () => told.push('focus'),
  });
  // "Shop" is the default of `accessorKeyword`.
  const select = page.getByRole('button', { name: 'Shop this Store' });
  await select.click();
  await page.getByRole('button', { name: /on the map$/ }).click();
  await page.getByRole('button', { name: 'Store details' }).click();
  // No peek stands between select and focus, so the click on the select button doesn't reach the
  // host's own listener.
  expect(told).toEqual(['select', 'focus', 'peek', 'peek']);
  await expect.element(page.getByText('Contact us')).toBeVisible();

  // Either value alone would keep the button: it goes because the map is a connected one and the
  // store isn't integrated.
  give({ isConnectedStoreMap: true, isIntegrated: false });
  await expect.element(select).not.toBeInTheDocument();
  // The connected map is switched off again, so that being the current store is now the sole
  // reason for the missing button.
  give({ isConnectedStoreMap: false, isCurrent: true, shouldShowFocusLocation: false });
  await expect.element(page.getByText('SHOPPING FROM:')).toBeVisible();
  // Can be checked without waiting, because the text awaited just before shows that the new inputs
  // are already rendered.
  expect(select.query()).toBeNull();
  await expect.element(page.getByRole('button', { name: /on the map$/ })).not.toBeInTheDocument();
});

it('lists its products once it is opened, the best stocked first, and tries again after a failure', async () => {
  openPage();
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  // Holds a single refusal. Once it has been popped, every further request gets the products.
  const answers = [refusal('Closed for today')];
  const products = [
    sampleProduct('Gone', { quantity: 0 }),
    sampleProduct('Few', { quantity: 2 }),
    sampleProduct('Many'),
  ];
  const requests = recordRequests(() => answers.pop() ?? success({ products }));
  const { give } = show(BusinessCardComponent, { business, leanProducts: products, shouldShowProducts: true });
  // Having lean products isn't enough to fetch: the card is still closed.
  expect(requests).toEqual([]);

  give({ isPeeked: true });
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect.element(page.getByRole('heading', { name: 'Gone' })).toBeVisible();
  // The store's name is a heading of the same level, which is why it leads the expected list.
  const names = page.getByRole('heading', { level: 3 }).elements();
  expect(names.map(({ textContent }) => textContent.trim())).toEqual(['Pellworth', 'Many', 'Few', 'Gone']);
  give({ isPeeked: false });
  give({ isPeeked: true });
  await expect.element(page.getByRole('heading', { name: 'Many' })).toBeVisible();
  // The refused request and the retry. Reopening added none, since the products were already
  // there.
  expect(requests).toHaveLength(2);
  expect(requests[1]!.query).toContainEqual(['merchant_ids[]', '7']);
});

// Of three lines the second is out of stock, leaving 2/3. The first costs 3 × $12.10 = $36.30; the
// third counts as in stock, but its option isn't known to the store and adds nothing.
it("counts what it has of the shopper's cart", async () => {
  const product = sampleProduct('House Red', { price: 12.1 });
  const cartProducts = [
    { product, option_id: 'House Red', quantity: 3 },
    { product, option_id: 'House Red', quantity: 1, out_of_stock: true },
    { product, option_id: 'unknown here', quantity: 4 },
  ];
  const { give } = show(BusinessCardComponent, { business, cartProducts });
  await page.getByRole('button', { name: 'Available items from cart (2/3) $36.30' }).click();
  await expect.element(page.getByText('x3')).toBeVisible();
  // The line with the unknown option, priced at 0 by the fallback in `optionOfItem`.
  await expect.element(page.getByText('$0.00')).toBeVisible();
  // An empty cart still shows the button, with zeros.
  give({ cartProducts: [] });
  await expect.element(page.getByRole('button', { name: '(0/0) $0.00' })).toBeVisible();
});
