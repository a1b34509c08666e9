import type { Identifier, ProductRecord } from '../../core/models/product-record';
import { sameId } from '../../core/models/same-id';
import type { ContainerRecord, NodeRecord } from '../../core/rest/answers';

interface StoreGroup {
  readonly id: Identifier;
  readonly name: string;
  readonly products: ProductRecord[];
}

/** Each store with what it sells of the products, in the order in which the stores are first met. */
function groupByStore(products: readonly ProductRecord[]): StoreGroup[] {
  const groups = new Map<string, StoreGroup>();
  for (const product of products) {
    for (const { merchant_id: id, merchant_name: name = '' } of product.merchants ?? []) {
      if (id == null) continue;
      const group = groups.get(String(id)) ?? { id, name, products: [] };
      groups.set(String(id), group);
      if (!group.products.includes(product)) group.products.push(product);
    }
  }
  return [...groups.values()];
}

/** The card shows what this store asks for it, and leads to this store, where it can be bought. */
const offerOf = (product: ProductRecord, storeId: Identifier): NodeRecord => ({
  type: 'product',
  params: {
    product: {
      ...product,
      merchant_id: storeId,
      show_add_to_cart: false,
      merchants: product.merchants!.filter(({ merchant_id }) => sameId(merchant_id, storeId)).slice(0, 1),
    },
    width: 40,
    desktop_width: 20,
    right_space: 8,
  },
});

/** A row for each store, whose title leads to all that the store has for these words. */
export const storeRows = (products: readonly ProductRecord[], text: string): ContainerRecord => ({
  type: 'vertical_list',
  params: { title: 'Root Container', show_container_title: false },
  containers: groupByStore(products).map(({ id, name, products: sold }) => ({
    type: 'horizontal_list',
    params: {
      id,
      title: name,
      show_container_title: true,
      actions: [
        { type: 'changeMerchant', params: { merchant_id: id } },
        { type: 'openProductSearch', params: { text } },
      ],
    },
    nodes: sold.map((product) => offerOf(product, id)),
  })),
});
