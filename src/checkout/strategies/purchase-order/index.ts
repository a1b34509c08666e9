/*
 * Bundles the strategy for a business's order with the services that it injects.
 */
import type { StrategyModule } from '../../framework/checkout-strategy';
import { CartToBuy } from '../cart/cart-to-buy';
import { CheckoutStore } from '../cart/checkout-store';
import { OrderedCart } from '../cart/ordered-cart';
import { PurchaseOrder } from './purchase-order';
import { PurchaseOrderCheckout } from './purchase-order-checkout';
import { PurchaseOrderSteps } from './purchase-order-steps';

export const purchaseOrder: StrategyModule = {
  strategy: PurchaseOrderCheckout,
  providers: [CartToBuy, CheckoutStore, OrderedCart, PurchaseOrder, PurchaseOrderCheckout, PurchaseOrderSteps],
};
