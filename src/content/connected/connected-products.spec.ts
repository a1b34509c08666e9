import { expect, it } from 'vitest';
import { page } from 'vitest/browser';
import { openPage, recordRequests, refusal, sampleProduct, show, success } from '../../core/testing';
import { ConnectedProductCardComponent } from './connected-product-card.component';
import { ConnectedProductListComponent } from './connected-product-list.component';

const tonic = sampleProduct('Tonic', { price: 9 }, { id: 42 });

it.each([true, false])(
  'leads to its page from wherever it stands, with a price in a marketplace only (%s)',
  async (isMarketplace) => {
    openPage({ currentMerchant: { id: 1, is_marketplace: isMarketplace } }, '/shop/product-groups/mixers');
    const { element } = show(ConnectedProductCardComponent, { product: JSON.stringify(tonic) });
    const address = `${window.location.origin}/product/?product-id=42`;
    await expect.element(page.getByRole('link', { name: 'Tonic' })).toHaveAttribute('href', address);
    expect(element.textContent.includes('$9.00')).toBe(isMarketplace);
  },
);

it('shows what the supplier sells, also at the second try', async () => {
  openPage();
  let isDown = true;
  recordRequests(() => (isDown ? refusal('Not now') : success({ products: [tonic] })));
  show(ConnectedProductListComponent);
  const again = page.getByRole('button', { name: 'Try again' });
  await expect.element(again).toBeVisible();
  isDown = false;
  await again.click();
  await expect.element(page.getByRole('link', { name: 'Tonic' })).toBeVisible();
});
