import type { ProductOptionRecord, ProductRecord } from './product-record';

const isBelowZero = ({ quantity }: ProductOptionRecord): boolean => (quantity ?? 0) < 0;

/** Tills sell what nobody has counted yet, and the stock falls below zero. Then there is none. */
export const withSoundStock = (option: ProductOptionRecord): ProductOptionRecord =>
  isBelowZero(option) ? { ...option, quantity: 0 } : option;

/** All other options stay the same records: what is chosen on a page is written into these. */
export function withSoundStocks(product: ProductRecord): ProductRecord {
  const { merchants, option } = product;
  const all = [option ?? [], ...(merchants ?? []).map(({ product_options }) => product_options ?? [])].flat();
  if (!all.some(isBelowZero)) return product;
  return {
    ...product,
    option: option && withSoundStock(option),
    merchants: merchants?.map((store) => ({ ...store, product_options: store.product_options?.map(withSoundStock) })),
  };
}

/** Whether a line of a cart can't be bought any more. What comes out of the customer's own storage is always there. */
export const isSoldOut = ({ option, stored_item_action }: Pick<ProductRecord, 'option' | 'stored_item_action'>) =>
  option?.quantity === 0 && stored_item_action !== 'release_from_storage';
