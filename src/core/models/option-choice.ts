import type { ProductOptionRecord, ProductRecord, StoreEntry } from './product-record';
import { sameId } from './same-id';

type Offered = Pick<ProductRecord, 'merchants' | 'merchant_id' | 'option' | 'spoOption'>;

/** The store whose options are offered: the product's own, or else the first that sells it. */
export const storeOf = ({ merchants, merchant_id }: Offered): StoreEntry | undefined =>
  merchant_id == null ? merchants?.[0] : merchants?.find((store) => sameId(store.merchant_id, merchant_id));

/** The wanted option, or else the store's default one. Where there are none the product keeps the one it has. */
export function chooseOption(
  product: Offered,
  // Of a product that comes from an order, the size that was bought.
  optionId = product.spoOption?.option_id,
): ProductOptionRecord | undefined {
  const store = storeOf(product);
  if (!store) return product.spoOption ?? product.option;
  const options = store.product_options ?? [];
  const wanted = optionId == null ? undefined : options.find(({ option_id }) => sameId(option_id, optionId));
  return wanted ?? options.find(({ default_option }) => default_option) ?? options[0] ?? product.option;
}
