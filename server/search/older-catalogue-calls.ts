/*
 * Answers further product requests on top of the same search functions: completing typed words,
 * counting properties, finding by barcode, related products, recipes, and categories and prices of
 * one store. Most handlers take a shelf of products from the search and reduce it to the small
 * shape that their answer needs. Looking up by barcode and asking for related products end in the
 * same answer, built by one helper. Nothing here changes the shared products or recipes.
 */
import type * as Answers from '../../src/core/rest/answers';
import { refuse, ResultCode } from '../rest/envelope';
import {
  barcodeOf,
  firstOption,
  matchesText,
  countProperties,
  propertyLists,
  searchProducts,
  soldBy,
  storesAskedFor,
} from './product-search';
import { findProduct, PRODUCTS, type ProductRecord } from '../products/shelf';
import { RECIPES } from '../products/recipes';
import { findStore } from '../stores/stores';
import { numberOf, pageOf, textOf, textsOf } from '../rest/request-data';
import type { ApiCall, ApiRoutes } from '../rest/api';
import { forVisitor, listReader } from '../products/visitor-products';

/**
 * Related means sharing a view with the product; a product without views is related to the whole
 * shelf. It is taken out before the page is cut, so it never costs a place on the page.
 */
const related = (call: ApiCall, product: ProductRecord): ProductRecord[] => {
  const shelf = searchProducts({ merchant_ids: storesAskedFor(call.data), views: product.views }, listReader(call));
  return pageOf(
    shelf.filter((other) => other.id !== product.id),
    call.data,
  ).map((other) => forVisitor(call, other));
};

const productAnswer = (call: ApiCall, product: ProductRecord) => {
  // When none of the asked stores sells the product, `product` and `in_stock_product` are null,
  // but the related products still come.
  const sold = soldBy(product, storesAskedFor(call.data));
  // Only the first option of the first store decides: with quantities 0 and 5 the product counts
  // as out of stock.
  const inStock = sold && (firstOption(sold)?.quantity ?? 0) > 0;
  return { products: related(call, product), product: sold ?? null, in_stock_product: inStock ? sold : null };
};

/** Catalogue calls that only the older client makes. */
export const olderCatalogueCalls = (api: ApiRoutes): void => {
  // Keeps all criteria of the request and puts the resolved store ids in place of `merchant_ids`.
  const shelfOf = (call: ApiCall) =>
    searchProducts({ ...call.data, merchant_ids: storesAskedFor(call.data) }, listReader(call));

  api.get<unknown>('products/search_autocomplete', (call) => {
    const term = textOf(call.data['term']);
    // The client spells this one key with a capital.
    const storeId = textOf(call.data['merchant_Id']);
    const shelf = searchProducts(storeId ? { merchant_id: storeId } : {}, listReader(call));
    const names = shelf.flatMap((product) => [product.name, product.producer, ...product.basic_category]);
    // The first match in shelf order wins, and a product's name comes before its producer and
    // categories. "cha" meeting "Chardonnay" suggests "rdonnay". Every name starts with an empty
    // term, hence the first test.
    const found = names.find((name) => term !== '' && name.toLowerCase().startsWith(term.toLowerCase()));
    // What would follow the typed letters.
    return { input: term, suggestion: found?.slice(term.length) ?? '' };
  });

  api.get<unknown>('products/additional_properties', (call) => ({
    additional_properties: propertyLists(shelfOf(call)),
  }));
  // Same shelf as above, but with a count for each value. Maps would turn into empty objects in
  // JSON, so both levels become plain objects.
  api.get<unknown>('products/additional_properties_stats', (call) => ({
    additional_properties: Object.fromEntries(
      [...countProperties(shelfOf(call))].map(([key, counts]) => [key, Object.fromEntries(counts)]),
    ),
  }));

  api.get<unknown>('products/by_barcode', (call) => {
    // Barcodes are built from product ids, so each one is worked out and compared. An unknown code
    // is no error and gives an empty list.
    const product = PRODUCTS.find((one) => barcodeOf(one) === textOf(call.data['barcode']));
    return product ? productAnswer(call, product) : { products: [] };
  });
  api.get<unknown>('products/name_suggestion', (call) => {
    const text = textOf(call.data['text']);
    // The empty data drops stores and all other criteria, so names are suggested from the whole
    // chain.
    const found = text === '' ? [] : shelfOf({ ...call, data: {} }).filter((product) => matchesText(product, text));
    return found
      .slice(0, 10)
      .map(({ id, name, images, additional_properties }) => ({ id, name, images, additional_properties }));
  });

  api.get<readonly Answers.RecipeRecord[]>('products/recipes', () => RECIPES);
  api.post<unknown>('products/recipes/:recipeId/rating', (call) => {
    // `refuse` doesn't return, so `recipe` is certain to be there below.
    const recipe =
      RECIPES.find(({ id }) => id === call.params['recipeId']) ?? refuse('This recipe is gone.', ResultCode.notFound);
    const rating = numberOf(call.data['rating']);
    if (rating < 1 || rating > 5) refuse('Choose one to five stars.', ResultCode.invalidParameter);
    // The average with the new vote, to one decimal: 4.5 from 10 votes and a new 1 make 46 / 11,
    // so 4.2. It is only answered, and `RECIPES` keeps its old numbers.
    return {
      recipe_rating: Math.round(((recipe.recipe_rating * recipe.ratings + rating) / (recipe.ratings + 1)) * 10) / 10,
    };
  });

  api.get<unknown>('products/:productId/related', (call) => {
    const product =
      findProduct(call.params['productId'] ?? '') ?? refuse('We don’t know this product.', ResultCode.notFound);
    return productAnswer(call, product);
  });

  api.get<unknown>('merchants/:merchantId/basic_categories', (call) => {
    const storeId = call.params['merchantId'] ?? '';
    // Checked before the search, so that an empty answer means a known store without matching
    // goods.
    if (!findStore(storeId)) refuse('We don’t know this store.', ResultCode.notFound);
    const shelf = searchProducts({ merchant_id: storeId, views: textsOf(call.data['views']) }, listReader(call));
    return [...new Set(shelf.flatMap((product) => product.basic_category))];
  });

  api.get<unknown>('merchants/:merchantId/product/:productId/discount_info', (call) => {
    const product = findProduct(call.params['productId'] ?? '');
    // If this store doesn't sell the product, the first option of the product's first store gives
    // the prices. The refusal is left for unknown products and those without options.
    const option = product && firstOption(soldBy(product, [call.params['merchantId'] ?? '']) ?? product);
    if (!option) return refuse('We don’t know this product.', ResultCode.notFound);
    return { price: option.price, original_price: option.original_price };
  });
};
