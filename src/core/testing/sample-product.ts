import type { ProductOptionRecord, ProductRecord, StockUnit } from '../models/product';
import { STORE } from './open-page';

/** A unit in which goods are sold: `stockUnit('Case', 12)`. */
export const stockUnit = (name: string, bottles: number): StockUnit => ({
  unit_name: name,
  plural_unit_name: `${name}s`,
  base_unit_name: 'Bottle',
  num_of_base_units: bottles,
});

/**
 * The record of a product as the server sends it, by default one that the sample store sells: 30 bottles at $20. A test
 * names only what it is about; options with another `merchant_id` are those of further stores. The id of a product is
 * its name, and so is that of its first option.
 */
export function sampleProduct(
  name: string,
  options: ProductOptionRecord | readonly ProductOptionRecord[] = {},
  fields: ProductRecord = {},
): ProductRecord {
  const offers = [options].flat().map((option, index) => ({
    option_id: index ? `${name} ${index + 1}` : name,
    merchant_id: STORE,
    price: 20,
    quantity: 30,
    stock_unit: stockUnit('Bottle', 1),
    ...option,
  }));
  const stores = new Set(offers.map(({ merchant_id }) => merchant_id));
  const merchants = Array.from(stores, (merchant_id) => ({
    merchant_id,
    merchant_name: `Store ${merchant_id}`,
    product_options: offers.filter((offer) => offer.merchant_id === merchant_id),
  }));
  return { id: name, name, merchants, ...fields };
}
