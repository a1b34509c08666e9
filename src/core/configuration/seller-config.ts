import { Injectable, signal } from '@angular/core';
import { sameId } from '../models/same-id';
import { ConfigReader } from './config-reader';
import type { MerchantRecord } from './global-config';

/**
 * The configuration as a purchase reads it: while a checkout is open, all that depends on the store is that of the one
 * that sells there, whichever the page shows. Without a checkout that is the store of the page.
 */
@Injectable({ providedIn: 'root' })
export class SellerConfig extends ConfigReader {
  /** Of several checkouts on a page, the one that was opened last counts. */
  private readonly sellers = signal<readonly MerchantRecord[]>([]);

  /** Nothing where the page's store sells itself. */
  private get seller(): MerchantRecord | undefined {
    const seller = this.sellers().at(-1);
    return sameId(seller?.id, super.merchantId) ? undefined : seller;
  }

  override get merchantId() {
    return this.seller?.id ?? super.merchantId;
  }

  override get currentMerchant() {
    return this.seller ?? super.currentMerchant;
  }

  /** A distributor, or a supplier, is paid himself, whichever store hands over his goods. */
  override get actualEntity() {
    const { seller } = this;
    if (!seller || (super.actualEntity && super.actualEntity.type !== 'merchant')) return super.actualEntity;
    return seller.inventory_owner ?? { id: seller.id, type: 'merchant' };
  }

  override get paymentsConfig() {
    const { seller } = this;
    if (!seller) return super.paymentsConfig;
    const own = this.config?.merchantConfigs?.find(({ merchant }) => sameId(merchant?.id, seller.id));
    return {
      paymentGateway: own?.current_payment_gateway_name || seller.current_payment_gateway_name || 'braintree',
      requireBillingAddress: own?.require_billing_address ?? seller.require_billing_address ?? true,
    };
  }

  /** From now on this store sells, until what comes back is called. */
  buyFrom(seller: MerchantRecord): () => void {
    // Another purchase at the same store is another entry.
    const entry = { ...seller };
    this.sellers.update((sellers) => [...sellers, entry]);
    return () => this.sellers.update((sellers) => sellers.filter((other) => other !== entry));
  }
}
