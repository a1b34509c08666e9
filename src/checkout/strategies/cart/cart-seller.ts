import { type Signal, computed, effect, inject, untracked } from '@angular/core';
import { ConfigManagerService } from '../../../core/configuration/config-manager.service';
import type { Product } from '../../../core/models/product';
import { sameId } from '../../../core/models/same-id';
import { Merchant } from '../../../kit/merchant/merchant';
import { MerchantLoaderService } from '../../../kit/merchant/merchant-loader.service';
import { latestLoad } from '../../../kit/state/latest-load';
import { CheckoutVisit } from '../../framework/checkout-visit';

/** The store that sells these products. The page may show another one, and know nothing of a marketplace's sellers. */
export function cartSeller(products: Signal<readonly Product[]>): Signal<Merchant> {
  const config = inject(ConfigManagerService);
  const visit = inject(CheckoutVisit);
  const stores = inject(MerchantLoaderService);

  const id = computed(() => products()[0]?.merchant_id);
  const known = computed(() => {
    const store = visit.merchant();
    if (id() == null || sameId(id(), store.id)) return store;
    const seller = config.merchants.find((merchant) => sameId(merchant?.id, id()));
    return seller && new Merchant(seller);
  });
  const loaded = latestLoad<Merchant>();
  effect(() => {
    const sellerId = known() ? undefined : id();
    if (sellerId != null) untracked(() => void loaded.run(() => stores.getMerchant(sellerId)));
  });

  return computed(() => {
    const seller = known() ?? loaded.value();
    if (sameId(seller?.id, id() ?? seller?.id)) return seller!;
    // Until the store's own record has come, the goods say what it is called and where it stands.
    const { merchant_name: name, full_address } = products()[0]?.getSelectedMerchant() ?? {};
    const { pickup, delivery, shipping } = visit.merchant();
    return new Merchant({ id: id()!, name, address: { full_address }, pickup, delivery, shipping });
  });
}
