import { TestBed } from '@angular/core/testing';
import { vi } from 'vitest';
import type { GlobalConfig } from '../configuration/global-config';
import type { ProductRecord } from '../models/product';
import { openPage, STORE } from './open-page';
import { SampleCartServer } from './sample-cart-server';

let leave: (() => Promise<void>) | undefined;

/** Ends what the test's cart has begun. Its changes would go to the server of the next test. */
export async function leaveCart(): Promise<void> {
  await leave?.();
  leave = undefined;
}

/** Opens a page of the sample store, beside a server that keeps carts of these products, and waits for the cart. */
export async function openCart(products: readonly ProductRecord[], config?: GlobalConfig) {
  localStorage.setItem('qz_currentMerchantId', String(STORE));
  openPage(config);
  const server = new SampleCartServer(products);
  // Loaded here, since most tests of elements have no cart.
  const [{ CartManager }, { CustomerManager }] = await Promise.all([
    import('../cart/cart-manager'),
    import('../customer/customer-manager'),
    // Loads with the first change otherwise, and takes its time.
    import('../cart/sync/cart-sender'),
  ]);
  const manager = TestBed.inject(CartManager);
  server.isPageBusy = () => manager.isCartUpdating;
  leave = async () => {
    if (!manager.isCartUpdating) return;
    server.goOn();
    await server.calm();
  };
  await TestBed.inject(CustomerManager).refreshCustomer();
  await vi.waitFor(() => {
    if (!manager.isCartReady) throw new Error('The cart is not ready.');
  });
  return { server, manager };
}
