/*
 * Checks how ConnectedService follows the store of the cart, how it deals with refused products,
 * and how it merges the offers of stores. The store tests begin with Dockside, number 12, in
 * localStorage, start the service and compare the ids it has announced in seen. The test of
 * refusals replaces the methods of CartManager with spies that write into one list, so that the
 * order of the calls can be compared.
 */
import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { CartManager, type CartError } from '../../core/cart/cart-manager';
import type { CompressedCarts } from '../../core/models/cart-record';
import { openPage } from '../../core/testing';
import { writeCookie } from '../../shared/cookies';
import { ConnectedService } from './connected.service';
import { CurrentStoreService } from './current-store.service';

/**
 * The smallest cart that updateMerchant can read: it takes the first merchant of the first product
 * and looks at nothing else.
 */
const cartAt = (merchant_id: number, merchant_name: string) =>
  ({ [merchant_id]: { products: [{ merchants: [{ merchant_id, merchant_name }] }] } }) as unknown as CompressedCarts;

/**
 * The service reads the detail alone; the same fields lie on the outside to give the error its
 * full shape.
 */
const refusal = (errorType: string, message = errorType): CartError => {
  const detail = { errorType, error: new Error(message), params: { product: { id: 5 }, quantity: 2 } };
  return { ...detail, detail } as CartError;
};

let seen: unknown[];
function start(): ConnectedService {
  const connected = TestBed.inject(ConnectedService);
  // Both names point to one array, so seen grows with later ids. The subscription keeps its own
  // ids, so one left over from an earlier test cannot write into the list of a later one.
  const ids: unknown[] = (seen = []);
  connected.merchantIdObserver().subscribe((id) => ids.push(id));
  return connected;
}

beforeEach(() => {
  localStorage.setItem('qz_currentMerchantId', '12');
  localStorage.setItem('qz_currentMerchantName', 'Dockside');
});
// A pick leaves this cookie behind, and isPicked would take it for a choice of the shopper in the
// next test. The two localStorage entries need no clearing, as they are written anew before each
// test.
afterEach(() => writeCookie('qz_currentMerchantId', '', { days: -1 }));

// Storage gives the text '12', and the cart's number 12 counts as the same store, so nothing new
// is announced. Store 7 is announced, and the empty cart names no store, which leaves 7 in place.
it('follows the store of the cart, under its name, until the cart is empty', async () => {
  const connected = start();
  await vi.waitFor(() => expect(seen).toEqual(['12']));
  connected.updateMerchant(cartAt(12, 'Dockside'));
  connected.updateMerchant(cartAt(7, 'Hilltop'));
  connected.updateMerchant({});
  expect(seen).toEqual(['12', 7]);
  expect(connected.currentMerchant).toEqual({ id: 7, name: 'Hilltop' });
  expect([localStorage.getItem('qz_currentMerchantId'), localStorage.getItem('qz_currentMerchantName')]).toEqual([
    '7',
    'Hilltop',
  ]);
});

it('keeps a cart that is quicker than the storage', async () => {
  const connected = start();
  connected.updateMerchant(cartAt(7, 'Hilltop'));
  // The stored 12 arrives after the cart has set 7. Reading does not overwrite a store that is
  // already set, so it yields 7, which is not announced twice.
  await connected.fetchCurrentMerchantData();
  expect([connected.currentMerchant?.id, seen]).toEqual([7, [7]]);
});

it.each([true, false])('leaves a picked store of a chain the current one, several carts or not', async (several) => {
  openPage({ behaviorConfig: { multiple_carts: several } });
  const connected = start();
  // The pick writes the cookie that isPicked compares with the current store. Without it, the cart
  // below would move the current store to 7.
  await TestBed.inject(CurrentStoreService).pick({ id: 12, name: 'Dockside' });
  connected.updateMerchant(cartAt(7, 'Hilltop'));
  expect(connected.currentMerchant?.id).toBe(12);
});

it('asks once for one refused product, and puts it into the cleared cart when the shopper agrees', async () => {
  const carts = TestBed.inject(CartManager);
  const calls: string[] = [];
  // Keeps the clearing open until the test ends it, which shows that the product is not added
  // while the server is still at work.
  let cleared: (done: boolean) => void = () => undefined;
  vi.spyOn(carts, 'clearCart').mockImplementation(() => {
    calls.push('clear');
    return new Promise((resolve) => (cleared = resolve));
  });
  vi.spyOn(carts, 'addToCart').mockImplementation(({ quantity }) => void calls.push(`add ${quantity}`));
  vi.spyOn(carts, 'setCart').mockImplementation(() => (calls.push('redraw'), undefined as never));
  const connected = start();
  const answers = [true, false];
  const openDialog = vi.fn(() => Promise.resolve(answers.shift()));
  const leaveOther = connected.listenToCartError({ openDialog });
  // Two listeners stand for two elements on the page. The one registered last answers, so a single
  // refusal leads to one question.
  connected.listenToCartError({ openDialog });

  const fail = (error: CartError) => carts.onErrorCallbacks.forEach((callback) => callback(error));
  fail(refusal('MultipleMerchantsError'));
  await vi.waitFor(() => expect(calls).toEqual(['clear']));
  cleared(true);
  await vi.waitFor(() => expect(calls).toEqual(['clear', 'add 2']));
  // Takes away the first listener; the second has to keep working for the next refusal, which is
  // answered with false and so only redraws the cart.
  leaveOther();
  fail(refusal('MultipleMerchantsError'));
  await vi.waitFor(() => expect(calls).toEqual(['clear', 'add 2', 'redraw']));
  expect(openDialog).toHaveBeenCalledTimes(2);
});

it('lists stores in the order of their numbers, each with what it has of all products', () => {
  const offer = (merchant_id: number, ...quantities: number[]) => ({
    merchant_id,
    product_options: quantities.map((quantity) => ({ option_id: quantity, quantity })),
  });
  // Store 30 comes first and twice. Its option with quantity 0 is dropped, 2 and 4 are joined, and
  // store 5 still precedes it in the result.
  const result = { products: [{ merchants: [offer(30, 0, 2)] }, { merchants: [offer(5, 3), offer(30, 4)] }] };
  const stores = start().extractMerchantsFromProductsResult(result);
  expect(stores.map((store) => [store.merchant_id, store.product_options.map(({ quantity }) => quantity)])).toEqual([
    [5, [3]],
    [30, [2, 4]],
  ]);
});
