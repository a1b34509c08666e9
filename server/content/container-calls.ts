/*
 * Answers calls for trees of content that are built on request: a whole product group, a feed of
 * group shelves, and a single list made from a search. Each takes its products from the search
 * module and passes them through nodesOf, which fits them to the visitor before they become nodes.
 * The feed and the single list first settle the store through storeIdOf, while the group page
 * draws on all stores.
 */
import type * as Answers from '../../src/core/rest/answers';
import { PRODUCT_GROUPS, type ProductGroup } from '../products/groups-and-brands';
import { forVisitor, listReader } from '../products/visitor-products';
import type { ApiCall, ApiRoutes } from '../rest/api';
import { refuse, ResultCode } from '../rest/envelope';
import { recordOf, textOf } from '../rest/request-data';
import { productsById, searchProducts } from '../search/product-search';
import { findStore, STORES } from '../stores/stores';
import { container } from './container';

type Products = ReturnType<typeof productsById>;

/**
 * The product is set after the spread, so layout params cannot replace it.
 */
const nodesOf = (call: ApiCall, products: Products, params: Answers.NodeParams = {}): Answers.NodeRecord[] =>
  products.map((product) => ({ type: 'product', params: { ...params, product: forVisitor(call, product) } }));

/**
 * An unknown store ends the call here, so what follows can rely on the id.
 */
const storeIdOf = (call: ApiCall): string => {
  const id = call.params['merchantId'] ?? '';
  return findStore(id) ? id : refuse('We don’t know this store.', ResultCode.notFound);
};

/** A product group as a tree of content: what it is about, and its products. */
const groupContainer = (call: ApiCall): Answers.ContainerRecord => {
  // The address may name a group by its id or by its slug.
  const group =
    PRODUCT_GROUPS.find((candidate) =>
      [candidate.id, candidate.group_name_slug].includes(call.params['groupId'] ?? ''),
    ) ?? refuse('We don’t know this selection.', ResultCode.notFound);
  const products = productsById(
    group.product_ids,
    STORES.map((store) => store.id),
  );
  const words: Answers.NodeRecord = { type: 'text', params: { text: group.group_description } };
  return container(
    `group-${group.id}`,
    'vertical_list',
    '',
    [words],
    [container(`group-${group.id}-products`, 'tiles', '', nodesOf(call, products))],
    { product_group: group },
  );
};

/** Groups that come with each batch of the feed. */
const BATCH = 2;

/**
 * A shelf shows at most four products, and only those of this store. The action on the list leads
 * to the page of the full group. The name stands on the outer container, so the inner list has an
 * empty title.
 */
const groupShelf = (call: ApiCall, storeId: string, group: ProductGroup): Answers.ContainerRecord => {
  const products = nodesOf(call, productsById(group.product_ids, [storeId]).slice(0, 4), {
    width: 50,
    desktop_width: 25,
  });
  const list = container(`feed-${group.id}`, 'tiles', '', products, [], {
    container_role: 'product_list',
    actions: [{ type: 'openProductGroupPage', params: { id: group.id } }],
  });
  return container(`feed-group-${group.id}`, 'vertical_list', group.group_name, [], [list], { product_group: group });
};

const feed = (call: ApiCall): Answers.ContainerFeed => {
  const storeId = storeIdOf(call);
  // The cursor is the position of the next group. A missing or unreadable one starts at 0: the
  // first answer holds groups 0 and 1 and gives "2", the next holds 2 and 3 and gives "4". Past
  // the last group the list is empty.
  const start = Number(textOf(call.data['cursor'])) || 0;
  const groups = PRODUCT_GROUPS.slice(start, start + BATCH).map((group) => groupShelf(call, storeId, group));
  return { container: container('feed', 'vertical_list', '', [], groups), cursor: String(start + BATCH) };
};

/** What a page asks for by its wishes: the layout, the title and a search. */
const rendered = (call: ApiCall): Answers.ContainerRecord => {
  const storeId = storeIdOf(call);
  // Only the type and the query are used here; whatever else was sent goes on to the container as
  // its params.
  const { link_type: type, query_params: query, ...params } = recordOf(call.data['category_params']);
  // The store's id comes after the spread, so a merchant_id inside the sent query cannot lead the
  // search to another store.
  const products = searchProducts({ ...recordOf(query), merchant_id: storeId }, listReader(call)).slice(0, 8);
  const nodes = nodesOf(call, products, { width: 50, desktop_width: 25, right_space: type === 'tiles' ? 0 : 16 });
  return container('rendered', textOf(type) || 'horizontal_list', '', nodes, [], params);
};

/** Trees of content that the platform makes when a page asks for them. */
export const containerCalls = (api: ApiRoutes): void => {
  api.get<Answers.ContainerRecord>(':entity/product_group_categories/:groupId', groupContainer);
  api.post<Answers.ContainerFeed>('merchants/:merchantId/dynamic_browse_categories/render', feed);
  api.post<Answers.ContainerRecord>('merchants/:merchantId/browse_categories/render', rendered);
};
