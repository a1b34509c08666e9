/*
 * Sets up a shop for tests: products of stores 412 and 413, a sample server that knows them, and a
 * cart manager filled through `addToCart`. `openShop` writes the storage and the global
 * configuration first, then injects the managers and waits until the cart is ready before it adds
 * goods. `show` creates its component in the same `TestBed`, so it belongs after `openShop`, which
 * resets that module.
 */
import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { onTestFinished, vi } from 'vitest';
import { CartManager } from '../../core/cart/cart-manager';
import { SampleCartServer } from '../../core/cart/sample-cart-server';
import type { GlobalConfig } from '../../core/configuration/global-config';
import '../../core/configuration/global-config';
import { CustomerManager } from '../../core/customer/customer-manager';
import { Product, type ProductRecord, type StockUnit } from '../../core/models/product';

const unit = (unit_name: string, num_of_base_units: number): StockUnit => ({
  unit_name,
  plural_unit_name: `${unit_name}s`,
  num_of_base_units,
});
const bottle = unit('Bottle', 1);

/**
 * `option` is spread last and wins over the defaults, for each store alike: Gin gets quantity 2 in
 * place of 30 but keeps the price of 20.
 */
const record = (name: string, stores: Record<string, string>, option: object = {}): ProductRecord => ({
  id: name,
  name,
  merchants: Object.entries(stores).map(([merchant_id, option_id]) => ({
    merchant_id,
    product_options: [{ option_id, merchant_id, price: 20, quantity: 30, stock_unit: bottle, ...option }],
  })),
});

/**
 * The order counts: the names exported below are taken by position, and the cast keeps the
 * compiler from noticing a swapped record.
 */
const SHELF = [
  record('Red', { 412: 'r1', 413: 'r2' }),
  record('Gin', { 412: 'g1' }, { quantity: 2, max_purchase_quantity: 9 }),
  record('Rum', { 413: 'u2' }),
  record('Ale', { 412: 'a1' }, { units_of_measure: [bottle, { ...unit('Case', 12), quantity: 1 }], quantity: 60 }),
  record('Port', { 412: 'p1' }, { quantity: 0 }),
  record('Stout', { 412: 's1' }, { stock_unit: unit('Keg', 1) }),
];

/** For tests: products of two stores, and a server that keeps carts of them. */
export const [red, gin, rum, ale, port, stout] = SHELF.map((product) => new Product(product)) as [
  Product,
  Product,
  Product,
  Product,
  Product,
  Product,
];

/** Opens a page of store 412 with these products in the carts. */
export async function openShop(
  contents: readonly (readonly [product: Product, quantity: number])[] = [],
  config: GlobalConfig = {},
  moreProducts: readonly ProductRecord[] = [],
) {
  localStorage.setItem('qz_currentMerchantId', '412');
  // `config` replaces whole entries: a test that passes its own `behaviorConfig` has to repeat
  // `multiple_carts`.
  window.qzGlobalConfig = {
    merchantId: 412,
    actualEntity: { id: 412, type: 'merchant' },
    currentMerchant: { id: 412, name: 'Store 412' },
    behaviorConfig: { multiple_carts: true },
    enableProductsCheckoutRedirection: true,
    ...config,
  };
  // Registered before the first `await`, so it also cleans up when opening the shop fails.
  onTestFinished(() => {
    localStorage.clear();
    window.qzGlobalConfig = {};
  });
  TestBed.resetTestingModule();
  const server = new SampleCartServer([...SHELF, ...moreProducts]);
  const manager = TestBed.inject(CartManager);
  await TestBed.inject(CustomerManager).refreshCustomer();
  // `waitFor` tries again as long as its callback throws, hence the error instead of a returned
  // value.
  await vi.waitFor(() => {
    if (!manager.isCartReady) throw new Error('The cart is not ready.');
  });
  const isOut = ({ option }: Product) => option?.quantity === 0;
  for (const [product, quantity] of contents) if (!isOut(product)) manager.addToCart({ product, quantity });
  await server.calm();
  // What has sold out since lies in the cart all the same.
  for (const [product, quantity] of contents)
    if (isOut(product)) manager.addToCart({ product, quantity, silent: true });
  return { server, manager };
}

export function show<T>(component: Type<T>, inputs: Record<string, unknown> = {}): T {
  const fixture = TestBed.createComponent(component);
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  document.body.append(fixture.nativeElement as HTMLElement);
  // The fixture stays with `TestBed`, which destroys it at its next reset.
  return fixture.componentInstance;
}
