/*
 * Checks what a merchant's page learns from the shop embedded in it, and that listening does not
 * keep the shopper from buying. Notices pile up in an array named heard on the merchant's page,
 * and the tests read it back from there. The first two tests share openListeningPage, which signs
 * in, opens the page and returns locators for the frames of the cart and of the shelf. The third
 * writes its own page, because its listener has to stand before the shop's script. Notices arrive
 * in their own time, so the lists are polled.
 */
import type { Page } from 'playwright/test';
import type { RunningPlatform } from '../server/app';
import { openMerchantPage, serve } from './merchant-page';
import { signIn } from './shopper';
import { expect, test } from './store';

// Chromium asks before a page may reach local addresses. Granting it beforehand keeps that
// question from holding up pages that load the shop from the platform.
test.use({ permissions: ['local-network-access'] });

/** A merchant's page that puts the shop on itself, and notes what it hears. */
const openListeningPage = async (page: Page, platform: RunningPlatform) => {
  await signIn(page);
  // A call like note('link') returns a handler that pushes ['link', data]. The handlers of the
  // shop are set before deploy(), so nothing it reports while starting is missed; those for links
  // and for the cart wait until the content and the cart say they are ready.
  await openMerchantPage(
    page,
    platform,
    `<section id="shelf"></section>
    <script src="${platform.address}/ostrel-widget-bundle.min.js"></script>
    <script>
      const heard = [];
      const note = (name) => (data) => heard.push([name, data]);
      addEventListener('QZ_ostrelWidgetReady', () => {
        const shop = new ostrelWidget.Containers(document.getElementById('shelf'), { webId: 3151, containerId: 'cellar' });
        shop.onGoToCheckout(note('checkout'));
        shop.onContainersWidgetReady((content) => content.onOpenUrl(note('link')));
        shop.onCartReady((cart) => {
          cart.onGoBack(note('back'));
          cart.onSubscriptionSuccess(note('club'));
        });
        shop.deploy();
      });
    </script>`,
  );
  // The name heard goes over as a string to be evaluated, since a top-level const of a script is
  // no property of window but can still be reached by its name. The locators look anew at each
  // use, so they may be made before the frames exist.
  return {
    heard: () => page.evaluate<[name: string, data?: object][]>('heard'),
    inside: page.frameLocator('#ostrel-cart-iframe'),
    content: page.frameLocator('#shelf iframe'),
  };
};

test('a merchant’s page hears where its shoppers go, and that one has joined a club', async ({ page, platform }) => {
  const { heard, inside, content } = await openListeningPage(page, platform);
  // Waiting begins before the click, as a popup that opened sooner would go unnoticed.
  const opened = page.waitForEvent('popup');
  await content.getByText('Come and taste').click();
  await (await opened).close();
  await expect.poll(heard).toEqual([['link', { url: `${platform.address}/events` }]]);

  await page.getByRole('button', { name: 'Our Clubs' }).click();
  await page.getByRole('dialog', { name: 'Our Clubs' }).getByRole('link', { name: 'Four for the Table' }).click();
  const subscribe = inside.getByRole('button', { name: 'Subscribe Now' });
  await subscribe.click();
  await inside.getByRole('button', { name: 'Back to the cart' }).click();
  await expect(inside.getByText('You have no items in cart')).toBeVisible();
  // Names alone are compared here, but as a whole list: a notice that came twice or in another
  // order would fail.
  await expect.poll(async () => (await heard()).map(([name]) => name)).toEqual(['link', 'checkout', 'back']);

  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: 'Our Clubs' }).click();
  await page.getByRole('dialog', { name: 'Our Clubs' }).getByRole('link', { name: 'Four for the Table' }).click();
  await subscribe.click();
  await inside.getByRole('button', { name: /I'll pick it up/ }).click();
  await inside.getByRole('button', { name: 'Pay', exact: true }).click();
  // The second round adds more notices, so just the last one counts. Its data may hold further
  // fields, as toMatchObject looks at the named one alone.
  await expect.poll(async () => (await heard()).at(-1)).toMatchObject(['club', { order_context_type: 'wine-club' }]);
});

test('a card that was removed in the account of a merchant’s page is not offered in its cart', async ({
  page,
  platform,
}) => {
  const { inside, content } = await openListeningPage(page, platform);
  await content.getByRole('button', { name: 'Add to cart' }).first().click();
  const cart = page.getByRole('button', { name: /^Cart/ });
  await expect(cart).toContainText('1');
  await cart.click();
  // The cart is opened once while the card still exists. The later check thus covers a cart that
  // has been shown before the removal, not one that starts fresh.
  await expect(inside.getByRole('button', { name: 'Checkout' })).toBeVisible();
  await page.keyboard.press('Escape');

  await page.getByRole('button', { name: 'Profile', exact: true }).click();
  const account = page.getByRole('dialog', { name: 'Profile' });
  await account.getByRole('button', { name: 'PROFILE' }).click();
  await account.getByRole('button', { name: 'Billing' }).click();
  await account.getByRole('button', { name: 'Payment Methods' }).click();
  await account.getByRole('button', { name: 'Delete', exact: true }).first().click();
  await page.getByRole('button', { name: 'Yes, delete' }).click();
  await expect(account.getByText('4242')).toBeHidden();

  await account.getByRole('button', { name: 'Close', exact: true }).click();
  await cart.click();
  await inside.getByRole('button', { name: 'Checkout' }).click();
  await inside.getByRole('button', { name: /I'll pick it up/ }).click();
  // The other one has expired.
  await expect(inside.getByRole('button', { name: /^Choose payment method/ }).first()).toBeVisible();
  // A missing text counts as hidden at once, so this says something only because the payment
  // chooser was waited for first.
  await expect(inside.getByText('4242')).toBeHidden();
});

test('a script that listens to the shop finds all of it, and takes nothing from the shopper', async ({
  page,
  platform,
}) => {
  await signIn(page);
  // The listener comes before the bundle, so the ready event cannot pass unheard, and once keeps
  // it from registering twice. The shelf sits on an element outside the document and is not
  // deployed, yet it has to hear of the purchase too.
  await serve(
    page,
    `${platform.merchantAddress}/case`,
    `<!doctype html>
    <link rel="icon" href="data:,">
    <script>
      const heard = [];
      const note = (name) => () => void heard.push(name);
      addEventListener('QZ_ostrelWidgetReady', () => {
        heard.push(typeof ostrelElements.cartManager);
        const { cart, cartContainer } = ostrelWidget;
        cartContainer.onOpen(note('opened'));
        cart.onCloseUs(note('asked to close'));
        cart.onTransactionSuccess(note('bought'));
        const shelf = new ostrelWidget.Containers(document.createElement('section'), { webId: 3151 });
        shelf.onTransactionSuccess(note('bought, too'));
      }, { once: true });
    </script>
    <script src="${platform.address}/ostrel-widget-bundle.min.js" data-web-id="3151"></script>
    <qz-elements.product merchant-id="4101" product-id="6111"></qz-elements.product>`,
  );
  await page.goto(`${platform.merchantAddress}/case`);
  await page.getByRole('button', { name: 'Add to cart' }).click();
  const cart = page.getByRole('button', { name: /^Cart/ });
  await expect(cart).toContainText('1');
  await cart.click();
  const inside = page.frameLocator('#ostrel-cart-iframe');
  await inside.getByRole('button', { name: 'Checkout' }).click();
  await inside.getByRole('button', { name: /I'll pick it up/ }).click();
  await inside.getByRole('button', { name: 'Pay', exact: true }).click();
  await expect(inside.getByRole('heading', { name: /we've received your/i })).toBeVisible();
  // A string must match the whole name, so a count left behind after the purchase would fail.
  await expect(cart).toHaveAccessibleName('Cart');
  await inside.getByRole('button', { name: 'Close' }).click();
  await expect(page.getByRole('dialog', { name: 'Shopping Cart' })).toBeHidden();
  // The order is part of the check: the shelf hears of the purchase before the cart does, though
  // its handler was registered later.
  const news = ['object', 'opened', 'bought, too', 'bought', 'asked to close'];
  await expect.poll(() => page.evaluate('heard')).toEqual(news);
});
