import { Injectable, inject } from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import type { SupplyLinkData } from '../../core/configuration/global-config';
import { ElementStorageService } from '../../kit/storage/element-storage.service';
import { HomePageService } from '../../core/customer/home-page.service';
import { alike } from '../../core/models/customer';
import { EntityMetadataService } from '../../kit/supply-link/entity-metadata.service';

/**
 * Moves the whole phone app to another store when the customer turns out to act for another entity than the one that
 * the app is set to.
 */
@Injectable({ providedIn: 'root' })
export class OmniAppService {
  private readonly config = inject(ConfigManagerService);
  private readonly storage = inject(ElementStorageService);
  private readonly homePage = inject(HomePageService);

  constructor() {
    inject(EntityMetadataService).metadataUpdated.subscribe((metadata) => void this.updateAppIfNeeded(metadata));
  }

  async updateAppIfNeeded(metadata: SupplyLinkData): Promise<void> {
    if (!this.config.isMobileApp || alike(metadata.id, this.config.actualEntity?.id)) return;
    const merchantId = metadata.acting_as_merchant_id;
    this.storage.store('current_merchant', String(merchantId));
    try {
      await window.ostrelWidget?.initAppService?.initMerchant(merchantId, {});
    } catch {
      // The app stays with the store that it shows.
      return;
    }
    this.updateConfig(metadata);
    window.ostrelWidget?.appConfigService?.setParam('storeId', merchantId);
    this.homePage.refreshHomPage(merchantId);
  }

  updateConfig({ id, acting_as_merchant_id: merchantId }: SupplyLinkData): void {
    Object.assign(this.config.config ?? {}, {
      currentMerchant: this.config.merchants.find((merchant) => alike(merchant?.id, merchantId)),
      actualEntity: { id, type: this.config.actualEntity?.type },
      merchantId,
    });
  }
}
