import { sentModifiers } from '../../../core/cart/contents/cart-lines';
import type { Product } from '../../../core/models/product';

const storedItemAction = (product: Product, isStored: boolean) =>
  product.fromStorage ? 'release_from_storage' : isStored || product.toStorage ? 'put_in_storage' : undefined;

/** The lines of an order as the server takes them. With `areStored` the goods stay in the seller's storage. */
export const orderLines = (products: readonly Product[], areStored = false) =>
  products.map((line) => ({
    product: {
      product_id: line.option?.product_id ?? line.id,
      option_id: line.option?.option_id,
      merchant_id: line.option?.merchant_id ?? line.merchant_id,
      product_modifiers: sentModifiers(line.option),
      price: line.option?.price,
      quantity: line.quantity,
      stored_item_action: storedItemAction(line, areStored),
    },
  }));
