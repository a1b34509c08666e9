/*
 * Walks a browser through a merchant's page that carries elements of the store, and checks that
 * buying, signing in and searching work from there. With `as=frame` in the address the tests reach
 * the content through iframes, with `as=element` they find it in the page itself. What has to be
 * in place before the page loads, such as a sign-in, a troubled answer or a console listener, is
 * set up before `goto`. The locators are looked up afresh at each use, so one made early also
 * finds a panel that has been closed and opened again.
 */
import { elementSources } from '../build/element-files';
import type { WidgetWindow } from './merchant-page';
import { signIn, signInWith } from './shopper';
import { expect, test } from './store';

/**
 * Only the part of the page's `ostrelElements` global that the search step below calls.
 */
interface SearchOpener {
  readonly modalInitiator: { openSearchModal(request: object): unknown };
}

test("content in frames on a merchant's page is as high as it needs, sells, and leads to the store", async ({
  page,
  platform,
}) => {
  await page.goto(platform.merchantAddress);
  await page.getByRole('link', { name: 'What else they have' }).click();
  // Places count from 0 in document order, so these tests rely on the order in which the
  // merchant's page lists its deployers.
  const [shelf, spirits] = [0, 1].map((place) => page.locator('main [data-deployer]').nth(place));
  const content = shelf!.frameLocator('iframe');
  await expect(content.getByRole('heading', { name: 'A little less' })).toBeVisible();
  // Nothing of it has to be scrolled, nor is there room left.
  const rest = () =>
    content
      .locator('qz-screens')
      .evaluate((screen) => Math.abs(screen.getBoundingClientRect().height - window.innerHeight));
  // The difference is absolute, so a frame that is too low fails like one that is too high. A
  // screen of 640.5 in a frame of 641 gives 0.5 and passes; in a frame of 700 it gives 59.5, and
  // the poll goes on until the height has been adapted.
  await expect.poll(rest).toBeLessThan(2);
  await expect(shelf!).not.toContainText('See what the shop has');

  await spirits!.scrollIntoViewIfNeeded();
  const bottles = spirits!.frameLocator('iframe');
  const rye = bottles.locator('qz-product-item').filter({ hasText: 'Kestrel' });
  // `cart` is optional on the widget object and may come later than the rest. The `cart!` of the
  // next step would throw without this wait.
  await page.waitForFunction(() => 'cart' in (window as unknown as WidgetWindow).ostrelWidget);
  // Not awaited here, because the promise settles only when something is added to the cart, and
  // that click comes below. Awaiting it at once would wait forever; asking after the click could
  // miss the call.
  const heard = page.evaluate(
    () => new Promise((hear) => (window as unknown as WidgetWindow).ostrelWidget.cart!.onAddToCart(hear)),
  );
  await rye.getByRole('button', { name: 'Add to cart' }).click();
  expect(await heard).toMatchObject({ products: [{ producer: 'Kestrel & Co.', quantity: 1 }] });
  await expect(rye).toContainText('1 Bottle');
  await expect(page.getByRole('button', { name: /^Cart/ })).toContainText('1');
  // Looks into the first frame again, not the one in which the bottle was added.
  await expect(content.getByRole('heading', { name: 'Spirits' })).toHaveCount(0);

  await content.getByRole('button', { name: 'Use this code' }).first().click();
  const message = content.getByText('The coupon HARBOR10 was added to this order');
  // Being in the document is not enough: a message that lies outside the visible part of the page
  // fails.
  await expect(message).toBeInViewport();

  await content.getByText('Rum & Coke').click();
  // The ampersand has to arrive as `%26`. Left bare it would end the parameter, and the search
  // would be for `rum ` alone.
  await expect(page).toHaveURL(`${platform.address}/shop?qz-query=rum%20%26%20coke`);
  // The field may have either role. `first()` keeps the locator to one element should both be
  // there, as the assertion refuses several.
  await expect(page.getByRole('searchbox').or(page.getByRole('combobox')).first()).toHaveValue('rum & coke');
});

test('the page, its content and its cart show one cart, also where the browser gives their frames no storage', async ({
  page,
  platform,
}) => {
  // The absolute path replaces whatever path the merchant's address has. Setting `hostname` then
  // changes the host alone, so port, path and query stay.
  const address = new URL('/cellar?as=frame', platform.merchantAddress);
  // Another site than the shop's.
  address.hostname = '127.0.0.1';
  await page.goto(address.href);
  const inside = page.frameLocator('#ostrel-cart-iframe');
  // Attached, not visible, since the cart is opened only by the click further down. Waiting for
  // these words makes sure that the cart's frame has drawn its empty state before anything is
  // added.
  await expect(inside.getByText('You have no items in cart')).toBeAttached();
  const spirits = page.locator('main [data-deployer]').nth(1).frameLocator('iframe');
  const rye = spirits.locator('qz-product-item').filter({ hasText: 'Kestrel' });
  await rye.getByRole('button', { name: 'Add to cart' }).click();
  const cart = page.getByRole('button', { name: /^Cart/ });
  await expect(cart).toContainText('1');
  await cart.click();
  await expect(inside.getByText('Kestrel')).toBeVisible();
  // From here on the changes are made inside the cart's frame and have to show in the content's
  // frame: one bottle becomes two, then the button for adding returns.
  await inside.getByRole('button', { name: 'Increase quantity' }).click();
  await expect(rye).toContainText('2 Bottles');
  await inside.getByRole('button', { name: 'Delete item from the cart' }).click();
  await expect(rye.getByRole('button', { name: 'Add to cart' })).toBeVisible();
  // A string has to match the whole name, so no count may be left in it. The locator itself asks
  // only for a name that begins with `Cart`, and so finds the button with and without a count.
  await expect(cart).toHaveAccessibleName('Cart');
});

test('content on the page itself comes in the place of the merchant’s words, and does one thing after the other', async ({
  page,
  platform,
  trouble,
  consoleErrors,
}) => {
  await trouble('get merchants/*/web_categories', 'refused');
  await page.goto(`${platform.merchantAddress}/cellar?as=element`);
  // Each try empties the list with `splice(0)` and searches what it took out, so the expected
  // error does not stay behind in `consoleErrors`.
  await expect.poll(() => consoleErrors.splice(0).join()).toContain('could not be shown');
  await expect(page.getByRole('link', { name: 'See what the shop has' })).toBeVisible();

  await page.reload();
  const said: string[] = [];
  page.on('dialog', (dialog) => {
    said.push(dialog.message());
    void dialog.accept();
  });
  // The page's own scripts find the card of products before anybody has opened it.
  await page.waitForFunction(() => 'productCard' in (window as unknown as WidgetWindow).ostrelWidget);
  await page.getByText('New here?').click();
  await expect(page).toHaveURL(`${platform.address}/shop?category=wine`);
  // This compares once, without retrying, so it has to follow the wait for the new address. The
  // list must match exactly: a second message fails as well as none. The listener accepts each
  // dialog because Playwright closes them by itself only while nobody listens, and an open one
  // would hold up the page.
  expect(said).toEqual(['The coupon WELCOME5 was added to this order!']);
});

test("a customer's tickets lead to their event without leaving the merchant's page", async ({ page, platform }) => {
  await signIn(page);
  const address = `${platform.merchantAddress}/cellar?as=element`;
  await page.goto(address);
  // Without `exact` a name matches as part of a longer one and in any case, so `Customer Profile`
  // would do too.
  await page.getByRole('button', { name: 'Profile', exact: true }).click();
  const account = page.getByRole('dialog', { name: 'Profile' });
  await account.getByRole('button', { name: 'PROFILE' }).click();
  await account.getByRole('button', { name: 'My Events' }).click();
  await account.getByRole('link', { name: 'View Event Details' }).first().click();
  const events = page.getByRole('dialog', { name: 'Events' });
  await expect(events.getByRole('button', { name: "RSVP'd" })).toBeVisible();
  await events.getByRole('link', { name: 'Back to Events' }).click();
  await expect(events.getByRole('tab', { name: 'Calendar' })).toBeVisible();
  // The whole address is compared, fragment included, after the last panel has been drawn.
  expect(page.url()).toBe(address);
});

test('whatever the store offers on a merchant’s page of another domain is done there, once or again', async ({
  page,
  platform,
}) => {
  // The fragment names the product, and its dialog is expected without any click.
  const address = new URL('/cellar?as=element#&product-id=6501', platform.merchantAddress);
  address.hostname = '127.0.0.1';
  await page.goto(address.href);
  const product = page.getByRole('dialog', { name: 'Product' });
  await product.getByRole('button', { name: 'Add 6 bottles' }).click();
  await expect(page.getByRole('button', { name: /^Cart/ })).toContainText('6');
  await product.getByRole('button', { name: 'Close', exact: true }).click();

  await page.getByRole('button', { name: 'Smoke on the Water' }).click();
  const events = page.getByRole('dialog', { name: 'Events' });
  await expect(events.getByRole('heading', { name: 'Smoke on the Water' })).toBeVisible();
  await events.getByRole('button', { name: 'Close', exact: true }).click();

  // The menu of an icon in the page's header leads to the account's panel, also once that has been closed.
  await page.evaluate(() => document.querySelector('h1')!.before(document.createElement('qz-elements.profile-icon')));
  // Accepts the icon under either tag name. The dot is escaped because CSS would otherwise read
  // `.profile-icon` as a class.
  const icon = page.locator('qz-profile-icon, qz-elements\\.profile-icon').first();
  await icon.getByRole('button', { name: 'Customer Profile' }).click();
  const account = page.getByRole('dialog', { name: 'Profile' });
  await signInWith(account);
  await expect(account).toContainText('Nora Ashdown');
  // Each round begins by closing the panel, so it must be open on entry: first from signing in,
  // then from the round before. The close after the loop ends the last one.
  for (const section of ['Addresses', 'My Events']) {
    await account.getByRole('button', { name: 'Close', exact: true }).click();
    await icon.getByRole('button', { name: 'Customer Profile' }).click();
    await icon.getByRole('button', { name: section }).click();
    await expect(account.getByRole('heading', { name: section })).toBeVisible();
  }
  await account.getByRole('button', { name: 'Close', exact: true }).click();

  // `void` drops the result, so that `evaluate` neither waits for a promise from the call nor has
  // to carry its value out of the browser.
  await page.evaluate(
    () =>
      void (window as unknown as { ostrelElements: SearchOpener }).ostrelElements.modalInitiator.openSearchModal({}),
  );
  const search = page.getByRole('dialog', { name: 'Search' });
  await search.getByRole('combobox').fill('Kellnerthal Riesling Trocken');
  await search.getByRole('link', { name: 'Kellnerthal Riesling Trocken' }).click();
  await expect(search).toBeHidden();
  await expect(product.getByRole('heading', { name: 'Kellnerthal Riesling Trocken' })).toBeVisible();
  expect(new URL(page.url()).origin).toBe(address.origin);
});

test('on a site with a login page, whoever presses the button of the account at once is no stranger', async ({
  page,
  platform,
  trouble,
}) => {
  await signIn(page);
  // Set after signing in, which is thus not delayed. The button is pressed below without waiting
  // for this answer, and the panel still has to end up with the customer's name.
  await trouble('get users/customer/current', 'late', { seconds: 2 });
  await page.goto(`${platform.merchantAddress}/cellar`);
  // As sites say that the platform has made.
  await page.evaluate(() => document.head.insertAdjacentHTML('beforeend', '<meta property="OstrelHosting-Sites" />'));
  await page.getByRole('button', { name: 'Customer Profile' }).click();
  await expect(page.getByRole('dialog', { name: 'Profile' })).toContainText('Nora Ashdown');
});

/** A visitor sees nothing of these: popups that are not due, and what belongs to an account. */
const SILENT = ['popup-manager', 'qz-my-events', 'qz-order-history-item'];

test('every element that a page places shows something, or says in the console what it lacks', async ({
  page,
  platform,
  consoleErrors,
}) => {
  // Triples the time limit of the test, which has to leave room for the poll of two minutes at the
  // end.
  test.slow();
  const said: string[] = [];
  page.on('console', (message) => said.push(message.text()));
  await page.goto(platform.merchantAddress);
  // The function runs in the browser and sees nothing of this module, so the tags are worked out
  // here and handed over as an argument. `replaceChildren` clears the merchant's body first,
  // leaving one element for each tag.
  await page.evaluate(
    (tags) => document.body.replaceChildren(...tags.map((tag) => document.createElement(`qz-elements.${tag}`))),
    elementSources()
      .map(({ tag }) => tag)
      .filter((tag) => !SILENT.includes(tag)),
  );
  // Gives the names of elements that are still empty and unexplained. Elements the browser does
  // not know yet count too, so a tag whose code never arrives is noticed. Text, or an svg, img or
  // input inside, counts as showing something.
  const silent = async () => {
    const empty = await page.evaluate(() =>
      Array.from(document.querySelectorAll<HTMLElement>('body > [qz-element], body > :not(:defined)'))
        .filter((element) => !element.innerText.trim() && !element.querySelector('svg, img, input'))
        .map(({ localName }) => localName),
    );
    // Excuses an element only if a console line holds exactly these words with its name, so the
    // wording here and in the elements' message must change together.
    return empty.filter((name) => !said.some((line) => line.includes(`An element ${name} can't show`)));
  };
  // That is most of the code there is.
  await expect.poll(silent, { timeout: 120_000 }).toEqual([]);
  // Some ask the server for nothing in particular.
  consoleErrors.length = 0;
});
