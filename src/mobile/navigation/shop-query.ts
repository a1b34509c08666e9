import type { Params } from '../../screens';
import { isViewType } from '../../search';

/** What the shop page's address calls the criteria of the product search. Every other key is a property of products. */
const CRITERIA: Readonly<Record<string, string>> = {
  'qz-query': 'text',
  category: 'views',
  'basic-category': 'basic_category',
  brand: 'brands',
  brands: 'brands',
  'group-id': 'filtered_group_id',
  list_name: 'list_name',
  order: 'order',
  min_price: 'min_price',
  max_price: 'max_price',
};
const LISTS = new Set(['views', 'basic_category', 'brands']);
/** How the page shows what it has found. The style of a drink shares its key with that of the page. */
const LAYOUT = new Set(['title', 'skip', 'show-search', 'products-query', 'store']);

/** A query that an action wrote into the address, encoded once more than the browser does. */
function writtenQuery(text: string | null): Params {
  try {
    const query: unknown = JSON.parse(decodeURIComponent(text ?? ''));
    return typeof query === 'object' && query !== null && !Array.isArray(query) ? (query as Params) : {};
  } catch {
    return {};
  }
}

/** The product search that an address of the shop page stands for; nothing where it names no criteria. */
export function shopQuery(address: URLSearchParams): { title: string; query: Params } | undefined {
  const query: Record<string, unknown> = { ...writtenQuery(address.get('products-query')) };
  const properties: Record<string, string[]> = {};
  let title = address.get('title') ?? '';
  for (const key of new Set(address.keys())) {
    const values = address.getAll(key).filter((value) => value && !(key === 'style' && isViewType(value)));
    if (LAYOUT.has(key) || !values.length) continue;
    const name = Object.hasOwn(CRITERIA, key) ? CRITERIA[key]! : undefined;
    if (name) query[name] = LISTS.has(name) ? values : values[0];
    else properties[key] = values;
    if (key !== 'order' && key !== 'group-id') title ||= values[0]!;
  }
  if (Object.keys(properties).length) query['additional_properties'] = properties;
  return Object.keys(query).length ? { title, query } : undefined;
}
