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
