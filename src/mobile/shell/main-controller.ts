import { Injectable, inject } from '@angular/core';
import { CartService } from '../../core/cart/cart.service';
import { CustomerManager } from '../../core/customer/customer-manager';
import { sameId } from '../../core/models/same-id';
import { ModalInitiatorService } from '../../core/start/modal-initiator.service';
import { States } from '../../screens';
import { errorText } from '../../shared/error-text';
import { localStore } from '../../shared/storage';
import { OutsideActions } from '../native/outside-actions';
import { AppConfigService } from './app-config.service';
import { InitAppService } from './init-app.service';
import { writeLoaderConfiguration } from './loader-configuration';
import { type AppStore, MerchantsService } from './merchants.service';
import { OfflineService } from './offline.service';

/** Opens the app for the store that its configuration names: at the start, after a change of store, after an order. */
@Injectable({ providedIn: 'root' })
export class MainController {
  private readonly cart = inject(CartService);
  private readonly config = inject(AppConfigService);
  private readonly customers = inject(CustomerManager);
  private readonly initApp = inject(InitAppService);
  private readonly merchants = inject(MerchantsService);
  private readonly modals = inject(ModalInitiatorService);
  private readonly offline = inject(OfflineService);
  private readonly outside = inject(OutsideActions);
  private readonly states = inject(States);

  /** Called each time that a store has been opened. */
  onOpened: () => void = () => undefined;
  private hasShownStore = false;
  private run = 0;

  /**
   * Shows the home screen.
   *
   * @returns whether the store is there, and no other one has been asked for meanwhile
   */
  async init(): Promise<boolean> {
    const run = ++this.run;
    const storeId = this.config.getParam('storeId');
    const former = window.ostrelWidgetLoaderConfig?.currentMerchantId;
    this.outside.hold();
    writeLoaderConfiguration(this.config.appInformation());
    const opened = this.initApp.open(storeId, {
      hasCmsPage: Boolean(this.config.getConfigParamValue('active_mobile_home_page_id')),
    });
    // What was kept shows the former store.
    this.states.go('core.views', {}, this.hasShownStore ? { renew: 'all', replace: true } : {});
    let store: AppStore | undefined;
    try {
      store = await opened;
    } catch (failure) {
      return run === this.run && this.withoutStore(failure);
    }
    if (!store || run !== this.run) return false;
    // What the customer has at this store, his carts among it, comes with him. At the start he is on his way already.
    const isBegun = this.hasShownStore || (former != null && !sameId(former, storeId));
    this.hasShownStore = true;
    if (isBegun) void this.customers.refreshCustomer();
    this.initRootScope();
    this.onOpened();
    return true;
  }

  initRootScope(): void {
    this.cart.merchantId = this.config.getParam('storeId');
    const offerType = localStore.get('lastPurchaseOfferType');
    this.cart.offer_type = offerType && offerType !== 'null' ? offerType : 'delivery';
    this.outside.release();
  }

  /** Before the first store there is nothing to use; later, everything else still is. */
  private async withoutStore(failure: unknown): Promise<boolean> {
    if (!this.hasShownStore) {
      this.offline.systemIsDown(() => this.merchants.getMerchant(this.config.getParam('storeId')));
      return false;
    }
    const answer = await this.modals.openConfirmationModal({
      title: 'The store could not be opened',
      body: errorText(failure),
      confirmText: 'Try again',
      declineText: 'Close',
    });
    return answer === true && this.init();
  }
}
