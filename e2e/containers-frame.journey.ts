import { expect, test } from './store';
import { openMerchantPage } from './merchant-page';

// Pages that a journey serves itself count as pages of the internet, and the sample store is on this machine.
test.use({ permissions: ['local-network-access'] });

const FRAME = 'ostrel-containers-iframe';

test("a frame follows its page's address, without a step of its own in the browser's history", async ({
  page,
  platform,
}) => {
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
        register('Containers_performAction', ({ action, params }) => (document.title = action + ' ' + params.name));
        frame.inject(document.body, address(), true);
      });
      addEventListener('popstate', () => frame.updateUrl(address()));
    </script>`,
  );
  const content = page.frameLocator(`#${FRAME}`);
  const title = content.getByRole('heading', { level: 2 });
  await expect(title).toHaveText(/./);
  const first = await title.textContent();
  const steps = await page.evaluate(() => history.length);
  await page.evaluate(() => (location.hash = 'row-spirits'));
  await expect(title).not.toHaveText(first!);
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
