import type { ProductOptionRecord } from './product-record';

type Option = ProductOptionRecord | null | undefined;

/** The most that the store sells of an option in one order, where that is less than it has. */
export function limitBelowStock(option: Option): number | undefined {
  const limit = option?.max_purchase_quantity;
  return limit && limit < (option?.quantity ?? Infinity) ? limit : undefined;
}

/** The most that one order may hold of an option. */
export const mostInOrder = (option: Option): number => limitBelowStock(option) ?? option?.quantity ?? Infinity;
