import { Product, type StoredProductOptionRow } from '../../core/models/product';
import { sameId } from '../../core/models/same-id';

/** The product of an order's line in the size that was bought alone, as if there were no other. */
export function orderedProduct(row: StoredProductOptionRow): Product {
  const record = Product.prepareDataFromSpo(row);
  const merchants = record.merchants?.map((store) => {
    const bought = store.product_options?.filter(({ option_id }) => sameId(option_id, row.option?.option_id));
    return bought?.length ? { ...store, product_options: bought } : store;
  });
  // Without any of its own, a product tells how earlier orders stand.
  const ordering_status_metadata = row.ordering_status_metadata ?? {};
  return new Product({ ...record, merchants, ordering_status_metadata, history_count: row.quantity ?? 0 });
}
