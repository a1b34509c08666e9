/*
 * Wraps a store's record and answers what carts and checkouts ask of it: tips, names, store credit
 * and the id to order under. The getters read the record anew at each call, while the store chosen
 * for a kind of purchase is settled once and kept. That choice falls between the store's own id
 * and its chain's, by the record and the page's address.
 */
import type { MerchantRecord } from '../../core/configuration/global-config';
import type { Identifier } from '../../core/models/product';
import { PageAddress } from '../../shared/page-address';
import type { StoreCreditUse } from '../../shared/merchant-record';
import type { PurchaseKind } from '../../shared/purchase-kinds';
import { recordModel } from '../../shared/record-model';

/** A store as carts and checkouts see it. */
export class Merchant extends recordModel<MerchantRecord>() {
  readonly #idsByContext = new Map<PurchaseKind, Identifier | undefined>();

  get allowPickupTip() {
    return this.tip_config?.allow_pickup_tip;
  }

  get defaultPickupTip() {
    return this.tip_config?.default_pickup_tip;
  }

  get allowDeliveryTip() {
    return this.tip_config?.allow_delivery_tip;
  }

  get defaultDeliveryTip() {
    return this.tip_config?.default_delivery_tip;
  }

  get allowShippingTip() {
    return this.tip_config?.allow_shipping_tip;
  }

  get defaultShippingTip() {
    return this.tip_config?.default_shipping_tip;
  }

  get allowCustomTip() {
    return this.tip_config?.allow_custom_tip;
  }

  get allowCashTip() {
    return this.tip_config?.allow_cash_tip;
  }

  get tipLevels(): number[] {
    // Levels may come as texts, and a sort without the comparison would put 5, 10, 15 as 10, 15,
    // 5. The map makes a new array, so the record keeps its own order.
    return (this.tip_config?.tip_levels ?? []).map(Number).sort((one, other) => one - other);
  }

  get storeName(): string | undefined {
    // An inventory owner without a name gives undefined, not the display name.
    return (this.inventory_owner ? this.inventory_owner.name : this.display_name) ?? undefined;
  }

  get chainMerchantId(): Identifier | undefined {
    return (this.aggregation_type === 'branch' && this.chain?.id) || this.id;
  }

  get checkoutMessage(): string | undefined {
    return this.personalized_merchant_message ?? undefined;
  }

  get storeCreditConfig(): StoreCreditUse {
    // A 0 or false in store_credit counts as missing here, and the value of the record itself
    // takes its place.
    const own = this.store_credit;
    return {
      minimum_store_credit_amount: own?.minimum_store_credit_amount || this.minimum_store_credit_amount,
      allow_store_credit_use: own?.allow_store_credit_use || this.allow_store_credit_use,
      user_defined_store_credit: own?.user_defined_store_credit || this.user_defined_store_credit,
    };
  }

  /** The store that a checkout of this kind goes to. It stays the same while the checkout changes the page's address. */
  merchantIdForContext(context: PurchaseKind): Identifier | undefined {
    // Asked with has, since an id that was settled as undefined must count as settled too.
    if (!this.#idsByContext.has(context)) {
      const isClubOfChain = context === 'wine-club' && !this.isProductWineClub();
      this.#idsByContext.set(context, isClubOfChain ? this.chainMerchantId : this.id);
    }
    return this.#idsByContext.get(context);
  }

  /** Whether the page sells a club through one of its products. */
  isProductWineClub(): boolean {
    return Boolean(new PageAddress().get('wine-club-product-option-id'));
  }
}
