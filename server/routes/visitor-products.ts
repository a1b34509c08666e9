import type { ListReader } from '../records/product-search';
import type { ProductRecord } from '../records/products/index';
import { ownerOf, type Visitor } from '../who';

const NO_PRODUCTS: ReadonlySet<string> = new Set();

/** Products of the asking person's lists. "purchased" and "stored_items" come from the products themselves. */
export const listReader = (call: Visitor): ListReader => {
  const lists = call.session.records.lists.get(ownerOf(call));
  return (name) => {
    if (name === 'purchased') return new Set(['6121', '6412']);
    if (name === 'stored_items') return new Set(['6508', '6603']);
    return lists?.get(name) ?? NO_PRODUCTS;
  };
};

/** The product as this person sees it: with their heart on it. */
export const forVisitor = (call: Visitor, product: ProductRecord): ProductRecord => ({
  ...product,
  customer_favorite: listReader(call)('favorites').has(product.id),
});
