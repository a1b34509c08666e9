export { CouponCodeComponent } from './cart/coupon-code.component';
export { NoItemsInCartComponent } from './cart/no-items-in-cart.component';
export { CartCheckout } from './cart/cart-checkout';
export { CartComponent } from './cart/cart.component';
export { CartPageComponent } from './cart/cart-page.component';
export { PaymentFormComponent } from './order-form/payment-form.component';
export type { PlacedOrder } from './page/checkout-flow.component';
export { OrderSource } from './framework/order-source';
