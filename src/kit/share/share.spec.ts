/*
 * Checks the link that is shared for each type, and that it survives being put as a value into the
 * address of another site. The links are read straight from the component; only copying goes
 * through the rendered button.
 */
import { expect, it } from 'vitest';
import { page } from 'vitest/browser';
import { show } from '../../core/testing';
import { ShareComponent } from './share.component';

// A type other than event or product leads to the home page and gives its own name to the
// parameter.
it.each([
  [{ type: 'event', slug: 'wine-night' }, 'https://store.example/events/wine-night'],
  [{ type: 'product', id: 42 }, 'https://store.example/shop?product-id=42'],
  [{ type: 'product', id: 42, optionId: 'a&b' }, 'https://store.example/shop?product-id=42&option-id=a%26b'],
  [{ type: 't', id: 7 }, 'https://store.example/?t-id=7'],
])('links %j by %s', (inputs, link) => {
  // Only the origin of this address may reach the link, not its path or query.
  const share = show(ShareComponent, { baseUrl: 'https://store.example/events?x=1', ...inputs }).component;
  expect(share.shareLink).toBe(link);
  // Reading the parameter decodes it once, so a%26b comes back whole only if its percent sign was
  // encoded.
  expect(new URL(share.facebookLink).searchParams.get('u')).toBe(link);
  expect(new URL(share.twitterLink).searchParams.get('url')).toBe(link);
});

it("shares the store's event from a merchant's page", () => {
  window.ostrelWidgetLoaderConfig = { storeOrigin: 'https://shop.example' };
  const links = [undefined, 'https://store.example'].map(
    (baseUrl) => show(ShareComponent, { baseUrl, type: 'event', slug: 'wine-night' }).component.shareLink,
  );
  expect(links).toEqual(['https://shop.example/events/wine-night', 'https://store.example/events/wine-night']);
});

it('shares the whole address of a page, and copies it', async () => {
  const before = window.location.href;
  window.history.replaceState({}, '', '?a=1&b=50%25#part');
  const share = show(ShareComponent, { type: 'destinations-product' }).component;
  const { searchParams } = new URL(share.facebookLink);
  // A bare & would add a second parameter here, and a bare # would cut the value short.
  expect([...searchParams]).toEqual([['u', window.location.href]]);
  window.history.replaceState({}, '', before);
  await page.getByRole('button', { name: 'Copy link' }).last().click();
  await expect.element(page.getByText('Link copied')).toBeVisible();
});
