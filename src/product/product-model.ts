import { Signal, linkedSignal, untracked } from '@angular/core';
import { Product, type ProductRecord } from '../core/models/product';
import { sameId } from '../core/models/same-id';
import { readInput } from '../kit/state/record-input';

/** What elements take as their product: a record, its JSON text in a page's markup, or the model itself. */
export type ProductInput = Product | ProductRecord | string | null | undefined;

/**
 * The product as a model. One that is given as a model is used as it is, so that its later changes show. Unreadable text
 * keeps the product that was there before.
 */
export function productModel(given: () => ProductInput): Signal<Product | undefined> {
  return linkedSignal<ProductInput, Product | undefined>({
    source: given,
    computation: (value, previous) => {
      if (value instanceof Product) return value;
      const readable = readInput<ProductRecord>(value);
      if (!readable) return previous?.value;
      const { record } = readable;
      return record && untracked(() => new Product(record));
    },
  }).asReadonly();
}

/** Whether the store offers the product for the cart. Servers say 0 in several forms; a missing flag offers it. */
export function isOffered(product: Product | undefined): boolean {
  const flag: unknown = product?.show_add_to_cart ?? 1;
  return Boolean(product) && Number(flag) !== 0;
}

/** The record with options of its own: what the shopper chooses is written into them, and the host's stay untouched. */
export function forChoosing(record: ProductRecord): ProductRecord {
  const current = record.option && { ...record.option };
  const merchants = record.merchants?.map((store) => ({
    ...store,
    product_options: store.product_options?.map((option) => {
      const isCurrent = current && sameId(option.option_id, current.option_id);
      return { ...option, ...(isCurrent && { selected_product_modifiers: current.selected_product_modifiers }) };
    }),
  }));
  return { ...record, merchants, option: current };
}
