import { type Signal, effect, inject, signal, untracked } from '@angular/core';
import { SellerConfig } from '../../core/configuration/seller-config';
import { CustomerManager } from '../../core/customer/customer-manager';
import type { Identifier } from '../../core/models/product';
import type { Merchant } from '../../kit/merchant/merchant';
import { MerchantLoaderService } from '../../kit/merchant/merchant-loader.service';
import { latestLoad } from '../../kit/state/latest-load';

/** The store to buy from, and whether it is known who buys. For components that are made. */
export function loadedStore(merchantId: Signal<Identifier | null | undefined>) {
  const stores = inject(MerchantLoaderService);
  const customers = inject(CustomerManager);
  const store = latestLoad<Merchant>();
  // The app may have kept its customer from an earlier day.
  const isReady = signal(!inject(SellerConfig).isMobileApp);
  effect(() => {
    const id = merchantId();
    if (id != null && id !== '') untracked(() => void store.run(() => stores.getMerchant(id)));
  });
  if (!isReady()) {
    void customers
      .refreshCustomer()
      .then(() => customers.whenKnown())
      .then(() => isReady.set(true));
  }
  return { store, isReady: isReady.asReadonly() };
}
