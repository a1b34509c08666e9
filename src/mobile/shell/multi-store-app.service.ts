import { Injectable, inject } from '@angular/core';
import type { ProductRecord } from '../../core/models/product';
import { sameId } from '../../core/models/same-id';
import { ScreenHistory, States } from '../../screens';
import type { Identifier } from '../../shared/identifier';
import { localStore } from '../../shared/storage';
import { OutsideActions } from '../native/outside-actions';
import { SideMenuService } from '../navigation/menus';
import { ProductsNavigationService } from '../navigation/products-navigation.service';
import { AppConfigService } from './app-config.service';
import { MainController } from './main-controller';
import { MerchantsService } from './merchants.service';

const CHOSEN = 'current_merchant';

/** The store that the customer chose last. */
export const rememberedStore = (): string | null => localStore.get(CHOSEN);

/** Apps for several stores of a chain: which of them it shows, and how it goes to another. */
@Injectable({ providedIn: 'root' })
export class MultiStoreAppService {
  private readonly config = inject(AppConfigService);
  private readonly history = inject(ScreenHistory);
  private readonly main = inject(MainController);
  private readonly menu = inject(SideMenuService);
  private readonly merchants = inject(MerchantsService);
  private readonly navigation = inject(ProductsNavigationService);
  private readonly outside = inject(OutsideActions);
  private readonly states = inject(States);
  private hasStore = false;

  isMultiStoreApp(): boolean {
    const isDistributor = window.qzGlobalConfig?.actualEntity?.type === 'distributor';
    return Boolean(this.config.isMobileClient) && !isDistributor && (this.getStoreIds()?.length ?? 0) > 1;
  }

  getStoreIds(): readonly Identifier[] | undefined {
    return this.config.getParam('storeIds');
  }

  /** Whether the customer still has to pick the store that the app is to show. */
  needsStore(): boolean {
    return this.isMultiStoreApp() && !this.hasStore;
  }

  /** Says whether the app knows its store. Otherwise the customer has to pick one first. */
  initMultiStore(): boolean {
    this.menu.showTab('allStores');
    const chosen = this.getStoreIds()?.find((id) => sameId(id, rememberedStore()));
    return chosen !== undefined && this.changeStoreId(chosen);
  }

  /** Says whether the store is one of the app's; nothing changes otherwise. */
  changeStoreId(storeId: Identifier): boolean {
    const isKnown = this.config.switchMerchant(storeId) !== undefined;
    this.hasStore ||= isKnown;
    return isKnown;
  }

  changeAndPersistStoreId(storeId: Identifier): boolean {
    const isKnown = this.changeStoreId(storeId);
    if (isKnown) localStore.set(CHOSEN, String(storeId));
    return isKnown;
  }

  /** While a cart is checked out, its seller is paid, whichever store the app shows. */
  followSeller(sellerId: Identifier | null | undefined): void {
    if (this.isMultiStoreApp()) this.config.payAt(sellerId || this.config.getParam('storeId'));
  }

  /**
   * Opens another of the app's stores. Nothing leads back to the former one.
   *
   * @param product what the customer looked at. He goes on with it there, as that store sells it.
   * @returns whether the app shows that store now
   */
  async changeMerchant(storeId: Identifier | null | undefined, product?: ProductRecord): Promise<boolean> {
    if (!storeId) return false;
    this.outside.followChoice(storeId);
    if (sameId(this.merchants.merchantData().id, storeId) && this.merchants.merchantReady()) {
      if (this.states.current().name !== 'core.views') this.history.startWithNext();
      this.states.go('core.views');
      await this.goOnWith(product);
      return true;
    }
    const before = this.needsStore() ? undefined : this.config.getParam('storeId');
    if (!this.changeAndPersistStoreId(storeId)) return false;
    this.history.startWithNext();
    if (await this.main.init()) {
      await this.goOnWith(product);
      return true;
    }
    // The customer may have gone on to a third store meanwhile.
    const isStuck = sameId(this.config.getParam('storeId'), storeId) && !this.merchants.merchantReady();
    if (isStuck && before && this.changeAndPersistStoreId(before)) await this.main.init();
    return false;
  }

  private async goOnWith(product: ProductRecord | undefined): Promise<void> {
    if (product) await this.navigation.openProductById(product.id, product.option);
  }
}
