/*
 * Drives the rendered shop results in a real browser and checks links, dialogs, focus and text
 * instead of the component's fields. Most cases go through one helper, which sets configuration
 * and address first and renders afterwards, because the component reads the address while it is
 * constructed and its inputs once at init. Whatever a case leaves out falls back to a full page of
 * 18 products with filters on. The last group also renders the storage title by itself and feeds
 * it through the cart service.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { CartService } from '../../core/cart/cart.service';
import { openPage, recordRequests, show, success } from '../../core/testing';
import { ReleaseFromStorageTitleComponent } from './release-from-storage-title.component';
import { SearchResultsComponent } from './search-results.component';

const products = (count: number) =>
  Array.from({ length: count }, (_, index) => ({ id: String(index + 1), name: `Bottle ${index + 1}` }));

/**
 * Exact, because a name is otherwise matched as a part of the whole, and "Page 1" would fit "Page
 * 10" too.
 */
const link = (name: string) => page.getByRole('link', { name, exact: true });

interface Visit {
  readonly address?: string;
  readonly found?: number;
  /**
   * Raw text that replaces the JSON built from `found`, so that a case can hand over something
   * that does not parse.
   */
  readonly results?: string;
  readonly steps?: readonly object[];
  readonly banners?: string;
  readonly behavior?: object;
  readonly portfolioMode?: boolean;
}

/** The page as the server hands it over: everything as JSON text. */
function open({ address = '?', found = 18, results, steps = [], banners, behavior, portfolioMode }: Visit) {
  // Filters are on unless `behavior` says otherwise, as its spread comes last. That decides the
  // page size: 18 with filters, 20 without.
  openPage({ portfolioMode, behaviorConfig: { show_search_filters: true, ...behavior } }, address);
  show(SearchResultsComponent, {
    merchantId: '412',
    searchResults: results ?? JSON.stringify({ products: products(found), promo_banners: [{ id: 1 }] }),
    searchParams: JSON.stringify(steps),
    promoBanners: banners,
  });
}

/**
 * The failing expectation makes `waitFor` try again until a first product is rendered; the name of
 * its element then tells the view.
 */
const shownView = () =>
  vi.waitFor(() => {
    const cell = document.querySelector('qz-product-item, qz-product-item-row');
    expect(cell).not.toBeNull();
    return cell!.localName === 'qz-product-item' ? 'tiles' : 'list';
  });

// Requests are answered with an empty list, so what a case finds on the page comes from its
// inputs, configuration and address.
beforeEach(() => {
  recordRequests(() => success([]));
});

// A page counts as full with up to four products missing. With filters 18 - 4 = 14, so 14 products
// go on and 13 do not; without filters 20 - 4 = 16 still go on. The page number is rounded down: a
// skip of 20 at size 18 gives floor(20 / 18) = 1, shown as "Page 2".
it.each([
  { found: 18, address: '?', current: 'Page 1', goesOn: true },
  { found: 14, address: '?skip=20', current: 'Page 2', goesOn: true },
  { found: 13, address: '?skip=18', current: 'Page 2', goesOn: false },
  { found: 16, address: '?skip=40', behavior: { show_search_filters: false }, current: 'Page 3', goesOn: true },
  { found: 0, address: '?skip=18', current: 'Page 2', goesOn: false },
])('knows with $found products at $address whether more follow', async ({ current, goesOn, ...visit }) => {
  open(visit);
  await expect.element(link(current)).toHaveAttribute('aria-current', 'page');
  expect(page.getByRole('link', { name: 'Next page' }).elements()).toHaveLength(goesOn ? 1 : 0);
  // The closing words belong under a last page that holds products. An empty page has its own
  // message, hence the test of `found`.
  expect(page.getByText('No more products').elements()).toHaveLength(goesOn || !visit.found ? 0 : 1);
});

// The first valid value wins, in the order address, stored choice, configuration. In the first
// case "crisp" is no view and is passed over, so "list" from the address beats the stored "tiles".
// With "xyz" and "abc" neither is valid, and the default "tiles" stays.
it.each([
  { address: '?style=crisp&style=list', stored: 'tiles', expected: 'list' },
  { address: '?', stored: 'list', expected: 'list' },
  { address: '?', behavior: { use_list_as_default_view_type: true }, expected: 'list' },
  { address: '?style=xyz', stored: 'abc', expected: 'tiles' },
  { address: '?style=xyz', stored: 'list', expected: 'list' },
])('shows $expected at $address with "$stored" chosen before', async ({ stored, expected, ...visit }) => {
  // Has to be stored before rendering, since the component fetches the choice during init.
  if (stored) localStorage.setItem('defaultViewType', stored);
  open(visit);
  expect(await shownView()).toBe(expected);
});

it('says what was not found, and never that a failed search found nothing', async () => {
  const steps = [
    { title: 'wine', url: '/shop?category=wine', query: { views: 'wine' } },
    { title: 'red_wine', url: 'javascript:alert(1)', query: {} },
  ];
  open({ found: 0, steps });
  await expect.element(page.getByText(`We couldn't find any results for "Wine > Red Wine"`)).toBeVisible();
  await expect.element(link('Navigate to search results for wine')).toHaveAttribute('href', '/shop?category=wine');
  // Angular puts "unsafe:" before a `javascript:` address that is bound to `href`, so the link is
  // still there but its script does not run.
  expect(link('Navigate to search results for red_wine').element().getAttribute('href')).toMatch(/^unsafe:/);

  // The page before was full, and nobody could know that it was the last one.
  open({ found: 0, steps, address: '?skip=36&category=wine' });
  // A skip of 36 at size 18 is the third page, index 2, so the way back is (2 - 1) * 18 = 18. The
  // other parameters of the address have to survive.
  await expect
    .element(link('Back to the previous page'))
    .toHaveAttribute('href', expect.stringMatching(/\?skip=18&category=wine$/));

  // Text cut off in the middle cannot be parsed. That must show as a failure, not as a search
  // without results.
  open({ results: '{"products":' });
  await expect.element(page.getByRole('alert')).toHaveTextContent('The products could not be loaded.');
});

it('prefers the banners that the page brings itself, unless they are unreadable', async () => {
  // An empty list is still an answer: it replaces the banner that came with the results, so no
  // slider appears.
  open({ banners: '{"promo_banners":[]}' });
  await shownView();
  expect(document.querySelector('qz-slider-wrapper')).toBeNull();
  // Unreadable text counts as not given, and the one banner from the results comes back.
  open({ banners: '{"promo' });
  await vi.waitFor(() => expect(document.querySelectorAll('qz-slider-wrapper')).toHaveLength(1));
});

it('opens filters and orders over the page of a phone, and gives the focus back', async () => {
  await page.viewport(360, 800);
  open({});
  const filters = page.getByRole('dialog', { name: 'Filters' });
  // Both ways to close run through the same steps, so the check at the start of the second round
  // also proves that Escape closed the dialog. The click is moved near the corner because it would
  // otherwise aim at the middle of the button.
  for (const close of [
    () => userEvent.keyboard('{Escape}'),
    () => page.getByRole('button', { name: 'Dismiss product filter modal' }).click({ position: { x: 5, y: 5 } }),
  ]) {
    await expect.element(filters).not.toBeInTheDocument();
    await page.getByRole('button', { name: 'Filters' }).click();
    await expect.element(filters).toBeVisible();
    await close();
  }
  await expect.element(page.getByRole('button', { name: 'Filters' })).toHaveFocus();

  await page.getByRole('button', { name: 'Sort options' }).click();
  await expect.element(page.getByRole('link', { name: 'Name: A to Z' })).toBeVisible();
  await userEvent.keyboard('{Escape}');
  await expect.element(page.getByRole('button', { name: 'Sort options' })).toHaveFocus();
});

describe('goods in storage', () => {
  // The `list_name` of the last step is what marks the results as goods in storage.
  const steps = [{ title: 'stored_items', url: '/shop', query: { list_name: 'stored_items' } }];

  it('wait until the terms are known, and come as a list', async () => {
    // Asks for tiles on purpose: the view for releasing goods overrules the address and is a list.
    open({ address: '?style=tiles', found: 2, steps, portfolioMode: true });
    await expect.element(page.getByRole('status', { name: 'Loading products' })).toBeVisible();
    // Set only after the loading state has been seen, so the page has to notice terms that arrive
    // late.
    window.qzGlobalConfig!.supplyLinkData = { entity_metadata: { allow_bill_and_store_release: true } };
    expect(await shownView()).toBe('list');
    await expect.element(page.getByText('Release From Storage: 0 Items')).toBeVisible();
  });

  it('can be checked out once some have been chosen', async () => {
    openPage();
    show(ReleaseFromStorageTitleComponent);
    const release = page.getByRole('button', { name: 'Release from storage' });
    await expect.element(release).toBeDisabled();

    // One cart line with a quantity of 6 is expected to read "1 Item": lines are counted, not
    // units.
    const items = [{ product: { id: '1' }, option_id: 'a', quantity: 6 }];
    const cart = { id: 77, cart_type: '412-release_from_storage', items };
    TestBed.inject(CartService).setCartContentFromResponse([cart]);
    await expect.element(page.getByText('Release From Storage: 1 Item')).toBeVisible();
    await expect.element(release).toBeEnabled();
  });
});
