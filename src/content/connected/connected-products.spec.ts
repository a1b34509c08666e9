/*
 * Checks the card and the list of a supplier's products in a browser page with a faked network.
 * The card is shown once in a marketplace and once outside it, and the list meets a server that
 * refuses at first.
 */
import { expect, it } from 'vitest';
import { page } from 'vitest/browser';
import { openPage, recordRequests, refusal, sampleProduct, show, success } from '../../core/testing';
import { ConnectedProductCardComponent } from './connected-product-card.component';
import { ConnectedProductListComponent } from './connected-product-list.component';

const tonic = sampleProduct('Tonic', { price: 9 }, { id: 42 });

it.each([true, false])(
  'leads to its page from wherever it stands, with a price in a marketplace only (%s)',
  async (isMarketplace) => {
    const storeFrontUrl = `${window.location.origin}/shop`;
    openPage(
      { storeFrontUrl, currentMerchant: { id: 1, is_marketplace: isMarketplace } },
      '/shop/product-groups/mixers',
    );
    // Given as JSON text, so that the reading of it is tested along with the card.
    const { element } = show(ConnectedProductCardComponent, { product: JSON.stringify(tonic) });
    const card = page.getByRole('link', { name: 'Tonic' });
    await expect.element(card).toHaveAttribute('href', '/product/?product-id=42');
    expect(element.textContent.includes('$9.00')).toBe(isMarketplace);
  },
);

it('shows what the supplier sells, also at the second try, once the page knows whose it is', async () => {
  window.qzGlobalConfig = {};
  // Looked at with each request, so changing it later turns the next refusal into an answer.
  let isDown = true;
  const requests = recordRequests(() => (isDown ? refusal('Not now') : success({ products: [tonic] })));
  const { settled } = show(ConnectedProductListComponent);
  await settled();
  expect(requests).toEqual([]);
  // Brings the merchant only after the list is on the page, which is what the list has to wait
  // for.
  openPage();
  const again = page.getByRole('button', { name: 'Try again' });
  await expect.element(again).toBeVisible();
  isDown = false;
  await again.click();
  await expect.element(page.getByRole('link', { name: 'Tonic' })).toBeVisible();
});
