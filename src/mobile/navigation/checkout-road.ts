import { Injectable, inject } from '@angular/core';
import { CartManager } from '../../core/cart/cart-manager';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import type { Cart } from '../../core/models/cart';
import type { Identifier } from '../../core/models/product';
import { cartsOf } from '../../kit/state/carts-of';
import { States } from '../../screens';
import type { PurchaseKind } from '../../shared/purchase-kinds';

interface PurchaseDetails {
  /** The store that sells it; by default that of the app. */
  readonly merchantId?: Identifier;
  readonly selectedGiftCardPriceValue?: number;
  /** The checkout's address on the web, which says more of some purchases: each invoice with its amount, say. */
  readonly address?: string;
}

/** The ways into a checkout. A customer who is not signed in yet is asked to on the way. */
@Injectable({ providedIn: 'root' })
export class CheckoutRoad {
  private readonly carts = inject(CartManager);
  private readonly config = inject(ConfigManagerService);
  private readonly states = inject(States);

  /** Checks out one cart at the store that it belongs to, which may be another than the app's. */
  toPaymentForm(cart?: Cart, cartId = cart?.cartId): void {
    const merchantId = cart?.firstProduct?.merchant_id ?? this.config.merchantId;
    this.states.go('paymentForm', { merchantId, cartId }, { renew: 'screen' });
  }

  /** The cart that an address names. A checkout that opens before the carts are known finds it by its id. */
  toPaymentFormOf(cartId: string): void {
    this.toPaymentForm(cartsOf(this.carts.cartContent).cartWithId(cartId), cartId);
  }

  buy(
    context: Exclude<PurchaseKind, 'products'>,
    contextId?: Identifier,
    { merchantId = this.config.merchantId, ...details }: PurchaseDetails = {},
  ): void {
    this.states.go('unifiedCheckout', { merchantId, context, contextId, ...details });
  }
}
