import { Injectable, inject } from '@angular/core';
import { faCartShopping } from '@fortawesome/free-solid-svg-icons/faCartShopping';
import type { Identifier } from '../../core/models/product-record';
import { readCookie, writeCookie } from '../../shared/cookies';
import { localStore } from '../../shared/storage';
import { PICKED_STORE } from '../../shared/stored-entity';
import { PopupManagerService } from '../dialogs/popup-manager.service';

const STORES_NEARBY = 'qz_preferredMerchantsIds';
const DAYS_KEPT = 1;

/** Which stores of a marketplace deliver to the shopper, as of his last choice of an address. */
@Injectable({ providedIn: 'root' })
export class MarketplaceService {
  private readonly popups = inject(PopupManagerService);

  get marketplaceMerchantIds(): readonly Identifier[] {
    return this.storesNearby() ?? [];
  }

  get hasMerchants(): boolean {
    return this.marketplaceMerchantIds.length > 0;
  }

  /** Whether stores were looked for today, and there was none. */
  get hasNoneNearby(): boolean {
    return this.storesNearby()?.length === 0;
  }

  /** The store that the shopper buys from. */
  get currentMerchantId(): string | undefined {
    return localStore.get(PICKED_STORE) || undefined;
  }

  setMarketplaceMerchantIds(ids: readonly (Identifier | undefined)[]): void {
    writeCookie(STORES_NEARBY, JSON.stringify(ids), { days: DAYS_KEPT });
  }

  /** Resolves when the shopper agrees to a further cart, and rejects when he does not. */
  openNewCartPopup(): Promise<true> {
    return this.popups.openConfirmationPopup({
      icon: faCartShopping,
      title: 'Add Items?',
      titleClass: 'qz-primary-alt-color',
      body: 'You are about to add items from another store.\nThis will create an additional cart with separate delivery times & fees.',
      declineText: 'Cancel',
      confirmText: 'Yes, add anyway',
      shouldCenterActions: true,
    });
  }

  private storesNearby(): readonly Identifier[] | undefined {
    try {
      const ids = JSON.parse(readCookie(STORES_NEARBY) ?? 'null') as unknown;
      return Array.isArray(ids) ? (ids as Identifier[]) : undefined;
    } catch {
      return undefined;
    }
  }
}
