/*
 * Runs the store's content in frames on merchants' pages and checks what passes between page and
 * frame: addresses, heights, clicks and colours. The first journey wires a frame by hand through
 * remote functions, the second puts two widgets on one page, and the third listens to a single
 * widget. The scripts run in the browser, so their results are read from the page: its title, its
 * address, its text or the size of an element.
 */
import { expect, test } from './store';
import { openMerchantPage } from './merchant-page';

// Pages that a journey serves itself count as pages of the internet, and the sample store is on this machine.
test.use({ permissions: ['local-network-access'] });

/** A widget as a merchant's script uses it: `widget.onOpenProduct(…)`. */
type Widget = Readonly<Record<string, (listener: (data: never) => void) => void>>;

interface MerchantsWindow {
  readonly ostrelWidget: { readonly ContainersWidget: new (place: Element, params: object) => Widget };
}

/**
 * Names the frame in the first journey's script and is also the id looked for in the third, where
 * the page does not pass it: it has to match the one the widget gives its frame.
 */
const FRAME = 'ostrel-containers-iframe';

test("a frame follows its page's address, without a step of its own in the browser's history", async ({
  page,
  platform,
}) => {
  // The remote functions are registered before the frame is injected, so its first call finds a
  // listener. The address comes from the page's hash without its '#': '#shelves' leads to
  // containers/shelves, an empty hash to containers/row-wine. A change of the hash and a step back
  // both raise popstate, which updates the frame.
  await openMerchantPage(
    page,
    platform,
    `<script>
      const frame = ostrelWidget.Iframe('${FRAME}');
      const address = () => '${platform.address}/containers.html#/widget/4101/containers/' + (location.hash.slice(1) || 'row-wine');
      addEventListener('QZ_ostrelWidgetReady', () => {
        const { call, register } = ostrelWidget.utils.remote_function;
        register('Containers_innerReady', () => {
          call('Containers_setInitializationParams', { enable_dynamic_height: true });
        });
        register('Containers_innerHeightChanged', (height) => (frame.frame.style.height = height + 'px'));
        register('Containers_openProduct', ({ product_id }) => (document.title = 'openProduct ' + product_id));
        frame.inject(document.body, address(), true);
      });
      addEventListener('popstate', () => frame.updateUrl(address()));
    </script>`,
  );
  const content = page.frameLocator(`#${FRAME}`);
  const title = content.getByRole('heading', { level: 2 });
  // Any character will do; it keeps the title from being read while it is still empty.
  await expect(title).toHaveText(/./);
  const first = await title.textContent();
  const steps = await page.evaluate(() => history.length);
  await page.evaluate(() => (location.hash = 'row-spirits'));
  await expect(title).not.toHaveText(first!);
  // The new hash is one step. A frame that added a step by itself would make it two, and going
  // back would then undo only the last one.
  expect(await page.evaluate(() => history.length)).toBe(steps + 1);
  await page.goBack();
  await expect(title).toHaveText(first!);

  // The frame is as high as its content, and gets smaller with it.
  const height = () => page.locator(`#${FRAME}`).evaluate((frame) => frame.getBoundingClientRect().height);
  await expect(content.getByRole('button', { name: 'Add to Cart' }).first()).toBeVisible();
  await expect.poll(height).toBeGreaterThan(350);
  // What the content asks for, the page does.
  await content.locator('[data-hook=qz-product-wrapper]').first().click();
  await expect(page).toHaveTitle(/^openProduct \w+/);
  await page.evaluate(() => (location.hash = 'shelves'));
  await expect.poll(height).toBeLessThan(300);
});

test('two frames with content of the store have their own place, height and clicks, in the colours of the store', async ({
  page,
  platform,
}) => {
  await page.goto(`${platform.merchantAddress}/lantern`);
  await expect(page.getByRole('button', { name: /^Cart/ })).toBeVisible();
  await page.evaluate(() => {
    const { ContainersWidget } = (window as unknown as MerchantsWindow).ostrelWidget;
    document.getElementById('app')!.innerHTML =
      '<p id="asked"></p><section id="wine"></section><section id="all"></section>';
    for (const [id, container_id] of Object.entries({ wine: 'row-wine', all: 'shelves' })) {
      const place = document.getElementById(id)!;
      const params = {
        merchant_id: '4101',
        container_id,
        enable_dynamic_height: true,
        disable_location_hash_sync: true,
      };
      const widget = new ContainersWidget(place, params);
      widget['onInnerHeightChanged']!((height) => (place.style.height = `${height}px`));
      widget['onOpenProduct']!((product: { product_id: string }) => {
        document.getElementById('asked')!.textContent += `${id}: ${product.product_id}`;
      });
    }
  });
  const heightOf = async (id: string) => (await page.locator(`#${id}`).boundingBox())!.height;
  await expect.poll(() => heightOf('wine')).toBeGreaterThan(300);
  await expect.poll(() => heightOf('all')).toBeLessThan(100);
  const wine = page.frameLocator('#wine iframe');
  await expect(wine.getByRole('button', { name: 'Add to cart' }).first()).toHaveCSS(
    'background-color',
    'rgb(122, 31, 61)',
  );
  await wine.getByRole('heading', { level: 3 }).first().click();
  // Clicks are appended, so the whole text also shows that there was one report from one widget: a
  // second would make it longer.
  await expect(page.locator('#asked')).toHaveText('wine: 6101');
});

test('a widget of the page colours its frame, hears its clicks and follows its screens, also back', async ({
  page,
  platform,
}) => {
  // The title is the signal to the test: first 'ready', from the constructor's callback, then the
  // id of the clicked product, after which the colour and the selection are changed.
  await openMerchantPage(
    page,
    platform,
    `<div id="shelf"></div>
    <script src="${platform.address}/ostrel-widget-bundle.min.js"></script>
    <script>
      addEventListener('QZ_ostrelWidgetReady', () => {
        const params = { merchant_id: '4101', container_id: 'row-wine' };
        const widget = new ostrelWidget.ContainersWidget('shelf', params, () => (document.title = 'ready'));
        widget.onOpenProduct(({ product_id }) => {
          document.title = product_id;
          widget.setColorScheme({ qz_main_alt: 'rgb(0, 90, 200)' });
          widget.showProducts({ views: ['red'] });
        });
      });
    </script>`,
  );
  await expect(page).toHaveTitle('ready');
  const content = page.frameLocator(`#${FRAME}`);
  const product = content.locator('[data-hook=qz-product-wrapper]').first();
  await product.click();
  await expect(page).not.toHaveTitle('ready');
  await expect(content.locator('html')).toHaveCSS('--qz-main-alt', 'rgb(0, 90, 200)');
  await expect(page).toHaveURL(/query_params/);
  // Showing the red selection made a step in the history of the page, so going back has to return
  // the frame to the row of products.
  await page.goBack();
  await expect(page).not.toHaveURL(/query_params/);
  await expect(product).toBeVisible();
});
