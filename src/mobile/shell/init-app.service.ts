import { Injectable, effect, inject, untracked } from '@angular/core';
import { AnalyticsManager } from '../../core/analytics/analytics-manager';
import type { ContainerRecord } from '../../core/rest/answers';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { CustomerTurns } from '../../kit/state/customer-turns';
import { latestLoad } from '../../kit/state/latest-load';
import type { Identifier } from '../../shared/identifier';
import { Logger } from '../../shared/logger';
import { restPath } from '../../shared/rest-path';
import { type AppStore, MerchantsService } from './merchants.service';

/** Drawing the store's shelves keeps a slow phone busy. What was asked for ahead waits until the search can be seen. */
const FIRST_DRAWING_MS = 30;
const firstDrawing = () => new Promise((resolve) => setTimeout(resolve, FIRST_DRAWING_MS));

export interface StoreOptions {
  /** The store's home page is one of the content system, so nobody needs its container. */
  readonly hasCmsPage?: boolean;
}

/** Opens a store in the app: its record, and what its home page shows. */
@Injectable({ providedIn: 'root' })
export class InitAppService {
  private readonly analytics = inject(AnalyticsManager);
  private readonly merchants = inject(MerchantsService);
  private readonly network = inject(VornNetService);
  /** Asked for before the configuration has told whose it has to be. */
  private ahead?: { readonly storeId: string; readonly container: Promise<ContainerRecord> };
  private asked?: Identifier;
  private shown?: readonly [Identifier, StoreOptions];
  private readonly turns = inject(CustomerTurns);

  /** The home page's content, with its states for the screen. */
  readonly rootContainer = latestLoad<ContainerRecord>();
  /** Ends with the present load of it, whatever came of that. */
  contentLoaded: Promise<unknown> = Promise.resolve();

  constructor() {
    effect(() => {
      const isOther = this.turns.count() > 0;
      untracked(() => {
        if (isOther && this.rootContainer.state() !== 'idle') void this.rootContainer.retry();
      });
    });
  }

  /** Asks for what the app most probably needs. What does not fit later is dropped. */
  expect(storeId: Identifier): void {
    const container = this.loadContainer(storeId);
    container.catch(() => undefined);
    this.ahead = { storeId: String(storeId), container };
    this.merchants.getMerchant(storeId).catch(() => undefined);
  }

  /**
   * For elements: who acts for another business shops at its store. Where that can't be opened, the app shows the former
   * one again, as nobody knows of the other.
   */
  async initMerchant(storeId: Identifier, options: StoreOptions = {}): Promise<AppStore | undefined> {
    const { shown: former } = this;
    try {
      return await this.open(storeId, options);
    } catch (failure) {
      if (former && this.asked === storeId) this.open(...former).catch(() => undefined);
      throw failure;
    }
  }

  /** Gives nothing where another store was opened meanwhile, and fails when the store can't be loaded. */
  async open(storeId: Identifier, options: StoreOptions = {}): Promise<AppStore | undefined> {
    this.asked = storeId;
    const { ahead } = this;
    this.ahead = undefined;
    this.rootContainer.clear();
    if (options.hasCmsPage) {
      Logger.log(`Merchant ${storeId} Has a custom CMS page. Skipping the app container fetch.`);
    } else {
      let known = ahead?.storeId === String(storeId) ? ahead.container : undefined;
      this.contentLoaded = this.rootContainer.run(() => {
        const container = known ? firstDrawing().then(() => ahead!.container) : this.loadContainer(storeId);
        known = undefined;
        return container;
      });
    }
    const store = await this.merchants.initStoreMerchant(storeId);
    if (store) this.shown = [storeId, options];
    return store;
  }

  switchMerchant(storeId: Identifier): Promise<AppStore | undefined> {
    this.reportSwitch(storeId);
    return this.initMerchant(storeId);
  }

  /** The customer takes his order to another store. */
  reportSwitch(storeId: Identifier): void {
    this.analytics.trackEvent({ category: 'switchMerchant', action: 'switch merchant', label: String(storeId) });
  }

  private loadContainer(storeId: Identifier): Promise<ContainerRecord> {
    return this.network.getJSON<ContainerRecord>(restPath`merchants/${storeId}/app_categories.json`, {
      with_open_category_id: true,
    });
  }
}
