/*
 * Answers the catalogue requests of the client: search, plain list, preview while typing and
 * details of one product. A handler turns the request into criteria, lets the product search pick
 * records as the asked stores sell them, cuts out one page and only then adds what depends on the
 * visitor. The search answer also carries the brand, group and banners around the results, which
 * are worked out from the request and not from the products found. Records from the shelf are
 * shared between requests, so the helpers here copy what they change.
 */
import type * as Answers from '../../src/core/rest/answers';
import { refuse, ResultCode } from '../rest/envelope';
import { brandsMatching, findBrand, PRODUCT_GROUPS } from '../products/groups-and-brands';
import {
  barcodeOf,
  matchesText,
  productsById,
  searchProducts,
  soldBy,
  storesAskedFor,
  propertyLists,
} from './product-search';
import { promoBanners } from './promo-banners';
import { findProduct, type ProductRecord } from '../products/shelf';
import { flagOf, listOf, pageOf, textOf, textsOf, type RequestData } from '../rest/request-data';
import { forVisitor, listReader } from '../products/visitor-products';
import { isTrade, type Site } from '../sites/configuration';
import { findStore } from '../stores/stores';
import { storesLike } from '../stores/supplying-stores';
import type { ApiCall, ApiRoutes } from '../rest/api';

/** Brand, product group and banners that stand above and between the found products. */
export const searchSurroundings = (data: RequestData, site: Site) => {
  // Names under `brands` are tried before those under `brand`, and the first one that is a known
  // brand wins.
  const brand = [...textsOf(data['brands']), ...textsOf(data['brand'])].map(findBrand).find(Boolean);
  const group = PRODUCT_GROUPS.find((candidate) => candidate.id === textOf(data['filtered_group_id']));
  // Banners belong to open browsing: typed text or a fixed set of ids turns them off, and trade
  // sites get an empty list.
  const isBrowsing = !textOf(data['text']) && textsOf(data['ids']).length === 0;
  return {
    brand: brand ?? null,
    product_group: group ?? null,
    promo_banners: isBrowsing && !isTrade(site) ? promoBanners : [],
  };
};

/**
 * Cuts the page first, so that hearts are looked up for the shown products and not for everything
 * found.
 */
const onePage = (call: ApiCall, products: readonly ProductRecord[]) =>
  pageOf(products, call.data).map((product) => forVisitor(call, product));

/**
 * Builds at most six keywords, two of each kind, in the order category, brand, grape. Brands are
 * matched by the text alone, so one may come with a count of 0 on this shelf.
 */
const previewKeywords = (text: string, products: readonly ProductRecord[]) => {
  const holds = (value: string): boolean => value.toLowerCase().includes(text.toLowerCase());
  const categories = [...new Set(products.flatMap((product) => product.basic_category))].filter(holds);
  const brands = brandsMatching(text);
  // "Grenache, Syrah" is taken apart into two grapes, and the Set keeps each name once. Products
  // without the property give an empty name, which is dropped below.
  const grapes = [
    ...new Set(products.flatMap((product) => String(product.additional_properties['varietal'] ?? '').split(', '))),
  ];
  return [
    ...categories.slice(0, 2).map((name) => ({ name, type: 'category', params: { basic_category: [name] } })),
    ...brands.slice(0, 2).map((brand) => ({
      name: brand.name,
      type: 'brand',
      params: {
        brand: {
          ...brand,
          number_of_products_for_merchant: products.filter((product) => product.producer === brand.name).length,
        },
      },
    })),
    ...grapes
      .filter((name) => name !== '' && holds(name))
      .slice(0, 2)
      .map((name) => ({ name, type: 'keyword', params: { additional_properties: { varietal: [name] } } })),
  ];
};

/** The stores around the place of a search, when it names one. */
const storesAround = (data: RequestData): string[] | undefined => {
  // Undefined means that no place was named, while an empty list means that no store lies within
  // the radius. The search handler treats the two differently.
  if (!data['lat'] || !data['lng'] || !data['radius']) return undefined;
  const stores = storesAskedFor(data).flatMap((id) => findStore(id) ?? []);
  const { lat, lng, radius } = data;
  return storesLike(stores, { lat, lng, radius }).map(({ id }) => id);
};

/**
 * The entry is spread last, so its own fields win over those of the store record with the same
 * name.
 */
const withWholeStores = <Product extends ProductRecord>(data: RequestData, product: Product): Product =>
  flagOf(data['full_merchant_data'])
    ? { ...product, merchants: product.merchants.map((entry) => ({ ...findStore(entry.merchant_id), ...entry })) }
    : product;

/**
 * Copies every level down to `option_params`, because the options may be the very objects that the
 * shelf holds.
 */
const withBarcodes = <Product extends ProductRecord>(data: RequestData, product: Product): Product =>
  flagOf(data['with_barcode'])
    ? {
        ...product,
        merchants: product.merchants.map((entry) => ({
          ...entry,
          product_options: entry.product_options.map((option) => ({
            ...option,
            option_params: { ...option.option_params, barcode: barcodeOf(product) },
          })),
        })),
      }
    : product;

export const catalogueCalls = (api: ApiRoutes): void => {
  api.get<Answers.FoundProducts | Answers.ProductRows>('products/search', (call) => {
    const around = storesAround(call.data);
    const criteria = around ? { ...call.data, merchant_ids: around } : call.data;
    // An empty `merchant_ids` would count as no store named and so bring up the whole chain. A
    // place without stores therefore skips the search.
    const products = around?.length === 0 ? [] : searchProducts(criteria, listReader(call));
    const page = onePage(call, products).map((product) => withBarcodes(call.data, withWholeStores(call.data, product)));
    if (!flagOf(call.data['new_style'])) return { products: page.map((product) => ({ product })) };
    // `count` and the property lists cover everything found, not just this page: with 50 found and
    // 20 on the page, `count` is 50.
    return {
      products: page,
      count: products.length,
      ...searchSurroundings(call.data, call.session.site),
      additional_properties: propertyLists(products),
    };
  });

  api.get<readonly Answers.ProductRecord[]>('products/list', (call) => {
    const ids = listOf(call.data['ids']);
    // Given ids set the order of the answer and switch off all criteria but the stores. Without
    // ids this is an ordinary search.
    const products =
      ids.length > 0 ? productsById(ids, storesAskedFor(call.data)) : searchProducts(call.data, listReader(call));
    return onePage(call, products);
  });

  api.get<Answers.SearchPreview>('products/search_preview', (call) => {
    const text = textOf(call.data['text']).trim();
    // Every product matches an empty text, so without this a blank box would suggest the start of
    // the shelf.
    if (text === '') return { products: [], keywords: [] };
    const shelf = searchProducts({ merchant_ids: storesAskedFor(call.data) }, listReader(call));
    const products = shelf.filter((product) => matchesText(product, text));
    return {
      products: products.slice(0, 8).map((product) => forVisitor(call, product)),
      keywords: previewKeywords(text, shelf),
    };
  });

  api.get<Answers.ProductRecord>('products/:productId/details', (call) => {
    const product = findProduct(call.params['productId'] ?? '');
    // A product that exists but is not sold by the stores asked for is refused just like an
    // unknown id.
    const sold = product && soldBy(product, storesAskedFor(call.data));
    return sold ? forVisitor(call, sold) : refuse('We do not sell this product.', ResultCode.notFound);
  });
};
