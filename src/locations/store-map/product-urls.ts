import type { ProductOptionRecord, ProductRecord, StoreEntry } from '../../core/models/product-record';

const stockOf = ({ quantity }: ProductOptionRecord): number => Math.max(quantity ?? 0, 0);

/** The entry with the most of something, and of equals the last. */
const richest = <T>(entries: readonly T[], amount: (entry: T) => number): T | undefined =>
  entries.reduce<T | undefined>((best, entry) => (best && amount(best) > amount(entry) ? best : entry), undefined);

/** Where each store sells the products: the page of what it has most of. Stores that are out of them have none. */
export function productUrlsByStore(products: readonly ProductRecord[]): ReadonlyMap<string, string> {
  const entries = products.flatMap(({ merchants }) => merchants ?? []);
  const stockOfEntry = ({ product_options }: StoreEntry) =>
    (product_options ?? []).reduce((sum, option) => sum + stockOf(option), 0);
  const urls = new Map<string, string>();
  for (const id of new Set(entries.map(({ merchant_id }) => merchant_id))) {
    const entry = richest(
      entries.filter(({ merchant_id }) => merchant_id === id),
      stockOfEntry,
    );
    const option = richest(entry?.product_options ?? [], stockOf);
    if (option?.product_url && stockOf(option) > 0) urls.set(String(id), option.product_url);
  }
  return urls;
}
