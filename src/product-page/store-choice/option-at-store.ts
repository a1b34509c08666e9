import type { Identifier, Product, ProductOptionRecord } from '../../core/models/product';
import { sameId } from '../../core/models/same-id';

/** What a store sells as the product's current option; nothing when it has other sizes or vintages only. */
export function sameOptionAmong(
  product: Product,
  options: readonly ProductOptionRecord[] | null | undefined,
): ProductOptionRecord | undefined {
  const exact = options?.find(({ option_id }) => sameId(option_id, product.currentOptionId));
  return exact ?? options?.findLast((option) => product.isSameOption(option));
}

export const optionAtStore = (product: Product, storeId: Identifier): ProductOptionRecord | undefined =>
  sameOptionAmong(product, product.offersFrom(storeId)?.product_options);
