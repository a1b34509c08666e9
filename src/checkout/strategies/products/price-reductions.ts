import { Injectable, computed, inject, signal } from '@angular/core';
import { CustomerManager } from '../../../core/customer/customer-manager';
import { takesStoreCredit } from '../../../core/models/customer';
import { GiftCardCodes } from '../../../kit/sold/gift-card-codes';
import type { SummaryActions } from '../../framework/checkout-strategy';
import { CheckoutTotal } from '../../framework/checkout-total';
import { CartToBuy } from '../cart/cart-to-buy';
import { ProductOrder } from './product-order';

/** The codes and the credit with which a cart gets cheaper. */
@Injectable()
export class PriceReductions implements SummaryActions {
  private readonly codes = inject(GiftCardCodes);
  private readonly customers = inject(CustomerManager);
  private readonly total = inject(CheckoutTotal);
  private readonly cartToBuy = inject(CartToBuy);
  private readonly order = inject(ProductOrder);

  readonly coupon = this.order.coupon.asReadonly();
  /** A guest has no credit that a card could add to. */
  readonly takesGiftCards = computed(
    () => takesStoreCredit(this.cartToBuy.merchant()) && !this.customers.getCustomer().isGuestCustomerCheckout,
  );
  private readonly redeeming = signal(false);
  readonly isRedeeming = this.redeeming.asReadonly();
  readonly isStoreCreditOffered = this.order.isStoreCreditOffered;
  readonly isUsingStoreCredit = computed(() => Boolean(this.order.data().store_credit));

  setCouponCode(code: string | undefined): void {
    this.order.coupon.set(code);
  }

  toggleStoreCredit(): void {
    this.order.choose({ store_credit: !this.isUsingStoreCredit() });
  }

  async redeemGiftCard(code: string): Promise<string> {
    this.redeeming.set(true);
    try {
      const words = await this.codes.redeem(code, this.cartToBuy.merchant().id!);
      // What the card was worth is credit from now on.
      await this.customers.maybeLoadAdditionalResources().catch(() => undefined);
      // Whoever redeems a card at the till means to pay with it.
      this.order.choose({ store_credit: true });
      this.total.renew();
      return words;
    } finally {
      this.redeeming.set(false);
    }
  }
}
