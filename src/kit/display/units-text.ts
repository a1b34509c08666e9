import type { Product } from '../../core/models/product';
import { ProductList } from '../../core/models/product-list';

/** What products come to in the units that they are sold in, for example "1 Case, 3 Bottles". */
export const unitsText = (products: readonly Product[]): string =>
  ProductList.stockUnitsSummary(products)
    .map(({ count, unit }) => {
      // The summary has the names for several.
      const single = products.find(({ finalUnitForQty }) => finalUnitForQty?.plural_unit_name === unit);
      return `${count} ${(count === 1 && single?.unitNameForQuantity(1)) || unit}`;
    })
    .join(', ');
