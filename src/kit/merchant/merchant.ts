import type { StoreWithCredit } from '../../core/models/customer';
import type { Identifier } from '../../core/models/product';
import { PageAddress } from '../../shared/page-address';
import type { PurchaseKind } from '../../shared/purchase-kinds';
import { recordModel } from '../../shared/record-model';

export interface TipConfiguration {
  readonly allow_pickup_tip?: boolean;
  readonly default_pickup_tip?: number;
  readonly allow_delivery_tip?: boolean;
  readonly default_delivery_tip?: number;
  readonly allow_shipping_tip?: boolean;
  readonly default_shipping_tip?: number;
  readonly tip_levels?: readonly (number | string)[];
  readonly allow_custom_tip?: boolean;
  readonly allow_cash_tip?: boolean;
}

type StoreCreditRules = NonNullable<StoreWithCredit['storeCreditConfig']>;

interface MerchantFields extends StoreCreditRules {
  readonly id?: Identifier;
  readonly name?: string;
  readonly display_name?: string;
  readonly phone_number?: string;
  readonly address?: { readonly full_address?: string } | null;
  readonly pickup?: boolean;
  readonly delivery?: boolean;
  readonly shipping?: boolean;
  readonly tip_config?: TipConfiguration | null;
  readonly inventory_owner?: { readonly id?: Identifier; readonly type?: string; readonly name?: string } | null;
  readonly aggregation_type?: string;
  readonly chain?: { readonly id?: Identifier } | null;
  readonly personalized_merchant_message?: string;
  readonly store_credit?: StoreCreditRules | null;
}

/** A store as carts and checkouts see it. */
export class Merchant extends recordModel<MerchantFields>() {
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
    return (this.tip_config?.tip_levels ?? []).map(Number).sort((one, other) => one - other);
  }

  get storeName(): string | undefined {
    return this.inventory_owner ? this.inventory_owner.name : this.display_name;
  }

  get chainMerchantId(): Identifier | undefined {
    return (this.aggregation_type === 'branch' && this.chain?.id) || this.id;
  }

  get checkoutMessage(): string | undefined {
    return this.personalized_merchant_message;
  }

  get storeCreditConfig(): StoreCreditRules {
    const own = this.store_credit;
    return {
      minimum_store_credit_amount: own?.minimum_store_credit_amount || this.minimum_store_credit_amount,
      allow_store_credit_use: own?.allow_store_credit_use || this.allow_store_credit_use,
      user_defined_store_credit: own?.user_defined_store_credit || this.user_defined_store_credit,
    };
  }

  /** The store that a checkout of this kind goes to. It stays the same while the checkout changes the page's address. */
  merchantIdForContext(context: PurchaseKind): Identifier | undefined {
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
