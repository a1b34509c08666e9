import type { Product } from '../../core/models/product';
import { countUnits } from '../../core/models/product-list';

/** What products come to in the units that they are sold in, for example "1 Case, 3 Bottles". */
export const unitsText = (products: readonly Product[]): string =>
  countUnits(products)
    .map(({ count, unit }) => `${count} ${unit}`)
    .join(', ');
