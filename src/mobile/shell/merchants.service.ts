import { Injectable, computed, inject, signal } from '@angular/core';
import type { MerchantRecord } from '../../core/configuration/global-config';
import { sameId } from '../../core/models/same-id';
import type { StoreAnswer } from '../../core/rest/answers/store-answers';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { offerTypesOf } from '../../locations';
import type { Identifier } from '../../shared/identifier';
import { Logger } from '../../shared/logger';
import { type EntityReference, restPath } from '../../shared/rest-path';
import type { AppNotification } from '../native/push.service';
import { SideMenuService } from '../navigation/menus';
import { AppConfigService } from './app-config.service';
import { GlobalRecordWriter } from './global-record-writer';

export interface AppStore extends MerchantRecord {
  /** The same as `pickup`, which not every answer has. */
  readonly pick_up?: boolean;
  /** What the store wants everybody to know. */
  readonly app_notification?: (AppNotification & { readonly id?: Identifier }) | null;
}

/** The app's stores: each is asked for once, and one of them is the store that the app shows. */
@Injectable({ providedIn: 'root' })
export class MerchantsService {
  private readonly network = inject(VornNetService);
  private readonly config = inject(AppConfigService);
  private readonly menu = inject(SideMenuService);
  private readonly globalRecord = inject(GlobalRecordWriter);
  private readonly stores = new Map<string, Promise<AppStore>>();
  private readonly loaded = signal<AppStore | undefined>(undefined);
  /** The entity whose stock the app sells: a chain's stores share it. */
  private owner?: EntityReference;
  /** Counts the choices of a store: the last one holds, in whatever order their records arrive. */
  private choice = 0;

  /** The app's store. Until its record is there, only its id is known. */
  readonly merchantData = computed<AppStore>(() => this.loaded() ?? { id: this.config.getParam('storeId') });
  /** Whether that record is there. */
  readonly merchantReady = computed(() => this.loaded() !== undefined);

  getMerchant(storeId: Identifier): Promise<AppStore> {
    if (!storeId) return Promise.reject(new Error('Merchant ID is blank!'));
    const key = String(storeId);
    const known = this.stores.get(key);
    if (known) return known;
    const store = this.load(storeId);
    this.stores.set(key, store);
    // Another try asks again.
    store.catch(() => this.stores.delete(key));
    return store;
  }

  /** Makes a store the app's own. Gives nothing where another one was chosen meanwhile, and fails with its request. */
  async initStoreMerchant(storeId: Identifier): Promise<AppStore | undefined> {
    const choice = ++this.choice;
    if (!sameId(this.loaded()?.id, storeId)) {
      this.loaded.set(undefined);
      this.menu.followStore({});
    }
    const store = await this.getMerchant(storeId);
    if (choice !== this.choice) return undefined;
    this.loaded.set(store);
    this.menu.followStore(this.menuOf(store));
    this.globalRecord.write({ currentMerchant: store, merchantId: store.id });
    if (!this.owner) {
      this.owner = store.inventory_owner ?? undefined;
      this.globalRecord.write({ actualEntity: this.owner ?? { id: store.id, type: 'merchant' } });
    }
    return store;
  }

  getOfferTypesFromMerchant(store: AppStore): string[] {
    return offerTypesOf(store);
  }

  getWineClubName({ wine_club: club }: AppStore): string | undefined {
    return club?.enabled ? club.name : undefined;
  }

  private async load(storeId: Identifier): Promise<AppStore> {
    try {
      const { merchant } = await this.network.getJSON<Partial<StoreAnswer>>(restPath`merchants/${storeId}.json`, {
        without_root_container: true,
      });
      const known = this.config.getParam('merchantsData').find(({ id }) => sameId(id, storeId));
      const store: AppStore = merchant ?? known ?? { id: storeId };
      return { ...store, pick_up: store.pick_up ?? store.pickup };
    } catch (failure) {
      Logger.error("Can't get merchnat:", failure);
      throw failure;
    }
  }

  /** What the store has decides what the menu offers. */
  private menuOf(store: AppStore) {
    const { referral_program: program, wine_club: club } = store;
    const reward = program?.amount && !program.percentage ? { title: `Get $${program.amount}` } : {};
    const clubName = this.getWineClubName(store);
    return {
      share: program?.enabled ? { show: true, ...reward } : { show: false },
      wineClub: !club?.is_live ? { show: false } : clubName ? { show: true, title: clubName } : {},
    };
  }
}
