import type { Product } from '../../core/models/product';
import { countUnits } from '../../core/models/product-list';

/** What products come to in the units that they are sold in, for example "1 Case, 3 Bottles". */
export const unitsText = (products: readonly Product[]): string =>
  // The lines are counted beside it: "2 Items" of what has no unit would say nothing.
  countUnits(products.filter((product) => product.unitNameForQuantity(1)))
    .map(({ count, unit }) => `${count} ${unit}`)
    .join(', ');
