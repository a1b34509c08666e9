import { sessionStore } from '../../shared/storage';
import { configReader } from '../configuration/config-reader';
import type { Identifier, ProductOptionRecord, ProductRecord } from './product-record';

/** The checkout that is open in this window fixes the store, whichever store the page shows. */
const currentStore = () => sessionStore.get('qz_currentCheckoutMerchantId') || configReader.merchantId;

export const baseCartKey = (): string => String(currentStore() ?? 'invalid');

/** Some products are sold by whichever store the shopper checks out at. */
export const storeOfOption = (option: ProductOptionRecord | undefined): Identifier | undefined =>
  option?.merchant_id === 'current-merchant' ? currentStore() : option?.merchant_id;

/**
 * The cart that a product goes into: one for each store, and for goods on their way into or out of storage one more
 * for each direction.
 */
export function cartKeyOf(product: Pick<ProductRecord, 'option' | 'merchants' | 'stored_item_action'>): string {
  const store = product.merchants?.length
    ? (storeOfOption(product.option) ?? product.merchants[0]?.merchant_id)
    : undefined;
  const key = String(store ?? baseCartKey());
  return product.stored_item_action ? `${key}-${product.stored_item_action}` : key;
}
