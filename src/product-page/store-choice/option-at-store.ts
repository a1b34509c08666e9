import { sameModifiersOf } from '../../core/models/chosen-modifiers';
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

/** What is to be done to a bottle is to be done at another store too, as far as that store does it. */
export function withSameModifiers(option: ProductOptionRecord, before: Product | undefined): ProductOptionRecord {
  if (!before?.productModifiers?.length || !option.product_modifiers?.length || !before.isSameOption(option))
    return option;
  return { ...option, selected_product_modifiers: sameModifiersOf(option, before.selectedModifiers) };
}
