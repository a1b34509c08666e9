import type { Identifier, ProductOptionRecord } from '../../core/models/product-record';
import { sameId } from '../../core/models/same-id';
import type { FoundProducts, MerchantRecord } from '../../core/rest/answers';
import { type StoreOffer, extractMerchantsFromProductsResult } from '../../locations';
import { isSafeColour } from '../../shared/colours';
import { safeAddress } from '../../shared/leave-page';

/** A store that sells the product online. */
export interface ShowcaseProductOffer {
  /** Of a store of the platform. */
  readonly merchantId?: Identifier;
  /** Of any other, its name in the files that list those. */
  readonly storeKey?: string;
  readonly name: string;
  readonly logo?: string;
  readonly merchantColorBackground?: string;
  readonly merchantColorBorder?: string;
  /** The product's page there; without, the store has run out of it. */
  readonly productUrl?: string;
}

/** Makes a six-digit colour a tint. */
const TINT = '2a';

export const colourFrom = (value: unknown): string | undefined => (isSafeColour(value) ? value : undefined);

export function platformOffer({
  id,
  name,
  display_name,
  app_info,
  storefront_info,
}: MerchantRecord): ShowcaseProductOffer {
  const colour = colourFrom(storefront_info?.colors?.alt_color);
  return {
    merchantId: id,
    name: (app_info?.multi_store_parent ? app_info.name : display_name) || name || '',
    logo: app_info?.icon_path ?? undefined,
    merchantColorBackground: colour && colourFrom(colour + TINT),
    merchantColorBorder: colour,
  };
}

/** Leads to another place of the same shop. An address without the part that is replaced stays as it is. */
const redirected = (address: string, redirector: string | undefined): string => {
  const shop = redirector && /https:\/\/[^/]+\/shop\//.exec(address)?.[0];
  return shop ? shop + redirector : address;
};

function withTags(address: string, merchantId: Identifier): string {
  const [page = '', ...place] = address.split('#');
  const tags = `utm_source=ostrel&utm_medium=destinations&merchant-id=${encodeURIComponent(merchantId)}`;
  return [`${page}${page.includes('?') ? '&' : '?'}${tags}`, ...place].join('#');
}

/** Of what a store has most of, as far as it is one of the products that were asked for. */
const preferredOption = (options: readonly ProductOptionRecord[], ids: readonly Identifier[]) =>
  [...options]
    .sort((one, other) => (other.quantity ?? 0) - (one.quantity ?? 0))
    .find(({ product_id }) => ids.some((id) => sameId(id, product_id)));

/** The offers with the address of the product's page at each store that has it. */
export function withLinks(
  offers: readonly ShowcaseProductOffer[],
  { products }: FoundProducts,
  ids: readonly Identifier[],
  redirector: string | undefined,
): readonly ShowcaseProductOffer[] {
  const found = products.map(({ merchants }) => ({ merchants: merchants as readonly StoreOffer[] | null | undefined }));
  const stores = extractMerchantsFromProductsResult({ products: found });
  return offers.map((offer) => {
    const store = stores.find(({ merchant_id }) => sameId(merchant_id, offer.merchantId));
    const address = store && preferredOption(store.product_options, ids)?.product_url;
    if (!address || !safeAddress(address)) return offer;
    return { ...offer, productUrl: withTags(redirected(address, redirector), offer.merchantId!) };
  });
}
