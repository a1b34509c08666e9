/*
 * Tries the shop on pages of a merchant, where it runs as a guest. Its buttons and panels stand in
 * the merchant's document and the cart in an iframe, and the tests act on both sides to see that
 * cart, customer and messages agree. Around this they break the line, reload during a payment and
 * move the browser's clock. Locators for panels and frames are looked up anew when used, so they
 * survive being closed, reloaded or rebuilt. Troubles, routes and waits have to be set before the
 * step they are meant for.
 */
import { signIn, signInWith } from './shopper';
import { expect, test } from './store';

test("one script element puts the shop on a merchant's page, whatever its rules say, and leaves the page alone", async ({
  page,
  platform,
}) => {
  const address = `${platform.merchantAddress}/lantern`;
  const own = page.locator('#app');
  const isShop = /ostrel-widget-bundle/;
  // With an empty bundle the page stands as the merchant made it, and that look is what the page
  // with the shop is compared to.
  await page.route(isShop, (route) => route.fulfill({ contentType: 'text/javascript', body: '' }));
  await page.goto(address);
  await expect(own.getByRole('heading')).toBeVisible();
  // A picture of the merchant's own part and the height of the body: the shop may neither restyle
  // the one nor lengthen the other.
  const look = async () => [await own.screenshot(), (await page.locator('body').boundingBox())!.height];
  const before = await look();
  await page.unroute(isShop);
  // The query makes this a real load. With a new fragment alone the browser would stay in the
  // document that got the empty bundle.
  await page.goto(`${address}?with-shop#/tonight`);
  const cart = page.getByRole('button', { name: /^Cart/ });
  await expect(cart).toBeVisible();
  await expect.poll(look).toEqual(before);

  // The panels are closed: Tab walks what one sees, the merchant's own first.
  await page.getByRole('link', { name: 'Find us' }).focus();
  await page.keyboard.press('Tab');
  await expect(own.getByRole('button')).toBeFocused();
  await page.keyboard.press('Tab');
  await expect(cart).toBeFocused();

  // A press that ends elsewhere is no click, and the page's own frame goes on taking some.
  await page.getByRole('link', { name: 'Find us' }).click();
  // The mouse goes down on the cart button and up at 200, 100, away from it, so no panel may open.
  await cart.hover();
  await page.mouse.down();
  await page.mouse.move(200, 100);
  await page.mouse.up();
  await expect(page.getByRole('dialog')).toBeHidden();
  await page.frameLocator('iframe[title="The way down"]').getByRole('button').click();
  await expect(page.frameLocator('iframe[title="The way down"]').getByText('Mind the third step')).toBeVisible();

  await page.getByRole('link', { name: 'The bar' }).click();
  await page.getByRole('button', { name: 'Add to cart' }).click();
  await expect(cart).toContainText('1');
  await cart.focus();
  await page.keyboard.press('Enter');
  const panel = page.getByRole('dialog', { name: 'Shopping Cart' });
  const inside = page.frameLocator('#ostrel-cart-iframe');
  await expect(inside.getByText('Kellnerthal')).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(panel).toBeHidden();
  await expect(cart).toBeFocused();

  // Some pages write their own markup anew, and ours with it.
  await page.evaluate(() => void (document.body.innerHTML += '<p>One more thing.</p>'));
  // The step above replaced the elements of the body by newly parsed ones without listeners, so
  // this click works only if the shop has brought its button back to life.
  await cart.click();
  await expect(inside.getByRole('button', { name: 'Checkout' })).toBeVisible();
});

test('a shopper buys without leaving the merchant’s page, which shows the same cart and customer as the shop', async ({
  page,
  platform,
  trouble,
}) => {
  await page.goto(`${platform.merchantAddress}/lantern#/bar`);
  const cart = page.getByRole('button', { name: /^Cart/ });
  const inside = page.frameLocator('#ostrel-cart-iframe');
  const account = page.getByRole('dialog', { name: 'Profile' });
  await page.getByRole('button', { name: 'Add to cart' }).click();
  await cart.click();
  await inside.getByRole('button', { name: 'Increase quantity' }).click();
  // The click was made inside the frame, while this count stands in the merchant's document: the
  // change has to cross over.
  await expect(cart).toContainText('2');

  // A shopper who closes the sign-in is left alone, also when he signs in later for another reason.
  await inside.getByRole('button', { name: 'Checkout' }).click();
  await account.getByRole('button', { name: 'Close', exact: true }).click();
  await page.getByRole('button', { name: 'Profile' }).click();
  await signInWith(account);
  await expect(account).toContainText('Nora Ashdown');
  await expect(page.getByRole('dialog', { name: 'Shopping Cart' })).toBeHidden();
  await account.getByRole('button', { name: 'PROFILE' }).click();
  await account.getByRole('button', { name: 'Logout' }).click();
  await account.getByRole('button', { name: 'Close', exact: true }).click();
  // A string is compared with the whole name, so this also says that no count is left after
  // signing out.
  await expect(cart).toHaveAccessibleName('Cart');

  await page.getByRole('button', { name: 'Add to cart' }).click();
  await cart.click();
  await inside.getByRole('button', { name: 'Checkout' }).click();
  await signInWith(account);
  await inside.getByRole('button', { name: /I'll pick it up/ }).click();
  await inside.getByRole('button', { name: 'Use Cellar Credit' }).click();
  // Not awaited here, because the listener has to be in place before anything is paid. A message
  // may be text or an object, so both are made text first. Loading another page would end the
  // wait, so the payment has to go through within this document.
  const reported = page.evaluate(
    () =>
      new Promise<string>((hear) => {
        addEventListener('message', ({ data }) => {
          const text = typeof data === 'string' ? data : JSON.stringify(data);
          if (text.includes('Cart_transactionSuccess')) hear(text);
        });
      }),
  );
  const pay = inside.getByRole('button', { name: 'Pay', exact: true });
  // Whoever closes the panel meanwhile is told all the same.
  await trouble('post transactions', 'refused', { seconds: 2, words: 'The bank said no' });
  // The refusal is given two seconds, which leaves time to close the panel with Escape before it
  // arrives; its words then have to appear on the merchant's page.
  await pay.click();
  await page.keyboard.press('Escape');
  await expect(page.getByText('The bank said no')).toBeVisible();
  await cart.click();
  await inside.getByRole('button', { name: 'Checkout' }).click();
  await pay.click();
  expect(await reported).toMatch(/"?totalAmount/);
  await expect(inside.getByRole('heading', { name: /we've received your/i })).toBeVisible();
  await expect(cart).toHaveAccessibleName('Cart');
  await inside.getByRole('link', { name: 'Open Order History' }).click();
  await expect(account.getByRole('link', { name: /^Order Number/ }).first()).toBeVisible();
  await account.getByRole('button', { name: 'PROFILE' }).click();
  await account.getByText('Cellar Credit', { exact: true }).click();
  // The credit was chosen for the payment above, so nothing of it may be left.
  await expect(account).toContainText('$0 Overall');
  await account.getByRole('button', { name: 'Close', exact: true }).click();
  await expect(account).toBeHidden();
  await page.getByRole('button', { name: 'Order History' }).click();
  const orders = page.getByRole('dialog', { name: 'Order History' });
  await orders
    .getByRole('link', { name: /^Order Number/ })
    .first()
    .click();
  await expect(account).toContainText('Kellnerthal');
});

test('whoever loads a merchant’s page anew while he pays in its panel reads there what became of his order', async ({
  page,
  platform,
  trouble,
}) => {
  await signIn(page);
  await page.goto(`${platform.merchantAddress}/lantern#/bar`);
  await page.getByRole('button', { name: 'Add to cart' }).click();
  await page.getByRole('button', { name: /^Cart.*1/ }).click();
  const inside = page.frameLocator('#ostrel-cart-iframe');
  await inside.getByRole('button', { name: 'Checkout' }).click();
  await inside.getByRole('button', { name: /I'll pick it up/ }).click();
  await trouble('post transactions', 'late', { seconds: 2 });
  // The wait is set up before the click, and the reload comes once the request has left but before
  // its delayed answer. Reloaded earlier, there might be no order to tell of.
  const sent = page.waitForRequest(/\/transactions$/);
  await inside.getByRole('button', { name: 'Pay', exact: true }).click();
  await sent;
  await page.reload();
  await expect(page.getByText('Your earlier order has reached the store.')).toBeVisible();
});

test('on another domain than the shop, a bottle of several sizes and a ticket are bought without leaving', async ({
  page,
  platform,
}) => {
  // Keeps the path and the port of the merchant's address and changes the host alone, so the
  // browser treats it as another origin, with storage of its own.
  const addressOf = (path: string) => {
    const address = new URL(path, platform.merchantAddress);
    address.hostname = '127.0.0.1';
    return address.href;
  };
  await page.goto(addressOf('/'));
  const whitlow = page.locator('qz-product-item').filter({ hasText: 'Whitlow Sound' });
  await whitlow.getByRole('button', { name: 'Add to cart' }).click();
  const product = page.getByRole('dialog', { name: 'Product' });
  await product.getByRole('button', { name: /6 pack/ }).click();
  await product.getByRole('button', { name: 'Add To Cart' }).click();
  const cart = page.getByRole('dialog', { name: 'Shopping Cart' });
  await expect(cart).toContainText('6 pack');
  await expect(page).toHaveURL(addressOf('/'));

  await page.goto(addressOf('/lantern'));
  await page.getByRole('button', { name: 'Events' }).click();
  await page.getByRole('dialog', { name: 'Events' }).getByRole('button', { name: 'RSVP Here!' }).first().click();
  await signInWith(page.getByRole('dialog', { name: 'Profile' }));
  const inside = page.frameLocator('#ostrel-cart-iframe');
  await inside.getByRole('button', { name: 'RSVP Now' }).click();
  await expect(inside.getByRole('heading', { name: /we've received your/i })).toBeVisible();
});

test('a shop that does not answer leaves the page as it was, and comes when the line is back', async ({
  page,
  platform,
  trouble,
  consoleErrors,
}) => {
  await trouble('get web_data/3151', 'failed');
  await page.goto(`${platform.merchantAddress}/lantern`);
  // splice empties the list at each look, so the expected complaint is gone from it afterwards,
  // and a look sees what came since the last one.
  await expect.poll(() => consoleErrors.splice(0).join()).toContain('will be asked for again');
  await expect(page.getByRole('button', { name: 'Keep me a stool' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Profile' })).toBeVisible();
});

test('a cart that got lost on a broken line offers another try, and comes by itself', async ({
  page,
  platform,
  consoleErrors,
}) => {
  // Installed before the page loads, so that its timers run on the clock the test moves.
  await page.clock.install();
  await page.goto(`${platform.merchantAddress}/lantern`);
  const calls = /widget_mobile\.html|\/api\/v1\//;
  // Cuts off both the cart's page and the platform's calls; the same pattern is needed again to
  // lift it.
  await page.route(calls, (route) => route.abort());
  await page.getByRole('button', { name: /^Cart/ }).click();
  const panel = page.getByRole('dialog', { name: 'Shopping Cart' });
  await expect(panel.getByText('Loading your cart...')).toBeVisible();
  // Ten seconds pass at once, enough for the loading text to give way to the button.
  await page.clock.fastForward('00:10');
  await expect(panel.getByRole('button', { name: 'Try again' })).toBeVisible();
  await expect(panel.getByText('Loading your cart...')).toBeHidden();
  await page.unroute(calls);
  // For one minute runFor fires timers as often as they fall due, where fastForward would fire
  // each at most once. Nobody presses Try again, so the cart has to come back without a click.
  await page.clock.runFor('01:00');
  await expect(page.frameLocator('#ostrel-cart-iframe').getByText('You have no items in cart')).toBeVisible();
  await expect(panel.getByRole('button', { name: 'Try again' })).toBeHidden();
  consoleErrors.length = 0;
});

test('who signs in for his gifts for many, on a page without the shop’s buttons, is back at them', async ({
  page,
  platform,
}) => {
  await page.goto(`${platform.merchantAddress}/cellar?as=gifts`);
  await page.getByRole('button', { name: 'Login / Create an Account' }).click();
  const account = page.getByRole('dialog', { name: 'Profile' });
  await signInWith(account);
  // Nothing is pressed between signing in and this heading, so the page has to move on and the
  // panel has to close by themselves.
  await expect(page.getByRole('heading', { name: 'Choose Items' })).toBeVisible();
  await expect(account).toBeHidden();
  await page.getByRole('button', { name: 'Add to Cart' }).first().click();
  await expect(page.getByText('$28.00 Per recipient')).toBeVisible();
});

test('pages of a merchant’s site are a shelf, a cart and a till, under a button that knows who is signed in', async ({
  page,
  platform,
}) => {
  await page.goto(`${platform.merchantAddress}/cellar?as=element`);
  const icon = page.getByRole('button', { name: 'Customer Profile' });
  // The hook is matched by its end, so what stands before loggedout does not matter.
  await expect(icon.locator('[data-hook$=loggedout]')).toBeVisible();
  await page.getByRole('heading', { name: /Orrowby Estate Pinot Noir/ }).click();
  const card = page.getByRole('dialog', { name: 'Product' });
  await expect(page).toHaveURL(/#.*product-id=/);
  // The address shows the same product to anybody.
  await page.reload();
  await card.getByRole('button', { name: 'Add to cart' }).first().click();
  await card.getByRole('button', { name: 'Close', exact: true }).click();
  await expect(page).not.toHaveURL(/product-id=/);

  await page.getByRole('link', { name: 'Your cart' }).click();
  await icon.click();
  await signInWith(page.getByRole('dialog', { name: 'Profile' }));
  await expect(icon.locator('[data-hook$=loggedin]')).toBeVisible();
  await page.keyboard.press('Escape');
  // Looking inside main keeps this click on the cart that is part of the page, apart from buttons
  // in the panels.
  await page.getByRole('main').getByRole('button', { name: 'Checkout' }).click();
  const inside = page.frameLocator('#ostrel-cart-iframe');
  await expect(inside.getByRole('button', { name: /I'll pick it up/ })).toBeVisible();

  const till = `${platform.merchantAddress}/cellar?as=checkout`;
  // The cart filled above and the sign-in carry over to this page, so it can go straight to
  // pick-up and paying.
  await page.goto(till);
  await page
    .getByRole('main')
    .getByRole('button', { name: /I'll pick it up/ })
    .click();
  await page.getByRole('main').getByRole('button', { name: 'Pay', exact: true }).click();
  const thanks = page.getByRole('main').getByRole('heading', { name: /we've received your/i });
  await expect(thanks).toBeInViewport();
  // Who looks once more is not asked to pay again.
  await page.reload();
  await expect(thanks).toBeVisible();
  await expect(page).toHaveURL(till);
});
