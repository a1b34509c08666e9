import { Injectable, inject, signal } from '@angular/core';
import type { Identifier } from '../../../core/models/product-record';
import { sameId } from '../../../core/models/same-id';
import { States } from '../../../screens';
import type { OfferType } from '../../../shared/offer-types';
import { AppConfigService } from '../../shell/app-config.service';
import { MultiStoreAppService, rememberedStore } from '../../shell/multi-store-app.service';

/** What the shopper has said on the way to his store. Each entry into the picker begins afresh. */
@Injectable()
export class MultiStorePickerMain {
  private readonly config = inject(AppConfigService);
  private readonly states = inject(States);
  private readonly stores = inject(MultiStoreAppService);

  readonly skipped = signal(false);
  readonly userAddress = signal<string | undefined>('');
  readonly offerType = signal<OfferType | undefined>('delivery');
  readonly merchantsIds = this.stores.getStoreIds() ?? [];
  /** Where the shopper buys now; nothing while he still has to choose. */
  readonly storeId = this.stores.needsStore() ? undefined : this.config.getParam('storeId');
  private readonly firstTime = !this.merchantsIds.some((id) => sameId(id, rememberedStore()));

  /** Without a store there is nothing to go back to. */
  shouldShowClose(): boolean {
    return !this.firstTime;
  }

  close(): void {
    this.states.go('core.views');
  }

  onSelect(storeId: Identifier): void {
    void this.stores.changeMerchant(storeId);
  }
}
