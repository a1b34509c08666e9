import type { ProductOptionRecord, ProductRecord, StoreEntry } from './product-record';
import { sameId } from './same-id';

type Offered = Pick<ProductRecord, 'merchants' | 'merchant_id' | 'option' | 'spoOption'>;

/** The store whose options are offered: the product's own, or else the first that sells it. */
export const storeOf = ({ merchants, merchant_id }: Offered): StoreEntry | undefined =>
  merchant_id == null ? merchants?.[0] : merchants?.find((store) => sameId(store.merchant_id, merchant_id));

/** Whether a store has it, at a price, and sells it online. */
export const canBeBought = (option: ProductOptionRecord | undefined): boolean =>
  Boolean(option?.price) && (option!.quantity ?? 0) > 0 && option!.max_purchase_quantity !== 0;

/** The option with which the platform's own pages begin, whatever is left of it. */
export const namedDefault = (options: readonly ProductOptionRecord[]): ProductOptionRecord | undefined =>
  options.find(({ default_option }) => default_option) ?? options[0];

/**
 * The wanted option, or else the store's default one, as long as that can be bought, and otherwise the first that can.
 * Where there are none the product keeps the one it has.
 */
export function chooseOption(
  product: Offered,
  // Of a product that comes from an order, the size that was bought.
  optionId = product.spoOption?.option_id,
): ProductOptionRecord | undefined {
  const store = storeOf(product);
  if (!store) return product.spoOption ?? product.option;
  const options = store.product_options ?? [];
  const wanted = optionId == null ? undefined : options.find(({ option_id }) => sameId(option_id, optionId));
  const usual = namedDefault(options) ?? product.option;
  return wanted ?? [usual, ...options].find(canBeBought) ?? usual;
}
