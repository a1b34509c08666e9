/*
 * Turns a typed address into the stores that deliver there and keeps both for the next visit.
 * `find` looks the address up, asks the network for stores and then publishes the result in the
 * signals, in storage and to the rest of the page; `restore` does the same from storage, without
 * asking. `selectedAddress` is what the assistant takes as its sign to accept questions, so both
 * set it after the stores. `forget` takes the address back.
 */
import { DestroyRef, Injectable, inject, signal } from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import type { PreferredMerchant } from '../../core/rest/answers';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { MarketplaceService } from '../../kit/merchant/marketplace.service';
import { latestLoad } from '../../kit/state/latest-load';
import { readRecord } from '../../kit/state/record-input';
import { ElementStorageService } from '../../kit/storage/element-storage.service';
import { AddressManager, GeoAddressService, type MapPlace, type PlaceAddress } from '../../locations';
import { Logger } from '../../shared/logger';

const ADDRESS = 'qz_ZembyBot_selectedAddress_v2';
const MERCHANTS = 'qz_ZembyBot_availableMerchants_v2';
const MOST_STORES = 100;

interface Delivery {
  readonly address: PlaceAddress;
  readonly merchants: readonly PreferredMerchant[];
}

/** Up to a hundred are kept by the browser. */
const slim = (store: PreferredMerchant): PreferredMerchant => {
  // Three fields of the merchant are enough here; others, such as the phone number, are not
  // stored.
  const { name, id, address } = store.merchant;
  return { ...store, merchant: { name, id, address } };
};

/** Where the assistant's shopper wants his bottles, and which stores bring them there. */
@Injectable()
export class DeliveringStores {
  private readonly addresses = inject(GeoAddressService);
  private readonly config = inject(ConfigManagerService);
  private readonly locations = inject(AddressManager);
  private readonly marketplace = inject(MarketplaceService);
  private readonly network = inject(VornNetService);
  private readonly storage = inject(ElementStorageService);

  readonly selectedAddress = signal<PlaceAddress | undefined>(undefined);
  readonly availableMerchants = signal<readonly PreferredMerchant[]>([]);
  readonly search = latestLoad<Delivery | undefined>();

  constructor() {
    inject(DestroyRef).onDestroy(() => this.search.clear());
  }

  async restore(): Promise<void> {
    const address = readRecord<PlaceAddress>(await this.storage.fetch(ADDRESS))?.record;
    const merchants = readRecord<readonly PreferredMerchant[]>(await this.storage.fetch(MERCHANTS))?.record;
    // One without the other is of no use, so both have to be readable before anything is set.
    if (!address?.full_address || !Array.isArray(merchants)) return;
    // `!= null` also keeps an id of 0 and drops entries that are empty or have no merchant.
    const stores = (merchants as readonly PreferredMerchant[]).filter((store) => store?.merchant?.id != null);
    // What the page knows of them lasts a day. What it knows now may be newer.
    const { hasMerchants, hasNoneNearby } = this.marketplace;
    // Told only if the page knows neither of stores nor that there are none, so that a kept list
    // doesn't replace a newer one.
    if (!hasMerchants && !hasNoneNearby) this.tellPage(stores);
    this.availableMerchants.set(stores);
    this.selectedAddress.set(address);
  }

  /** Takes the address, if it can be found and stores could be asked. */
  async find(text: string): Promise<void> {
    const isLatest = await this.search.run(() =>
      this.lookUp(text).catch((failure: unknown) => {
        // Logged and thrown again: swallowed here, a failure would look to `search` like an
        // address that was not found.
        Logger.error('failed processing address', failure);
        throw failure;
      }),
    );
    const found = this.search.value();
    // Leaves everything as it was if a later search has overtaken this one, nothing was found or
    // the search failed.
    if (!isLatest || !found || this.search.state() !== 'ready') return;
    const { address, merchants } = found;
    this.availableMerchants.set(merchants);
    this.storage.store(MERCHANTS, JSON.stringify(merchants));
    this.tellPage(merchants);
    this.selectedAddress.set(address);
    this.storage.store(ADDRESS, JSON.stringify(address));
    this.locations.storeAddress(address);
  }

  forget(): void {
    this.search.clear();
    this.selectedAddress.set(undefined);
    this.storage.remove(ADDRESS);
    this.storage.remove(MERCHANTS);
    this.locations.clearStoredLocation();
  }

  private async lookUp(text: string): Promise<Delivery | undefined> {
    const place = await this.addresses.placeOf(text);
    const found = place && this.addresses.autocompleteFormat(place as MapPlace | PlaceAddress);
    const line = found && this.addresses.formatAddress(found);
    // An address that can't be put into one line counts as not found, and no stores are asked for.
    if (!line) return undefined;
    const { merchants } = await this.network.preferredMerchants({
      address: line,
      entityId: this.config.actualEntity?.id,
      slimMerchantData: true,
      offerTypes: ['delivery'],
      limit: MOST_STORES,
    });
    // Both texts are the line that was sent to the network, so the address shown is the one the
    // stores were chosen by.
    return {
      address: { ...found, full_address: line, formatted_address: line, skipFormatting: true },
      merchants: merchants.filter(({ offer_types }) => offer_types?.['delivery']).map(slim),
    };
  }

  private tellPage(stores: readonly PreferredMerchant[]): void {
    this.marketplace.setMarketplaceMerchantIds(stores.map(({ merchant }) => merchant.id));
  }
}
