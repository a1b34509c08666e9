/*
 * Names the strategy for a checkout of products and lists the classes it is put together from.
 * They are provided side by side because they inject one another and share state, so
 * ProductCheckout and PriceReductions work on the same ProductOrder.
 */
import type { StrategyModule } from '../../framework/checkout-strategy';
import { CartToBuy } from '../cart/cart-to-buy';
import { CheckoutStore } from '../cart/checkout-store';
import { OrderedCart } from '../cart/ordered-cart';
import { AddressReach } from '../../../locations';
import { TermsLoader } from './order-terms';
import { PriceReductions } from './price-reductions';
import { ProductCheckout } from './product-checkout';
import { ProductOrder } from './product-order';
import { ProductPayment } from './product-payment';
import { ProductSteps } from './product-steps';

export const products: StrategyModule = {
  strategy: ProductCheckout,
  providers: [
    AddressReach,
    CartToBuy,
    CheckoutStore,
    OrderedCart,
    PriceReductions,
    ProductCheckout,
    ProductOrder,
    ProductPayment,
    ProductSteps,
    TermsLoader,
  ],
};
