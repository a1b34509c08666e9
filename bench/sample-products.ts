import { jsonWithAddresses } from '../server/assets';
import { searchProducts } from '../server/search/product-search';
import type { ProductRecord } from '../server/products/shelf';
import { STATE_SAMPLES } from '../server/products/shelf/state-samples';

export const STORE = '4101';

const RARE = new Set(STATE_SAMPLES.map(({ id }) => id));

/** For sale, and without the marks that only few products carry. */
const isOrdinary = ({ id, merchants, show_add_to_cart }: ProductRecord): boolean =>
  !RARE.has(id) &&
  show_add_to_cart !== 0 &&
  merchants[0]!.product_options.every(
    ({ price, quantity, staff_pick, past_purchase }) =>
      (price ?? 0) > 0 && quantity > 0 && !staff_pick && !past_purchase,
  );

/** The store's shelves over and over, as products of their own: JSON text, for a page to read. */
export function manyProducts(count: number, address: string): string {
  const shelf = searchProducts({ merchant_id: STORE }, () => new Set()).filter(isOrdinary);
  const numbered = (product: ProductRecord, place: number): ProductRecord => ({
    ...product,
    id: `${product.id}${place}`,
    merchants: product.merchants.map((store) => ({
      ...store,
      product_options: store.product_options.map((option) => ({ ...option, option_id: `${option.option_id}${place}` })),
    })),
  });
  const products = Array.from({ length: count }, (_, place) => numbered(shelf[place % shelf.length]!, place));
  return jsonWithAddresses(products, address);
}
