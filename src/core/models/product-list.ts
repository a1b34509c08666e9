import { Product, ProductRecord, StockUnit, StoredProductOptionRow } from './product';
import { unitName } from './unit-name';

export interface UnitCount {
  readonly unit: string;
  readonly count: number;
}

/** A quantity in whole units. What is less than one unit still counts as one. */
const unitsIn = (product: Product, unit: Parameters<Product['quantityInUom']>[0]): number =>
  product.quantityInUom(unit, product.quantity) || 1;

/** How much there is in each unit, in the order of their first appearance. */
function sumUnits(products: readonly Product[]) {
  const sums = new Map<string, { readonly unit?: StockUnit; readonly count: number }>();
  for (const product of products) {
    const unit = product.finalUnitForQty;
    const name = unitName(unit, 2);
    sums.set(name, { unit, count: unitsIn(product, unit) + (sums.get(name)?.count ?? 0) });
  }
  return [...sums.values()];
}

/** What products come to, each unit with its name for so many: 3 Bottles and 1 Case. */
export const countUnits = (products: readonly Product[]): UnitCount[] =>
  sumUnits(products).map(({ unit, count }) => {
    return { unit: unitName(unit, count) || (count > 1 ? 'Items' : 'Item'), count };
  });

/** Lists of products that orders and the customer's storage give as rows. */
export const ProductList = {
  fromSpos: (rows: readonly StoredProductOptionRow[]): Product[] => rows.map((row) => Product.fromSpo(row)),

  prepareDataFromSpos: (rows: readonly StoredProductOptionRow[]): ProductRecord[] =>
    rows.map((row) => Product.prepareDataFromSpo(row)),

  /** The names are those for several: 3 Bottles and 1 Cases. */
  stockUnitsSummary: (products: readonly Product[]): UnitCount[] =>
    sumUnits(products).flatMap(({ unit, count }) => {
      const name = unitName(unit, 2);
      return name ? { unit: name, count } : [];
    }),
};
