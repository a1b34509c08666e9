import { Injectable, Injector, computed, inject, signal, untracked } from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import type { Identifier, ProductRecord } from '../../core/models/product';
import { sameId } from '../../core/models/same-id';
import type { MerchantRecord, OffersByStore } from '../../core/rest/answers';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { MarketplaceService } from '../../kit/merchant/marketplace.service';
import { latestLoad } from '../../kit/state/latest-load';
import { until } from '../../kit/state/until';
import { Logger } from '../../shared/logger';
import { ProductChoice } from '../choice/product-choice';
import { ConnectedOptions } from '../connected-options/connected-options';
import { withSameModifiers } from '../store-choice/option-at-store';
import { type StoreOffers, optionFrom, productAtStores } from './store-offers';

const SELLERS = ['Beer, Wine, and Liquor Stores'];

const NOT_LOADED = 'Error in loading product:';

function tellFailure(failure: unknown): never {
  Logger.error(NOT_LOADED, failure);
  throw failure;
}

/** Where the goods are to go, and who looks for stores. */
export interface StoreQuery {
  readonly address: string;
  readonly entityId: Identifier | undefined;
  readonly currentMerchantId: Identifier | undefined;
}

/**
 * Finds the stores that bring a product to the shopper, and keeps from which of them he buys.
 *
 * A search asks for the stores, and then for the product as they carry it. Whatever an earlier search still brings is
 * ignored.
 */
@Injectable()
export class OfferingStores {
  private readonly injector = inject(Injector);
  private readonly vornNet = inject(VornNetService);
  private readonly config = inject(ConfigManagerService);
  private readonly marketplace = inject(MarketplaceService);
  private readonly options = inject(ConnectedOptions);
  private readonly choice = inject(ProductChoice);

  /** What is known of the product before there is an address. */
  private readonly general = latestLoad<ProductRecord | undefined>();
  private readonly found = latestLoad<StoreOffers | undefined>();
  /** The stores that were found, with those that were asked for beside them. */
  private readonly widened = latestLoad<StoreOffers | undefined>();
  readonly fees = latestLoad<OffersByStore>();

  readonly state = this.found.state;
  readonly error = this.found.error;
  readonly offers = computed(() => this.widened.value() ?? this.found.value());
  readonly loadedMore = computed(() => this.widened.value() !== undefined);
  readonly isLoadingMore = computed(() => this.widened.state() === 'loading');
  readonly moreError = this.widened.error;

  private readonly chosen = signal<MerchantRecord | undefined>(undefined);
  /** The store that the shopper buys from. */
  readonly merchant = this.chosen.asReadonly();
  /** As that store carries it, and before there is one, as the page's own store does. */
  readonly product = computed(() => (this.chosen() ? this.choice.product() : undefined) ?? this.general.value());

  /** Nobody could say yet what it is that one looks at. That the page's own store has none of it is an answer. */
  readonly isUnknown = computed(() => !this.product() && ['loading', 'failed'].includes(this.general.state()));
  /** Why nobody could say it; nothing while somebody still may. */
  readonly unknownReason = this.general.error;

  private productId: Identifier = '';
  private query?: StoreQuery;

  /** Begins with a product. That it is not sold here, or that the line is down, ends it too: other stores may tell. */
  async open(productId: Identifier): Promise<void> {
    this.productId = productId;
    this.query = undefined;
    for (const load of [this.general, this.found, this.widened, this.fees]) load.clear();
    this.chosen.set(undefined);
    this.options.clear();
    void this.general.run(() => this.lookUp(productId));
    await this.generalOutcome();
  }

  /** Looks for the stores of an address, with the size and vintage that is chosen now. The first one becomes the store. */
  async search(query: StoreQuery): Promise<void> {
    this.query = query;
    this.widened.clear();
    this.fees.clear();
    const isLatest = await this.found.run(async () => {
      if (untracked(this.general.state) === 'failed') {
        void this.general.retry();
        await this.generalOutcome();
      }
      return this.find(query).catch(tellFailure);
    });
    if (isLatest) this.chooseFirst();
  }

  async retry(): Promise<void> {
    if (this.query) await this.search(this.query);
  }

  /** @param total how many stores there are to be with those that are shown */
  async loadMore(total: number): Promise<void> {
    const [query, shown] = [this.query, this.offers()];
    if (!query || !shown) return;
    const isLatest = await this.widened.run(() => this.find(query, shown, total).catch(tellFailure));
    if (isLatest && !this.moreError()) this.chooseFirst();
  }

  /** @returns false when the store has other sizes or vintages only */
  choose(store: MerchantRecord): boolean {
    const product = this.offers()?.product;
    const option = product && optionFrom(product, store.id);
    if (!option) return false;
    const before = this.chosen() && this.choice.product();
    this.choice.open({ ...product, merchant_id: store.id, option: withSameModifiers(option, before) });
    this.chosen.set(store);
    return true;
  }

  private generalOutcome(): Promise<void> {
    return until(() => this.general.state() !== 'loading', this.injector);
  }

  /** In a marketplace the shopper goes on at the store where he has bought before, as far as it delivers to him. */
  private chooseFirst(): void {
    const stores = (this.offers()?.stores ?? []).map(({ merchant }) => merchant);
    const kept = this.config.isMarketplace ? this.marketplace.currentMerchantId : undefined;
    [...stores.filter(({ id }) => sameId(id, kept)), ...stores].some((store) => this.choose(store));
  }

  /** The product at the page's own store or, where it has none, at the other stores of the chain. */
  private async lookUp(id: Identifier): Promise<ProductRecord | undefined> {
    const { merchantId, merchantIds = [] } = this.config;
    const at = async (stores: readonly Identifier[]) =>
      stores.length ? (await this.vornNet.search(stores, [id], false)).products[0] : undefined;

    const prepared = this.options.handleProductOptions(id);
    const here = await at([merchantId ?? []].flat()).finally(() => prepared);
    if (here) {
      this.options.handleDefaultProductOption(here, id);
      return here;
    }
    const elsewhere = await at(merchantIds.filter((other) => !sameId(other, merchantId)));
    if (elsewhere && !this.options.productOptions().length) this.options.handleDefaultProductOption(elsewhere, id);
    return elsewhere;
  }

  private async find(query: StoreQuery, shown?: StoreOffers, total = 0): Promise<StoreOffers | undefined> {
    const wanted = this.options.selectedOption();
    const known = shown?.stores ?? [];
    const ids = wanted.product_id[0] ? wanted.product_id : [this.productId];
    const { merchants } = await this.vornNet.preferredMerchants({
      ...query,
      productId: ids,
      optionParams: wanted.query,
      merchantIds: this.marketplace.marketplaceMerchantIds,
      slimMerchantData: true,
      merchantTypes: SELLERS,
      exemptedMerchantIds: known.map(({ merchant }) => merchant.id),
      ...(shown && { limit: total - known.length }),
    });
    const others = merchants.filter(({ merchant }) => !known.some((store) => sameId(store.merchant.id, merchant.id)));
    if (shown && !others.length) return shown;
    const stores = [...known, ...others];
    if (!stores.length) return this.nothing('No merchant for this address');
    if (query !== this.query) return undefined;

    const storeIds = stores.map(({ merchant }) => merchant.id);
    void this.loadFees(query.address, wanted.option_id, storeIds);
    const product = productAtStores(await this.vornNet.search(storeIds, ids, true), wanted);
    if (!product || !storeIds.some((id) => optionFrom(product, id))) return this.nothing("Can't load product");
    return { address: query.address, stores, product };
  }

  private loadFees(address: string, optionId: Identifier, storeIds: readonly Identifier[]): Promise<boolean> {
    const { merchantId } = this.config;
    return this.fees.run(async () =>
      this.vornNet.getMerchantOffers(address, this.productId, optionId, merchantId, storeIds),
    );
  }

  private nothing(reason: string): undefined {
    Logger.warn(`${NOT_LOADED} ${reason}`);
  }
}
