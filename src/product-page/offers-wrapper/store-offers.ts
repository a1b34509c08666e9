import type { Identifier, ProductOptionRecord, ProductRecord, StoreEntry } from '../../core/models/product';
import { sameId } from '../../core/models/same-id';
import type { FoundProducts, PreferredMerchant } from '../../core/rest/answers';
import { type StoreOffer, extractMerchantsFromProductsResult } from '../../locations';
import type { ConnectedOption } from '../connected-options/connected-option';
import { matchMerchantOption } from '../connected-options/match-merchant-option';

/** A product and the stores that bring it to an address. */
export interface StoreOffers {
  readonly address: string;
  readonly stores: readonly PreferredMerchant[];
  /** Each of its stores has the one option that the shopper looks at, or none. */
  readonly product: ProductRecord;
}

function wantedOptions(store: StoreEntry, wanted: ConnectedOption): ProductOptionRecord[] {
  try {
    return [matchMerchantOption({ merchants: [store] }, wanted, store.merchant_id).option ?? []].flat();
  } catch {
    return [];
  }
}

/** The product as all stores together carry it; nothing when there is none. */
export function productAtStores({ products }: FoundProducts, wanted: ConnectedOption): ProductRecord | undefined {
  const offers = products.map(({ merchants }) => ({
    merchants: merchants as readonly StoreOffer[] | null | undefined,
  }));
  const merchants = extractMerchantsFromProductsResult({ products: offers }).map((store) => ({
    ...store,
    product_options: wantedOptions(store, wanted),
  }));
  return products[0] && { ...products[0], merchants };
}

export const optionFrom = ({ merchants }: ProductRecord, storeId: Identifier): ProductOptionRecord | undefined =>
  merchants?.find(({ merchant_id }) => sameId(merchant_id, storeId))?.product_options?.[0];
