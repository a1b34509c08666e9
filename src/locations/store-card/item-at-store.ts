import type { Identifier, ProductOptionRecord, ProductRecord } from '../../core/models/product-record';
import { sameId } from '../../core/models/same-id';

/** A line of the shopper's cart as some store would fill it. */
export interface ItemAtStore {
  readonly product: ProductRecord;
  readonly option_id?: Identifier;
  readonly quantity?: number;
  readonly out_of_stock?: boolean;
}

/** The option that the line is about; one that the store doesn't know costs nothing. */
export const optionOfItem = ({ product, option_id }: ItemAtStore): ProductOptionRecord =>
  product.merchants?.[0]?.product_options?.find((option) => sameId(option.option_id, option_id)) ?? { price: 0 };

/** What the store has of them costs so much there. */
export const priceAtStore = (items: readonly ItemAtStore[]): number =>
  items
    .filter(({ out_of_stock }) => !out_of_stock)
    .reduce((cents, item) => cents + Math.round((optionOfItem(item).price ?? 0) * 100) * (item.quantity ?? 0), 0) / 100;
