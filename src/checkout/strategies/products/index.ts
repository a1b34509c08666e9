import type { StrategyModule } from '../../framework/checkout-strategy';
import { AddressReach } from './address-reach';
import { CartToBuy } from './cart-to-buy';
import { CheckoutStore } from './checkout-store';
import { TermsLoader } from './order-terms';
import { PlacedOrder } from './placed-order';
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
    PlacedOrder,
    PriceReductions,
    ProductCheckout,
    ProductOrder,
    ProductPayment,
    ProductSteps,
    TermsLoader,
  ],
};
