import { Product, ProductRecord, StoredProductOptionRow } from './product';

export interface UnitCount {
  readonly unit: string;
  readonly count: number;
}

/** A quantity in whole units. What is less than one unit still counts as one. */
export const unitsIn = (product: Product, unit: Parameters<Product['quantityInUom']>[0]): number =>
  product.quantityInUom(unit, product.quantity) || 1;

/** Sums counts of the same unit; the units stand in the order of their first appearance. */
export function sumUnits(counts: Iterable<UnitCount>): UnitCount[] {
  const sums = new Map<string, number>();
  for (const { unit, count } of counts) sums.set(unit, (sums.get(unit) ?? 0) + count);
  return Array.from(sums, ([unit, count]) => ({ unit, count }));
}

/** Lists of products that orders and the customer's storage give as rows. */
export const ProductList = {
  fromSpos: (rows: readonly StoredProductOptionRow[]): Product[] => rows.map((row) => Product.fromSpo(row)),

  prepareDataFromSpos: (rows: readonly StoredProductOptionRow[]): ProductRecord[] =>
    rows.map((row) => Product.prepareDataFromSpo(row)),

  /** For example 3 Bottles and 2 Cases. */
  stockUnitsSummary(products: readonly Product[]): UnitCount[] {
    return sumUnits(
      products.flatMap((product) => {
        const unit = product.finalUnitForQty;
        return unit?.plural_unit_name ? { unit: unit.plural_unit_name, count: unitsIn(product, unit) } : [];
      }),
    );
  },
};
