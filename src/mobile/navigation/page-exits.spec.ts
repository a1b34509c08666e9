/*
 * Clicks real links in the page and records where they lead. Changes of screen and exits from the
 * app are both replaced by spies that write into one list, so a test sees one result whichever way
 * the link took. A table pairs addresses of the web site with the screens and parameters expected
 * for them.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { openPage, recordRequests, sampleProduct, success } from '../../core/testing';
import { States } from '../../screens';
import { leavePage, pageExit } from '../../shared/leave-page';
import { PageExits } from './page-exits';

/**
 * Every request gets this one product, so a link to any product id ends at House Red.
 */
const SHELF = success({ products: [sampleProduct('House Red', { price: 12 })] });

/** What a tap on a link opens: a screen with its parameters, or an address outside the app. */
async function opened(address: string): Promise<unknown> {
  openPage({ isMobileApp: true });
  recordRequests(() => SHELF);
  const seen: unknown[] = [];
  // This spy must be in place before follow(), which keeps the function it finds here as the way
  // out of the app. push() returns the new length, so the spy reports success.
  vi.spyOn(pageExit, 'leave').mockImplementation((target) => Boolean(seen.push(target)));
  vi.spyOn(TestBed.inject(States), 'go').mockImplementation((name, params) => Boolean(seen.push([name, params])));
  TestBed.inject(PageExits).follow();
  const link = document.body.appendChild(document.createElement('a'));
  link.setAttribute('href', address);
  link.click();
  // A link to a product is searched for first and reaches its screen only later.
  await vi.waitFor(() => expect(seen).toHaveLength(1));
  link.remove();
  return seen[0];
}

// Arrays must match in full: of style=tiles and style=Red, only Red may end up among the
// properties. In item_id, 5%26 has to arrive decoded as 5&.
it.each<[string, string, object | undefined]>([
  ['/shop?qz-query=gin', 'core.products', { title: 'gin', queryParams: { text: 'gin' } }],
  [
    '/shop/?varietal=Pinot%20Noir&brands=Orrowby&style=tiles&style=Red',
    'core.products',
    { queryParams: { brands: ['Orrowby'], additional_properties: { varietal: ['Pinot Noir'], style: ['Red'] } } },
  ],
  ['/shop/product/house-red/6102', 'core.product', { product: { name: 'House Red' } }],
  ['/events/open-cellar-12', 'singleEvent', { event_slug: 'open-cellar-12' }],
  [
    '/checkout/?gift-card-id=7&gift-card-selected-price=50',
    'unifiedCheckout',
    { context: 'gift-card', contextId: '7' },
  ],
  [
    '/checkout?wine-club-id=3&wine-club-product-option-id=9',
    'unifiedCheckout',
    { context: 'wine-club', contextId: '3', address: expect.stringMatching('product-option-id=9') },
  ],
  [
    '/checkout?checkoutType=invoices&INV-1=40',
    'unifiedCheckout',
    { context: 'invoice', address: expect.stringMatching('INV-1=40') },
  ],
  ['/checkout?payment-id=on-account-payment', 'unifiedCheckout', { context: 'on-account-payment' }],
  ['/profile?section=order_history_item&item_id=5%26', 'orderHistoryItem', { item_id: '5&' }],
  [
    '/profile?section=invoice_item&item_id=INV-1',
    'profile',
    { address: expect.objectContaining({ search: '?section=invoice_item&item_id=INV-1' }) },
  ],
  ['/checkout?cart-id=81', 'paymentForm', { cartId: '81' }],
  ['/cart', 'checkout', undefined],
])('shows the page at %s as the screen %s', async (address, screen, params) => {
  const [name, given] = (await opened(address)) as [string, object | undefined];
  expect(name).toBe(screen);
  // Further parameters, such as the merchantId of a checkout, may be there without failing the
  // test.
  if (params) expect(given).toMatchObject(params);
});

// The path /cart is a screen only at the store's own address; on another host it stays a link to
// the outside.
it('opens whatever else there is outside, and nothing that would run', async () => {
  expect(await opened('https://wines.test/cart')).toBe('https://wines.test/cart');
  expect(leavePage('javascript:alert(1)')).toBe(false);
});
