import type { Identifier, ProductOptionRecord } from '../../core/models/product-record';

/** One store's offer of a product. */
export interface StoreOffer {
  readonly merchant_id: Identifier;
  readonly merchant_name?: string;
  readonly product_options?: readonly ProductOptionRecord[] | null;
  readonly [key: string]: unknown;
}

export interface StoreWithOptions extends StoreOffer {
  readonly product_options: readonly ProductOptionRecord[];
}

interface OfferResult {
  readonly products?: readonly { readonly merchants?: readonly StoreOffer[] | null }[] | null;
}

/** The stores that carry the products, each with all of its options that can be had. Stores without any stay in the list. */
export function extractMerchantsFromProductsResult(result: OfferResult): StoreWithOptions[] {
  const offers = (result.products ?? []).flatMap(({ merchants }) => merchants ?? []);
  // A plain record puts whole numbers first and in their order.
  const stores = Object.create(null) as Record<string, StoreWithOptions>;
  for (const offer of offers) {
    const present = stores[offer.merchant_id];
    const options = (offer.product_options ?? []).filter(({ quantity }) => (quantity ?? 0) > 0);
    stores[offer.merchant_id] = {
      ...(present ?? offer),
      product_options: [...(present?.product_options ?? []), ...options],
    };
  }
  return Object.values(stores);
}
