import type { ListReader } from '../search/product-search';
import type { ProductRecord } from './shelf';
import { ownerOf, type Visitor } from '../accounts/who';
import { perVisit } from '../per-visit';

/** Product lists by their owner, then by name. */
export const keptLists = perVisit(
  () =>
    new Map([
      [
        'consumer:9101',
        new Map([
          ['favorites', new Set(['6121', '6211'])],
          ['saved_for_later', new Set(['6103'])],
          ['Sunday lunch', new Set(['6101', '6111'])],
        ]),
      ],
    ]),
);

const NO_PRODUCTS: ReadonlySet<string> = new Set();

/** Products of the asking person's lists. "purchased" and "stored_items" come from the products themselves. */
export const listReader = (call: Visitor): ListReader => {
  const lists = keptLists(call.session).get(ownerOf(call));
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
