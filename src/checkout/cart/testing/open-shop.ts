/*
 * Opens a shop with goods in the carts for tests, on top of the shared `openCart`. One set of
 * records feeds both the server and the products in `shelf`, so a test names its goods by key, as
 * in `shelf.gin`. Goods in stock are added first, and sold-out ones only once the server is calm.
 */
import type { GlobalConfig } from '../../../core/configuration/global-config';
import { Product, type ProductRecord } from '../../../core/models/product';
import { openCart, sampleProduct, stockUnit } from '../../../core/testing';

const elsewhere = { merchant_id: 413 };
const cases = [stockUnit('Bottle', 1), { ...stockUnit('Case', 12), quantity: 1 }];

/**
 * The keys become those of `shelf`, in its type too, so a new record needs no second list. Ale's
 * 60 bottles make five cases of 12.
 */
const RECORDS = {
  red: sampleProduct('Red', [{ option_id: 'r1' }, { option_id: 'r2', ...elsewhere }]),
  gin: sampleProduct('Gin', { option_id: 'g1', quantity: 2, max_purchase_quantity: 9 }),
  rum: sampleProduct('Rum', { option_id: 'u2', ...elsewhere }),
  ale: sampleProduct('Ale', { option_id: 'a1', units_of_measure: cases, quantity: 60 }),
  port: sampleProduct('Port', { option_id: 'p1', quantity: 0 }),
  stout: sampleProduct('Stout', { option_id: 's1', stock_unit: stockUnit('Keg', 1) }),
};

/** Products of two stores. */
export const shelf = Object.fromEntries(
  Object.entries(RECORDS).map(([name, record]) => [name, new Product(record)]),
) as Record<keyof typeof RECORDS, Product>;

/** Opens a page of the sample store with these products in the carts. */
export async function openShop(
  contents: readonly (readonly [product: Product, quantity: number])[] = [],
  config: GlobalConfig = {},
  moreProducts: readonly ProductRecord[] = [],
) {
  // A `behaviorConfig` in `config` replaces this one as a whole.
  const { server, manager } = await openCart([...Object.values(RECORDS), ...moreProducts], {
    behaviorConfig: { multiple_carts: true },
    enableProductsCheckoutRedirection: true,
    ...config,
  });
  // Only an exact 0 is sold out; a product without an option counts as in stock.
  const isOut = ({ option }: Product) => option?.quantity === 0;
  for (const [product, quantity] of contents) if (!isOut(product)) manager.addToCart({ product, quantity });
  await server.calm();
  // What has sold out since lies in the cart all the same.
  for (const [product, quantity] of contents) {
    if (isOut(product)) manager.addToCart({ product, quantity, silent: true });
  }
  return { server, manager };
}
