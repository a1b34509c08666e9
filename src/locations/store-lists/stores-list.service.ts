import { Injectable, inject } from '@angular/core';
import type { Identifier, ProductRecord } from '../../core/models/product-record';
import { VornNetService } from '../../core/rest/vorn-net.service';
import type { Position } from '../../kit/maps/maps.service';
import { isBlank } from '../../kit/utilities/blank';
import { Logger } from '../../shared/logger';
import { type ListedStore, type OfferedProduct, listedStore } from '../store/listed-store';
import type { StoreRecord } from '../store/store-record';

/** Which stores: those that get goods from the entity, have the products and suit the rest. */
export interface SupplyQuery {
  readonly entity_id?: Identifier;
  readonly products_params?: object;
  readonly entities_params?: object;
}

const MERCHANT_FIELDS = [
  'name',
  'address',
  'email',
  'phone_number',
  'business_hours',
  'delivery_hours',
  // Hours are those of the store's own clock.
  'timezone',
  'merchant_type',
  'pickup',
  'delivery',
  'shipping',
];
const LIMIT = 40;
/** The ids travel in the address, which many servers cut off after 8 kB. */
const IDS_AT_A_TIME = 100;

const FAILED = "Failed fetching merchant's list";

/** The lists of stores for pickers. A screen that asks again before the answer has come uses a `latestLoad`. */
@Injectable({ providedIn: 'root' })
export class StoresListService {
  private readonly network = inject(VornNetService);

  /** Stores that have products of a supplier, or of a chain, each with those products. */
  getByProductsSupply(queryParams: SupplyQuery | null | undefined, limit = LIMIT): Promise<ListedStore[]> {
    if (!queryParams || isBlank(queryParams)) throw new Error('queryParams must be provided.');
    const { entity_id, products_params, entities_params } = queryParams;
    return this.told(async () => {
      const found = await this.network.getConnectedStores(
        entity_id,
        products_params,
        entities_params,
        MERCHANT_FIELDS,
        {
          limit,
          skip: 0,
        },
      );
      const stores = new Map<string, ListedStore>();
      for (const { entity, products } of found) {
        const key = String(entity.id);
        if (!stores.has(key)) stores.set(key, listedStore(entity, products));
      }
      return [...stores.values()];
    });
  }

  /** Stores around a place that have what a product search finds. */
  getByLocation(lat: number, lng: number, radius: number, data: object): Promise<ListedStore[]> {
    return this.told(async () => {
      if (!lat || !lng) throw new Error('lat and lng must be specified.');
      const { products } = await this.network.searchAround({ lat, lng }, radius, { ...data });
      const stores = new Map<string, { store: StoreRecord; products: OfferedProduct[] }>();
      for (const product of products as readonly ProductRecord[]) {
        for (const store of (product.merchants ?? []) as unknown as readonly StoreRecord[]) {
          const known = stores.get(String(store.id)) ?? { store, products: [] };
          known.products.push(product);
          stores.set(String(store.id), known);
        }
      }
      return Array.from(stores.values(), (found) => listedStore(found.store, found.products));
    });
  }

  /** The given stores, in the order of the answer. */
  getByIds(merchantIds: readonly Identifier[], offerType?: string, coordinates?: Position): Promise<ListedStore[]> {
    const parts = Array.from({ length: Math.ceil(merchantIds.length / IDS_AT_A_TIME) }, (_, part) =>
      merchantIds.slice(part * IDS_AT_A_TIME, (part + 1) * IDS_AT_A_TIME),
    );
    return this.told(async () => {
      const answers = await Promise.all(
        parts.map((ids) => this.network.getMultipleDetails(ids, offerType, coordinates)),
      );
      return answers.flat().map((store) => listedStore(store));
    });
  }

  private async told<T>(load: () => Promise<T>): Promise<T> {
    try {
      return await load();
    } catch (failure) {
      Logger.error(FAILED, failure);
      throw failure;
    }
  }
}
