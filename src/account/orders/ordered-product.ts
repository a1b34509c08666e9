import { Product, type ProductOptionRecord, type StoredProductOptionRow } from '../../core/models/product';
import { modifiersFrom, sameModifiersOf } from '../../core/models/chosen-modifiers';
import { sameId } from '../../core/models/same-id';
import { sameOptionParams } from '../../core/models/same-option';

/** The size that was bought, as the store sells it today. One that it has given up is out of stock. */
const soldToday = (options: readonly ProductOptionRecord[], bought: ProductOptionRecord): ProductOptionRecord =>
  options.find(({ option_id }) => sameId(option_id, bought.option_id)) ??
  options.find(({ option_params }) => sameOptionParams(option_params, bought.option_params, false)) ?? {
    ...bought,
    quantity: 0,
  };

/** With the extras that were bought with it. Those of today's first look would come unasked. */
function withBoughtExtras(option: ProductOptionRecord, { product_modifiers: extras }: StoredProductOptionRow) {
  return extras ? { ...option, selected_product_modifiers: sameModifiersOf(option, modifiersFrom(extras)) } : option;
}

/** The product of an order's line, in the size that was bought alone, as if there were no other. */
export function orderedProduct(row: StoredProductOptionRow): Product {
  const record = Product.prepareDataFromSpo(row);
  const { option: bought } = row;
  const merchants = record.merchants?.map((store) =>
    bought
      ? { ...store, product_options: [withBoughtExtras(soldToday(store.product_options ?? [], bought), row)] }
      : store,
  );
  // Without any of its own, a product tells how earlier orders stand.
  const ordering_status_metadata = row.ordering_status_metadata ?? {};
  return new Product({ ...record, merchants, ordering_status_metadata, history_count: row.quantity ?? 0 });
}
