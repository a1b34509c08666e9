import { type Signal, computed, effect, inject, linkedSignal, untracked } from '@angular/core';
import { SellerConfig } from '../../../core/configuration/seller-config';
import { storeOfOption } from '../../../core/models/cart-key';
import type { Cart } from '../../../core/models/cart';
import type { Identifier } from '../../../core/models/product';
import { sameId } from '../../../core/models/same-id';
import { Merchant } from '../../../kit/merchant/merchant';
import { MerchantLoaderService } from '../../../kit/merchant/merchant-loader.service';
import { latestLoad } from '../../../kit/state/latest-load';
import { CheckoutVisit } from '../../framework/checkout-visit';

interface Goods {
  /** Nothing until it is known. */
  readonly cart: Cart | undefined;
  /** Another order. */
  readonly purchase: unknown;
}

/** An order takes the goods along. The kind of their cart still says whose they were. */
const sellerOf = (cart: Cart | undefined): Identifier | undefined => {
  const line = cart?.firstProduct;
  return line ? (storeOfOption(line.option) ?? line.merchant_id) : cart?.cart_type?.toString().split('-')[0];
};

/** The store that sells what is in a cart, from when it is known until the order stands. */
export function cartSeller(goods: Signal<Goods>) {
  const config = inject(SellerConfig);
  const visit = inject(CheckoutVisit);
  const stores = inject(MerchantLoaderService);

  const id = linkedSignal<Goods, Identifier | undefined>({
    source: goods,
    computation: ({ cart, purchase }, before) =>
      (before && before.source.purchase === purchase ? before.value : undefined) ?? sellerOf(cart),
  });
  const known = computed(() => {
    const shown = visit.request.merchant();
    // A supplier is paid himself, whichever store hands over the goods.
    if (id() == null || config.isSupplier || sameId(id(), shown.id)) return shown;
    const seller = config.merchants.find((merchant) => sameId(merchant?.id, id()));
    return seller && new Merchant(seller);
  });
  const loaded = latestLoad<Merchant>();
  effect(() => {
    const sellerId = known() ? undefined : id();
    if (sellerId != null) untracked(() => void loaded.run(() => stores.getMerchant(sellerId)));
  });

  return {
    /** Nothing until its record has come: nobody buys on the terms of another store. */
    store: computed(() => {
      if (!goods().cart) return undefined;
      const store = known() ?? loaded.value();
      return sameId(store?.id, id() ?? store?.id) ? store : undefined;
    }),
    hasFailed: computed(() => !known() && loaded.state() === 'failed'),
    retry: () => void loaded.retry(),
  };
}
