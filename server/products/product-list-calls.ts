/*
 * Keeps the product lists of a visitor: favorites, products saved for later and lists with names
 * of their own. The calls get their lists from listsOf, which insists on somebody signed in and
 * creates the standard lists at first use. Changes go into that same Map, which lies in the
 * session's kept lists under its owner, so later calls see them. Lists that fill by themselves are
 * read through listReader and cannot be changed here.
 */
import type * as Answers from '../../src/core/rest/answers';
import { refuse, ResultCode } from '../rest/envelope';
import { findProduct } from './shelf';
import { soldBy } from '../search/product-search';
import { storesUnder } from '../stores/stores';
import { textOf } from '../rest/request-data';
import { businessUserOf, consumerOf, ownerOf } from '../accounts/who';
import type { ApiCall, ApiRoutes } from '../rest/api';
import { forVisitor, keptLists, listReader } from './visitor-products';

const STANDARD_LISTS = ['favorites', 'saved_for_later'];
/** What somebody bought, or keeps in storage, gets onto these by itself. */
const READ_ONLY_LISTS = ['purchased', 'stored_items'];

const listsOf = (call: ApiCall): Map<string, Set<string>> => {
  if (!consumerOf(call.session) && !businessUserOf(call)) {
    refuse('Please sign in to keep your favorites.', ResultCode.authenticationError);
  }
  const lists = keptLists(call.session);
  const owner = ownerOf(call);
  const known = lists.get(owner) ?? new Map(STANDARD_LISTS.map((name) => [name, new Set<string>()] as const));
  // Stored at once, because callers change the returned Map directly and a new one would otherwise
  // be lost.
  lists.set(owner, known);
  return known;
};

/**
 * An id in the path wins over one in the data, so both styles of address can share this.
 */
const productIdOf = (call: ApiCall): string => {
  const id = call.params['productId'] ?? textOf(call.data['product_id']);
  return findProduct(id) ? id : refuse('We don’t know this product.', ResultCode.notFound);
};

const listNameOf = (call: ApiCall): string => {
  // Trimmed before the check, or a read-only name with a space around it would pass as a new list.
  const name = textOf(call.data['list_name']).trim();
  if (READ_ONLY_LISTS.includes(name)) refuse('Nobody can change this list.', ResultCode.authorizationError);
  return name || refuse('The list has no name.', ResultCode.missingParameter);
};

const add = (call: ApiCall, name: string) => {
  const lists = listsOf(call);
  // A name not seen before starts a new list, and a product already there stays once, in its old
  // place. An unknown product is refused before anything is set.
  lists.set(name, new Set([...(lists.get(name) ?? []), productIdOf(call)]));
  return {};
};

const remove = (call: ApiCall, name: string) => {
  const lists = listsOf(call);
  const id = productIdOf(call);
  // The list stays even when its last product goes; only remove_product_list takes the name away.
  lists.set(name, new Set([...(lists.get(name) ?? [])].filter((known) => known !== id)));
  return {};
};

const listNames = (lists: Map<string, Set<string>>) => [...lists.keys()].map((name) => ({ list_name: name }));

/** Favorites, "saved for later" and lists with names of their own; the older client knows the favorites alone. */
export const productListCalls = (api: ApiRoutes): void => {
  api.get<readonly Answers.ProductListName[]>(':entity/product_list/available_lists', (call) =>
    listNames(listsOf(call)),
  );
  api.get<readonly Answers.ProductListStatus[]>(':entity/product_list/product_status_in_lists', (call) => {
    const id = productIdOf(call);
    const read = listReader(call);
    // The visitor's own lists come first; the read-only ones carry a flag so that a client can
    // tell them apart.
    return [
      ...[...listsOf(call)].map(([name, products]) => ({ list_name: name, in_list: products.has(id) })),
      ...READ_ONLY_LISTS.map((name) => ({ list_name: name, in_list: read(name).has(id), read_only: true })),
    ];
  });
  api.post<Answers.Done>(':entity/product_list/add_product', (call) => add(call, listNameOf(call)));
  api.post<Answers.Done>(':entity/product_list/remove_product', (call) => remove(call, listNameOf(call)));
  api.delete<readonly Answers.ProductListName[]>(':entity/product_list/remove_product_list', (call) => {
    const name = listNameOf(call);
    const lists = listsOf(call);
    if (STANDARD_LISTS.includes(name)) refuse('This list always stays.', ResultCode.invalidParameter);
    // Map.delete returns false for a name that was not there.
    if (!lists.delete(name)) refuse('This list is gone.', ResultCode.notFound);
    return listNames(lists);
  });

  api.get<unknown>('users/customer/merchant/:merchantId/favorite_products', (call) => {
    const stores = storesUnder(call.params['merchantId'] ?? '');
    // Favorites that these stores do not sell are left out of the answer but stay on the list.
    return [...(listsOf(call).get('favorites') ?? [])].flatMap((id) => {
      const product = findProduct(id);
      const sold = product && soldBy(product, stores);
      return sold ? [forVisitor(call, sold)] : [];
    });
  });
  api.post<unknown>('users/customer/merchant/:merchantId/favorite_product/:productId', (call) =>
    add(call, 'favorites'),
  );
  api.delete<unknown>('users/customer/merchant/:merchantId/favorite_product/:productId', (call) =>
    remove(call, 'favorites'),
  );
};
