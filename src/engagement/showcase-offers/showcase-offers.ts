/*
 * Searches in two steps and joins two sources, the platform's stores and those listed in files. A
 * load fills first; loadMore keeps those offers at the head and puts the longer list into widened.
 * Readers use offers, which prefers widened and falls back to first, so load has to come before
 * loadMore.
 */
import { Injectable, computed, inject } from '@angular/core';
import type { Identifier } from '../../core/models/product-record';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { latestLoad } from '../../kit/state/latest-load';
import { AddressManager } from '../../locations';
import { getExternalStores } from './external-stores';
import { type ShowcaseProductOffer, platformOffer, withLinks } from './showcase-offer';

/** So many are shown at first, and so many with more. */
export const FIRST = 6;
/**
 * Sizes the second search, not the whole list: what it finds is added to the offers already shown.
 */
const MOST = 12;

const SELLERS = ['Beer, Wine, and Liquor Stores'];

export interface OffersQuery {
  readonly productId: Identifier;
  readonly supplierId: Identifier;
  readonly address: string;
  readonly queryProductIds: readonly Identifier[];
  readonly customOfferRedirector?: string;
}

type Offers = readonly ShowcaseProductOffer[];

/** Finds the stores that sell a product online near an address: those of the platform, and others that files list. */
@Injectable()
export class ShowcaseOffers {
  private readonly network = inject(VornNetService);
  private readonly locations = inject(AddressManager);
  /**
   * Kept so that loadMore searches under the same conditions as the first search.
   */
  private query?: OffersQuery;

  readonly first = latestLoad<Offers>();
  /** The first ones with those that somebody wanted to see besides. */
  readonly widened = latestLoad<Offers>();
  readonly offers = computed(() => this.widened.value() ?? this.first.value() ?? []);

  load(query: OffersQuery): void {
    this.query = query;
    // Because offers prefers widened, a longer list of the previous query would otherwise hide the
    // new first result.
    this.widened.clear();
    this.first.clear();
    void this.first.run(() => this.findFirst(query));
  }

  loadMore(): void {
    const [query, shown] = [this.query, this.first.value()];
    // Does nothing until the first search has a result. The shown offers go first, so none of them
    // moves.
    if (query && shown) void this.widened.run(async () => [...shown, ...(await this.findMore(query, shown))]);
  }

  private async findFirst(query: OffersQuery): Promise<Offers> {
    const platform = await this.findPlatformStores(query, FIRST, []);
    // Files are read only when the platform leaves places free. The sum may exceed six: four and
    // three make seven.
    return platform.length < FIRST ? [...platform, ...(await this.findExternalStores(query))] : platform;
  }

  private async findMore(query: OffersQuery, shown: Offers): Promise<Offers> {
    // Has to come first, as the number of external stores sets the limit of the platform search.
    const external = await this.findExternalStores(query);
    const platform = await this.findPlatformStores(query, MOST - external.length, shown);
    // The first search may have listed external stores already. With five of the platform and one
    // external, that one is dropped here by its key.
    return [...platform, ...external.filter(({ storeKey }) => !shown.some((offer) => offer.storeKey === storeKey))];
  }

  private findExternalStores({ productId }: OffersQuery): Promise<Offers> {
    return getExternalStores(productId, () => this.locations.getLastLocationState());
  }

  private async findPlatformStores(query: OffersQuery, limit: number, shown: Offers): Promise<Offers> {
    // Twelve or more external stores leave no room, and no request is made.
    if (limit < 1) return [];
    const { supplierId, address, queryProductIds: ids, customOfferRedirector } = query;
    const { merchants } = await this.network.preferredMerchants({
      entityId: supplierId,
      address,
      productId: ids,
      limit,
      uniqueChain: true,
      merchantTypes: SELLERS,
      exactProductIdMatch: true,
      exemptedMerchantIds: shown.flatMap(({ merchantId }) => merchantId ?? []),
    });
    if (!merchants.length) return [];
    const offers = merchants.map(({ merchant }) => platformOffer(merchant));
    const hasColour = ({ merchantColorBackground }: ShowcaseProductOffer) => Boolean(merchantColorBackground);
    // Coloured stores come first, and both groups keep the order of the answer: 1, 2, 4 with a
    // coloured 2 become 2, 1, 4.
    const sorted = [...offers.filter(hasColour), ...offers.filter((offer) => !hasColour(offer))];
    const storeIds = offers.flatMap(({ merchantId }) => merchantId ?? []);
    // The merchants come without links to the product, so a second request asks what these stores
    // sell.
    return withLinks(sorted, await this.network.search(storeIds, ids, false), ids, customOfferRedirector);
  }
}
