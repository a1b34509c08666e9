/*
 * Runs the search box in a browser page, with the server's preview call replaced by promises that
 * the tests settle by hand. `type` fills the field and waits until the request for that text
 * stands in `asked`; `answer` then resolves it, so a test decides which answer comes first.
 * Leaving the page is replaced as well, and the address handed to that spy tells where a search
 * would lead. `asked` and the spy are set up anew before each test.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it, vi, type MockInstance, onTestFinished } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { CustomerManager } from '../../core/customer/customer-manager';
import { CustomerModel } from '../../core/models/customer';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { openPage, show } from '../../core/testing';
import { pageExit } from '../../shared/leave-page';
import { SearchBoxComponent } from './search-box.component';
import type { SearchPreview } from '../../core/rest/answers/catalogue-answers';

let leavePage: MockInstance<typeof pageExit.leave>;

const field = page.getByLabelText('Search for anything');
const magnifier = page.getByRole('button', { name: 'Search' });
/**
 * The path comes without the shop's part: for id 1 the row is expected to lead to
 * `/shop/product/1` on the page's own origin.
 */
const product = (id: number, name: string) => ({ id, name, product_url_path: `/product/${id}` });
/** The previews asked for, by their text; each waits until the test answers it. */
let asked: Map<string, { resolve(preview: SearchPreview): void; reject(failure: Error): void }>;

beforeEach(() => {
  asked = new Map();
  // Nothing really leaves: a true navigation would take the running test away with its page.
  leavePage = vi.spyOn(pageExit, 'leave').mockReturnValue(true);
  vi.spyOn(TestBed.inject(VornNetService), 'getSearchPreview').mockImplementation(((_: unknown, text: string) => {
    // Kept by text, so a second request for the same text would replace the handles of the first.
    return new Promise<SearchPreview>((resolve, reject) => asked.set(text, { resolve, reject }));
  }) as never);
});

const open = () => show(SearchBoxComponent, { merchantId: '7', shopPage: '/shop/' });

/**
 * Filling replaces the whole text at once. Each call in a test needs a text not asked for before,
 * since an older entry in `asked` would end the wait immediately.
 */
async function type(text: string): Promise<void> {
  await field.fill(text);
  await vi.waitFor(() => expect([...asked.keys()]).toContain(text));
}

/**
 * The text must have been asked for already, as `type` ensures; otherwise there is nothing to
 * resolve and this throws.
 */
function answer(text: string, preview: SearchPreview): void {
  asked.get(text)!.resolve(preview);
}

it('asks once for what is typed in one go, and shows the latest text, whichever answer arrives last', async () => {
  open();
  // This customer's merchant, 55, comes back below as the third argument, `55_merchant`. Without a
  // customer that argument is undefined, as the phone app's test shows.
  TestBed.inject(CustomerManager).updateCustomer(new CustomerModel({ id: 1, merchant: { id: 55 } }));
  // The keys sent below go to whatever has the focus, so the field must get it first.
  await field.click();
  // The pause that ends the typing passes at the test's word, however slow the machine is.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  await userEvent.keyboard('re');
  // No time passes between the two keys while the clock is faked. A request for `r` alone would
  // show up as another key in `asked`.
  vi.advanceTimersByTime(100);
  vi.useRealTimers();
  await vi.waitFor(() => expect([...asked.keys()]).toEqual(['re']));
  expect(TestBed.inject(VornNetService).getSearchPreview).toHaveBeenCalledWith('7', 're', '55_merchant');

  await type('red');
  // The later request is answered first. The answer for `re` then comes too late and must not
  // replace the row of `red`.
  answer('red', { products: [product(1, 'Red Hill')] });
  answer('re', { products: [product(2, 'Reef Rum')] });
  await expect.element(page.getByRole('link', { name: 'Red Hill search result' })).toBeVisible();
  await expect.element(page.getByRole('status')).toHaveTextContent('1 suggestion');
  await expect.element(page.getByText('Reef Rum')).not.toBeInTheDocument();
});

it('marks in the phone app what was typed, and asks for what can come as the order does', async () => {
  openPage({ isMobileApp: true });
  open();
  await type('re hi');
  expect(TestBed.inject(VornNetService).getSearchPreview).toHaveBeenCalledWith('7', 're hi', undefined, 'delivery');
  answer('re hi', { products: [product(1, 'Red Hill')], keywords: [{ name: 'Hills', type: 'keyword' }] });
  const marked = () => Array.from(document.querySelectorAll('.highlighted'), ({ textContent }) => textContent);
  // In the order of the page: the keyword `Hills` gives `Hi`, then the product `Red Hill` gives
  // `Re` and `Hi`. The marks keep the row's capitals although small letters were typed.
  await expect.poll(marked).toEqual(['Hi', 'Re', 'Hi']);
});

it('opens the only product that was found for the submitted text, and else the results', async () => {
  open();
  await type('wine');
  // The keyword does not count against the product: only product rows decide whether there is a
  // single one to open.
  answer('wine', { keywords: [{ name: 'Wine', type: 'keyword' }], products: [product(1, 'House Wine')] });
  await expect.element(page.getByText('House Wine')).toBeVisible();
  await userEvent.keyboard('{Enter}');
  expect(leavePage).toHaveBeenLastCalledWith(`${location.origin}/shop/product/1`);
  await expect.element(page.getByText('House Wine')).not.toBeInTheDocument();

  // The rows on screen still belong to the wine.
  await type('red wine');
  answer('red wine', { products: [product(1, 'House Wine')] });
  await expect.element(page.getByText('House Wine')).toBeVisible();
  // The key follows before the pause that ends the typing, however slow the machine is.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  // The preview still holds the one product found for `red wine`. Its text differs from the
  // submitted one, so Enter must lead to the results and not to the House Wine.
  await field.fill('dry vodka & more');
  await userEvent.keyboard('{Enter}');
  // The slash at the end of `/shop/` is dropped before the query is added, and the text is encoded
  // once.
  expect(leavePage).toHaveBeenLastCalledWith('/shop?qz-query=dry%20vodka%20%26%20more');
  vi.advanceTimersByTime(150);
  vi.useRealTimers();
  // Even after the pause has run out, the submitted text was not asked for: submitting also ends
  // the pending preview.
  expect([...asked.keys()]).toEqual(['wine', 'red wine']);
});

it("shows the results on the shop's site from a merchant's page, and on no page that is none", async () => {
  window.ostrelWidget = { hostName: 'https://shop.test' };
  // Registered before anything can fail, so the global does not leak into the tests that follow.
  onTestFinished(() => void delete window.ostrelWidget);
  // A `data:` address is no place to go to, so it counts as no shop page and the store's site
  // takes over.
  show(SearchBoxComponent, { merchantId: '7', shopPage: 'data:text/html,<h1>Sign in</h1>' });
  await type('gin');
  answer('gin', { keywords: [{ name: 'Gin', params: { basic_category: ['gin'] } }] });
  // A keyword's link has a slash before its query, while the submitted search below has none: the
  // two addresses are built in different places.
  await expect.element(page.getByRole('link')).toHaveAttribute('href', 'https://shop.test/shop/?basic-category=gin');
  await userEvent.keyboard('{Enter}');
  expect(leavePage).toHaveBeenLastCalledWith('https://shop.test/shop?qz-query=gin');
});

it('is walked through by keyboard and gives the focus back to the field', async () => {
  open();
  await type('gin');
  // A request under way does not count as an open list; only rows do.
  await expect.element(field).toHaveAttribute('aria-expanded', 'false');
  answer('gin', {
    keywords: [{ name: 'Gin', type: 'keyword', params: { additional_properties: { type: ['gin'] } } }],
    products: [{ ...product(1, 'Dry Gin'), basic_category: ['gin', 'juniper'] }, product(2, 'Sloe Gin')],
  });
  // The tag links lie between the two products, but the names asked for here match the rows
  // themselves. The middle one is looked up again below, so it is skipped.
  const [first, , last] = ['Search for Gin', 'Dry Gin search result', 'Sloe Gin search result'].map((name) =>
    page.getByRole('link', { name }),
  );
  await expect.element(first!).toHaveAccessibleDescription('keyword');
  await expect.element(field).toHaveAttribute('aria-expanded', 'true');

  await userEvent.keyboard('{ArrowDown}');
  await expect.element(first!).toHaveFocus();
  // The arrows go round: up from the first row leads to the last, and down from there to the
  // first.
  await userEvent.keyboard('{ArrowUp}');
  await expect.element(last!).toHaveFocus();
  await userEvent.keyboard('{ArrowDown}');
  await expect.element(first!).toHaveFocus();

  await userEvent.keyboard('{Tab}');
  await expect.element(page.getByRole('link', { name: 'Dry Gin search result' })).toHaveFocus();
  // The right arrow goes into the tags of the row and the down arrow on to the second, `juniper`.
  // Two steps left lead back out, so that Tab reaches the next product.
  await userEvent.keyboard('{ArrowRight}{ArrowDown}');
  await expect.element(page.getByRole('link', { name: 'juniper' })).toHaveFocus();
  await userEvent.keyboard('{ArrowLeft}{ArrowLeft}{Tab}');
  await expect.element(last!).toHaveFocus();
  // HTML allows no link inside another, so the tags have to lie beside the link of their row.
  expect(document.querySelector('a a')).toBeNull();

  // Escape works in two steps: the first closes the list and keeps the text, the second empties
  // the field.
  await userEvent.keyboard('{Escape}');
  await expect.element(first!).not.toBeInTheDocument();
  await expect.element(field).toHaveFocus();
  await expect.element(field).toHaveValue('gin');
  await userEvent.keyboard('{Escape}');
  await expect.element(field).toHaveValue('');
});

it('says that nothing was found, but not when the search failed', async () => {
  open();
  await type('xyz');
  answer('xyz', { products: [] });
  await expect.element(page.getByText("Couldn't find anything")).toBeVisible();
  await type('xyzz');
  await expect.element(page.getByText("Couldn't find anything")).not.toBeInTheDocument();
  // The bars stand in for the rows while the answer is awaited, and the message of the previous
  // search has gone by then.
  expect(document.querySelectorAll('.qz-loading-bar')).toHaveLength(4);
  asked.get('xyzz')!.reject(new Error('No line'));
  await vi.waitFor(() => expect(document.querySelectorAll('.qz-loading-bar')).toHaveLength(0));
  // A failure leaves the status empty, so it is not announced as a search without results.
  await expect.element(page.getByRole('status')).toHaveTextContent(/^$/);
});

it('closes when the focus goes elsewhere', async () => {
  open();
  const elsewhere = document.body.appendChild(document.createElement('button'));
  await type('rum');
  answer('rum', { products: [product(1, 'Dark Rum')] });
  await expect.element(page.getByText('Dark Rum')).toBeVisible();
  // The box waits 300 ms after losing the focus before it closes; the expectation below keeps
  // trying until then.
  elsewhere.focus();
  await expect.element(page.getByText('Dark Rum')).not.toBeInTheDocument();
  elsewhere.remove();
});

// A plus sign counts as a space, a broken escape sequence gives an empty field instead of an
// error, and a query behind the `#` is not the page's own.
it.each([
  ['?qz-query=red+wine%20%26%20more', 'red wine & more'],
  ['?qz-query=%E0%A4', ''],
  ['?other=1#/x?qz-query=no', ''],
])('shows what the page %s was searched for, and waits for another text', async (query, text) => {
  openPage({}, query);
  open();
  await expect.element(field).toHaveValue(text);
  await expect.element(magnifier).toBeDisabled();
  await field.fill('rum');
  await expect.element(magnifier).toBeEnabled();
});

it('has a large button on narrow windows, and a cross that empties the field', async () => {
  await page.viewport(800, 700);
  open();
  await type('ale & stout');
  await expect.element(page.getByRole('button', { name: 'Clear' })).not.toBeInTheDocument();
  // Found by its visible text, because the magnifier is a button named `Search` too.
  const button = page.elementLocator(document.body).getByText('Search', { exact: true });
  await button.click();
  expect(leavePage).toHaveBeenCalledWith('/shop?qz-query=ale%20%26%20stout');

  // One pixel decides: at 800 the cross is absent, at 799 it is there.
  await page.viewport(799, 700);
  await type('ale');
  await page.getByRole('button', { name: 'Clear' }).click();
  // The button needs a text being previewed, and the cross has just set that to null.
  await expect.element(button).not.toBeInTheDocument();
  await expect.element(field).toHaveValue('');
});
